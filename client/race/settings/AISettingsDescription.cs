using AutoLevel;
using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace RaceSettings;

/// <summary>How good rivals are on each difficulty, and how they go with the player.</summary>
public sealed class AISettingsDescription : StoredRecord
{
    [DtdSerializeField] internal AutoLevelSettings _autoLevelSettings = new();
    [DtdSerializeField] internal float _maxDifficultyTimeScaleBoostRatio = 1.1f;
    [DtdSerializeField] internal List<AiProfile> _aiProfiles = [];
    [DtdSerializeField] internal List<RacingBehaviourProfile> _racingBehaviourProfiles = [];
    [DtdSerializeField] internal List<ExhaustionProfileSet> _exhaustionProfileSets = [];
    [DtdSerializeField] internal List<GameDifficultySettings> _difficultySettings = [];

    public AutoLevelSettings AutoLevelSettings => _autoLevelSettings;
    public float MaxDifficultyTimeScaleBoostRatio
    {
        get => _maxDifficultyTimeScaleBoostRatio;
        set => _maxDifficultyTimeScaleBoostRatio = value;
    }

    /// <summary>How rivals drive on a difficulty without settings of its own.</summary>
    public List<AiProfile> AiProfiles => _aiProfiles;

    // Difficulties step through these in their order.
    public List<RacingBehaviourProfile> RacingBehaviourProfiles => _racingBehaviourProfiles;
    public List<ExhaustionProfileSet> ExhaustionProfileSets => _exhaustionProfileSets;
    public List<GameDifficultySettings> DifficultySettings => _difficultySettings;

    public AiProfile? FindAiProfile(int uniqueID) => _aiProfiles.Find(profile => profile.UniqueID == uniqueID);

    public GameDifficultySettings? FindDifficultySettings(GameDifficulty difficulty) =>
        _difficultySettings.Find(settings => settings.GameDifficulty == difficulty);

    /// <param name="offset">Steps on from there in the list, as the difficulty says.</param>
    public RacingBehaviourProfile? FindRacingBehaviour(int uniqueID, int offset) => Find(_racingBehaviourProfiles, uniqueID, offset);

    /// <param name="offset">Steps on from there in the list, as the difficulty says.</param>
    public ExhaustionProfileSet? FindExhaustionProfileSet(int uniqueID, int offset) => Find(_exhaustionProfileSets, uniqueID, offset);

    public void OnPreSerialize(ICatalog catalog)
    {
        foreach (ExhaustionProfileSet set in _exhaustionProfileSets) set.OnPreSerialize(catalog);
        _autoLevelSettings.OnPreSerialize(catalog);
    }

    public void OnPostDeserialize(ICatalog catalog)
    {
        _autoLevelSettings.OnPostDeserialize(catalog);
        foreach (ExhaustionProfileSet set in _exhaustionProfileSets) set.OnPostDeserialize(catalog);
    }

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_difficultySettings));

    /// <summary>A number that nobody has counts as the place before the first.</summary>
    private static T? Find<T>(List<T> entries, int uniqueID, int offset) where T : class, IUnique => entries.Count == 0 ? null
        : entries[Math.Clamp(entries.FindIndex(entry => entry.UniqueID == uniqueID) + offset, 0, entries.Count - 1)];
}
