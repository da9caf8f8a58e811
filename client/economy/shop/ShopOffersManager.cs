using global::Network;
using Purchase;
using SeasonalContent;
using Store;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.Tools;
using Zorvik.Savegame;

namespace Zorvik.Kivo.Shop;

/// <summary>Manages what the shop currently recommends to the player: the pack of the league, and passes of seasons.</summary>
public sealed class ShopOffersManager : Singleton<ShopOffersManager>, ISavableRoot
{
    private const string CURRENT_OFFERS_KEY = "currentOffers";
    private const string OFFER_KEY = "offer";
    private const string PROMO_KIVO_CREDITS = "kivoCreditsPromo";

    /// <summary>Time until the next request for the day's offers if the services didn't respond.</summary>
    private static readonly TimeSpan _retryInterval = TimeSpan.FromMinutes(1);

    /// <summary>Seconds between two checks for a new day or a change of the league.</summary>
    [Authored]
    internal float _refreshCheckIntervalInSec = 2f;

    private readonly List<IShopOffer> _currentOffers = [];
    private DateTime _nextRefreshDate;
    private float _secondsToCheck;
    private bool _isRequesting;
    private bool _hasFailed;
    private bool _isRestored;
    private int _offeredLeague;

    /// <summary>Whether the league's pack was for sale when the offers were created.</summary>
    private bool _wasPromoDay;
    private Listeners<Action<List<IShopOffer>>> _offersChangedEvent;

    public event Action<List<IShopOffer>> OffersChangedEvent
    {
        add => _offersChangedEvent.Add(value);
        remove => _offersChangedEvent.Remove(value);
    }

    /// <summary>Whether the player can buy the pack of their league.</summary>
    public bool IsLeaguePackAvailable { get; private set; }

    public SaveType SaveType => SaveType.ShopOffers;

    /// <summary>The promotions and their dates.</summary>
    public static KivoShopPromoSettingsDescription? ShopPromoDescription =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.ShopPromoSettings;

    private static int League => KivoPlayerProfile.Current?.Ranking.LeagueTier ?? -1;
    private static bool IsInMenu => GameManager.TryGetInstance?.CurrentGameModeType == GameManager.DunvikGameModes.MainMenu;

    /// <summary>Returns the offers. The league's pack comes first.</summary>
    public List<IShopOffer> CurrentOffers() => _currentOffers;

    /// <summary>Creates the offers. Only passes are offered if there is no data about promotions.</summary>
    public void InitOffers()
    {
        _currentOffers.Clear();
        if (!DatabaseManager.HasInstance)
            Logger.LogError(GetType().Name, "DatabaseManager has no instance !");
        else if (DatabaseManager.Instance.GetCatalog<KivoGameSettingsCatalog>() is not { } settings)
            Logger.LogError(GetType().Name, "KivoGameSettingsCatalog is null !");
        else
        {
            if (settings.Description?.ShopPromoSettings is null)
                Logger.LogError(GetType().Name, "Failed to retreive data from KivoGameSettingsCatalog !");
            UpdateOffers(League);
        }
    }

    public void OnLeaguePackBought()
    {
        StoredPrefsHelper.SetString(KivoConstants.LEAGUE_PROMO_START_KEY, StringFormattingTools.GetJSParsableDateLong(DateTime.MinValue));
        InitOffers();
    }

    public void OnSeasonPassBought() => InitOffers();

    public bool IsCurrentLeaguePackAlreadyBought()
    {
        IQuorStoreItem? pack = FindLeaguePackStoreItem(League);
        bool isOwned = IsPackAlreadyBought(pack);
        IsLeaguePackAvailable = pack is not null && !isOwned;
        return isOwned;
    }

    public static bool IsSpecialOfferAlreadyBought() => IsPackAlreadyBought(FindSpecialEventItem(League));

    public JSONNode SaveToJSON(Savegame.Savegame.Param? param) =>
        new JSONClass
        {
            [CURRENT_OFFERS_KEY] = new JSONArray(
                _currentOffers.Select(static offer => (JSONNode?)new JSONClass { [OFFER_KEY] = offer.SaveToJSON(null) })
            ),
            [PROMO_KIVO_CREDITS] = $"{false}",
        };

    public bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        if (json?[CURRENT_OFFERS_KEY] is not JSONArray offers)
            return false;
        _currentOffers.Clear();
        foreach (JSONNode? stored in offers)
        {
            if (IShopOffer.Load(stored?[OFFER_KEY]) is not { } offer)
                return false;
            _currentOffers.Add(offer);
        }
        return json.HasKey(PROMO_KIVO_CREDITS);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        SetNextRefreshDate();
    }

    protected override void OnFirstFrame()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LeagueChangedEvent += OnLeagueChanged;
        if (QuorStoreManager.TryGetInstance is not { } store)
            return;
        store.StoreLoadedEvent += OnStoreLoaded;
        if (store.StoreManagerLoaded)
            OnStoreLoaded();
    }

    /// <summary>
    /// Recreates the offers when the league or its promotion has changed. While the shop is open, also requests the new offers of each day.
    /// </summary>
    protected override void OnFrame()
    {
        _secondsToCheck -= Clock.FrameTime;
        if (_secondsToCheck > 0f)
            return;
        _secondsToCheck = _refreshCheckIntervalInSec;
        // The league may have changed during a race, when `OnLeagueChanged` does nothing. Its promotion may have begun or ended, for example because
        // the clock was corrected.
        if (_isRestored && IsInMenu && AreOffersOutdated())
            InitOffers();
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        if (_nextRefreshDate > now.AddDays(1))
            SetNextRefreshDate();
        if (
            _isRequesting
            || MainMenuNavigator.TryGetInstance?.FocusedButton?.Page != MainMenuPage.Shop
            || now < _nextRefreshDate
            || KivoPlayerProfile.Current is not { } player
        )
            return;
        _isRequesting = true;
        RequestHelper.Instance.PerformUpdatePlayerProfile(player, success =>
        {
            _isRequesting = false;
            if (this == null)
                return;
            if (success)
                SetNextRefreshDate();
            else
                _nextRefreshDate = SeasonalManager.GetSeasonalUTCNow() + _retryInterval;
            // Don't recreate the offers after repeated failures, because nothing has changed.
            if (success || !_hasFailed)
                InitOffers();
            _hasFailed = !success;
        });
    }

    protected override void OnDestroy()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LeagueChangedEvent -= OnLeagueChanged;
        if (QuorStoreManager.TryGetInstance is { } store)
            store.StoreLoadedEvent -= OnStoreLoaded;
        _currentOffers.Clear();
        base.OnDestroy();
    }

    private static bool IsPromoDay(int league) => ShopHelpers.IsLeaguePackPromoDay(league, checkPackAvailable: false);

    /// <summary>Returns the store's item for the pack of a league; null unless the league's promotion is running.</summary>
    private static IQuorStoreItem? FindLeaguePackStoreItem(int league) =>
        IsPromoDay(league) ? FindPack(pack => pack is LeaguePackDescription leaguePack && leaguePack.LeagueIndex == league) : null;

    private static IQuorStoreItem? FindSpecialEventItem(int league) =>
        FindPack(pack =>
            pack is SpecialEventPackDescription { ShowInCashShop: true } special
            && (special.LeagueIndex == -1 || special.LeagueIndex == league)
        );

    /// <summary>Returns the first offer that contains only a matching pack.</summary>
    private static IQuorStoreItem? FindPack(Predicate<CustomDescription?> isMeant) =>
        QuorStoreManager
            .TryGetInstance?.GetCashShopStoreItems()
            .FirstOrDefault(item =>
                item.Purchasable is StoreDescription { Items: [var only] } && isMeant(ShopHelpers.PurchaseDesc?.GetCustom(only))
            );

    private static bool IsPackAlreadyBought(IQuorStoreItem? pack) => pack is not null && InventoryHelper.IsAlreadyPossessed(pack.Id);

    /// <summary>
    /// Returns whether the player can buy the season's pass. Players who already take part in the season don't need the required league.
    /// </summary>
    private static bool IsPassForSale(GPEventSeasonDescription season, int league)
    {
        if (!SeasonPassHelper.IsEventPassForSale(season))
            return false;
        if (GPEventManager.TryGetInstance?.GetEventSeasonProfile(season.UniqueID) is { PoolId: >= 0 } played)
            return !played.SeasonPassAcquired;
        return season.Restriction is not { ApplyMinimumLeagueId: true } rules || league <= rules.MinimumLeagueId;
    }

    private void SetNextRefreshDate() => _nextRefreshDate = SeasonalManager.GetSeasonalUTCNow().Date.AddDays(1);

    /// <summary>
    /// Creates the offers when the store is loaded. Keeps the saved offers if the player owns the packs of the league and of the special event.
    /// </summary>
    private void OnStoreLoaded()
    {
        if (!_isRestored)
        {
            _isRestored = true;
            LoadResult result = Savegame.Savegame.Load(this);
            if (result == LoadResult.Success && IsCurrentLeaguePackAlreadyBought() && IsSpecialOfferAlreadyBought())
                return;
            if (result == LoadResult.Error)
            {
                Logger.LogError(GetType().Name, "Error while loading shop offers");
            }
            else if (result == LoadResult.Success)
            {
                Logger.Log(
                    GetType().Name,
                    "Current league pack or special pack has never been bought, but is not listed in the json => Reset current shop offers."
                );
            }
        }
        InitOffers();
    }

    private bool AreOffersOutdated() => _offeredLeague != League || _wasPromoDay != IsPromoDay(League);

    private void UpdateOffers(int league)
    {
        _offeredLeague = league;
        _wasPromoDay = IsPromoDay(league);
        _currentOffers.Clear();
        List<GPEventSeasonAgent> agents = [];
        SeasonalManager.TryGetInstance?.RetrieveOngoingSeasonalAgents(agents);
        IEnumerable<GPEventSeasonDescription> seasons = agents
            .Select(static agent => agent.ContentDescription)
            .OfType<GPEventSeasonDescription>()
            .Distinct();
        foreach (GPEventSeasonDescription season in seasons)
        {
            if (!IsPassForSale(season, league))
                continue;
            var offer = new SeasonPassOffer(season.UniqueID);
            if (offer.StoreItem is not null)
                _currentOffers.Add(offer);
            else
                Logger.LogError(GetType().Name, "Can not find pack description for Event Pass");
        }
        if (_currentOffers.Count > 1)
            _currentOffers.Shuffle();
        IQuorStoreItem? pack = FindLeaguePackStoreItem(league);
        IsLeaguePackAvailable = pack is not null && !IsPackAlreadyBought(pack);
        if (IsLeaguePackAvailable)
            _currentOffers.Insert(0, new LeagueShopOffer(league, pack!));
        Savegame.Savegame.Save(this);
        _offersChangedEvent.Alive?.Invoke(_currentOffers);
    }

    private void OnLeagueChanged(int previousLeague, int nextLeague, bool newHighestLeague)
    {
        if (previousLeague == nextLeague || !IsInMenu)
            return;
        try
        {
            UpdateOffers(nextLeague);
        }
        catch (Exception error)
        {
            // Don't rethrow the error, because other listeners also need the change of the league.
            Logger.LogError(GetType().Name, $"Error with OnLeague Changed: {error.Message}", error);
        }
    }
}
