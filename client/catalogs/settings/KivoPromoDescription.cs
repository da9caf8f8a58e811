using Purchase;
using Zorvik.Catalogs;
using Zorvik.Kivo.Shop;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>A temporary discount on all offers of a kind, or on a single one.</summary>
public class KivoPromoDescription : StoredRecord
{
    /// <summary>Calculated discounts are multiples of this, in percent.</summary>
    private const int DiscountStep = 5;

    [DtdSerializeField]
    internal ShopContentType _shopContentType;

    [DtdSerializeField]
    internal KivoPromoItemDescription? _kivoItemPromoItemDescription;

    [DtdSerializeField]
    internal int _percentage;

    [DtdSerializeField]
    internal int _durationInHours;

    [DtdSerializeField]
    internal bool _isGrouped = true;

    public KivoPromoDescription(ShopContentType shopContentType, int durationInHours, int percentage) =>
        (_shopContentType, _durationInHours, _percentage) = (shopContentType, durationInHours, percentage);

    public ShopContentType ShopContentType
    {
        get => _shopContentType;
        set => _shopContentType = value;
    }

    public int DurationInHours
    {
        get => _durationInHours;
        set => _durationInHours = value;
    }

    public int Percentage
    {
        get => _percentage;
        set => _percentage = value;
    }

    public float DiscountRatio => _percentage / 100f;

    /// <summary>Whether the promotion applies to all offers of this kind, not only to `KivoPromoItemDescription`.</summary>
    public bool IsGrouped
    {
        get => _isGrouped;
        set
        {
            _isGrouped = value;
            if (!value)
                _kivoItemPromoItemDescription = null;
        }
    }

    public KivoPromoItemDescription? KivoPromoItemDescription => _kivoItemPromoItemDescription;

    /// <summary>Returns the discount on the usual price in whole percent, rounded up to a multiple of 5.</summary>
    public static int ComputeDiscount(decimal price, decimal usual)
    {
        if (usual <= 0m)
            return 0;
        int less = 100 - (int)Math.Ceiling(price / usual * 100m);
        return (less + DiscountStep - 1) / DiscountStep * DiscountStep;
    }

    /// <summary>Returns an offer's discount on its usual price, in percent; 0 if the usual price is unknown.</summary>
    public static int ComputeDiscountPercentage(StoreDescription? offer)
    {
        if (offer is not { PromotedIAP.Length: > 0, StorePrices.Count: > 0 })
            return 0;
        StoreDescription? usual = DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetStore(offer.PromotedIAP);
        if (usual is not { StorePrices.Count: > 0 })
            return 0;
        return ComputeDiscount((decimal)offer.StorePrices.First().Value, (decimal)usual.StorePrices.First().Value);
    }

    /// <summary>
    /// Returns the promotion's highest discount in percent. For teams and tickets, the discount follows from the prices of the packs.
    /// </summary>
    public int ComputeRelatedItemsHighestDiscount()
    {
        ServerTag? tag = _shopContentType switch
        {
            ShopContentType.TeamPack => ServerTag.Team,
            ShopContentType.CreditPack => ServerTag.KivoTickets,
            _ => null,
        };
        if (tag is not { } kind)
            return _percentage;
        if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } purchases)
            return 0;
        return purchases.StoreDescriptions.Where(offer => offer.HasTag(kind)).Select(ComputeDiscountPercentage).DefaultIfEmpty().Max();
    }
}

/// <summary>A promotion that starts at midnight on a certain day.</summary>
public sealed class KivoDateBasedPromoDescription(DateTime date, ShopContentType shopContentType, int durationInHours, int percentage)
    : KivoPromoDescription(shopContentType, durationInHours, percentage),
        IComparable<KivoDateBasedPromoDescription>
{
    [DtdSerializeField]
    internal DateTime _startDate = date.Date;

    public DateTime StartDate => _startDate;
    public DateTime EndDate => _startDate.AddHours(_durationInHours);

    /// <summary>Sorts by start date, then by duration.</summary>
    public int CompareTo(KivoDateBasedPromoDescription? other) => (_startDate, EndDate).CompareTo((other!._startDate, other.EndDate));
}

/// <summary>A promotion on the pack of one league.</summary>
public sealed class KivoLeagueBasedPromoDescription(ShopContentType shopContentType, int league, int durationInHours, int percentage)
    : KivoPromoDescription(shopContentType, durationInHours, percentage),
        IComparable<KivoLeagueBasedPromoDescription>
{
    [DtdSerializeField]
    internal int _league = league;

    public int League => _league;

    public int CompareTo(KivoLeagueBasedPromoDescription? other) => _league - other!._league;
}
