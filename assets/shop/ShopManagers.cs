using Store;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Shop;

namespace Zorvik.Assets.Shop;

/// <summary>The managers of the shop's offers.</summary>
internal sealed class ShopManagers : IStartManagers
{
    public static int Order => 10;

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<QuorStoreManager>();
        start.Managers.AddComponent<ShopOffersManager>();
        start.Managers.AddComponent<ShopPushHandler>();
        // Offers are only announced in the main menu.
        start.Managers.AddComponent<DiscountManager>()._blacklistedGameModes = Enum.GetValues<GameManager.DunvikGameModes>()
            .Where(static mode => mode != GameManager.DunvikGameModes.MainMenu)
            .ToArray();
        // The manager creates its menu beside itself, so it must be on the canvas.
        UiKit.Box(start.Screen("Cash shop", ScreenOrders.CashShop), "Manager").SceneObject.AddComponent<CashShopManager>();
    }
}
