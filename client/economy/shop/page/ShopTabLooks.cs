namespace Zorvik.Kivo.Shop.UI;

/// <summary>The colours of tabs.</summary>
[Storable]
public struct ShopTabColors
{
    [Authored] internal Color _textSelected, _textUnselected, _textDisabled, _backgroundSelected, _backgroundUnselected;
}

/// <summary>The fonts of tabs. Null means the standard font.</summary>
[Storable]
public struct ShopTabFonts
{
    [Authored(Optional = true)] internal Font? _textSelectedStyle, _textUnselectedStyle;
    [Authored] internal float _textSelectedSize, _textUnselectedSize;
}
