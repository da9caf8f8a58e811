/// <summary>Bobs a camera always in the same way.</summary>
public sealed class CameraShakeStatic : Component
{
    /// <summary>How fast the camera shakes, in radians a second.</summary>
    [Authored] internal float _frequency = 24f;

    /// <summary>In metres.</summary>
    [Authored] internal float _magnitude;

    private float _timeUp;

    public float Frequency { get => _frequency; set => _frequency = value; }
    public float Magnitude { get => _magnitude; set => _magnitude = value; }

    /// <summary>Once a frame, after the camera has taken its place.</summary>
    public void UpdateCamera()
    {
        Transform.Position += Vector3.Up * (MathF.Sin(_timeUp * _frequency) * _magnitude);
        _timeUp += Clock.FrameTime;
    }

    protected override void OnFirstFrame() => _timeUp = 0f;
}
