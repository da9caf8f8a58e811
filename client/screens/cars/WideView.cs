namespace Zorvik.UI;

/// <summary>Shows something as wide in pictures of any shape.</summary>
public sealed class WideView : Component
{
    /// <summary>Angle of view from side to side, in degrees.</summary>
    [Authored] internal float _angle = 40f;

    private Camera? _camera;

    protected override void OnWake() => _camera = GetComponent<Camera>();

    protected override void OnLateFrame()
    {
        if (_camera is { Aspect: > 0f } eye)
            eye.FieldOfView = 2f * MathF.Atan(MathF.Tan(_angle * 0.5f * Maths.ToRadians) / eye.Aspect) * Maths.ToDegrees;
    }
}
