using Zorvik.Kivo.Shop.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Added to the shop button: each press first offers pending rewards of a pass.</summary>
public sealed class KivoShopButtonInfo : Component
{
    protected override void OnWake() => GetComponent<Button>()!.Clicked.AddListener(OnNavShopButtonClicked);

    private static void OnNavShopButtonClicked() => ShopMenuPanel.SetupPendingRewardIfNeeded();
}
