using Zorvik.Kivo.Shop.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>On the button that leads to the shop: each press offers the gifts of a pass that the player hasn't chosen yet.</summary>
public sealed class KivoShopButtonInfo : Component
{
    protected override void OnWake() => GetComponent<Button>()!.Clicked.AddListener(OnNavShopButtonClicked);

    private static void OnNavShopButtonClicked() => ShopMenuPanel.SetupPendingRewardIfNeeded();
}
