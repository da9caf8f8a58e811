using Purchase;
using global::Network;
using Store;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop.UI.Tile;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>What there is today, and packs of parts for the player's league.</summary>
public sealed class OffersShopTab : IShopTab
{
    private const int MULTI_TILE_SLIDE_INDEX = 1, SecondPart = 2, FirstPack = 3, Packs = 3;

    [Authored] internal string _dailyPartTileTemplatePath = "", _smallSizePartPackTileTemplatePath = "", _fullSizePartPackTileTemplatePath = "";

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
    }

    protected override void InitializePacks()
    {
        KivoShopProfile? shop = KivoPlayerProfile.Current?.ShopProfile;
        AddDailyPart(shop?.FirstShopDailySlot, MULTI_TILE_SLIDE_INDEX, 0);
        AddDailyPart(shop?.SecondShopDailySlot, SecondPart, 1);
        AddPacks();
    }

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

    private void OnRefreshNeeded()
    {
        // The services know what there is today.
        if (KivoPlayerProfile.Current is { } player) RequestHelper.Instance.PerformUpdatePlayerProfile(player, _ => RefreshPacks());
    }
}
