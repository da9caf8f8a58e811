using Zorvik.AI;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace RaceSettings;

/// <summary>The skill of rivals on one difficulty.</summary>
public sealed class GameDifficultySettings : StoredRecord
{
    [DtdSerializeField] internal GameDifficulty _difficulty = GameDifficulty.Medium;
    [DtdSerializeField] internal List<AiProfile> _aiProfiles = [];
    [DtdSerializeField] internal int _racingBehaviourOffset;
    [DtdSerializeField] internal int _exhaustionOffset;

    public GameDifficulty GameDifficulty => _difficulty;
    public List<AiProfile> AiProfiles => _aiProfiles;

    // Each race specifies a racing behaviour and an exhaustion profile set from the lists in `AISettingsDescription`. These offsets select other
    // entries for rivals on this difficulty: 1 stands for the next entry, -1 for the previous one.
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
