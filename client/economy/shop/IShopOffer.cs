using Store;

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

/// <summary>Anything of the store.</summary>
public sealed class GenericShopOffer(IQuorStoreItem? storeItem) : IShopOffer(ShopOfferType.LeaguePack)
{
    public override IQuorStoreItem? StoreItem => storeItem;
}
