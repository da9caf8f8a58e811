/*
 * Fills the shop popup for a car with its picture, model name, team name, price and owned state.
 * Init resolves the item to a car through FindVehicle, then uses the car's first model to find its
 * team in the current season. If either lookup fails, it returns before changing anything on
 * screen. OnDisable puts the buy button back, so Init only has to switch to the owned state.
 */
using Purchase;
using Store;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.old;

/// <summary>The content of the shop's popup for a car.</summary>
public sealed class ShopPopupCarPackContent : IShopPopupContent
{
    private const string Price = "GPEVENTS_UNLOCK_FOR";
    private const string PricePlaceholder = "%%price%%";

    [Authored]
    internal AsyncSpriteLoader _car = null!;

    [Authored]
    internal Label _carModel = null!;

    [Authored]
    internal SceneObject _buyButton = null!;

    [Authored]
    internal SceneObject _ownedText = null!;

    /// <param name="item">An offer that contains a car, or the car's bundle.</param>
    public override void Init(IQuorStoreItem item)
    {
        if (FindVehicle(item) is not { } vehicle)
            return;
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>() is not { } series)
        {
            Logger.LogError(GetType().Name, "Failed to retrieve kivo data catalog");
            return;
        }
        if (
            vehicle.ModelDescriptions.FirstOrDefault() is not { } first
            || series.GetCurrentSeasonTeamByModelDescUID(first.UniqueID) is not { } team
        )
        {
            Logger.LogWarning(GetType().Name, $"Failed to retrieve team for model: {vehicle.Name} : {vehicle.UniqueID}");
            return;
        }
        // With an empty path no load is requested, and the loader keeps what it had.
        if (vehicle.ThreeQuartersRightViewBundlePath.Length > 0)
            _car.LoadSprite(vehicle.ThreeQuartersRightViewBundlePath, PriorityLoad.Instant, null, forceReleaseOnDestroy: false);
        _carModel.Text = team.CarModel;
        // Either match is enough: the item's own id, or the car's id, which also covers a car that
        // was obtained through a different item.
        if (InventoryHelper.IsAlreadyPossessed(item.Id) || InventoryHelper.IsAlreadyPossessed($"{vehicle.UniqueID}", PurchaseType.Vehicle))
        {
            _buyButton.SetActive(false);
            _ownedText.SetActive(true);
        }
        if (ShopPopup.TryGetInstance is not { } popup)
            return;
        popup.Title.Text = team.Name;
        // The amount is read before the label gets its new key, because this plain price becomes
        // the value put in for the placeholder. An empty label ends the method and leaves the
        // price as it is.
        if (popup.Price is not { } price || price.Label!.Text is not { Length: > 0 } amount)
            return;
        price.SetUniqueId(Price);
        price.AddReplacementString(PricePlaceholder, amount);
        price.Enabled = true;
    }

    // Bound to a button.
    public void GoToShop()
    {
        ShopMenuPanel.Open(ShopSectionCategory.TeamTab);
        ShopPopup.TryGetInstance?.Hide();
    }

    /// <summary>Resets the buttons for the next offer.</summary>
    protected override void OnDisable()
    {
        _buyButton.SetActive(true);
        _ownedText.SetActive(false);
    }

    private Description? FindVehicle(IQuorStoreItem item)
    {
        ServerTag[] tags = [ServerTag.Car, ServerTag.Year2020, ServerTag.InGame];
        // An offer is resolved by the helper. Anything else is taken to be the car's bundle itself
        // and is searched by id among the bundles with these tags; no match leaves null, which
        // makes the method return null below.
        BundleDescription? bundle = item.Purchasable is StoreDescription offer
            ? ShopHelpers.RetrieveVehicleBundleFromStoreDesc(offer)
            : ShopHelpers
                .GetItemsByTags(tags, matchExactly: true)
                .OfType<BundleDescription>()
                .FirstOrDefault(car => car.UniqueID == item.Id);
        if (DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is not { } cars)
        {
            Logger.LogError(GetType().Name, "Failed to retrieve vehicle catalog");
            return null;
        }
        // Goes from bundle to model and from model to car, since the catalog is searched by bundle
        // id only for models here.
        return bundle is not null && cars.FindModelDescriptionByPurchasableBundleId(bundle.UniqueID) is { } model
            ? cars.FindDescriptionFromModelId(model.UniqueID)
            : null;
    }
}
