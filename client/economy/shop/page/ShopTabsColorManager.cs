namespace Zorvik.Kivo.Shop.UI;

/// <summary>Gives all tabs of a bar the same look before they are first displayed.</summary>
public sealed class ShopTabsColorManager : Component
{
    [Authored]
    internal ShopTabButtonColorSwap?[] _tabs = [];

    [Authored]
    internal bool _isColorModifEnabled = true;

    [Authored]
    internal bool _isFontModifEnabled;

    [Authored]
    internal ShopTabColors _colors;

    [Authored]
    internal ShopTabFonts _fonts;

    protected override void OnWake()
    {
        foreach (ShopTabButtonColorSwap? tab in _tabs)
        {
            if (tab == null)
                continue;
            if (_isColorModifEnabled)
                tab.SetColors(_colors);
            if (_isFontModifEnabled)
                tab.SetFonts(_fonts);
        }
    }
}
