using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>The possible rivals in events of one rarity, with different probabilities.</summary>
public sealed class DailyEventRarityProfile : StoredRecord
{
    [DtdSerializeField]
    internal DailyEventRarity _rarity;

    [DtdSerializeField]
    internal List<OpponentProfile> _opponentProfiles = [];

    private float _sum;

    public DailyEventRarityProfile() { }

    public DailyEventRarityProfile(DailyEventRarity rarity) => _rarity = rarity;

    public DailyEventRarity Rarity => _rarity;
    public List<OpponentProfile> OpponentProfiles => _opponentProfiles;

    /// <summary>Returns a random rival, or null if there are none. The same seed always gives the same rival.</summary>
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
        foreach (OpponentProfile profile in _opponentProfiles)
        {
            _sum += profile.Weight;
            profile.CumulatedWeight = _sum;
        }
    }

    /// <summary>Defines how well rivals drive.</summary>
    public sealed class OpponentProfile : StoredRecord
    {
        [DtdSerializeField]
        internal string _name = "";

        [DtdSerializeField]
        internal AiSetup _derbyAiSetup = new();

        [DtdSerializeField]
        internal AiSetup _timeAttackAiSetup = new(); // Stored; nothing reads it.

        [DtdSerializeField]
        internal float _weight = 1f;

        public string Name
        {
            get => _name;
            set => _name = value;
        }

        public AiSetup DerbyAiSetup
        {
            get => _derbyAiSetup;
            set => _derbyAiSetup = value;
        }

        public AiSetup TimeAttackAiSetup
        {
            get => _timeAttackAiSetup;
            set => _timeAttackAiSetup = value;
        }

        public float Weight
        {
            get => _weight;
            set => _weight = value;
        }

        /// <summary>The sum of the weights of all profiles up to this one.</summary>
        public float CumulatedWeight { get; set; }
    }
}
