namespace Engine;

/// <summary>
/// Lays the canvas beside it out for one size, whatever the screen has: all of that size always fits, and a screen of another shape gives
/// more room on one axis.
/// </summary>
public sealed class CanvasScaler : UiBehaviour
{
    [Authored] internal Vector2 _referenceResolution = new(1920f, 1080f);

    /// <summary>The size that screens are designed for.</summary>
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

    /// <summary>How many pixels of a view a unit covers.</summary>
    internal float ScaleFor(Vector2 view) => MathF.Min(view.X / _referenceResolution.X, view.Y / _referenceResolution.Y);

    private void FitCanvas()
    {
        if (GetComponent<Canvas>() is { } canvas) canvas.FitView();
    }
}
