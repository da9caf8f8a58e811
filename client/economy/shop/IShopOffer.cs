using Store;
using Zorvik.Kivo.SeasonPass;

namespace Zorvik.Kivo.Shop;

public enum ShopOfferType
{
    LeaguePack = 0,
    SeasonPass = 2,
}

/// <summary>Something that the shop puts in front.</summary>
public abstract class IShopOffer(ShopOfferType offerType)
{
    public ShopOfferType OfferType { get; } = offerType;

    /// <summary>None once the store no longer has it.</summary>
    public virtual IQuorStoreItem? StoreItem => null;
}

/// <summary>What a league brings, for a while after the player has come there.</summary>
public sealed class LeagueShopOffer(int leagueIndex, IQuorStoreItem storeItem) : IShopOffer(ShopOfferType.LeaguePack)
{
    public int LeagueIndex => leagueIndex;
    public override IQuorStoreItem? StoreItem => storeItem;
}

/// <summary>The pass of a season that runs.</summary>
public sealed class SeasonPassOffer(int seasonUId) : IShopOffer(ShopOfferType.SeasonPass)
{
    public int SeasonUId => seasonUId;
    public override IQuorStoreItem? StoreItem => QuorStoreManager.TryGetInstance?.GetStoreItem(SeasonPassHelper.EventPassOffer);
}

/// <summary>Anything of the store.</summary>
public sealed class GenericShopOffer(IQuorStoreItem? storeItem) : IShopOffer(ShopOfferType.LeaguePack)
{
    public override IQuorStoreItem? StoreItem => storeItem;
}
