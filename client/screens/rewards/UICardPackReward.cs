/*
 * Carries the numbers of a card pack from UIRewardHelper to the screens. The constructor stores
 * its arguments unchanged and nothing can modify them afterwards, so an instance can be shared
 * between screens.
 */
namespace Zorvik.Kivo.UI;

/// <summary>Describes the content of a pack of parts: the guaranteed parts of each rarity, and the probabilities of the others.</summary>
public sealed class UICardPackReward(
    string packID,
    int minPartCount,
    int maxPartCount,
    int guaranteedRegularParts,
    int guaranteedRareParts,
    int guaranteedEpicParts,
    int guaranteedLegendaryParts,
    float regularPartsDropRate,
    float rarePartsDropRate,
    float epicPartsDropRate,
    float legendaryPartsDropRate
)
{
    /// <summary>
    /// Empty for a pack that UIRewardHelper builds from a special event pack, so don't rely on it
    /// as a key.
    /// </summary>
    public string PackID { get; } = packID;
    /// <summary>
    /// The caller must supply a consistent range, as the constructor doesn't compare the two
    /// bounds.
    /// </summary>
    public int MinPartCount { get; } = minPartCount;
    public int MaxPartCount { get; } = maxPartCount;
    public int GuaranteedRegularParts { get; } = guaranteedRegularParts;
    public int GuaranteedRareParts { get; } = guaranteedRareParts;
    public int GuaranteedEpicParts { get; } = guaranteedEpicParts;
    public int GuaranteedLegendaryParts { get; } = guaranteedLegendaryParts;
    public float RegularPartsDropRate { get; } = regularPartsDropRate;
    public float RarePartsDropRate { get; } = rarePartsDropRate;
    public float EpicPartsDropRate { get; } = epicPartsDropRate;
    public float LegendaryPartsDropRate { get; } = legendaryPartsDropRate;
}
