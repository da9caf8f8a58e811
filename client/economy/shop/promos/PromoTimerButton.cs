using System.Globalization;
using Purchase;
using Store;
using Vehicle;
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Kivo.Tools;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop;

/// <summary>Advertises the running promotions in the menu, one after another, and opens them.</summary>
public sealed class PromoTimerButton : Component
{
    /// <param name="ItemUID">Set for the pack of a single team; otherwise empty.</param>
    private sealed record PromoInfos(ShopContentType Type, DateTime EndPromo, int PromoAmount, string ItemUID = "", string Title = "")
    {
        public Sprite? Picture { get; set; }
    }

    /// <summary>Percent.</summary>
    private const int NewSeasonDiscount = 80;

    [Authored]
    internal SceneObject _mainContainer = null!;

    [Authored]
    internal CanvasGroup _transitionFader = null!;

    [Authored]
    internal Button _promoButton = null!;

    /// <summary>The object that displays each kind of offer; null for kinds that aren't advertised here.</summary>
    [Authored(isOptional: true)]
    internal SceneObject?[] _promoDisplayers = [];

    /// <summary>Cloned when the season's offer is opened.</summary>
    [Authored]
    internal NewSeasonCarConversionPopupWidget? _newSeasonPopup;

    [Authored]
    internal Image _carPromoImage = null!;

    [Authored]
    internal Label _carPromoText = null!;

    [Authored]
    internal Label _promoAmount = null!;

    [Authored]
    internal Label _remainingTime = null!;

    // Seconds.
    [Authored]
    internal float _delayBetweenPromos = 5f;

    [Authored]
    internal float _fadingDuration = 1f;

    [Authored]
    internal int _hoursAlertThreshold = 8;

    [Authored]
    internal Color _alertTimeColor = Color.Red;

    [Authored]
    internal Color _normalTimeColor = Color.White;

    private readonly List<PromoInfos> _activePromos = [];
    private PromoCountdown _clock = new();
    private float _currentDuration;
    private int _currentPromoIndex;

    /// <summary>Finds the running promotions and shows the first one.</summary>
    public void InitPromos()
    {
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= InitPromos;
        _activePromos.Clear();
        _activePromos.AddRange(
            CollectPromos().Where(promo => _promoDisplayers.ElementAtOrDefault((int)promo.Type) is { } display && display != null)
        );
        _currentPromoIndex = 0;
        _currentDuration = 0f;
        _transitionFader.Alpha = 1f;
        DisplayPromo(0);
    }

    public void DisplayPromo(int promoIndex)
    {
        _mainContainer.SetActive(_activePromos.Count > 0);
        if (_activePromos.Count == 0)
            return;
        _currentPromoIndex = promoIndex;
        PromoInfos promo = _activePromos[promoIndex];
        _clock.Start(promo.EndPromo);
        _promoAmount.Text = string.Create(CultureInfo.InvariantCulture, $"-{promo.PromoAmount}%");
        for (int i = 0; i < _promoDisplayers.Length; i++)
            if (_promoDisplayers[i] is { } display && display != null)
                display.SetActive(i == (int)promo.Type);
        ShowTeam(promo);
    }

    /// <summary>Opens the shop at the promotion with this index.</summary>
    public void OpenPromoPopup(int index)
    {
        if (index >= _activePromos.Count)
        {
            Logger.LogWarning(
                nameof(PromoTimerButton),
                $"Index {index} is too great for the number of active promos ({_activePromos.Count})"
            );
            return;
        }
        _currentPromoIndex = index;
        NavigateToPromoContent();
    }

    public void NavigateToPromoContent()
    {
        PromoInfos promo = _activePromos[_currentPromoIndex];
        switch (promo.Type)
        {
            case ShopContentType.PerformancePartsPack or ShopContentType.DailyPartsPack:
                ShopMenuPanel.Open(ShopSectionCategory.OfferTab);
                break;
            case ShopContentType.ResourcePack or ShopContentType.CreditPack:
                ShopMenuPanel.Open(ShopSectionCategory.CurrencyTab);
                break;
            case ShopContentType.CarPack or ShopContentType.HelmetPack or ShopContentType.TeamPack:
                ShopMenuPanel.Open(ShopSectionCategory.TeamTab);
                if (promo.ItemUID.Length > 0)
                {
                    ShopPopup.TryGetInstance?.Show(
                        ShopContentType.TeamPack,
                        QuorStoreManager.TryGetInstance?.GetStoreItem(promo.ItemUID),
                        callback: null
                    );
                }
                break;
            case ShopContentType.LeaguePack:
                OpenTile(TileType.LeaguePack, promo.Type);
                break;
            case ShopContentType.SeasonPass:
                OpenTile(TileType.SeasonPass, promo.Type);
                break;
            case ShopContentType.NewSeasonOffer:
                OpenNewSeason();
                break;
            default:
                Logger.LogWarning(nameof(PromoTimerButton), $"Promo type {promo.Type} is not handled");
                break;
        }
    }

    // Bound to the button.
    public void OnPromoButtonClicked()
    {
        if (_activePromos.Count > 0)
            NavigateToPromoContent();
    }

    /// <summary>Starts the display, except for new players, who don't see promotions.</summary>
    protected override void OnEnable()
    {
        _mainContainer.SetActive(false);
        if (TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague())
            return;
        if (ShopOffersManager.TryGetInstance is { } offers)
            offers.OffersChangedEvent += OnOffersChanged;
        if (DatabaseManager.TryGetInstance is not { } database)
            return;
        if (database.IsDatabaseLoaded)
            InitPromos();
        else
            database.LoadedEvent += InitPromos;
    }

    protected override void OnDisable()
    {
        if (ShopOffersManager.TryGetInstance is { } offers)
            offers.OffersChangedEvent -= OnOffersChanged;
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= InitPromos;
    }

    protected override void OnFrame()
    {
        if (_activePromos.Count == 0)
            return;
        if (_clock.IsOver)
        {
            InitPromos();
            return;
        }
        HandlePromoTransition();
        if (!_clock.TryFormat(_hoursAlertThreshold, out bool isAlert, out ReadOnlySpan<char> left))
            return;
        _remainingTime.SetText(left);
        _remainingTime.Color = isAlert ? _alertTimeColor : _normalTimeColor;
    }

    protected override void OnDestroy() => _activePromos.Clear();

    private void OpenNewSeason()
    {
        if (_newSeasonPopup == null || PopupManager.TryGetInstance is not { } popups)
        {
            ShopMenuPanel.Open(ShopSectionCategory.OfferTab);
            return;
        }
        NewSeasonCarConversionPopupWidget popup = Clone(_newSeasonPopup, popups.Transform);
        popup.SceneObject.SetActive(true);
        popup.Show();
        popup.ShowOffer(!StoredPrefsHelper.TryGetBool(KivoConstants.SEASON_2020_OFFER_IS_DEFAULT_OFFER, out bool isDefault) || isDefault);
    }

    /// <summary>Opens the page of offers. When the page is loaded, shows the details of its first tile of this type.</summary>
    private static void OpenTile(TileType type, ShopContentType content)
    {
        ShopMenuPanel.Open(ShopSectionCategory.OfferTab);
        if (ShopMenuPanel.Current is not { Tabs: [var offers, ..] })
            return;
        offers.WhenReady(() =>
        {
            if (offers.GetShopTilesByType(type) is [var tile, ..])
                tile.OnInfoButtonClicked();
            else
                Logger.Log(nameof(PromoTimerButton), $"Canceled shop pop-up opening: Failed to retrieve a tile of type: {content}");
        });
    }

    /// <summary>Returns the promotions that haven't ended.</summary>
    private static IEnumerable<PromoInfos> CollectPromos()
    {
        if (KivoPlayerProfile.Current is not { } player)
            return [];
        List<PromoInfos> found = [];
        if (
            ShopHelpers.GetCurrentLeaguePromoDescription() is { } league
            && ShopHelpers.IsLeaguePackPromoDay(player.Ranking.LeagueTier, checkPackAvailable: true)
        )
            found.Add(new PromoInfos(ShopContentType.LeaguePack, player.ShopProfile.LeaguePromoEndDate, league.Percentage));
        ShopHelpers.StoreNewSeasonOfferState();
        if (ShopHelpers.FindEndOfNewSeasonOffer() is { } end && !ShopHelpers.HasNewSeasOnOfferBeenBought())
            found.Add(new PromoInfos(ShopContentType.NewSeasonOffer, end, NewSeasonDiscount));
        foreach (KivoDateBasedPromoDescription promotion in ShopHelpers.GetContentInPromo())
            if (Describe(promotion) is { } promo)
                found.Add(promo);
        return found.Where(static promo => promo.EndPromo > PromoCountdown.Now);
    }

    /// <summary>Returns what to display for a promotion, or null if it isn't advertised.</summary>
    private static PromoInfos? Describe(KivoDateBasedPromoDescription promotion)
    {
        ShopContentType type = promotion.ShopContentType;
        if (!ShopHelpers.IsUseful(type))
            return null;
        if (promotion.IsGrouped || type != ShopContentType.TeamPack)
        {
            int percentage = promotion.IsGrouped ? promotion.ComputeRelatedItemsHighestDiscount() : promotion.Percentage;
            return new PromoInfos(
                type,
                promotion.EndDate,
                percentage,
                Title: type == ShopContentType.TeamPack ? LocalizationTools.GetText("CASHSHOP_OFFICIAL18LABEL") : ""
            );
        }
        if (promotion.KivoPromoItemDescription?.GetItemDescription() is not StoreDescription pack)
        {
            Logger.LogError(nameof(PromoTimerButton), $"Null item description returned for promo {type} starting on {promotion.StartDate}");
            return null;
        }
        BundleDescription? car = ShopHelpers.RetrieveVehicleBundleFromStoreDesc(pack);
        if (
            pack.Items.Exists(static item => InventoryHelper.IsAlreadyPossessed(item))
            || car?.Items.Exists(static item => InventoryHelper.IsAlreadyPossessed(item, PurchaseType.Vehicle)) == true
        )
            return null;
        DatabaseManager database = DatabaseManager.Instance;
        if (
            car is null
            || database.GetCatalog<Catalog>() is not { } cars
            || cars.FindModelDescriptionByPurchasableBundleId(car.UniqueID) is not { } model
            || database.GetCatalog<KivoDataCatalog>()?.GetCurrentSeasonTeamByModelDescUID(model.UniqueID) is not { } team
        )
        {
            Logger.LogWarning(nameof(PromoTimerButton), $"Failed to retrieve car model for bundle: {car?.UniqueID}");
            return null;
        }
        var promo = new PromoInfos(
            type,
            promotion.EndDate,
            KivoPromoDescription.ComputeDiscountPercentage(pack),
            pack.UniqueID,
            LocalizationTools.GetText("CASHSHOP_TEAM_PACK").Replace("%%carName%%", team.ShortName, StringComparison.Ordinal)
        );
        if (cars.FindDescriptionFromModelId(model.UniqueID) is { ThreeQuartersRightViewBundlePath: { Length: > 0 } path })
            SpriteLoaderHelper.LoadAsyncSprite(path, picture => promo.Picture = picture, PriorityLoad.Instant);
        return promo;
    }

    private void ShowTeam(PromoInfos promo)
    {
        bool isTeam = promo.Type == ShopContentType.TeamPack;
        _carPromoImage.Enabled = isTeam && promo.Picture != null;
        if (promo.Picture is { } picture)
            _carPromoImage.Sprite = picture;
        if (isTeam)
            _carPromoText.Text = promo.Title;
    }

    /// <summary>Fades to the next promotion, if there is more than one.</summary>
    private void HandlePromoTransition()
    {
        if (_activePromos.Count < 2)
            return;
        if (_currentDuration <= _fadingDuration)
            _transitionFader.Alpha = _currentDuration / _fadingDuration;
        _currentDuration += Clock.FrameTime;
        if (_currentDuration > _delayBetweenPromos && UINavigationUtils.IsAboutToBePressed(this))
            _currentDuration = _delayBetweenPromos;
        if (_currentDuration >= _delayBetweenPromos)
            _transitionFader.Alpha = Math.Max(0f, 1f - (_currentDuration - _delayBetweenPromos) / _fadingDuration);
        if (_currentDuration < _delayBetweenPromos + _fadingDuration)
            return;
        _currentDuration = 0f;
        DisplayPromo((_currentPromoIndex + 1) % _activePromos.Count);
    }

    private void OnOffersChanged(List<IShopOffer> newOffers) => InitPromos();
}
