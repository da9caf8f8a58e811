/*
 * Shows a helmet in the shop popup together with its driver, the driver's country and the team's
 * color. HelmetOwner does the lookup: it turns the offer into a bundle, reads the bundle's first
 * item as a numeric key, and searches the seasons for the driver. Init then fills the labels, sets
 * the owned state and lets the owner load both pictures. If no owner is found, an error is logged
 * and the content stays as it was.
 */
using Purchase;
using Store;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Shows a driver's helmet and details about the driver in the shop's popup.</summary>
public sealed class ShopPopupHelmetPackContent : IShopPopupContent
{
    [Authored]
    internal Label _country = null!;

    [Authored]
    internal Label _pilotName = null!;

    [Authored]
    internal AsyncSpriteLoader _flagImage = null!;

    [Authored]
    internal AsyncSpriteLoader _helmetImage = null!;

    [Authored]
    internal Image _background = null!;

    [Authored]
    internal SceneObject _buyButton = null!;

    [Authored]
    internal SceneObject _ownedText = null!;

    public override void Init(IQuorStoreItem item)
    {
        if (item.Purchasable is not StoreDescription offer || HelmetOwner.Find(offer) is not { } owner)
        {
            Logger.LogError(GetType().Name, $"No pilot found for bundle : {item.Purchasable?.GetName()}");
            return;
        }
        _background.Color = owner.Team.MainColor;
        _country.Text = owner.CountryName;
        _pilotName.Text = owner.Driver.Name;
        // Owned if the inventory has this item, or has the helmet by its own id, for instance from
        // a different offer.
        bool isOwned =
            InventoryHelper.IsAlreadyPossessed(item.Id)
            || InventoryHelper.IsAlreadyPossessed($"{owner.Driver.HelmetUID}", PurchaseType.OfficialHelmet);
        _buyButton.SetActive(!isOwned);
        _ownedText.SetActive(isOwned);
        owner.ShowFlag(_flagImage);
        owner.ShowHelmet(_helmetImage);
    }

    /// <summary>
    /// Returns to the buyable state when the popup closes, so an owned helmet doesn't affect what
    /// is shown next.
    /// </summary>
    protected override void OnDisable()
    {
        _buyButton.SetActive(true);
        _ownedText.SetActive(false);
    }
}

/// <summary>The driver who wears a helmet, and the driver's latest team.</summary>
internal sealed record HelmetOwner(KivoPilot Driver, KivoTeam Team, int TeamOrder)
{
    /// <summary>
    /// The invariant upper case keeps the key the same in every device language; a Turkish culture
    /// would turn the i in "it" into a dotted capital, and the key would not match.
    /// </summary>
    public string CountryName => LocalizationTools.GetText(ShopHelmetPack.COUNTRY_NAME_PREFIX + Driver.CountryCode.ToUpperInvariant());

    /// <summary>
    /// Gives null if the offer has no helmet bundle, the bundle is empty, or its first item isn't a
    /// number.
    /// </summary>
    public static HelmetOwner? Find(StoreDescription offer) =>
        ShopHelpers.RetrieveHelmetBundleFromStoreDesc(offer) is { Items: [var first, ..] } && int.TryParse(first, out int key)
            ? Find(key)
            : null;

    public void ShowFlag(AsyncSpriteLoader image) =>
        Load(
            image,
            DatabaseManager.TryGetInstance?.FlagDatabase?.GetFlagIconPath(Driver.CountryCode),
            $"Flag for country code {Driver.CountryCode} not found in flags database."
        );

    public void ShowHelmet(AsyncSpriteLoader image) =>
        Load(
            image,
            DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(Driver.HelmetUID)?.SpritePath,
            "Unable to find helmet or its sprite path"
        );

    /// <param name="key">Id of the driver, or of the driver's helmet.</param>
    private static HelmetOwner? Find(int key)
    {
        HelmetOwner? found = null;
        // Goes through all seasons without stopping at a match, so a later one replaces an earlier
        // one and the last season in the catalog's order decides the team. Without a catalog the
        // loop doesn't run and the result is null.
        foreach (KivoSeasonData season in DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.Seasons.Values.ToArray() ?? [])
        {
            // The key is tried as a driver id first, and as a helmet id only if that fails.
            KivoPilot? driver = season.Pilots.GetValueOrDefault(key)
                ?? season.Pilots.Values.FirstOrDefault(pilot => pilot.HelmetUID == key);
            // A driver whose team is missing from the same season is skipped, which keeps an
            // earlier match.
            if (driver is not null && season.Teams.TryGetValue(driver.TeamUID, out KivoTeam? team))
                found = new HelmetOwner(driver, team, season.TeamsOrder.IndexOf(team.UniqueID));
        }
        return found;
    }

    /// <summary>
    /// A missing path is only logged; the image keeps its state and the rest of the popup is still
    /// filled.
    /// </summary>
    private static void Load(AsyncSpriteLoader image, string? path, string error)
    {
        if (!string.IsNullOrEmpty(path))
            image.LoadSprite(path, PriorityLoad.High, null, forceReleaseOnDestroy: false);
        else
            Logger.LogError(nameof(HelmetOwner), error);
    }
}
