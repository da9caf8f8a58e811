using Purchase;
using Store;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>A team, with its car and its drivers' helmets.</summary>
public sealed class TeamShopSlide : Component
{
    [Authored]
    internal ShopCarPack _carPack = null!;

    [Authored]
    internal ShopHelmetPack _helmet1Pack = null!;

    [Authored]
    internal ShopHelmetPack _helmet2Pack = null!;

    private IQuorStoreItem? _storeItem;

    public KivoTeam? Team => _carPack.Team;
    public string ItemUID { get; private set; } = "";

    // A large card that all slides share.
    public PerformancePartUILite? PerformancePartBigCard { get; set; }
    public SceneObject? PerformancePartBigCardGo { get; set; }

    /// <summary>Shows a team's car and helmets with their prices. A car without a team has no helmets.</summary>
    public void Init(IQuorStoreItem storeItem)
    {
        _storeItem = storeItem;
        ItemUID = storeItem.Id;
        _carPack.Init(storeItem);
        bool isOfTeam =
            ShopHelpers.GetTaggedPurchasable(ItemUID)?.HasTag(ServerTag.Team) == true
            || _carPack.Bundle?.Items.Exists(static id => ShopHelpers.GetTaggedPurchasable(id)?.HasTag(ServerTag.Team) == true) == true;
        FillHelmets(isOfTeam);
    }

    /// <summary>Lets the player choose the gifts of a pass.</summary>
    public void InitForSeasonPass(IQuorStoreItem storeItem)
    {
        _storeItem = storeItem;
        _carPack.InitForSeasonPass(storeItem);
        FillHelmets(isOfTeam: true);
    }

    /// <summary>Lets the player choose a helmet of the team's drivers of last season.</summary>
    public void InitForNewSeasonOffer(IQuorStoreItem storeItem)
    {
        _storeItem = storeItem;
        ItemUID = storeItem.Id;
        _carPack.Init(storeItem);
        FillHelmets(isOfTeam: true);
    }

    public void Refresh()
    {
        _carPack.Refresh();
        _helmet1Pack.Refresh();
        _helmet2Pack.Refresh();
    }

    // Bound to the part's card. Pressing the card again closes the large card.
    public void ShowInitializeBigPart()
    {
        if (PerformancePartBigCardGo == null)
            return;
        PerformancePartBigCardGo.SetActive(!PerformancePartBigCardGo.ActiveSelf);
        if (PerformancePartBigCardGo.ActiveSelf)
            ShopCarPack.InitPerformancePart(_storeItem, PerformancePartBigCard);
    }

    protected override void OnDestroy()
    {
        _storeItem = null;
        PerformancePartBigCard = null;
        PerformancePartBigCardGo = null;
    }

    private void FillHelmets(bool isOfTeam)
    {
        KivoSeasonData? season = isOfTeam
            ? DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoSeasonData(PassGifts.ShownSeason)
            : null;
        ShopHelmetPack[] packs = [_helmet1Pack, _helmet2Pack];
        for (int i = 0; i < packs.Length; i++)
        {
            IQuorStoreItem? helmet = GetHelmetFromTeam(i, season);
            packs[i].SceneObject.SetActive(helmet is not null);
            if (helmet is not null)
                packs[i].Init(helmet);
        }
    }

    /// <summary>Returns the store's item for a driver's helmet; null if it isn't sold.</summary>
    private IQuorStoreItem? GetHelmetFromTeam(int indexPilot, KivoSeasonData? seasonData)
    {
        if (
            Team is not { } team
            || seasonData?.Pilots.Values.Where(driver => driver.TeamUID == team.UniqueID).ElementAtOrDefault(indexPilot) is not { } driver
        )
            return null;
        IQuorStoreItem? item = ShopHelpers.GetHelmetStoreItem($"{driver.HelmetUID}", includeNotInCashShop: false);
        if (item is null)
            Logger.LogError(GetType().FullName, $" No helmet store item found for pilot {driver.Name}");
        return item;
    }
}
