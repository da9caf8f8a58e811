/*
 * Keeps the drag threshold of the event system on the same object in step with the screen's DPI,
 * by converting the authored length when the component is enabled and after each resolution
 * change.
 */
using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>Makes the drag threshold the same physical distance on all screens.</summary>
public sealed class DpiDependentDragThreshold : Component
{
    private const float MillimetresPerInch = 25.4f;

    /// <summary>In millimetres.</summary>
    [Authored]
    internal float _threshold = 3f;

    private EventSystem? _eventSystem;

    public float Threshold => _threshold;

    public void SetNewThreshold(float thresholdInMm)
    {
        int pixels = ConvertToPixel(thresholdInMm);
        // An unknown DPI gives -1 and leaves the threshold as it was. There is no event system
        // before OnEnable and after OnDisable.
        if (_eventSystem != null && pixels >= 0)
            _eventSystem.DragThreshold = pixels;
    }

    protected override void OnEnable()
    {
        _eventSystem = GetComponent<EventSystem>();
        SetNewThreshold(_threshold);
        GraphicsQualityManager.ResolutionChangeHandle += OnResolutionChanged;
    }

    protected override void OnDisable()
    {
        GraphicsQualityManager.ResolutionChangeHandle -= OnResolutionChanged;
        _eventSystem = null;
    }

    private void OnResolutionChanged(Resolution resolution) => SetNewThreshold(_threshold);

    /// <summary>Converts a length to pixels. Returns -1 if the screen's DPI is unknown.</summary>
    private static int ConvertToPixel(float millimetres)
    {
        float dpi = GraphicsQualityManager.GetCurrentDpi();
        // At 96 DPI, 3 mm give 3 * 96 / 25.4 = 11.3, which the cast cuts to 11.
        return Screen.Dpi > 0f && float.IsFinite(dpi) ? (int)(millimetres * dpi / MillimetresPerInch) : -1;
    }
}
