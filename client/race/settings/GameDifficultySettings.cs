using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace RaceSettings;

/// <summary>The skill of rivals on one difficulty.</summary>
public sealed class GameDifficultySettings : StoredRecord
{
    [DtdSerializeField]
    internal GameDifficulty _difficulty = GameDifficulty.Medium;

    [DtdSerializeField]
    internal List<AiProfile> _aiProfiles = [];

    [DtdSerializeField]
    internal int _racingBehaviourOffset;

    [DtdSerializeField]
    internal int _exhaustionOffset;

    public GameDifficulty GameDifficulty => _difficulty;
    public List<AiProfile> AiProfiles => _aiProfiles;

    // Each race specifies a racing behaviour and a set of exhaustion profiles. Both are entries of lists in `AISettingsDescription`. On this
    // difficulty, rivals use the entries at these offsets from the race's entries: 1 stands for the next entry, -1 for the previous one.
    public int RacingBehaviourOffset => _racingBehaviourOffset;
    public int ExhaustionOffset => _exhaustionOffset;

    public AiProfile? FindAiProfile(int uniqueID) => _aiProfiles.Find(profile => profile.UniqueID == uniqueID);

    /// <summary>Adds copies of the common profiles with ids of their own.</summary>
    public void Import(AISettingsDescription desc)
    {
        foreach (AiProfile profile in desc.AiProfiles)
            _aiProfiles.Add(new AiProfile(profile, SharedRandom.Range(int.MinValue, int.MaxValue)));
    }
}
