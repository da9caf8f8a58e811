namespace Zorvik.Common.Camera;

/// <summary>Turns the camera sideways, so that its target is beside the centre of the image.</summary>
public sealed class OffCentreView : Component
{
    /// <summary>Distance of the target to the right of the centre. 1 is the right edge of the image.</summary>
    [Authored]
    internal float _horizontalOffset = 0.165f;

    private Engine.Camera? _camera;
    private float _appliedAngle = float.NaN;

    protected override void OnWake() => _camera = GetComponent<Engine.Camera>();

    protected override void OnLateFrame()
    {
        if (_camera is not { } eye)
            return;
        float turned =
            -MathF.Atan(_horizontalOffset * MathF.Tan(eye.FieldOfView * 0.5f * Maths.ToRadians) * Screen.Width / Screen.Height)
            * Maths.ToDegrees;
        if (turned == _appliedAngle)
            return;
        _appliedAngle = turned;
        Transform.LocalEulerAngles = new Vector3(0f, turned, 0f);
    }
}
