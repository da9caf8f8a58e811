/*
 * Describes one tier of the elite league: its range of cups, AI strength, win streaks, rewards and
 * the collision speeds that break parts. Callers can treat it like any other league through
 * ILeagueElement, whose static GetProgression does the progress calculation. The two TryGet
 * methods look up performance index offsets in the tier's own difficulty modifiers, but only if
 * _overrideDifficultyModifiers is on. All fields are serialized, and the public properties only
 * read them.
 */
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.League;

/// <summary>One tier of the elite league.</summary>
public sealed class KivoEliteLeagueElement : StoredRecord, ILeagueElement
{
    public const float MAX_REWARD_MULTIPLIER = 5f;

    /// <summary>
    /// Both limits start at -1. As they are equal, GetProgressionPercentage logs a warning and
    /// returns 0 until a real range is loaded.
    /// </summary>
    [DtdSerializeField]
    internal int _minCupsPoints = -1;

    [DtdSerializeField]
    internal int _maxCupsPoints = -1;

    [DtdSerializeField, ComparedIfSet]
    internal KivoAiRivalDifficultySettings _aiRivalDifficultySettings = new();

    /// <summary>
    /// Both ratios start at 1, the top of the range from 0 to 1, so a tier without its own values
    /// gets the highest AI skill.
    /// </summary>
    [DtdSerializeField]
    internal float _minAiProfileRatio = 1f;

    [DtdSerializeField]
    internal float _maxAiProfileRatio = 1f;

    [DtdSerializeField, ComparedIfSet]
    internal KivoLeagueWinStreakSettings _winStreakSettings = new();

    /// <summary>Whether the tier's modifiers replace those of the game.</summary>
    [DtdSerializeField]
    internal bool _overrideDifficultyModifiers;

    /// <summary>
    /// Has no effect while _overrideDifficultyModifiers is off, even if it contains offsets. It may
    /// be null, and the lookups then find nothing.
    /// </summary>
    [DtdSerializeField, ComparedIfSet]
    internal KivoRaceDifficultyModifiersDescription? _difficultyModifiers = new();

    [DtdSerializeField]
    internal float _rewardMultiplier = 1f;

    [DtdSerializeField]
    internal float _minVelocityWithVeryImportantOpponentToBreakPartInKmph = 50f;

    [DtdSerializeField]
    internal float _minVelocityWithImportantOpponentToBreakPartInKmph = 50f;

    [DtdSerializeField]
    internal List<LeagueSimpleReward> _leagueSimpleRewards = [];

    /// <summary>The shop pack that players get at the end of a season.</summary>
    [DtdSerializeField]
    internal int _seasonRewardShopUID = -1;

    public int MinCupsPoints => _minCupsPoints;
    public int MaxCupsPoints => _maxCupsPoints;
    public KivoAiRivalDifficultySettings AiRivalDifficultySettings => _aiRivalDifficultySettings;
    public float MinAiProfileRatio => _minAiProfileRatio;
    public float MaxAiProfileRatio => _maxAiProfileRatio;
    public KivoLeagueWinStreakSettings WinStreakSettings => _winStreakSettings;
    public bool OverrideDifficultyModifiers => _overrideDifficultyModifiers;
    public KivoRaceDifficultyModifiersDescription? DifficultyModifiers => _difficultyModifiers;
    public float RewardMultiplier => _rewardMultiplier;
    public float MinVelocityWithVeryImportantOpponentToBreakPartInKmph => _minVelocityWithVeryImportantOpponentToBreakPartInKmph;
    public float MinVelocityWithImportantOpponentToBreakPartInKmph => _minVelocityWithImportantOpponentToBreakPartInKmph;
    public List<LeagueSimpleReward> LeagueSimpleRewards => _leagueSimpleRewards;
    /// <summary>
    /// Stays -1 until a shop pack is loaded.
    /// </summary>
    public int SeasonRewardShopUID => _seasonRewardShopUID;

    /// <summary>
    /// With limits of 1000 and 1500, 1250 cups give 0.5. Values outside are clamped: 900 gives 0
    /// and 1600 gives 1.
    /// </summary>
    public float GetProgressionPercentage(int cupsPoints) => ILeagueElement.GetProgression(this, cupsPoints);

    public bool TryGetAiSegmentPiOffset(int pi, SegmentType segment, out float piOffset)
    {
        // Needed because the lookup below, which would set the out parameter, is skipped if the
        // override is off or there are no modifiers.
        piOffset = 0f;
        // The null-conditional call yields null without modifiers, and comparing with true turns
        // that into false. False tells the caller that this tier has no offset of its own, which
        // differs from true with an offset of 0.
        return _overrideDifficultyModifiers && _difficultyModifiers?.TryGetSegmentPiOffset(pi, segment, out piOffset) == true;
    }

    public bool TryGetAiTrackPiOffset(int pi, int trackId, out float piOffset)
    {
        // Assigned first for the same reason as in the segment lookup: the call that sets it may
        // not run.
        piOffset = 0f;
        // Follows the same rules as for segments, but looks up by track id, so a tier can have an
        // offset for one and not for the other.
        return _overrideDifficultyModifiers && _difficultyModifiers?.TryGetTrackPiOffset(pi, trackId, out piOffset) == true;
    }
}
