/*
 * Catalog record for a gamertag image, which stores whether it is a banner or a badge and derives
 * the purchase type from that choice.
 */
using Purchase;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.Customization;

public enum GamertagType
{
    Banner = 0,
    Badge = 1,
}

/// <summary>A wide image behind a player's name, or a small one next to it.</summary>
public sealed class KivoGamertagDescription(int uniqueID) : KivoCustomizationTextureDescription(uniqueID)
{
    [DtdSerializeField]
    internal GamertagType _gamertagType;

    public KivoGamertagDescription()
        : this(0) { }

    public GamertagType GamertagType => _gamertagType;

    /// <summary>
    /// A stored value other than 0 or 1 throws here, so a new gamertag type needs its own case.
    /// </summary>
    public override PurchaseType GetPurchasableType() =>
        _gamertagType switch
        {
            GamertagType.Banner => PurchaseType.GamertagBanner,
            GamertagType.Badge => PurchaseType.GamertagBadge,
            _ => throw new NotImplementedException($"can't return a purchaseType for {_gamertagType}"),
        };
}
