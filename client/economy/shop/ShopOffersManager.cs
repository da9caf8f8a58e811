using Purchase;
using SeasonalContent;
using Store;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.SeasonPass;

namespace Zorvik.Kivo.Shop;

/// <summary>Knows what the shop recommends to the player at the moment: the pack of his league, and passes of seasons.</summary>
public sealed class ShopOffersManager : Singleton<ShopOffersManager>
{
    private readonly List<IShopOffer> _currentOffers = [];
    private Listeners<Action<List<IShopOffer>>> _offersChangedEvent;

    public event Action<List<IShopOffer>> OffersChangedEvent { add => _offersChangedEvent.Add(value); remove => _offersChangedEvent.Remove(value); }

    /// <summary>The pack of the player's league is sold, and isn't his yet.</summary>
    public bool IsLeaguePackAvailable { get; private set; }

    public List<IShopOffer> CurrentOffers() => _currentOffers;

    public void InitOffers()
    {
        _currentOffers.Clear();
        int league = KivoPlayerProfile.Current?.Ranking.LeagueTier ?? -1;
        IQuorStoreItem? pack = FindLeaguePackStoreItem(league);
        IsLeaguePackAvailable = pack is not null && !InventoryHelper.IsAlreadyPossessed(pack.Id);
        if (IsLeaguePackAvailable) _currentOffers.Add(new LeagueShopOffer(league, pack!));
        foreach (GPEventSeasonDescription season in DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>()?.GetContentDescriptions<GPEventSeasonDescription>() ?? [])
            if (SeasonPassHelper.IsEventPassForSale(season) && !SeasonPassHelper.DoPlayerOwnSeasonPass(season.UniqueID)) _currentOffers.Add(new SeasonPassOffer(season.UniqueID));
        _offersChangedEvent.Alive?.Invoke(_currentOffers);
    }

    public void OnLeaguePackBought() => InitOffers();
    public void OnSeasonPassBought() => InitOffers();

    protected override void OnFirstFrame()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } player) player.LeagueChangedEvent += OnLeagueChanged;
    }

    protected override void OnDestroy()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } player) player.LeagueChangedEvent -= OnLeagueChanged;
        base.OnDestroy();
    }

    /// <summary>While the league's promotion runs.</summary>
    private static IQuorStoreItem? FindLeaguePackStoreItem(int league) =>
        ShopHelpers.GetCurrentLeaguePromoDescription() is null || KivoPlayerProfile.Current?.ShopProfile.LeaguePromoEndDate <= ShopHelpers.UtcNow ? null
            : QuorStoreManager.TryGetInstance?.GetCashShopStoreItems().FirstOrDefault(item => item.Purchasable is StoreDescription { Items: [var only] }
                && ShopHelpers.PurchaseDesc?.GetCustom(only) is LeaguePackDescription pack && pack.LeagueIndex == league);

    private void OnLeagueChanged(int previousLeague, int nextLeague, bool newHighestLeague)
    {
        if (previousLeague != nextLeague) InitOffers();
    }
}
