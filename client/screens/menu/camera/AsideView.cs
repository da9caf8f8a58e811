namespace Zorvik.Common.Camera;

/// <summary>Looks past what it turns around, which then stands beside the middle of the picture, equally far in windows of any shape.</summary>
public sealed class AsideView : Component
{
    /// <summary>How far to the right it stands, as a share of half the picture's width.</summary>
    [Authored] internal float _share = 0.165f;

    private Engine.Camera? _eye;
    private float _turned = float.NaN;

    protected override void OnWake() => _eye = GetComponent<Engine.Camera>();

    protected override void OnLateFrame()
    {
        if (_eye is not { } eye) return;
        float turned = -MathF.Atan(_share * MathF.Tan(eye.FieldOfView * 0.5f * Maths.ToRadians) * Screen.Width / Screen.Height) * Maths.ToDegrees;
        if (turned == _turned) return;
        _turned = turned;
        Transform.LocalEulerAngles = new Vector3(0f, turned, 0f);
    }
}
