using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for approaching the line in a rolling start, and for the moment at which a human player takes over.</summary>
public class RollingStartStateSettings(int uniqueID) : DrivingStateSettings(uniqueID)
{
    [DtdSerializeField]
    internal float _anticipatedVelocityCoef = 1f;

    [DtdSerializeField]
    internal float _additionalBrakingPointCurvatureRadiusCoef = 1f;

    // If true, the player only takes over when the car drives almost straight ahead. The next two values are the upper limits for the steering and
    // the brake pedal, from 0 to 1.
    [DtdSerializeField]
    internal bool _useSafeRollingStartEnd = true;

    [DtdSerializeField]
    internal float _minSteeringToRelease = 1f;

    [DtdSerializeField]
    internal float _maxBrakingToRelease;

    /// <summary>In metres. All bends within the check distance must have a larger radius than this.</summary>
    [DtdSerializeField]
    internal float _maxCurvatureRadiusToRelease = 200f;

    [DtdSerializeField]
    internal float _curvatureRadiusCheckDistance = 50f;

    public float AnticipatedVelocityCoef => _anticipatedVelocityCoef;
    public float AdditionalBrakingPointCurvatureRadiusCoef => _additionalBrakingPointCurvatureRadiusCoef;
    public bool UseSafeRollingStartEnd => _useSafeRollingStartEnd;
    public float MinSteeringToRelease => _minSteeringToRelease;
    public float MaxBrakingToRelease => _maxBrakingToRelease;
    public float MaxCurvatureRadiusToRelease => _maxCurvatureRadiusToRelease;
    public float CurvatureRadiusCheckDistance => _curvatureRadiusCheckDistance;
}
