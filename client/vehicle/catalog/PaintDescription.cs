using Zorvik.Serialization;

namespace Vehicle;

/// <summary>What of a car is painted.</summary>
public enum PaintTarget
{
    BodyPrimary = 0,
    BodySecondary = 1,
    WheelPrimary = 2,
    WheelSecondary = 3,
}

/// <summary>Where a car has a large picture.</summary>
public enum DecalTarget
{
    BodyComplete = 0,
    SteeringWheel = 1,
}

/// <summary>A paint that one car can have.</summary>
public sealed class PaintDescription
{
    [DtdSerializeField] internal int _uniqueID;
    [DtdSerializeField] internal int _vehicleUniqueID = int.MaxValue;
    [DtdSerializeField] internal int _level;
    [DtdSerializeField] internal int _linkedTemplatePaint = int.MaxValue;
    [DtdSerializeField] internal PaintTarget _target;

    public int UniqueID => _uniqueID;
    public int VehicleUniqueID => _vehicleUniqueID;

    /// <summary>Level 0 is what a new car has.</summary>
    public int Level => _level;

    /// <summary>The largest number for the car's own paints.</summary>
    public int LinkedTemplatePaint => _linkedTemplatePaint;
    public PaintTarget Target => _target;
}
