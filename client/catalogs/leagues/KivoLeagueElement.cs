/*
 * Describes one league: its range of cups, the strength of its AI rivals, and its duel and reward
 * settings. KivoLeagueCatalog picks a league by its minimum number of cups. The properties return
 * the stored values as they are, while the two TryGet methods ask the league's difficulty
 * modifiers for an offset, but only if the override flag is set.
 */
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.League;

/// <summary>One league.</summary>
public sealed class KivoLeagueElement : StoredRecord, ILeagueElement
{
    /// <summary>
    /// The compiler copies constants into the assemblies that use them, so rebuild those after
    /// changing a value.
    /// </summary>
    public const float MAX_REWARD_MULTIPLIER = 5f;
    public const float MAX_GPEVENT_FACTOR = 3f;

    /// <summary>
    /// The catalog compares this bound with the cups, not the maximum. A league left at -1 matches
    /// 0 cups and more, so the search never gets to the leagues after it in the list.
    /// </summary>
    [DtdSerializeField]
    internal int _minCupsPoints = -1;

    [DtdSerializeField]
    internal int _maxCupsPoints = -1;

    [DtdSerializeField, ComparedIfSet]
    internal KivoAiRivalDifficultySettings _aiRivalDifficultySettings = new();

    [DtdSerializeField]
    internal float _minAiProfileRatio = 1f;

    [DtdSerializeField]
    internal float _maxAiProfileRatio = 1f;

    /// <summary>
    /// The entries must be sorted by rising streak size, because the last one that fits is used. If
    /// the lost streaks have sizes 2 and 5 with coefficients -0.05 and -0.1, a streak of -3 picks
    /// size 2, and an index of 400 gets an offset of -20.
    /// </summary>
    [DtdSerializeField, ComparedIfSet]
    internal KivoLeagueWinStreakSettings _winStreakSettings = new();

    /// <summary>Whether the league's modifiers replace those of the game.</summary>
    [DtdSerializeField]
    internal bool _overrideDifficultyModifiers;

    [DtdSerializeField, ComparedIfSet]
    internal KivoRaceDifficultyModifiersDescription? _difficultyModifiers = new();

    [DtdSerializeField]
    internal float _aiProbabilityForDuel;

    [DtdSerializeField]
    internal float _useLeagueTracksProbability;

    [DtdSerializeField]
    internal KivoDuelSkillDelta _duelSkillDelta = new();

    [DtdSerializeField]
    internal KivoDuelRaceSafenessBonus _duelRaceSafenessBonus = new();

    [DtdSerializeField]
    internal float _rewardMultiplier = 1f;

    [DtdSerializeField]
    internal float _gpEventFactor = 1f; // Stored; nothing reads it.

    [DtdSerializeField]
    internal float _minVelocityWithVeryImportantOpponentToBreakPartInKmph = 50f;

    [DtdSerializeField]
    internal float _minVelocityWithImportantOpponentToBreakPartInKmph = 50f;

    [DtdSerializeField]
    internal List<LeagueSimpleReward> _leagueSimpleRewards = [];

    [DtdSerializeField]
    internal string _vipDailyBoxUID = "";

    public int MinCupsPoints => _minCupsPoints;
    public int MaxCupsPoints => _maxCupsPoints;
    public KivoAiRivalDifficultySettings AiRivalDifficultySettings => _aiRivalDifficultySettings;
    public float MinAiProfileRatio => _minAiProfileRatio;
    public float MaxAiProfileRatio => _maxAiProfileRatio;
    public KivoLeagueWinStreakSettings WinStreakSettings => _winStreakSettings;
    public bool OverrideDifficultyModifiers => _overrideDifficultyModifiers;
    public KivoRaceDifficultyModifiersDescription? DifficultyModifiers => _difficultyModifiers;
    public float AiProbabilityForDuel => _aiProbabilityForDuel;
    public float UseLeagueTracksProbability => _useLeagueTracksProbability;
    public KivoDuelSkillDelta DuelSkillDelta => _duelSkillDelta;
    public KivoDuelRaceSafenessBonus DuelRaceSafenessBonus => _duelRaceSafenessBonus;
    public float RewardMultiplier => _rewardMultiplier;
    public float GPEventFactor => _gpEventFactor;
    public float MinVelocityWithVeryImportantOpponentToBreakPartInKmph => _minVelocityWithVeryImportantOpponentToBreakPartInKmph;
    public float MinVelocityWithImportantOpponentToBreakPartInKmph => _minVelocityWithImportantOpponentToBreakPartInKmph;
    public List<LeagueSimpleReward> LeagueSimpleRewards => _leagueSimpleRewards;
    public string VIPDailyBoxUID => _vipDailyBoxUID;

    public float GetProgressionPercentage(int cupsPoints) => ILeagueElement.GetProgression(this, cupsPoints);

    public bool TryGetAiSegmentPiOffset(int pi, SegmentType segment, out float piOffset)
    {
        // An out parameter needs a value on return, and the call below is skipped if the flag is
        // off or the modifiers are null.
        piOffset = 0f;
        // With null modifiers the call yields null instead of a bool, and the comparison with true
        // turns that into false.
        return _overrideDifficultyModifiers && _difficultyModifiers?.TryGetSegmentPiOffset(pi, segment, out piOffset) == true;
    }

    /// <summary>
    /// Follows the same conditions as TryGetAiSegmentPiOffset, so change both together.
    /// </summary>
    public bool TryGetAiTrackPiOffset(int pi, int trackId, out float piOffset)
    {
        piOffset = 0f;
        return _overrideDifficultyModifiers && _difficultyModifiers?.TryGetTrackPiOffset(pi, trackId, out piOffset) == true;
    }
}
