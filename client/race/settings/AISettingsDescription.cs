using AutoLevel;
using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace RaceSettings;

/// <summary>The skill of rivals on each difficulty, and how they adapt to the player.</summary>
public sealed class AISettingsDescription : StoredRecord
{
    [DtdSerializeField]
    internal AutoLevelSettings _autoLevelSettings = new();

    [DtdSerializeField]
    internal float _maxDifficultyTimeScaleBoostRatio = 1.1f;

    [DtdSerializeField]
    internal List<AiProfile> _aiProfiles = [];

    [DtdSerializeField]
    internal List<RacingBehaviourProfile> _racingBehaviourProfiles = [];

    [DtdSerializeField]
    internal List<ExhaustionProfileSet> _exhaustionProfileSets = [];

    [DtdSerializeField]
    internal List<GameDifficultySettings> _difficultySettings = [];

    public AutoLevelSettings AutoLevelSettings => _autoLevelSettings;
    public float MaxDifficultyTimeScaleBoostRatio
    {
        get => _maxDifficultyTimeScaleBoostRatio;
        set => _maxDifficultyTimeScaleBoostRatio = value;
    }

    /// <summary>The rivals' profiles on difficulties that have no entry in `DifficultySettings`.</summary>
    public List<AiProfile> AiProfiles => _aiProfiles;

    // The order of these two lists matters. A race refers to an entry, but its rivals may use an earlier or later one, depending on the difficulty.
    public List<RacingBehaviourProfile> RacingBehaviourProfiles => _racingBehaviourProfiles;
    public List<ExhaustionProfileSet> ExhaustionProfileSets => _exhaustionProfileSets;
    public List<GameDifficultySettings> DifficultySettings => _difficultySettings;

    public AiProfile? FindAiProfile(int uniqueID) => _aiProfiles.Find(profile => profile.UniqueID == uniqueID);

    public GameDifficultySettings? FindDifficultySettings(GameDifficulty difficulty) =>
        _difficultySettings.Find(settings => settings.GameDifficulty == difficulty);

    /// <param name="offset">Number of entries to move on in the list, as the difficulty defines it.</param>
    public RacingBehaviourProfile? FindRacingBehaviour(int uniqueID, int offset) => Find(_racingBehaviourProfiles, uniqueID, offset);

    /// <param name="offset">Number of entries to move on in the list, as the difficulty defines it.</param>
    public ExhaustionProfileSet? FindExhaustionProfileSet(int uniqueID, int offset) => Find(_exhaustionProfileSets, uniqueID, offset);

    public void OnPreSerialize(ICatalog catalog)
    {
        foreach (ExhaustionProfileSet set in _exhaustionProfileSets)
            set.OnPreSerialize(catalog);
        _autoLevelSettings.OnPreSerialize(catalog);
    }

    public void OnPostDeserialize(ICatalog catalog)
    {
        _autoLevelSettings.OnPostDeserialize(catalog);
        foreach (ExhaustionProfileSet set in _exhaustionProfileSets)
            set.OnPostDeserialize(catalog);
    }

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_difficultySettings));

    /// <summary>Finds the entry that is <paramref name="offset"/> positions after the entry with this id.</summary>
    private static T? Find<T>(List<T> entries, int uniqueID, int offset)
        where T : class, IUnique
    {
        return entries.Count == 0
            ? null
            : entries[Math.Clamp(entries.FindIndex(entry => entry.UniqueID == uniqueID) + offset, 0, entries.Count - 1)];
    }
}
