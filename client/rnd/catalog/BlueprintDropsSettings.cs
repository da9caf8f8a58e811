using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>The parts and rarities of blueprints in each league.</summary>
public sealed class BlueprintDropsSettings : StoredRecord
{
    [DtdSerializeField]
    internal List<PartRarity> _dropSequence = [];

    /// <summary>One for each league.</summary>
    [DtdSerializeField]
    internal List<LeagueBlueprintPool> _blueprintPools = [];

    public IReadOnlyList<PartRarity> DropSequence => _dropSequence;
    public IReadOnlyList<LeagueBlueprintPool> BlueprintPools => _blueprintPools;

    public LeagueBlueprintPool? FindBlueprintPool(int leagueIndex) => _blueprintPools.Find(pool => pool._leagueTier == leagueIndex);

    /// <summary>Returns the IDs of a league's parts with this rarity. Throws if the league has no pool.</summary>
    public List<int> GetPartsDescByRarity(int leagueIndex, PartRarity rarity) =>
        FindBlueprintPool(leagueIndex)!
            ._partDescUIDs.Where(part => RnDHelpers.Catalog?.FindPerformancePartDesc(part)?.Rarity == rarity)
            .ToList();

    /// <summary>Returns the rarities of successive blueprints. The values include their quotation marks.</summary>
    public JSONArray DropSequenceAsJSONArray() => new(_dropSequence.Select(static rarity => (JSONNode)$"\"{rarity}\""));

    public JSONArray GetDropSequenceForLeagueTier(int leagueTier) =>
        FindBlueprintPool(leagueTier)?.DropSequenceAsJSONArray() ?? new JSONArray();
}

/// <summary>The parts that a league unlocks, and the rarities of its blueprints.</summary>
public sealed class LeagueBlueprintPool : StoredRecord
{
    [DtdSerializeField, DtdFormerlySerializedAs("_leagueIndex")]
    internal int _leagueTier;

    [DtdSerializeField]
    internal List<int> _partDescUIDs = [];

    /// <summary>Rarities of successive blueprints.</summary>
    [DtdSerializeField]
    internal List<PartRarity> _dropSequence = [];

    [DtdSerializeField]
    internal int _sequenceCount = 100;

    /// <summary>The share of each rarity in the sequence.</summary>
    [DtdSerializeField]
    internal Dictionary<PartRarity, float> _averageDropRate = [];

    // Drop rates of the shop's two daily parts, by rarity.
    [DtdSerializeField]
    internal Dictionary<PartRarity, float> _dailyPartDropRatesSlot1 = CreateEmptyRates(); // Stored; nothing reads it.

    [DtdSerializeField]
    internal Dictionary<PartRarity, float> _dailyPartDropRatesSlot2 = CreateEmptyRates(); // Stored; nothing reads it.

    public int LeagueTier => _leagueTier;
    public IReadOnlyList<int> PartDescUIDs => _partDescUIDs;
    public IReadOnlyList<PartRarity> DropSequence => _dropSequence;
    public IReadOnlyDictionary<PartRarity, float> DailyPartDropRatesSlot1 => _dailyPartDropRatesSlot1;
    public IReadOnlyDictionary<PartRarity, float> DailyPartDropRatesSlot2 => _dailyPartDropRatesSlot2;

    public JSONArray DropSequenceAsJSONArray() => new(_dropSequence.Select(static rarity => (JSONNode)$"{rarity}"));

    /// <summary>Spreads each rarity evenly over the drop sequence, starting with the rarest.</summary>
    public void PopulateSequence()
    {
        _dropSequence = [.. Enumerable.Repeat(PartRarity.Regular, _sequenceCount)];
        for (PartRarity rarity = PartRarity.Legendary; rarity > PartRarity.Regular; rarity--)
        {
            if (_averageDropRate[rarity] <= 0f)
                continue;
            float step = 1f / _averageDropRate[rarity];
            for (int i = 0; i < _sequenceCount; i++)
            {
                if ((i + 1) % step >= 1f)
                    continue;
                int place = _dropSequence.FindLastIndex(i, static taken => taken == PartRarity.Regular);
                if (place >= 0)
                    _dropSequence[place] = rarity;
            }
        }
    }

    protected override bool HasSameContent(StoredRecord other) =>
        StoredFields.AreEqual(this, other, nameof(_leagueTier), nameof(_sequenceCount), nameof(_averageDropRate));

    private static Dictionary<PartRarity, float> CreateEmptyRates() =>
        new()
        {
            [PartRarity.Regular] = 0f,
            [PartRarity.Rare] = 0f,
            [PartRarity.Epic] = 0f,
        };
}
