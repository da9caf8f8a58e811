using global::Network;
using Purchase;
using Store;
using Zorvik.Kivo.Ads;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Kivo.VIP;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Today's offers, and packs of parts for the player's league.</summary>
public sealed class OffersShopTab : IShopTab
{
    private const int SLIDER_SLOT_INDEX = 0;
    private const int MULTI_TILE_SLIDE_INDEX = 1;
    private const int SecondPart = 2;
    private const int FirstPack = 3;
    private const int Packs = 3;
    private const string NoPack = "-1";

    /// <summary>Seconds between two checks for changes.</summary>
    private const float CheckInterval = 2f;

    [Authored]
    internal string _topOffersTileTemplatePath = "";

    [Authored]
    internal string _vipBoxTileTemplatePath = "";

    [Authored]
    internal string _freeBoxTileTemplatePath = "";

    [Authored]
    internal string _dailyPartTileTemplatePath = "";

    [Authored]
    internal string _smallSizePartPackTileTemplatePath = "";

    [Authored]
    internal string _fullSizePartPackTileTemplatePath = "";

    private ServerTag _shownLeague;
    private DateTime _shownDay;
    private KivoAdData? _dailyGift;
    private VIPBoxTile? _vipBoxTile;
    private FreeBoxTile? _freeBoxTile;
    private float _secondsToCheck;
    private bool _isRequesting;
    private bool _wasVIP;

    /// <summary>
    /// Whether a purchase is waiting for the services. No tile may be replaced during this time, because the buying tile needs the response.
    /// </summary>
    private static bool IsBuying => AsyncOperationWaitingManager.TryGetInstance is { IsModal: true };

    private ShopMultiTileSlot? GiftsSlot => ShopTileSlots.ElementAtOrDefault(MULTI_TILE_SLIDE_INDEX) as ShopMultiTileSlot;

    public override void Initialize()
    {
        DailyPartTile.RefreshPerformancePartsTabEvent += OnRefreshNeeded;
        base.Initialize();
    }

    public override void ClearSection()
    {
        base.ClearSection();
        DailyPartTile.RefreshPerformancePartsTabEvent -= OnRefreshNeeded;
        SetDailyGift(null);
        ClearFreeBox();
        _vipBoxTile = null;
    }

    protected override void InitializePacks()
    {
        KivoShopProfile? shop = KivoPlayerProfile.Current?.ShopProfile;
        _shownLeague = GetPlayerLeagueTag();
        _shownDay = shop?.NextUtcUpdate ?? default;
        _wasVIP = VIPHelper.IsPlayerVIP();
        InstantiateTile(_topOffersTileTemplatePath, SLIDER_SLOT_INDEX, InitializeTopOfferTile);
        if (shop is { IsDailyGiftVIPAvailable: true } && VIPHelper.IsPlayerVIP())
            AddVIPBox();
        AddFreeBox(shop?.FreeShopDailySlot?.ItemId);
        AddDailyPart(shop?.FirstShopDailySlot, MULTI_TILE_SLIDE_INDEX, 0);
        AddDailyPart(shop?.SecondShopDailySlot, SecondPart, 1);
        InitializePerformancePackTiles();
    }

    /// <summary>Updates the offers when the day, the player's league or the VIP status has changed.</summary>
    protected override void OnFrame()
    {
        _secondsToCheck -= Clock.UnscaledFrameTime;
        if (_secondsToCheck > 0f || !IsReady || IsBuying || KivoPlayerProfile.Current?.ShopProfile is not { } shop)
            return;
        _secondsToCheck = CheckInterval;
        if (_shownLeague != GetPlayerLeagueTag() || _shownDay != shop.NextUtcUpdate || _wasVIP != VIPHelper.IsPlayerVIP())
            RefreshPacks();
    }

    /// <summary>Returns the tag of the player's league, or of the lowest league if the player is still in the tutorial.</summary>
    private static ServerTag GetPlayerLeagueTag() =>
        ServerTag.League0 + (byte)Math.Min(KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0, ServerTag.League8 - ServerTag.League0);

    private static ServerTag[] AddLeagueTags(params ServerTag[] tags)
    {
        var all = new ServerTag[tags.Length + 1];
        tags.CopyTo(all, 0);
        all[^1] = GetPlayerLeagueTag();
        return all;
    }

    private static bool IsUIDValid(string? uid) => !string.IsNullOrWhiteSpace(uid) && uid != NoPack;

    private bool InitializeTopOfferTile(IShopTile tile)
    {
        if (tile is not TopOffersTile offers)
            return false;
        offers.ScrollRectStepped = ScrollRectStepped;
        return true;
    }

    // The VIP box and the free box hide the first daily part until the player has opened them.

    private void AddVIPBox()
    {
        ServerTag[] tags = AddLeagueTags(ServerTag.Vip, ServerTag.Daily, ServerTag.Free);
        if (ShopHelpers.GetItemsByTags(tags).OfType<CustomDescription>().FirstOrDefault() is { } box)
            InstantiateTile(_vipBoxTileTemplatePath, MULTI_TILE_SLIDE_INDEX, tile => InitializeVipBoxTile(tile, box));
        else
            Logger.LogError(GetType().Name, $"Unable to find purchasable matching VIP tags : {string.Join(' ', tags)}");
    }

    private bool InitializeVipBoxTile(IShopTile tile, CustomDescription box)
    {
        _vipBoxTile = tile as VIPBoxTile;
        if (_vipBoxTile is null || !FillWith(tile, new QuorInGameStoreItem(box, box)))
            return false;
        tile.RefreshTileContentEvent += OnVIPTileRefreshed;
        return true;
    }

    /// <summary>Adds the free box if there is an advert for it. The player opens the box by watching the advert.</summary>
    private void AddFreeBox(string? id)
    {
        KivoAdData? gift = KivoPlayerProfile.Current?.AdsProfile.DailyGiftAd;
        SetDailyGift(gift);
        if (
            !IsUIDValid(id)
            || gift is null
            || KivoAdsGameplayManager.TryGetInstance?.GetButtonStateBasedOnAdType(KivoAdType.DailyGift, gift)
                is not (KivoAdsGameplayManager.State.Ready or KivoAdsGameplayManager.State.Loading)
        )
            return;
        if (ShopHelpers.PurchaseDesc?.GetCustom(id!) is PerformancePartsPackDescription box)
            InstantiateTile(_freeBoxTileTemplatePath, MULTI_TILE_SLIDE_INDEX, tile => InitializeFreeBoxTile(tile, box));
        else
            Logger.LogError(GetType().Name, $"Failed to retrieve performance part from player profile #{id}");
    }

    private bool InitializeFreeBoxTile(IShopTile tile, PerformancePartsPackDescription desc)
    {
        _freeBoxTile = tile as FreeBoxTile;
        if (_freeBoxTile is null || !FillWith(tile, new QuorInGameStoreItem(desc, desc)))
            return false;
        if (KivoAdsGameplayManager.TryGetInstance is { } films)
            films.OnAdStateUpdate += CheckIfShouldHideDailyBox;
        return true;
    }

    /// <summary>Subscribes to the advert for the free box. Each sign-in creates a new advert.</summary>
    private void SetDailyGift(KivoAdData? gift)
    {
        if (ReferenceEquals(_dailyGift, gift))
            return;
        if (_dailyGift is { } former)
            former.AdCompleted -= OnDailyAdWatched;
        _dailyGift = gift;
        if (gift is not null)
            gift.AdCompleted += OnDailyAdWatched;
    }

    /// <summary>Reveals the contents of the box, which has been opened.</summary>
    private void OnDailyAdWatched()
    {
        if (KivoAdsGameplayManager.TryGetInstance?.DroppedPartsDescriptionsUIDs is { Length: > 0 } parts)
            ShopHelpers.RevealParts(parts);
        if (KivoPlayerProfile.Current?.ShopProfile is { } shop)
        {
            shop.FreePackUID = NoPack;
            shop.OnFreePackOpened();
        }
        HideDailyBoxShopTile();
    }

    /// <summary>Hides the free box when its advert is no longer available.</summary>
    private void CheckIfShouldHideDailyBox(KivoAdType adType, KivoAdsGameplayManager.State state, KivoAdData data)
    {
        if (adType == KivoAdType.DailyGift && state == KivoAdsGameplayManager.State.Unavailable)
            HideDailyBoxShopTile();
    }

    /// <summary>Removes the free box. All other tiles stay.</summary>
    private void HideDailyBoxShopTile()
    {
        ClearFreeBox();
        if (GiftsSlot is not { } slot)
            return;
        slot.HideFreeBoxTile();
        slot.DestroyTile(TileType.FreeBox);
    }

    private void ClearFreeBox()
    {
        if (_freeBoxTile is not null && KivoAdsGameplayManager.TryGetInstance is { } films)
            films.OnAdStateUpdate -= CheckIfShouldHideDailyBox;
        _freeBoxTile = null;
    }

    /// <summary>Shows the next tile when the player has received the parts of the VIP box.</summary>
    private void OnVIPTileRefreshed(IShopTile tile)
    {
        tile.RefreshTileContentEvent -= OnVIPTileRefreshed;
        GiftsSlot?.ShowNextTile();
        // Hide the tile here, because the slot doesn't hide its last tile.
        if (_vipBoxTile != null)
            _vipBoxTile.SceneObject.SetActive(false);
        _vipBoxTile = null;
    }

    private void AddDailyPart(ShopDailySlot? slot, int place, int position)
    {
        if (slot is null)
        {
            // Today's parts are unknown until the player is signed in.
            if (_shownDay != default)
                Logger.LogError(GetType().Name, $"{(position == 0 ? "First" : "Second")} daily part slot is null");
        }
        else if (!IsUIDValid(slot.ItemId))
        {
            Logger.LogError(GetType().Name, $"Invalid id for daily part #{position}: {slot.ItemId}");
        }
        else if (slot.GetDailyPack() is not { } pack)
        {
            Logger.LogError(GetType().Name, $"Failed to retrieve performance part data from tags / item id is: {slot.ItemId}");
        }
        else
        {
            InstantiateTile(_dailyPartTileTemplatePath, place, tile =>
                tile is DailyPartTile part && FillWith(tile, new QuorInGameStoreItem(pack, pack)) && part.InitialiseTile(slot, position)
            );
        }
    }

    /// <summary>Adds the packs of parts. The third pack gets the large slot.</summary>
    private void InitializePerformancePackTiles()
    {
        PerformancePartsPackDescription[] packs = ShopHelpers
            .GetItemsByTags(AddLeagueTags(ServerTag.PerformanceParts, ServerTag.InGame, ServerTag.Regular), matchExactly: true)
            .OfType<PerformancePartsPackDescription>()
            .Where(static pack => pack.ShowInCashShop)
            .Take(Packs)
            .Order()
            .ToArray();
        for (int i = 0; i < packs.Length; i++)
        {
            PerformancePartsPackDescription pack = packs[i];
            InstantiateTile(i == Packs - 1 ? _fullSizePartPackTileTemplatePath : _smallSizePartPackTileTemplatePath, FirstPack + i, tile =>
                FillWith(tile, new QuorInGameStoreItem(pack, pack))
            );
        }
    }

    /// <summary>Requests today's offers from the services.</summary>
    private void OnRefreshNeeded()
    {
        if (_isRequesting || KivoPlayerProfile.Current is not { } player)
            return;
        _isRequesting = true;
        RequestHelper.Instance.PerformUpdatePlayerProfile(player, _ =>
        {
            _isRequesting = false;
            _shownDay = default;
            _secondsToCheck = 0f;
        });
    }
}
