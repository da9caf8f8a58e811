namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>The leagues of the world map's services.</summary>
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

    /// <summary>Where a level is asked for: that of who plays here.</summary>
    Count = 8,
}
