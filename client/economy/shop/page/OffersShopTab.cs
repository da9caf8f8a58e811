using Purchase;
using global::Network;
using Store;
using Zorvik.Kivo.Ads;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Kivo.UI;
using Zorvik.Kivo.VIP;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>What there is today, and packs of parts for the player's league.</summary>
public sealed class OffersShopTab : IShopTab
{
    private const int SLIDER_SLOT_INDEX = 0, MULTI_TILE_SLIDE_INDEX = 1, SecondPart = 2, FirstPack = 3, Packs = 3;

    [Authored] internal string _topOffersTileTemplatePath = "", _vipBoxTileTemplatePath = "", _freeBoxTileTemplatePath = "", _dailyPartTileTemplatePath = "", _smallSizePartPackTileTemplatePath = "", _fullSizePartPackTileTemplatePath = "";

    private const string NoPack = "-1";

    /// <summary>Seconds between two looks at the clock.</summary>
    private const float LookInterval = 2f;

    private ServerTag _shownLeague;
    private DateTime _shownDay;
    private KivoAdData? _dailyGift;
    private float _untilLook;
    private bool _isAsking, _wasVIP;

    /// <summary>Who is still learning takes the packs of the league above.</summary>
    private static ServerTag LeagueTag => ServerTag.League0 + (byte)Math.Min(KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0, ServerTag.League8 - ServerTag.League0);

    public override void Initialize()
    {
        DailyPartTile.RefreshPerformancePartsTabEvent += OnRefreshNeeded;
        base.Initialize();
    }

    public override void ClearSection()
    {
        base.ClearSection();
        DailyPartTile.RefreshPerformancePartsTabEvent -= OnRefreshNeeded;
        ListenTo(null);
    }

    protected override void InitializePacks()
    {
        KivoShopProfile? shop = KivoPlayerProfile.Current?.ShopProfile;
        (_shownLeague, _shownDay, _wasVIP) = (LeagueTag, shop?.NextUtcUpdate ?? default, VIPHelper.IsPlayerVIP());
        InstantiateTile(_topOffersTileTemplatePath, SLIDER_SLOT_INDEX, tile =>
        {
            if (tile is TopOffersTile offers) offers.ScrollRectStepped = ScrollRectStepped;
            return tile is TopOffersTile;
        });
        if (shop is { IsDailyGiftVIPAvailable: true } && VIPHelper.IsPlayerVIP()) AddVIPBox();
        AddFreeBox(shop?.FreeShopDailySlot?.ItemId);
        AddDailyPart(shop?.FirstShopDailySlot, MULTI_TILE_SLIDE_INDEX, 0);
        AddDailyPart(shop?.SecondShopDailySlot, SecondPart, 1);
        AddPacks();
    }

    /// <summary>Another day or another league brings other offers, and a VIP has a box.</summary>
    protected override void OnFrame()
    {
        _untilLook -= Clock.UnscaledFrameTime;
        if (_untilLook > 0f || KivoPlayerProfile.Current?.ShopProfile is not { } shop) return;
        _untilLook = LookInterval;
        if (_shownLeague != LeagueTag || _shownDay != shop.NextUtcUpdate || _wasVIP != VIPHelper.IsPlayerVIP()) RefreshPacks();
    }

    /// <summary>Lies over the first part of the day until it was taken.</summary>
    private void AddVIPBox()
    {
        if (ShopHelpers.GetItemsByTags([ServerTag.Vip, ServerTag.Daily, ServerTag.Free, LeagueTag]).OfType<CustomDescription>().FirstOrDefault() is not { } box) return;
        InstantiateTile(_vipBoxTileTemplatePath, MULTI_TILE_SLIDE_INDEX, tile =>
        {
            tile.RefreshTileContentEvent += OnVIPTileRefreshed;
            return FillWith(tile, new QuorInGameStoreItem(box, box));
        });
    }

    /// <summary>Only while there is a film for it: nobody could open it otherwise.</summary>
    private void AddFreeBox(string? id)
    {
        KivoAdData? gift = KivoPlayerProfile.Current?.AdsProfile.DailyGiftAd;
        ListenTo(gift);
        if (!IsUIDValid(id) || gift is null || KivoAdsGameplayManager.TryGetInstance?.GetButtonStateBasedOnAdType(KivoAdType.DailyGift, gift)
            is not (KivoAdsGameplayManager.State.Ready or KivoAdsGameplayManager.State.Loading)) return;
        if (ShopHelpers.PurchaseDesc?.GetCustom(id!) is PerformancePartsPackDescription box)
            InstantiateTile(_freeBoxTileTemplatePath, MULTI_TILE_SLIDE_INDEX, tile => FillWith(tile, new QuorInGameStoreItem(box, box)));
        else Logger.LogError(GetType().Name, $"Failed to retrieve performance part from player profile #{id}");
    }

    private static bool IsUIDValid(string? uid) => !string.IsNullOrWhiteSpace(uid) && uid != NoPack;

    /// <summary>Each sign-in brings another one.</summary>
    private void ListenTo(KivoAdData? gift)
    {
        if (ReferenceEquals(_dailyGift, gift)) return;
        if (_dailyGift is { } former) former.AdCompleted -= OnDailyAdWatched;
        _dailyGift = gift;
        if (gift is not null) gift.AdCompleted += OnDailyAdWatched;
    }

    private void OnDailyAdWatched()
    {
        if (KivoAdsGameplayManager.TryGetInstance?.DroppedPartsDescriptionsUIDs is { Length: > 0 } parts)
        {
            KivoRewardFeedbackManager.TryGetInstance?.DisplayPartsFeedback([.. parts.Select(RnDHelpers.FindPartDesc).OfType<PerformancePartDescription>()], null, haveNext: false);
            RnDHelpers.RefreshMainMenuPartNotifications();
        }
        if (KivoPlayerProfile.Current?.ShopProfile is { } shop)
        {
            shop.FreePackUID = NoPack;
            shop.OnFreePackOpened();
        }
        if (ShopTileSlots.ElementAtOrDefault(MULTI_TILE_SLIDE_INDEX) is not ShopMultiTileSlot slot) return;
        slot.HideFreeBoxTile();
        slot.DestroyTile(TileType.FreeBox);
    }

    private void OnVIPTileRefreshed(IShopTile tile) => (ShopTileSlots.ElementAtOrDefault(MULTI_TILE_SLIDE_INDEX) as ShopMultiTileSlot)?.ShowNextTile();

    private void AddDailyPart(ShopDailySlot? slot, int place, int position)
    {
        if (slot?.GetDailyPack() is not { } pack)
        {
            Logger.LogError(GetType().Name, $"Failed to retrieve performance part data from tags / item id is: {slot?.ItemId}");
            return;
        }
        InstantiateTile(_dailyPartTileTemplatePath, place, tile => tile is DailyPartTile part && FillWith(tile, new QuorInGameStoreItem(pack, pack)) && part.InitialiseTile(slot, position));
    }

    /// <summary>The last one has the large place.</summary>
    private void AddPacks()
    {
        PerformancePartsPackDescription[] packs = [.. ShopHelpers.GetItemsByTags([ServerTag.PerformanceParts, ServerTag.InGame, ServerTag.Regular, LeagueTag], matchExactly: true)
            .OfType<PerformancePartsPackDescription>().Where(static pack => pack.ShowInCashShop).Take(Packs).OrderBy(static pack => pack.MinPartCount)];
        for (int i = 0; i < packs.Length; i++)
        {
            PerformancePartsPackDescription pack = packs[i];
            InstantiateTile(i == Packs - 1 ? _fullSizePartPackTileTemplatePath : _smallSizePartPackTileTemplatePath, FirstPack + i, tile => FillWith(tile, new QuorInGameStoreItem(pack, pack)));
        }
    }

    /// <summary>The services know what there is today.</summary>
    private void OnRefreshNeeded()
    {
        if (_isAsking || KivoPlayerProfile.Current is not { } player) return;
        _isAsking = true;
        RequestHelper.Instance.PerformUpdatePlayerProfile(player, _ =>
        {
            _isAsking = false;
            if (this != null) RefreshPacks();
        });
    }
}
