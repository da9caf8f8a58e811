using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Changes the look of a tab of the shop while it is selected.</summary>
public sealed class ShopTabButtonColorSwap : Component
{
    [Authored]
    internal Label _buttonText = null!;

    [Authored]
    internal Image _buttonImage = null!;

    [Authored]
    internal TabPanelButton _tabState = null!;

    [Authored]
    internal bool _isUsingColors;

    [Authored]
    internal bool _isUsingFonts;

    [Authored]
    internal ShopTabColors _colors;

    [Authored]
    internal ShopTabFonts _fonts;

    public void SetColors(ShopTabColors colors)
    {
        _colors = colors;
        _isUsingColors = true;
    }

    public void SetFonts(ShopTabFonts fonts)
    {
        _fonts = fonts;
        _isUsingFonts = true;
    }

    public void Select()
    {
        bool isOn = _tabState.isOn;
        if (_isUsingColors)
        {
            _buttonImage.Color = isOn ? _colors._backgroundSelected : _colors._backgroundUnselected;
            _buttonText.Color =
                isOn ? _colors._textSelected
                : _tabState.IsInteractable() ? _colors._textUnselected
                : _colors._textDisabled;
        }
        if (!_isUsingFonts)
            return;
        _buttonText.Font = isOn ? _fonts._textSelectedStyle : _fonts._textUnselectedStyle;
        float size = isOn ? _fonts._textSelectedSize : _fonts._textUnselectedSize;
        _buttonText.FontSize = size;
        _buttonText.MaxSize = size;
    }

    protected override void OnFirstFrame()
    {
        _tabState.ButtonPressedEvent += Select;
        Select();
    }

    protected override void OnDestroy()
    {
        if (_tabState != null)
            _tabState.ButtonPressedEvent -= Select;
    }
}
