namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>The leagues of the career.</summary>
public enum LeagueLevel : byte
{
    Starter = 0,
    Rookie = 1,
    Amateur = 2,
    Main = 3,
    Pro = 4,
    Expert = 5,
    Champion = 6,
    Legend = 7,

    /// <summary>As an argument: the level of the current player.</summary>
    Count = 8,
}
