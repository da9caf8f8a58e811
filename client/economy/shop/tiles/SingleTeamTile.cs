/*
 * Fills a shop tile with one team pack. Initialise traces the pack's vehicle bundle to a car model
 * and its team, shows names, images and currencies, and then lets RefreshPricing choose between
 * the owned state, a promotion price and the regular price. Afterwards the tile reacts to two
 * events: a finished purchase arrives in OnRewardsReceived, and an inventory change arrives in
 * OnInventoryChanged. Both can move the tile to the owned state, and an inventory change that
 * doesn't do so only rewrites the currencies.
 */
using System.Globalization;
using Purchase;
using Store;
using Vehicle;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Rewards;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>A team's car and its drivers' helmets, together with currencies, for one price.</summary>
public sealed class SingleTeamTile : IShopTile
{
    private const string OwnedTextId = "CASHSHOP_CAR_OWNED";

    [Authored]
    internal Label _teamNamePack = null!;

    [Authored]
    internal Label _carNameText = null!;

    [Authored]
    internal Label _helmetsText = null!;

    [Authored]
    internal Label _currencyText = null!;

    [Authored]
    internal AsyncSpriteLoader _teamLogo = null!;

    [Authored]
    internal AsyncSpriteLoader _teamCar = null!;

    /// <summary>The images of the helmets, one for each driver.</summary>
    [Authored]
    internal AsyncSpriteLoader[] _teamHelmets = [];

    /// <summary>
    /// Its active state doubles as the record that the pack is already marked as owned, which
    /// OnInventoryChanged reads.
    /// </summary>
    [Authored]
    internal SceneObject _ownedLayer = null!;

    [Authored]
    internal Image _coloredBackground = null!;

    /// <summary>
    /// Keeps the profile whose event was subscribed to, so that OnDestroy unsubscribes from that
    /// same object even if the current player profile has been replaced. Stays null if there is no
    /// player profile yet.
    /// </summary>
    private KivoInventoryProfile? _inventory;

    public override TileType TileType => TileType.Team;
    public override ShopContentType ShopPopupContent => ShopContentType.TeamPack;

    /// <summary>
    /// One possessed item is enough, either directly in the pack or inside its vehicle bundle,
    /// where items are looked up as vehicles. A pack without such a bundle is judged by its direct
    /// items alone.
    /// </summary>
    private bool IsOwned =>
        StoreDescription is { } pack
        && (
            pack.Items.Exists(static item => InventoryHelper.IsAlreadyPossessed(item))
            || ShopHelpers
                .RetrieveVehicleBundleFromStoreDesc(pack)
                ?.Items.Exists(static item => InventoryHelper.IsAlreadyPossessed(item, PurchaseType.Vehicle)) == true
        );

    /// <summary>
    /// Returns false if the item, its team or its car can't be found. A slider then destroys the
    /// tile instead of adding it.
    /// </summary>
    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        StartLoading();
        _inventory ??= KivoPlayerProfile.Current?.KivoInventoryProfile;
        if (_inventory is not null)
            _inventory.Changed += OnInventoryChanged;
        // The order matters because each step needs the result of the one before, and the first
        // failure skips the rest. The car is checked separately, since a team can be found while
        // the car's description is missing.
        bool isFilled =
            base.Initialise(desc, priorityLoad)
            && StoreDescription is { } pack
            && FindTeam(pack, out Description? car) is { } team
            && car is not null
            && Show(pack, team, car, priorityLoad);
        if (isFilled)
            RefreshPricing();
        StopLoading();
        return isFilled;
    }

    /// <summary>Starts the purchase. If the player can still choose a free car from the season's pass, opens that choice instead.</summary>
    public override void OnBuyButtonClicked()
    {
        if (PassGifts.IsCarAvailable)
            ShopMenuPanel.SetupPendingRewardIfNeeded();
        else
            base.OnBuyButtonClicked();
    }

    /// <summary>
    /// Starts from a state without discount and owned layer, so that it can be called again after
    /// the situation has changed.
    /// </summary>
    public void RefreshPricing()
    {
        Discount?.SceneObject.SetActive(false);
        _ownedLayer.SetActive(false);
        if (StoreDescription is not { } pack)
            return;
        // Ownership comes before any promotion, so a pack that the player owns never shows a
        // discounted price.
        if (IsOwned)
        {
            SetOwnedState();
            return;
        }
        if (pack.IsPromo)
        {
            // A promotion for exactly this pack wins over one that covers team packs as a group.
            // The first lookup respects the promotion's dates.
            KivoDateBasedPromoDescription? promotion = ShopHelpers.GetDateBasedPromoByContentId(pack.UniqueID, ignoreDate: false)
                ?? ShopHelpers.GetGroupedDateBasedPromoByContentType(ShopContentType.TeamPack);
            if (promotion is not null)
            {
                SetupPromoPricing(promotion, isFakePromo: false);
                Banner?.ShowPromoCountdown(promotion.EndDate, "", null);
                return;
            }
            // Only logged. The method continues below, so the tile still gets the regular price
            // and no countdown.
            Logger.LogError(GetType().Name, $"Team Pack is discounted but no promoDescription has been found for item {pack.PromotedIAP}");
        }
        SetupPricing();
        Banner?.Hide(resetType: false);
    }

    /// <summary>
    /// Replaces the price with the "owned" text and blocks the button, so that the pack can't be
    /// bought again from this tile.
    /// </summary>
    public void SetOwnedState()
    {
        _ownedLayer.SetActive(true);
        Footer?.Initialize(new LocalizedString(OwnedTextId), null);
        Footer?.SetInteractable(false);
        Banner?.Hide(resetType: true);
    }

    /// <summary>Shows the player what the pack contained.</summary>
    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        if (!success)
            return;
        RewardsHelper.DisplayRewardsFromRewardFeedbackManager(rewards ?? []);
        KivoCustomizationHelpers.OnVehiclePurchased();
        Support.SupportGameplayManager.TryGetInstance?.UpdateOwnedCarsProperties();
        // The tile is marked before the refresh is requested. An inventory change that arrives
        // later then finds the owned layer active and does nothing.
        SetOwnedState();
        RaiseRefresh();
    }

    protected override void OnDestroy()
    {
        if (_inventory is not null)
            _inventory.Changed -= OnInventoryChanged;
        _inventory = null;
        base.OnDestroy();
    }

    /// <summary>Marks the pack as owned when the player gets its car in another way. A new helmet changes the pack's points.</summary>
    private void OnInventoryChanged()
    {
        // Leaves early once the pack is marked, which keeps further inventory changes from
        // requesting a refresh each time.
        if (_ownedLayer.ActiveSelf || StoreDescription is not { } pack)
            return;
        if (!IsOwned)
        {
            // The price stays as it is here. Only the points depend on which helmets the player
            // has.
            ShowMoney(pack);
            return;
        }
        SetOwnedState();
        RaiseRefresh();
    }

    /// <summary>
    /// Goes from the pack to its vehicle bundle, from there to the car model, and from the model to
    /// both the car and this season's team. Returns null without a model or team, and logs which
    /// link was missing.
    /// </summary>
    private KivoTeam? FindTeam(StoreDescription pack, out Description? car)
    {
        car = null;
        string bundle = ShopHelpers.RetrieveVehicleBundleFromStoreDesc(pack)?.UniqueID ?? "";
        DatabaseManager database = DatabaseManager.Instance;
        if (database.GetCatalog<Catalog>() is not { } cars || cars.FindModelDescriptionByPurchasableBundleId(bundle) is not { } model)
        {
            Logger.LogWarning(GetType().Name, $"Failed to retrieve car model for bundle: {pack.UniqueID} : {bundle}");
            return null;
        }
        car = cars.FindDescriptionFromModelId(model.UniqueID);
        KivoTeam? team = database.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonTeamByModelDescUID(model.UniqueID);
        if (team is null)
            Logger.LogWarning(GetType().Name, $"Failed to retrieve team for model: {model.Name} : {model.UniqueID}");
        return team;
    }

    /// <summary>
    /// Returns true in all cases, which lets Initialise use it as the last link of its chain of
    /// conditions.
    /// </summary>
    private bool Show(StoreDescription pack, KivoTeam team, Description car, PriorityLoad priority)
    {
        _teamNamePack.Text = team.Name;
        _carNameText.Text = team.CarModel;
        _coloredBackground.Color = team.MainColor;
        Load(_teamLogo, team.LogoPath, priority);
        Load(_teamCar, car.ThreeQuartersRightViewBundlePath, priority);
        // Can't be null at this point, because FindTeam has already got the team from this
        // catalog.
        KivoDataCatalog series = DatabaseManager.Instance.GetCatalog<KivoDataCatalog>()!;
        KivoPilot[] drivers = [.. series.GetCurrentSeasonData()?.Pilots.Values.Where(driver => driver.TeamUID == team.UniqueID) ?? []];
        _helmetsText.Text = string.Join('\n', drivers.Select(static driver => ShortenName(driver.Name)));
        // Counts the images in use, not the drivers, so a driver without a usable helmet leaves no
        // gap. If the second of three drivers has none, the first and third helmets go to images 0
        // and 1. Helmets beyond the last image are dropped, but the names above still list all
        // drivers.
        int used = 0;
        foreach (KivoPilot driver in drivers)
        {
            if (series.GetKivoHelmet(driver.HelmetUID) is not { SpritePath.Length: > 0 } helmet)
                Logger.Log(GetType().Name, $"Failed to retrieve valid data to display {driver.Name}'s helmet");
            else if (used < _teamHelmets.Length)
                Load(_teamHelmets[used++], helmet.SpritePath, priority);
        }
        ShowMoney(pack);
        return true;
    }

    /// <summary>Shows the currencies that the pack contains, including the points for helmets that the player already owns.</summary>
    private void ShowMoney(StoreDescription pack)
    {
        if (DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()?.Description is not { } catalog)
            return;
        // Zero for an owned pack, because its own helmets would otherwise count as duplicates once
        // they have been bought.
        int pointsForOwned = IsOwned
            ? 0
            : ShopHelpers
                .GetHelmetPrices(catalog, pack)
                .Where(static helmet => InventoryHelper.IsAlreadyPossessed(helmet.Key, PurchaseType.OfficialHelmet))
                .Sum(static helmet => helmet.Value);
        // Currencies lie two levels down: a pack item leads to a bundle, and that bundle's items
        // lead to the ones that hold the money. Only those with both tags count. The extra goes to
        // points and not to tickets: with 500 points and an owned helmet worth 200, the line shows
        // 700 points, while the tickets stay unchanged.
        _currencyText.Text = string.Join(
            '\n',
            from outer in pack.Items
            from inner in catalog.GetBundle(outer)?.Items ?? []
            let money = catalog.GetBundle(inner)
            where money?.HasTags([ServerTag.ResourcePoints, ServerTag.KivoTickets], hasAll: true) == true
            from reward in money.Rewards
            where reward.Type is Consumable.ResourcePoint or Consumable.KivoTicket
            let extra = reward.Type == Consumable.ResourcePoint ? pointsForOwned : 0
            select FormatHelper.FormatPrice(reward.Type, reward.Value + extra, setFreeTextifEmpty: false)
        );
    }

    /// <summary>Returns a name like "A. Berg".</summary>
    private static string ShortenName(string name)
    {
        // Uses the first two words only: "Anna Berg" becomes "A. Berg", and "Anna van Berg"
        // becomes "A. van". A single word gives just the initial and the dot, and a blank name
        // gives an empty text.
        string[] words = name.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return words is [var first, ..] ? string.Create(CultureInfo.InvariantCulture, $"{first[0]}. {words.ElementAtOrDefault(1)}") : "";
    }

    /// <summary>
    /// An empty path hides the picture, so nothing is requested for it.
    /// </summary>
    private static void Load(AsyncSpriteLoader picture, string path, PriorityLoad priority)
    {
        if (path.Length > 0)
            picture.LoadSprite(path, priority, null, forceReleaseOnDestroy: false);
        else
            picture.Hide();
    }
}
