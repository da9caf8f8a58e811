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

    /// <summary>The number of leagues. In `PlayerNameText`, this value stands for the local player's own league.</summary>
    Count = 8,
}
