namespace Zorvik.UI;

/// <summary>Keeps the horizontal field of view for any aspect ratio.</summary>
public sealed class WideView : Component
{
    /// <summary>Horizontal field of view in degrees.</summary>
    [Authored]
    internal float _angle = 40f;

    private Camera? _camera;

    protected override void OnWake() => _camera = GetComponent<Camera>();

    protected override void OnLateFrame()
    {
        if (_camera is { Aspect: > 0f } eye)
            eye.FieldOfView = 2f * MathF.Atan(MathF.Tan(_angle * 0.5f * Maths.ToRadians) / eye.Aspect) * Maths.ToDegrees;
    }
}
