using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>The distances that drivers keep to each other, in metres.</summary>
public sealed class RaceAvoidanceSettings(int uniqueID) : IUniqueAiSettings
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>The name that authors see.</summary>
    [DtdSerializeField]
    internal string _workName = "";

    /// <summary>Drivers who are closer behind another car than this don't cross to its other side.</summary>
    [DtdSerializeField]
    internal float _minNoseToTailToCross = 3f;

    [DtdSerializeField]
    internal float _followSafetyDistance = 0.5f;

    [DtdSerializeField]
    internal float _lateralSafetyDistance = 1f;

    /// <summary>Seconds over which the closing rate of a gap is measured.</summary>
    [DtdSerializeField]
    internal float _clrSamplingPeriod = 0.3f;

    public string WorkName => _workName;
    public float MinNoseToTailToCross => _minNoseToTailToCross;
    public float FollowSafetyDistance => _followSafetyDistance;
    public float LateralSafetyDistance => _lateralSafetyDistance;
    public float ClrSamplingPeriod => _clrSamplingPeriod;

    public int UniqueID => _uniqueID;
}
