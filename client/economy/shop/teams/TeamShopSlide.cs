using Purchase;
using Store;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>A team: its car, and its drivers' helmets.</summary>
public sealed class TeamShopSlide : Component
{
    [Authored] internal ShopCarPack _carPack = null!;
    [Authored] internal ShopHelmetPack _helmet1Pack = null!, _helmet2Pack = null!;

    public KivoTeam? Team => _carPack.Team;
    public string ItemUID { get; private set; } = "";

    public void Init(IQuorStoreItem storeItem)
    {
        ItemUID = storeItem.Id;
        _carPack.Init(storeItem);
        KivoSeasonData? season = DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoSeasonData(PassGifts.ShownSeason);
        ShopHelmetPack[] packs = [_helmet1Pack, _helmet2Pack];
        for (int i = 0; i < packs.Length; i++)
        {
            IQuorStoreItem? helmet = GetHelmetFromTeam(i, season);
            packs[i].SceneObject.SetActive(helmet is not null);
            packs[i].Init(helmet);
        }
    }

    public void Refresh()
    {
        _carPack.Refresh();
        _helmet1Pack.Refresh();
        _helmet2Pack.Refresh();
    }

    /// <summary>None for a driver whose helmet isn't sold.</summary>
    private IQuorStoreItem? GetHelmetFromTeam(int indexPilot, KivoSeasonData? seasonData)
    {
        if (Team is not { } team || seasonData?.Pilots.Values.Where(driver => driver.TeamUID == team.UniqueID).ElementAtOrDefault(indexPilot) is not { } driver) return null;
        IQuorStoreItem? item = ShopHelpers.GetHelmetStoreItem($"{driver.HelmetUID}", includeNotInCashShop: false);
        if (item is null) Logger.LogError(GetType().FullName!, $" No helmet store item found for pilot {driver.Name}");
        return item;
    }
}
