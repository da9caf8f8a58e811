namespace Zorvik.TrackNetwork;

/// <summary>The part of a block that a model belongs to, from the centre outwards.</summary>
public enum DeformPart
{
    Road = 0,
    RoadSide = 1,
    Side = 2,
    Extra = 3,
    Undefined = 4,
}

/// <summary>The side of a block that a model belongs to.</summary>
public enum DeformLocation
{
    Left = 0,
    Right = 1,
    LeftRight = 2,
    Undefined = 3,
}

/// <summary>How a model is deformed, placed, merged and lit.</summary>
[Flags]
public enum DeformFlags
{
    None = 0,
    NotMergeable = 1,

    /// <summary>A position for decor instead of a visible model.</summary>
    IsLocator = 2,
    IsLocatorChild = 4,

    /// <summary>Stays upright on a banked road.</summary>
    LockY = 8,
    Objects = 16,

    /// <summary>Belongs to a road whose width changes.</summary>
    Transition = 32,

    /// <summary>Adapts to the width of the road side.</summary>
    Scale = 64,
    AmbiantOccluder = 128,
    NotDeformable = 256,

    /// <summary>Placed as a whole instead of being deformed.</summary>
    Pivot = 512,
    NoChildren = 1024,
    Animated = 2048,
    Collision = 4096,

    /// <summary>Floats on the water below.</summary>
    LocWater = 8192,
    Audio = 16384,
    LodGroup = 32768,
}
