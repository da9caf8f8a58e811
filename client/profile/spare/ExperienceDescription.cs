using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>The player levels. The first <see cref="LevelStep"/> leads to level 2, because level 1 requires and gives nothing.</summary>
public sealed class ExperienceDescription : StoredRecord, IUnique
{
    /// <summary>The total experience that a level above the first requires, and its rewards.</summary>
    public sealed class LevelStep : StoredRecord
    {
        [DtdSerializeField]
        internal int _experience;

        [DtdSerializeField]
        internal List<Reward> _rewards = [];

        public int Experience => _experience;
        public List<Reward> Rewards => _rewards;
    }

    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    [DtdSerializeField]
    internal List<LevelStep> _levelSteps = [];

    public ExperienceDescription() { }

    public ExperienceDescription(int uniqueID) => _uniqueID = uniqueID;

    public int UniqueID => _uniqueID;
    public uint MinLevel => 1;
    public uint MaxLevel => (uint)_levelSteps.Count + 1;

    public uint GetLevelRequiredExperience(uint level) => (uint)(FindStep(level)?.Experience ?? 0);

    public List<Reward> GetLevelRewards(uint level) => FindStep(level)?.Rewards ?? [];

    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.LevelsXpNeeded.Value] = new JSONArray(
                _levelSteps
                    .Prepend(new LevelStep())
                    .Select(static step => new JSONClass
                    {
                        [Keys.Experience.Value] = JSONNode.Text(step.Experience),
                        [Keys.Rewards.Value] = Reward.ListToJSONArray(step.Rewards, ignoreEmpty: true),
                    })
            ),
        };

    /// <summary>Returns the step that leads to a level, or null for level 1.</summary>
    private LevelStep? FindStep(uint level)
    {
        if (level < MinLevel || level > MaxLevel)
            Logger.LogError(nameof(ExperienceDescription), $"There is no level {level} !");
        int step = (int)Math.Clamp(level, MinLevel, MaxLevel) - 2;
        return step < 0 ? null : _levelSteps[step];
    }
}
