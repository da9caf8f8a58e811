namespace Zorvik.Vehicle;

/// <summary>Index of a gear in the gearbox's tables.</summary>
public enum GearBoxRatio
{
    Reverse = 0,
    Neutral = 1,
    First = 2,
    Second = 3,
    Third = 4,
    Fourth = 5,
    Fifth = 6,
    Sixth = 7,
    Seventh = 8,
    Eighth = 9,
    Final = 10,

    /// <summary>The number of values above. Also stands for no gear.</summary>
    Count = 11,
}

public enum GearBoxState
{
    ShiftingDown = 0,
    ShiftingUp = 1,
    Reverse = 2,
    Neutral = 3,
    Drive = 4,
    Count = 5,
}

public enum GearBoxType
{
    Automatic = 0,
    Manual = 1,
    SemiAutomatic = 2,
    Count = 3,
}
