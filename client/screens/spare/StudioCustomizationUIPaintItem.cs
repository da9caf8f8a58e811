/*
 * Shows one paint as a coloured button and reports clicks with itself as the argument, so the
 * listener can read PaintDescription. Show picks the colour through GetColor; OnDestroy drops the
 * description and the listeners.
 */
using Vehicle;

/// <summary>A paint that can be selected.</summary>
public sealed class StudioCustomizationUIPaintItem : Component
{
    [Authored]
    internal Image? _coloredImage;

    [Authored]
    internal Button? _button;

    private Listeners<Action<StudioCustomizationUIPaintItem>> _onPaintClickedEvent;

    public event Action<StudioCustomizationUIPaintItem> OnPaintClicked
    {
        add => _onPaintClickedEvent.Add(value);
        remove => _onPaintClickedEvent.Remove(value);
    }

    public PaintDescription? PaintDescription { get; private set; }

    public void Show(PaintDescription paint)
    {
        PaintDescription = paint;
        // Forces full opacity, whatever alpha the paint's colour has.
        if (_coloredImage != null)
            _coloredImage.Color = GetColor(paint).WithAlpha(1f);
    }

    protected override void OnWake() => _button?.Clicked.AddListener(Click);

    protected override void OnDestroy()
    {
        if (_button != null)
            _button.Clicked.RemoveListener(Click);
        PaintDescription = null;
        _onPaintClickedEvent = default;
        base.OnDestroy();
    }

    /// <summary>
    /// Carbon is tested before the general primary case, which would match it too. Unknown or null
    /// settings throw, and the exception leaves Show, so the row being built stops at this paint.
    /// </summary>
    private static Color GetColor(PaintDescription paint) =>
        paint.PaintSettings switch
        {
            PaintPrimarySettings { PaintSettingsMode: PaintSettingsModeCarbon carbon } => carbon.CarbonColor,
            PaintPrimarySettings primary => primary.ColorB,
            PaintSecondarySettings secondary => secondary.DefaultColor,
            _ => throw new NotImplementedException($"Unsupported paint type: {paint.PaintSettings?.GetType().Name}"),
        };

    private void Click() => _onPaintClickedEvent.Alive?.Invoke(this);
}
