using Zorvik.Kivo.Shop.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// A component of the shop button. Pressing the button lets players choose the gifts of their season pass that they haven't received yet.
/// </summary>
public sealed class KivoShopButtonInfo : Component
{
    protected override void OnWake() => GetComponent<Button>()!.Clicked.AddListener(OnNavShopButtonClicked);

    private static void OnNavShopButtonClicked() => ShopMenuPanel.SetupPendingRewardIfNeeded();
}
