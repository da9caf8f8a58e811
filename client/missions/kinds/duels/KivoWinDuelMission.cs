using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Localization;
using Zorvik.Serialization;
using Zorvik.UI;
using MenuMode = Zorvik.Common.MainMenu.MainMenu;

namespace Zorvik.Kivo.Missions;

/// <summary>Requires a number of won duels.</summary>
public class KivoWinDuelMission : IKivoFinishRaceMission
{
    private readonly DuelResultListener _duels;

    public KivoWinDuelMission() => _duels = new DuelResultListener(OnRaceFinished);

    public override string GetFormattedCompletedSteps() => $"{FinishedRaces}";

    public override string GenerateMissionDetailsString() => GetDescriptionString();

    public override void OnGameModeStarted(IGameMode gameMode) =>
        _duels.Follow(gameMode is DuelRaceMode duel && !IsFinished() && IsRaceEligibleForMission(duel) ? duel : null);

    public override void OnGameModeStopped(IGameMode gameMode) => _duels.Follow(null);

    public override void Deactivate()
    {
        _duels.Follow(null);
        base.Deactivate();
    }

    protected override bool IsRaceModeAllowed(RaceModeType raceModeType) => raceModeType == RaceModeType.Duel;

    protected override bool IsRaceEligibleForMission(IRaceMode raceMode) =>
        !DuelResultListener.IsPlayerInTutorial && base.IsRaceEligibleForMission(raceMode);

    /// <summary>Called when the duel has been decided.</summary>
    protected virtual void OnRaceFinished(DuelRaceMode duel, DuelRewardsHolder results)
    {
        if (!IsFinished() && results.IsPlayerWinner && AreValidationConditionsMet(duel))
            Count(FinishedRaces + 1);
    }

    /// <summary>Sets the number of races. Stops following the duel, so that the duel only counts once.</summary>
    private protected void Count(int races)
    {
        OnMissionUpdated();
        _data!.FinishedRaces = races;
    }

    private protected void OnMissionUpdated() => _duels.Follow(null);
}

/// <summary>Requires winning clean duels.</summary>
public sealed class KivoWinCleanDuelMission : KivoWinDuelMission
{
    /// <summary>If true, only contact with the rival makes a duel unclean. If false, all penalties do.</summary>
    [DtdSerializeField]
    internal bool _checkOnlyRivalContact = true;

    public override string GenerateMissionDetailsString() =>
        $"Win {RaceCount}{(_checkOnlyRivalContact ? " duel(s) without touching your opponent" : " clean race(s) in duel ")}{SegmentDetails}";

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        base.SetLocalizedDescription(textComponent);
        AddSegment(textComponent);
    }

    /// <summary>Returns whether the duel was clean. A race without safety data doesn't count as clean.</summary>
    protected override bool AreValidationConditionsMet(IRaceMode raceMode) =>
        raceMode.MainRacer?.GetBehaviourAnalyzer<SafetyRating>() is { } rating
        && (_checkOnlyRivalContact ? !rating.HasCollidedVillain : rating.TotalRacePenalty == 0f);
}

/// <summary>Requires winning a number of duels in a row. Any other result resets the count.</summary>
public sealed class KivoWinConsecutiveDuelMission : KivoWinDuelMission
{
    /// <summary>How many duels the player's profile contained when the last one was counted.</summary>
    private int _knownDuels = -1;

    public override string GenerateMissionDetailsString() => $"Win {RaceCount} consecutive race(s) in Duel Mode {SegmentDetails}";

    /// <summary>
    /// Resets the count if a duel was lost while the mission wasn't listening. If the profile doesn't contain the last duel yet, its losing streak is
    /// older than the count.
    /// </summary>
    public override void OnGameModeStarted(IGameMode gameMode)
    {
        base.OnGameModeStarted(gameMode);
        bool hasLost = KivoPlayerProfile.Current?.Ranking is { WinLoseStreak: < 0 } ranking && ranking.MatchsCount > _knownDuels;
        if (gameMode is MenuMode && hasLost && !IsFinished() && TypedData is { } data)
            data.FinishedRaces = 0;
    }

    protected override void OnRaceFinished(DuelRaceMode duel, DuelRewardsHolder results)
    {
        if (IsFinished())
            return;
        _knownDuels = KivoPlayerProfile.Current?.Ranking.MatchsCount ?? -1;
        Count(results.IsPlayerWinner ? FinishedRaces + 1 : 0);
    }
}

/// <summary>Requires winning duels and reaching a speed once in each.</summary>
public sealed class KivoWinDuelWithMinSpeedMission : KivoWinDuelMission
{
    /// <summary>In km/h.</summary>
    [DtdSerializeField]
    internal float _minSpeed = 300f;

    public float MinSpeed => _minSpeed;

    public override string GenerateMissionDetailsString() => $"Win {RaceCount} duel(s) - Min speed {_minSpeed}kmph {SegmentDetails}";

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        base.SetLocalizedDescription(textComponent);
        SpeedUnit unit = GameTerms.PlayerSpeedUnit;
        float speed = unit == SpeedUnit.MPH ? _minSpeed * Constants.KmToMile : _minSpeed;
        textComponent.AddReplacementString("%%speed%%", $"{(int)MathF.Ceiling(speed)} {LocalizationTools.GetSpeedUnit(unit)}");
        AddSegment(textComponent);
    }

    protected override bool AreValidationConditionsMet(IRaceMode raceMode) => raceMode.MainRacer?.Progression?.TopSpeed >= _minSpeed;
}

/// <summary>Requires winning duels with a minimum lead.</summary>
public sealed class KivoWinDuelWithTimeOffsetMission : KivoWinDuelMission
{
    /// <summary>In seconds.</summary>
    [DtdSerializeField]
    internal float _minTimeOffset = 1f;

    public float MinTimeOffset => _minTimeOffset;

    public override string GenerateMissionDetailsString() =>
        $"Win {RaceCount} duel(s) - Min delta time of {_minTimeOffset}s {SegmentDetails}";

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        base.SetLocalizedDescription(textComponent);
        textComponent.AddReplacementString("%%duration%%", $"{_minTimeOffset:G}");
        AddSegment(textComponent);
    }

    /// <summary>Returns whether the lead was large enough. A rival who won't finish is always far enough behind.</summary>
    protected override bool AreValidationConditionsMet(IRaceMode raceMode)
    {
        if (raceMode is not DuelRaceMode { DuelRewards: { } results } duel || !results.GetPlayerRaceTime(out float own))
            return false;
        if (results.OpponentChronoTicks < 0)
            return true;
        // A rival who is still driving will need even longer than until now.
        if (!results.GetOpponentRaceTime(out float rival))
            rival = duel.SecondsSinceStart;
        return rival - own >= _minTimeOffset;
    }
}

/// <summary>Requires winning against rivals with more cups.</summary>
public sealed class KivoBeatHigherRankDuelMission : KivoWinDuelMission
{
    /// <summary>The player's cups at the start of the duel. When the result arrives, the profile already contains the won cups.</summary>
    private int _cups;

    public override string GenerateMissionDetailsString() =>
        $"Win {RaceCount} race(s) against higher rank player in Duel Mode {SegmentDetails}";

    public override void OnGameModeStarted(IGameMode gameMode)
    {
        _cups = KivoPlayerProfile.Current?.Ranking.CupsPoints ?? int.MaxValue;
        base.OnGameModeStarted(gameMode);
    }

    protected override void OnRaceFinished(DuelRaceMode duel, DuelRewardsHolder results)
    {
        if (!IsFinished() && results.IsPlayerWinner && _cups < duel.OpponentPublicProfile?.Ranking.CupsPoints)
            Count(FinishedRaces + 1);
    }
}
