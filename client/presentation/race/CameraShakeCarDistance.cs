/// <summary>Shakes a replay camera up and down. The strength depends on the distance between the camera and the car.</summary>
public sealed class CameraShakeCarDistance : Component
{
    /// <summary>Angular frequency of the shake, in radians per second.</summary>
    [Authored]
    internal float _frequency = 24f;

    // In metres.
    [Authored]
    internal float _magnitudeForMinDistance;

    [Authored]
    internal float _magnitudeForMaxDistance;

    [Authored]
    internal float _minDistance;

    [Authored]
    internal float _maxDistance;

    private float _timeUp;

    public float Frequency
    {
        get => _frequency;
        set => _frequency = value;
    }

    public float MinDistance
    {
        get => _minDistance;
        set => _minDistance = value;
    }

    public float MaxDistance
    {
        get => _maxDistance;
        set => _maxDistance = value;
    }

    public float MagnitudeForMinDistance
    {
        get => _magnitudeForMinDistance;
        set => _magnitudeForMinDistance = value;
    }

    public float MagnitudeForMaxDistance
    {
        get => _magnitudeForMaxDistance;
        set => _magnitudeForMaxDistance = value;
    }

    /// <summary>Moves the camera up or down. Called once per frame, after the camera was positioned.</summary>
    public void UpdateCamera(float distance)
    {
        float magnitude = Maths.Lerp(
            _magnitudeForMinDistance,
            _magnitudeForMaxDistance,
            Maths.InverseLerp(_minDistance, _maxDistance, distance)
        );
        Transform.Position += Vector3.Up * (MathF.Sin(_timeUp * _frequency) * magnitude);
        _timeUp += Clock.FrameTime;
    }

    protected override void OnFirstFrame() => _timeUp = 0f;
}
