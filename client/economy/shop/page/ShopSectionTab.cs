using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Opens one page of the shop.</summary>
public sealed class ShopSectionTab : TabPanelButton
{
    [Authored]
    internal ShopMenuPanel _shop = null!;

    [Authored]
    internal ShopSectionCategory _section;

    public override void Press()
    {
        if (IsActiveAndEnabled && IsInteractable())
            _shop.OnSectionPressed(_section);
    }
}
