using Zorvik.Kivo.Shop.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Lets players choose the pending gifts of their season pass when they press the shop button.</summary>
public sealed class KivoShopButtonInfo : Component
{
    protected override void OnWake() => GetComponent<Button>()!.Clicked.AddListener(OnNavShopButtonClicked);

    private static void OnNavShopButtonClicked() => ShopMenuPanel.SetupPendingRewardIfNeeded();
}
