namespace Zorvik.Kivo.Shop.UI;

/// <summary>The colours of tabs.</summary>
[Storable]
public struct ShopTabColors
{
    [Authored]
    internal Color _textSelected;

    [Authored]
    internal Color _textUnselected;

    [Authored]
    internal Color _textDisabled;

    [Authored]
    internal Color _backgroundSelected;

    [Authored]
    internal Color _backgroundUnselected;
}

/// <summary>The fonts of tabs. Null means the standard font.</summary>
[Storable]
public struct ShopTabFonts
{
    [Authored]
    internal Font? _textSelectedStyle;

    [Authored]
    internal Font? _textUnselectedStyle;

    [Authored]
    internal float _textSelectedSize;

    [Authored]
    internal float _textUnselectedSize;
}
