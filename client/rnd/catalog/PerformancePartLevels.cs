/*
 * Holds what one level step costs for each of the four rarities: copies of the part in one class,
 * resource points in the other. KivoRnDDescription keeps a list of each, in which entry 0 is the
 * step from level 0, and reads one rarity from all entries to write its JSON arrays.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>Copies of a part that the next level requires, by rarity. Negative if there is no next level.</summary>
public sealed class PerformancePartUpgradeLevel : StoredRecord
{
    [DtdSerializeField]
    internal int _partCountRegular;

    [DtdSerializeField]
    internal int _partCountRare;

    [DtdSerializeField]
    internal int _partCountEpic;

    [DtdSerializeField]
    internal int _partCountLegendary;

    public int PartCountRegular => _partCountRegular;
    public int PartCountRare => _partCountRare;
    public int PartCountEpic => _partCountEpic;
    public int PartCountLegendary => _partCountLegendary;

    /// <summary>
    /// For regular counts of 2 and 4 in two successive entries, KivoRnDDescription writes [-1,2,4].
    /// A new rarity needs its own field and case here, or the call throws.
    /// </summary>
    public int GetPartCount(PartRarity rarity) =>
        rarity switch
        {
            PartRarity.Regular => _partCountRegular,
            PartRarity.Rare => _partCountRare,
            PartRarity.Epic => _partCountEpic,
            PartRarity.Legendary => _partCountLegendary,
            _ => throw new NotImplementedException($"Unknown part rarity: {rarity}"),
        };
}

/// <summary>Resource points required for the next level.</summary>
public sealed class PerformancePartManufactureLevel : StoredRecord
{
    [DtdSerializeField]
    internal int _resourcePointsRegular;

    [DtdSerializeField]
    internal int _resourcePointsRare;

    [DtdSerializeField]
    internal int _resourcePointsEpic;

    [DtdSerializeField]
    internal int _resourcePointsLegendary;

    public int ResourcePointsRegular => _resourcePointsRegular;
    public int ResourcePointsRare => _resourcePointsRare;
    public int ResourcePointsEpic => _resourcePointsEpic;
    public int ResourcePointsLegendary => _resourcePointsLegendary;

    /// <summary>
    /// Uses the same cases as GetPartCount, so a new rarity must be added to both. An unknown value
    /// throws instead of returning 0, which would look like a free level.
    /// </summary>
    public int GetResourcePoints(PartRarity rarity) =>
        rarity switch
        {
            PartRarity.Regular => _resourcePointsRegular,
            PartRarity.Rare => _resourcePointsRare,
            PartRarity.Epic => _resourcePointsEpic,
            PartRarity.Legendary => _resourcePointsLegendary,
            _ => throw new NotImplementedException($"Unknown part rarity: {rarity}"),
        };
}
