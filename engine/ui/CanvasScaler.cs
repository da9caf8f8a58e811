namespace Engine;

/// <summary>Scales a canvas from the resolution of its design to the screen. The whole design stays visible at any aspect ratio.</summary>
public sealed class CanvasScaler : UiBehaviour
{
    [Authored]
    internal Vector2 _referenceResolution = new(1920f, 1080f);

    /// <summary>The screen resolution for which the canvas is designed.</summary>
    public Vector2 ReferenceResolution
    {
        get => _referenceResolution;
        set
        {
            _referenceResolution = new Vector2(MathF.Max(1f, value.X), MathF.Max(1f, value.Y));
            FitCanvas();
        }
    }

    protected override void OnEnable() => FitCanvas();

    protected override void OnDisable() => FitCanvas();

    /// <summary>Returns the pixels per canvas unit for a view.</summary>
    internal float ScaleFor(Vector2 view) => MathF.Min(view.X / _referenceResolution.X, view.Y / _referenceResolution.Y);

    private void FitCanvas()
    {
        if (GetComponent<Canvas>() is { } canvas)
            canvas.FitView();
    }
}
