using Analytics;
using SeasonalContent;
using Zorvik.GameManagement;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using static RacerProgression;

namespace Zorvik.Kivo.Race;

// The player's score and its points. The score is sent to the services when the player leaves the race.
public sealed partial class GrandPrixRaceMode
{
    private float _playerScore;
    private float _playerSubScore;
    private bool _isScoreSent;

    /// <summary>When the current attempt began. If that was before the end of the grand prix, the attempt counts, however long the player pauses.</summary>
    private DateTime _attemptStart;

    /// <summary>The best attempt so far. It is stored at the finish line, so that it isn't lost if the game ends unexpectedly.</summary>
    private GrandPrixScore? _savedScore;
    private GrandPrixAttempt? _savedAttempt;

    /// <summary>The best of the earlier attempts; null if none was finished.</summary>
    internal GrandPrixAttempt? BestPreviousAttempt { get; private set; }

    /// <summary>The attempt that counts; null if none was finished.</summary>
    internal GrandPrixAttempt? BestAttempt => _savedAttempt;

    /// <summary>Whether the services have received the score, or couldn't be reached.</summary>
    public bool ScoreRequestAnswered { get; private set; }

    /// <summary>Whether the player has completed all laps.</summary>
    public bool HasCrossedEndLine { get; internal set; }

    /// <summary>Whether the player has a result from this attempt or an earlier attempt.</summary>
    public bool HasResult => HasCrossedEndLine || _savedScore is not null;

    /// <summary>Leaves the race: immediately if the player has no result, otherwise after sending the score.</summary>
    public override void OnQuit()
    {
        if (_isScoreSent)
            return;
        if (HasResult)
            SendScoreRequest(_playerScore, _playerSubScore);
        else
            base.OnQuit();
    }

    /// <param name="score">The time in seconds for qualifying, the position for a race.</param>
    /// <param name="subScore">The time of a race, in seconds.</param>
    public void SendScoreRequest(float score, float subScore)
    {
        if (GetGPEventSession()?.Objectives is not { } objective)
        {
            LogError($"GPEventSessionDescription not found for sessionUID {Events.CurSessionUID}");
            base.OnQuit();
            return;
        }
        _isScoreSent = true;
        UnconfirmedScores.Send(_savedScore ?? Describe(objective.ObjectiveType, score, subScore), OnGPEventScore);
        _savedScore = null;
    }

    public int GetRewardPointsQualif(float score) =>
        FindSerie() is not { } serie
            ? 0
            : GrandPrixPoints.ForQualifying(
                serie.Points,
                GrandPrixPoints.CountMilliseconds(GetObjectiveValue() - score),
                serie.PointsBonus,
                serie.MinPoints
            );

    public int GetRewardPointsRace(float score, float subScore) =>
        FindSerie() is not { } serie
            ? 0
            : GrandPrixPoints.ForRace(
                serie.PointsArray,
                (int)score,
                GrandPrixPoints.CountMilliseconds(GetObjectiveSubValue() - subScore),
                serie.PointsBonusSecondary,
                serie.MinPoints
            );

    private GPEventSerie? FindSerie()
    {
        GPEventSerie? serie = GetGPEventSerie();
        if (serie is null)
            LogError("Can not find serie");
        return serie;
    }

    /// <summary>Whether the grand prix had ended when the current attempt began. Such an attempt doesn't replace an earlier one.</summary>
    private bool HasBegunTooLate => GetGPEventDescription()?.IsOpen(_attemptStart) == false;

    private GrandPrixScore Describe(KivoEventObjectiveType type, float score, float subScore) =>
        new(
            Guid.NewGuid().ToString("N"),
            GameManager.TryGetInstance?.PlayerProfile?.ServerUID ?? "",
            Events.GetCurSeasonID(),
            Events.CurrentEventUID,
            Events.CurrentSerieId,
            Events.CurSessionUID,
            KivoEventObjectiveTypeHelper.ConvertScoreToServer(type, score),
            KivoEventObjectiveTypeHelper.ConvertSubScoreToServer(type, subScore),
            GSExtensions.TicksSinceBaseTime(_attemptStart)
        );

    /// <summary>Begins an attempt. The best earlier result is kept until the player beats it.</summary>
    private void BeginAttempt()
    {
        _playerScore = 0f;
        _playerSubScore = 0f;
        HasCrossedEndLine = false;
        _isScoreSent = false;
        BestPreviousAttempt = _savedAttempt;
    }

    private void SaveScore(int points)
    {
        GrandPrixAttempt driven = new(_playerScore, _playerSubScore, points);
        if (GetGPEventSession()?.Objectives is not { } objective)
            return;
        if (BestPreviousAttempt is { } better && (HasBegunTooLate || !driven.IsBetterThan(better)))
            return;
        GrandPrixScore? former = _savedScore;
        _savedScore = Describe(objective.ObjectiveType, _playerScore, _playerSubScore);
        _savedAttempt = driven;
        UnconfirmedScores.Add(_savedScore, former);
    }

    private void OnCheckpoint(LapData data)
    {
        if (!IsQualifying || GrandPrixRewardsHolder is not { } holder)
            return;
        int sector = (data.MarkerIndex - 1) % KivoConstants.DUEL_SECTORS_COUNT;
        if (sector < 0)
            return;
        if (data.Racer.Progression?.GetSectorById(sector) is not { } times)
        {
            LogError($"Couldn't retrieve player sector data for sector {sector}");
            return;
        }
        if (data.Racer == MainRacer)
            holder.SetPlayerSectorTime(sector, times.BestTime);
        else if (sector < KivoConstants.DUEL_SECTORS_COUNT - 1)
            SetObjectiveSector(holder, sector, times.BestTime);
    }

    /// <summary>Sets the time to beat in a sector. The last sector gets the rest of the total time to beat.</summary>
    private static void SetObjectiveSector(GrandPrixRewardsHolder holder, int sector, float time)
    {
        const int last = KivoConstants.DUEL_SECTORS_COUNT - 1;
        holder.SetObjectiveSectorTime(sector, time);
        if (sector != last - 1 || !holder.TryGetObjectiveRaceScore(out float objective))
            return;
        float driven = 0f;
        for (int i = 0; i < last; i++)
            if (holder.TryGetObjectiveSectorChrono(i, out float each))
                driven += each;
        if (driven < objective)
            holder.SetObjectiveSectorTime(last, objective - driven);
    }

    private void OnNewLap(LapData data)
    {
        // The marker that ends a lap also ends its last sector.
        OnCheckpoint(data);
        if (!data.IsEnd || data.Racer != MainRacer || GrandPrixRewardsHolder is not { } holder)
            return;
        float time = data.Racer.Progression!.FinalTimeInSeconds;
        int points = 0;
        switch (Segment)
        {
            case SegmentType.Qualifying:
                _playerScore = time;
                _playerSubScore = 0f;
                points = GetRewardPointsQualif(time);
                break;
            case SegmentType.RaceStart or SegmentType.Overtaking or SegmentType.RaceFinish:
                _playerScore = data.VehicleActor!.RaceRanking;
                _playerSubScore = time;
                points = GetRewardPointsRace(_playerScore, time);
                break;
            default:
                LogError($"Unmanaged segment type :{Segment}");
                break;
        }
        holder.SetPlayerScore(_playerScore);
        holder.SetPlayerSubScore(_playerSubScore);
        holder.RerwardPoints = points;
        if (!HasCrossedEndLine)
            SaveScore(points);
        HasCrossedEndLine = true;
    }

    /// <param name="gpEventProfile">Null if the request failed.</param>
    private void OnGPEventScore(bool result, GPEventProfile? gpEventProfile)
    {
        ScoreRequestAnswered = true;
        GrandPrixRewardsHolder?.AllRewardsReceived();
        if (gpEventProfile is not null)
        {
            ReportSession(gpEventProfile);
            Events.UpdatePushGetRewards(Events.CurrentEventUID);
        }
        Events.OnGPEventSendScore();
        base.OnQuit();
    }

    private void ReportSession(GPEventProfile profile)
    {
        if (
            AnalyticsManager.TryGetInstance?.GetService<GPEventDataService>() is not { } service
            || GetGPEventDescription() is not { } description
            || GetGPEventSerie() is not { } serie
        )
            return;
        GPEventSessionProfile? session = profile.GetSerieProfile(serie.Id)?.GetSessionProfile(Events.CurSessionUID);
        var report = new GPEventFinishSessionParameters(Events.GetCurSeasonID(), description.UniqueID, description.Name, profile.LeagueTier)
        {
            serieType = serie.SerieType,
            serieID = serie.Id,
            sessionIndex = GetGPEventSessionIndex(),
            succeed = GrandPrixRewardsHolder is { IsPlayerWinner: true },
            gpTotalPoints = profile.Points,
            gpTotalPreviousBestPoints = profile.BestPoints,
            bestRewardThresholdPass = profile.ProgressiveReward.Count,
            totalRewardThresholdPass = CountPassed(0),
            sessionRewardThresholdPass = CountPassed(profile.Points - (session?.Points ?? 0)),
            sessionPoint = session?.Points ?? 0,
            sessionPreviousBestPoint = session?.BestPoints ?? 0,
        };
        if (IsQualifying)
            report.qualiBestTime = _playerScore;
        else
        {
            report.racePosition = (int)_playerScore;
            report.raceBestTime = _playerSubScore;
        }
        service.FinishSession(IPlayerProfileGameContext.GetAnalyticsPlayerData(), report);

        int CountPassed(int from) => profile.ProgressiveReward.Keys.Count(threshold => threshold >= from && threshold <= profile.Points);
    }
}
