using Purchase;
using Store;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.old;

/// <summary>A car, large.</summary>
public sealed class ShopPopupCarPackContent : IShopPopupContent
{
    [Authored] internal AsyncSpriteLoader _car = null!;
    [Authored] internal Label _teamName = null!;

    public override void Init(IQuorStoreItem item)
    {
        if (ShopHelpers.GetModelDescriptionFromStoreItem(item) is not { } model || DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.FindDescriptionFromModelId(model.UniqueID) is not { } car) return;
        if (DatabaseManager.Instance.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonTeamByModelDescUID(model.UniqueID) is not { } team)
        {
            Logger.LogWarning(GetType().Name, $"Failed to retrieve team for model: {car.Name} : {car.UniqueID}");
            return;
        }
        if (car.ThreeQuartersRightViewBundlePath.Length > 0) _car.LoadSprite(car.ThreeQuartersRightViewBundlePath, PriorityLoad.Instant, null, forceReleaseOnDestroy: false);
        _teamName.Text = $"{team.Name}\n<size=70%>{team.CarModel}</size>";
    }

    // Bound to a button.
    public void GoToShop()
    {
        MainMenuNavigator.TryGetInstance?.SwapNavigatorFocus(MainMenuPage.Shop);
        ShopMenuPanel.Current?.ShowSection(ShopSectionCategory.TeamTab);
        ShopPopup.TryGetInstance?.Hide();
    }
}
