namespace Zorvik.Missions;

public enum MissionType
{
    None = 0,

    /// <summary>Can only be completed once.</summary>
    Predefined = 1,
    Daily = 2,

    /// <summary>Starts again when its reward has been collected.</summary>
    Permanent = 3,
    ESport = 4,
}

/// <summary>Approximate time that a player needs for a mission.</summary>
public enum MissionDuration
{
    VeryShort = 1,
    Short = 2,
    Medium = 3,
    Long = 4,
}
