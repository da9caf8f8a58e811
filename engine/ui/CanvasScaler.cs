namespace Engine;

/// <summary>Lays a canvas out for one width, whatever the screen has; the height follows the screen's shape.</summary>
[FrameOrder(-900)]
public sealed class CanvasScaler : UiBehaviour
{
    [Authored] internal Vector2 _referenceResolution = new(1920f, 1080f);

    /// <summary>The size that screens are designed for. Only its width counts.</summary>
    public Vector2 ReferenceResolution
    {
        get => _referenceResolution;
        set
        {
            _referenceResolution = value;
            Apply();
        }
    }

    protected override void OnEnable() => Apply();

    protected override void OnDisable()
    {
        if (GetComponent<Canvas>() is { } canvas) canvas.ScaleFactor = 1f;
    }

    private void Apply()
    {
    }
}
