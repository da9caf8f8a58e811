using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for recovering from a spin or an excursion.</summary>
public class RecoveryStateSettings(int uniqueID) : DrivingStateSettings(uniqueID)
{
    /// <summary>Metres per second.</summary>
    [DtdSerializeField]
    internal float _minHalfTurnVelocity = 10f;

    /// <summary>How well the car must be aligned with its path to end the half turn; 1 is perfect.</summary>
    [DtdSerializeField]
    internal float _halfTurnEndAlignmentCoef = 0.85f;

    /// <summary>Seconds.</summary>
    [DtdSerializeField]
    internal float _minOffRoadDuration = 1f;

    // A car has lost control if its alignment with the path is at most the first value (1 is perfect), and its rear axle slides sideways faster than
    // the second value, in metres per second.
    [DtdSerializeField]
    internal float _minControlLossOrientation = 0.7f;

    [DtdSerializeField]
    internal float _minControlLossOversteering = 10f;

    public float MinHalfTurnVelocity => _minHalfTurnVelocity;
    public float HalfTurnEndAlignmentCoef => _halfTurnEndAlignmentCoef;
    public float MinOffRoadDuration => _minOffRoadDuration;
    public float MinControlLossOrientation => _minControlLossOrientation;
    public float MinControlLossOversteering => _minControlLossOversteering;
}
