/// <summary>Settings of the chase camera, near and far. Cars refer to them by id.</summary>
public sealed class CameraRacingSettings : DataAsset
{
    [Authored]
    internal int _uniqueID = int.MaxValue;

    [Authored]
    internal Data _nearCamera = new();

    [Authored]
    internal Data _farCamera = new();

    /// <summary>A new asset with the default settings on each call.</summary>
    public static CameraRacingSettings Default => Create<CameraRacingSettings>();

    public int UniqueID => _uniqueID;
    public Data NearCamera => _nearCamera;
    public Data FarCamera => _farCamera;

    /// <summary>Settings of the near or the far camera, in metres, degrees and metres per second.</summary>
    [Storable]
    public sealed class Data
    {
        [Authored]
        internal float _velocityForLowSpeed = 25f;

        [Authored]
        internal float _velocityForHighSpeed = 160f;

        [Authored]
        internal float _fovAtLowSpeed = 70f;

        [Authored]
        internal float _fovAtHighSpeed = 80f;

        [Authored]
        internal float _altitudeAtLowSpeed = 1.6f;

        [Authored]
        internal float _altitudeAtHighSpeed = 1.85f;

        [Authored]
        internal float _pitchAtLowSpeed = 10f;

        [Authored]
        internal float _pitchAtHighSpeed = 4.8f;

        [Authored]
        internal float _distanceAtLowSpeed = 3.75f;

        [Authored]
        internal float _distanceAtHighSpeed = 4.1f;

        [Authored]
        internal float _lookAtZOffset = 1f;

        [Authored]
        internal float _roadReadingDistanceAtLowSpeed = 10f;

        [Authored]
        internal float _roadReadingDistanceAtHighSpeed = 100f;

        [Authored]
        internal float _ascendingSlopeMaxAngle = 5f;

        [Authored]
        internal float _ascendingSlopeMaxPitchOffset = -1f;

        [Authored]
        internal float _ascendingSlopeCameraTargetYOffset = 0.5f;

        [Authored]
        internal float _descendingSlopeMaxAngle = 5f;

        [Authored]
        internal float _descendingSlopeMaxPitchOffset = -5f;

        [Authored]
        internal float _descendingSlopeCameraTargetYOffset = -0.5f;

        [Authored]
        internal float _maxAcceleration = 5f;

        [Authored]
        internal float _accelerationPitchOffset = 1f;

        [Authored]
        internal float _accelerationFovOffset = 2f;

        [Authored]
        internal float _accelerationDistanceToTargetOffset = 0.5f;

        [Authored]
        internal float _maxDeceleration = 5f;

        [Authored]
        internal float _decelerationPitchOffset = -1f;

        [Authored]
        internal float _decelerationFovOffset = -2f;

        [Authored]
        internal float _decelerationDistanceToTargetOffset = -0.5f;

        public float VelocityForLowSpeed => _velocityForLowSpeed;
        public float VelocityForHighSpeed => _velocityForHighSpeed;
        public float FovAtLowSpeed => _fovAtLowSpeed;
        public float FovAtHighSpeed => _fovAtHighSpeed;
        public float AltitudeAtLowSpeed => _altitudeAtLowSpeed;
        public float AltitudeAtHighSpeed => _altitudeAtHighSpeed;
        public float PitchAtLowSpeed => _pitchAtLowSpeed;
        public float PitchAtHighSpeed => _pitchAtHighSpeed;
        public float DistanceAtLowSpeed => _distanceAtLowSpeed;
        public float DistanceAtHighSpeed => _distanceAtHighSpeed;
        public float LookAtZOffset => _lookAtZOffset;
        public float RoadReadingDistanceAtLowSpeed => _roadReadingDistanceAtLowSpeed;
        public float RoadReadingDistanceAtHighSpeed => _roadReadingDistanceAtHighSpeed;
        public float AscendingSlopeMaxAngle => _ascendingSlopeMaxAngle;
        public float AscendingSlopeMaxPitchOffset => _ascendingSlopeMaxPitchOffset;
        public float AscendingSlopeCameraTargetYOffset => _ascendingSlopeCameraTargetYOffset;
        public float DescendingSlopeMaxAngle => _descendingSlopeMaxAngle;
        public float DescendingSlopeMaxPitchOffset => _descendingSlopeMaxPitchOffset;
        public float DescendingSlopeCameraTargetYOffset => _descendingSlopeCameraTargetYOffset;
        public float MaxAcceleration => _maxAcceleration;
        public float AccelerationPitchOffset => _accelerationPitchOffset;
        public float AccelerationFovOffset => _accelerationFovOffset;
        public float AccelerationDistanceToTargetOffset => _accelerationDistanceToTargetOffset;
        public float MaxDeceleration => _maxDeceleration;
        public float DecelerationPitchOffset => _decelerationPitchOffset;
        public float DecelerationFovOffset => _decelerationFovOffset;
        public float DecelerationDistanceToTargetOffset => _decelerationDistanceToTargetOffset;
    }
}
