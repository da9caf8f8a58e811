using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Purchase;

public enum PartsPackIconSize
{
    Small = 0,
    Medium = 1,
    Large = 2,
    Daily = 3,
}

/// <summary>A part that the shop sells for one day.</summary>
public sealed class DailyPartPackDescription() : IShopPackDescription(CustomPurchaseType.DailyPart)
{
    [DtdSerializeField]
    internal PartRarity _rarity = PartRarity.Regular;

    public PartRarity Rarity => _rarity;

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.RnD.Rarity.Value] = _rarity.ToString();
        return json;
    }
}

/// <summary>A box of parts that is sold in the shop or given as a reward.</summary>
public sealed class PerformancePartsPackDescription()
    : IShopPackDescription(CustomPurchaseType.PerformancePartsPack),
        IComparable<PerformancePartsPackDescription>
{
    [DtdSerializeField]
    internal PartsPackIconSize _iconSize = PartsPackIconSize.Medium;

    [DtdSerializeField]
    internal int _minLeagueAvailable;

    [DtdSerializeField]
    internal int _maxLeagueAvailable; // Stored; nothing reads it.

    public PartsPackIconSize IconSize => _iconSize;
    public int MinLeagueAvailable => _minLeagueAvailable;
    public int MaxLeagueAvailable => _maxLeagueAvailable;

    /// <summary>Sorts the packs in the order in which the shop displays them.</summary>
    public int CompareTo(PerformancePartsPackDescription? y) =>
        y is null ? 1 : (_minLeagueAvailable, _minPartCount).CompareTo((y._minLeagueAvailable, y._minPartCount));
}
