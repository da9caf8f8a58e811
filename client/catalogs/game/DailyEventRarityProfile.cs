using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>The rivals of events of one rarity. Some come more often than others.</summary>
public sealed class DailyEventRarityProfile : StoredRecord
{
    [DtdSerializeField] internal DailyEventRarity _rarity;
    [DtdSerializeField] internal List<OpponentProfile> _opponentProfiles = [];

    private float _sum;

    public DailyEventRarityProfile()
    {
    }

    public DailyEventRarityProfile(DailyEventRarity rarity) => _rarity = rarity;

    public DailyEventRarity Rarity => _rarity;
    public List<OpponentProfile> OpponentProfiles => _opponentProfiles;

    /// <summary>Draws a rival. The same seed always gives the same ones. Null without any.</summary>
    public OpponentProfile? GetRandomOpponentProfile(int seed)
    {
        ComputeCumulatedWeights();
        SharedRandom.State state = SharedRandom.Current;
        SharedRandom.Seed(seed);
        float drawn = SharedRandom.Range(0f, _sum);
        SharedRandom.Current = state;
        return _opponentProfiles.Find(profile => profile.CumulatedWeight >= drawn) ?? _opponentProfiles.LastOrDefault();
    }

    public void ComputeCumulatedWeights()
    {
        _sum = 0f;
        foreach (OpponentProfile profile in _opponentProfiles) profile.CumulatedWeight = _sum += profile.Weight;
    }

    /// <summary>How good the rivals are.</summary>
    public sealed class OpponentProfile : StoredRecord
    {
        [DtdSerializeField] internal string _name = "";
        [DtdSerializeField] internal AiSetup _derbyAiSetup = new();
        [DtdSerializeField] internal AiSetup _timeAttackAiSetup = new(); // Stored; nothing reads it.
        [DtdSerializeField] internal float _weight = 1f;

        public string Name { get => _name; set => _name = value; }
        public AiSetup DerbyAiSetup { get => _derbyAiSetup; set => _derbyAiSetup = value; }
        public AiSetup TimeAttackAiSetup { get => _timeAttackAiSetup; set => _timeAttackAiSetup = value; }
        public float Weight { get => _weight; set => _weight = value; }

        /// <summary>The weights of all profiles up to this one together.</summary>
        public float CumulatedWeight { get; set; }
    }
}
