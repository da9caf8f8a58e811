using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>How drivers come back after a spin or an excursion.</summary>
public class RecoveryStateSettings(int uniqueID) : DrivingStateSettings(uniqueID)
{
    /// <summary>Metres per second.</summary>
    [DtdSerializeField] internal float _minHalfTurnVelocity = 10f;

    /// <summary>Car and path point the same way at 1.</summary>
    [DtdSerializeField] internal float _halfTurnEndAlignmentCoef = 0.85f;

    /// <summary>Seconds.</summary>
    [DtdSerializeField] internal float _minOffRoadDuration = 1f;

    // Control is lost when a car stands across its path and slides.
    [DtdSerializeField] internal float _minControlLossOrientation = 0.7f;
    [DtdSerializeField] internal float _minControlLossOversteering = 10f;

    public float MinHalfTurnVelocity => _minHalfTurnVelocity;
    public float HalfTurnEndAlignmentCoef => _halfTurnEndAlignmentCoef;
    public float MinOffRoadDuration => _minOffRoadDuration;
    public float MinControlLossOrientation => _minControlLossOrientation;
    public float MinControlLossOversteering => _minControlLossOversteering;
}
