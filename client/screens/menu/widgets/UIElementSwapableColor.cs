namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Changes its colours and sprites while it's selected, like a tab. Missing parts are ignored.</summary>
public class UIElementSwapableColor : Component
{
    [Authored]
    internal Label? _text;

    /// <summary>Uses the colour of the text.</summary>
    [Authored]
    internal Image? _icon;

    [Authored]
    internal Image? _background;

    [Authored]
    internal Sprite? _backgroundDefaultSprite;

    [Authored]
    internal Sprite? _backgroundSelectedSprite;

    // Magenta reveals missing settings.
    [Authored]
    internal Color _backgroundDefaultColor = Color.Magenta;

    [Authored]
    internal Color _backgroundSelectedColor = Color.Magenta;

    [Authored]
    internal Color _textDefaultColor = Color.Magenta;

    [Authored]
    internal Color _textSelectedColor = Color.Magenta;

    public Image? Background
    {
        get => _background.Alive;
        set => _background = value;
    }

    public void Selected(bool selected)
    {
        Color color = selected ? _textSelectedColor : _textDefaultColor;
        if (_text != null)
            _text.Color = color;
        if (_icon != null)
            _icon.Color = color;
        if (Background is not { } background)
            return;
        background.Sprite = selected ? _backgroundSelectedSprite : _backgroundDefaultSprite;
        background.Color = selected ? _backgroundSelectedColor : _backgroundDefaultColor;
    }

    protected override void OnDestroy()
    {
        _text = null;
        _icon = null;
        _background = null;
        _backgroundDefaultSprite = null;
        _backgroundSelectedSprite = null;
    }
}

/// <summary>A button that changes its colours while it's selected.</summary>
public sealed class SwapableColorButton : UIElementSwapableColor
{
    private Button? _button;

    public Button? Button => _button.Alive;

    protected override void OnWake() => _button = GetComponent<Button>();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _button = null;
    }
}
