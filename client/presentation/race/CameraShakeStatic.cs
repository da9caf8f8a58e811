/// <summary>Shakes a camera up and down, always in the same way.</summary>
public sealed class CameraShakeStatic : Component
{
    /// <summary>Angular frequency of the shake, in radians per second.</summary>
    [Authored]
    internal float _frequency = 24f;

    /// <summary>In metres.</summary>
    [Authored]
    internal float _magnitude;

    private float _timeUp;

    public float Frequency
    {
        get => _frequency;
        set => _frequency = value;
    }

    public float Magnitude
    {
        get => _magnitude;
        set => _magnitude = value;
    }

    /// <summary>Moves the camera up or down. Called once per frame, after the camera was positioned.</summary>
    public void UpdateCamera()
    {
        Transform.Position += Vector3.Up * (MathF.Sin(_timeUp * _frequency) * _magnitude);
        _timeUp += Clock.FrameTime;
    }

    protected override void OnFirstFrame() => _timeUp = 0f;
}
