namespace Zorvik.Common.Camera;

/// <summary>Looks past what it turns around, which then stands beside the middle of the picture, equally far in windows of any shape.</summary>
public sealed class OffCentreView : Component
{
    /// <summary>How far to the right it stands, as a share of half the picture's width.</summary>
    [Authored] internal float _horizontalOffset = 0.165f;

    private Engine.Camera? _camera;
    private float _appliedOffset = float.NaN;

    protected override void OnWake() => _camera = GetComponent<Engine.Camera>();

    protected override void OnLateFrame()
    {
        if (_camera is not { } eye) return;
        float turned = -MathF.Atan(_horizontalOffset * MathF.Tan(eye.FieldOfView * 0.5f * Maths.ToRadians) * Screen.Width / Screen.Height) * Maths.ToDegrees;
        if (turned == _appliedOffset) return;
        _appliedOffset = turned;
        Transform.LocalEulerAngles = new Vector3(0f, turned, 0f);
    }
}
