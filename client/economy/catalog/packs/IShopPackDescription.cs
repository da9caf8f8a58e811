/*
 * Adds to a catalog entry the number of parts in a pack, the guaranteed parts and the drop rate
 * per rarity. SetPartsContent writes the counts and clears the rates, so a caller that wants rates
 * must set them afterwards, as _CopyProperties does. ToJSONString extends the JSON of the base
 * class, and several derived packs extend it in turn with their own content.
 */
using Zorvik.Serialization;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters.Purchase;

namespace Purchase;

/// <summary>A pack that may contain parts for research.</summary>
public abstract class IShopPackDescription : CustomDescription
{
    /// <summary>
    /// PerformancePartsPackDescription.CompareTo also sorts by this count when two packs have the
    /// same minimum league.
    /// </summary>
    [DtdSerializeField]
    internal int _minPartCount;

    [DtdSerializeField]
    internal int _maxPartCount;

    [DtdSerializeField]
    internal int _guaranteedRegularParts;

    [DtdSerializeField]
    internal int _guaranteedRareParts;

    [DtdSerializeField]
    internal int _guaranteedEpicParts;

    [DtdSerializeField]
    internal int _guaranteedLegendaryParts;

    /// <summary>
    /// SetPartsContent resets this rate and the three below, so a value set before that call is
    /// lost.
    /// </summary>
    [DtdSerializeField]
    internal float _regularPartsDropRate;

    [DtdSerializeField]
    internal float _rarePartsDropRate;

    [DtdSerializeField]
    internal float _epicPartsDropRate;

    [DtdSerializeField]
    internal float _legendaryPartsDropRate;

    /// <summary>
    /// Isn't written by ToJSONString, and SetPartsContent leaves it alone; _CopyProperties copies
    /// it.
    /// </summary>
    [DtdSerializeField]
    internal PartRarity _rarityColor = PartRarity.Regular;

    /// <summary>
    /// These defaults are set after the base constructor and before the body of a derived one, so
    /// SpecializedPackDescription can turn instant rewards and the display in the cash shop off
    /// again.
    /// </summary>
    protected IShopPackDescription(CustomPurchaseType customType, ConsumableState state = ConsumableState.Consumable)
        : base(customType) => (_instantRewards, _consumableState, _showInCashShop) = (true, state, true);

    public int MinPartCount => _minPartCount;
    public int MaxPartCount => _maxPartCount;
    public int GuaranteedRegularParts => _guaranteedRegularParts;
    public int GuaranteedRareParts => _guaranteedRareParts;
    public int GuaranteedEpicParts => _guaranteedEpicParts;
    public int GuaranteedLegendaryParts => _guaranteedLegendaryParts;
    public float RegularPartsDropRate => _regularPartsDropRate;
    public float RarePartsDropRate => _rarePartsDropRate;
    public float EpicPartsDropRate => _epicPartsDropRate;
    public float LegendaryPartsDropRate => _legendaryPartsDropRate;

    /// <summary>The rarity that defines the pack's colour.</summary>
    public PartRarity RarityColor => _rarityColor;

    /// <summary>
    /// Copies the part counts, the drop rates and the colour only. The id, name, tags and other
    /// inherited fields of this pack stay as they are, and so do the fields of derived classes,
    /// such as the credits of a league pack.
    /// </summary>
    public void _CopyProperties(IShopPackDescription descriptionToCopy)
    {
        SetPartsContent(
            descriptionToCopy._minPartCount,
            descriptionToCopy._maxPartCount,
            descriptionToCopy._guaranteedRegularParts,
            descriptionToCopy._guaranteedRareParts,
            descriptionToCopy._guaranteedEpicParts,
            descriptionToCopy._guaranteedLegendaryParts
        );
        // The rates must come after SetPartsContent, which has just set them to 0.
        _regularPartsDropRate = descriptionToCopy._regularPartsDropRate;
        _rarePartsDropRate = descriptionToCopy._rarePartsDropRate;
        _epicPartsDropRate = descriptionToCopy._epicPartsDropRate;
        _legendaryPartsDropRate = descriptionToCopy._legendaryPartsDropRate;
        _rarityColor = descriptionToCopy._rarityColor;
    }

    /// <summary>
    /// Looks at the guaranteed counts alone: a pack with a minimum of 3 parts and four guaranteed
    /// counts of 0 returns false, whatever its drop rates.
    /// </summary>
    public bool HasGuaranteedParts() =>
        _guaranteedRegularParts >= 1 || _guaranteedRareParts >= 1 || _guaranteedEpicParts >= 1 || _guaranteedLegendaryParts >= 1;

    /// <summary>Sets the number of parts in the pack, and resets the drop rates to 0.</summary>
    public void SetPartsContent(
        int minPartCount,
        int maxPartCount,
        int guaranteedRegularParts,
        int guaranteedRareParts,
        int guaranteedEpicParts,
        int guaranteedLegendaryParts
    )
    {
        _minPartCount = minPartCount;
        _maxPartCount = maxPartCount;
        _guaranteedRegularParts = guaranteedRegularParts;
        _guaranteedRareParts = guaranteedRareParts;
        _guaranteedEpicParts = guaranteedEpicParts;
        _guaranteedLegendaryParts = guaranteedLegendaryParts;
        _regularPartsDropRate = 0f;
        _rarePartsDropRate = 0f;
        _epicPartsDropRate = 0f;
        _legendaryPartsDropRate = 0f;
    }

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        json[Keys.MinPartCount.Value] = JSONNode.Text(_minPartCount);
        json[Keys.MaxPartCount.Value] = JSONNode.Text(_maxPartCount);
        json[Keys.GuaranteedRegularParts.Value] = JSONNode.Text(_guaranteedRegularParts);
        json[Keys.GuaranteedRareParts.Value] = JSONNode.Text(_guaranteedRareParts);
        json[Keys.GuaranteedEpicParts.Value] = JSONNode.Text(_guaranteedEpicParts);
        json[Keys.GuaranteedLegendaryParts.Value] = JSONNode.Text(_guaranteedLegendaryParts);
        json[Keys.RegularPartsDropRate.Value] = JSONNode.Text(_regularPartsDropRate);
        json[Keys.RarePartsDropRate.Value] = JSONNode.Text(_rarePartsDropRate);
        json[Keys.EpicPartsDropRate.Value] = JSONNode.Text(_epicPartsDropRate);
        json[Keys.LegendaryPartsDropRate.Value] = JSONNode.Text(_legendaryPartsDropRate);
        return json;
    }
}
