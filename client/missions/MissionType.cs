namespace Zorvik.Missions;

public enum MissionType
{
    None = 0,

    /// <summary>Comes once.</summary>
    Predefined = 1,
    Daily = 2,

    /// <summary>Comes again as soon as it is done.</summary>
    Permanent = 3,
    ESport = 4,
}

/// <summary>How long a mission takes a player, roughly.</summary>
public enum MissionDuration
{
    VeryShort = 1,
    Short = 2,
    Medium = 3,
    Long = 4,
}
