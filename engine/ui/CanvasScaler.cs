namespace Engine;

/// <summary>Lays the canvas beside it out for one width, whatever the screen has; the height follows the screen's shape.</summary>
public sealed class CanvasScaler : UiBehaviour
{
    [Authored] internal Vector2 _referenceResolution = new(1920f, 1080f);

    /// <summary>The size that screens are designed for. Only its width counts.</summary>
    public Vector2 ReferenceResolution
    {
        get => _referenceResolution;
        set
        {
            _referenceResolution = new Vector2(MathF.Max(1f, value.X), value.Y);
            FitCanvas();
        }
    }

    protected override void OnEnable() => FitCanvas();
    protected override void OnDisable() => FitCanvas();

    private void FitCanvas()
    {
        if (GetComponent<Canvas>() is { } canvas) canvas.FitView();
    }
}
