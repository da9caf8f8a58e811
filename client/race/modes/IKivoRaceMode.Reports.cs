using Analytics;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Race;

// Reports the race to analytics at its start and its end, and saves the player's records on the track.
public abstract partial class IKivoRaceMode
{
    private const int UnknownCupPoints = int.MinValue;

    private RaceService? _raceService;
    private int _cupPoints = UnknownCupPoints;
    private bool _trackRecordsSent;
    private bool _hasRetry;
    private FinishState _reportedFinish;

    /// <summary>Whether this race contains the player's best lap on this track.</summary>
    public bool HasNewBestLap { get; private set; }

    /// <summary>Saves the player's records on the track, once for each run.</summary>
    protected override void SaveRecords()
    {
        if (_trackRecordsSent)
        {
            Logger.Log(GetType().Name, "Track records already sent for this race : no need to send them again");
            return;
        }
        if (Track is not { } track || Race is null || MainRacer is not { Actor: { HasDynamics: true } car, Progression: { } progression })
        {
            Logger.LogError(
                GetType().Name,
                "Can not update stats as track, race, main racer, main racer actor or main racer progression is null"
            );
            return;
        }
        // After a rewind the lap times don't count.
        float best = Zorvik.Race.Rewind.TryGetInstance is { RewindsConsumedDuringRace: > 0 } ? 0f : progression.BestLapTime;
        int lap = best is > 0f and < float.MaxValue ? (int)(best * 1000f) : 0;
        int before = KivoPlayerStats.ContainsTrackRecords(track.UniqueID) ? KivoPlayerStats.GetTrackRecords(track.UniqueID)!.LapTimeMS : 0;
        HasNewBestLap = lap > 0 && (before == 0 || lap < before);
        KivoPlayerStats.UpdateTrackRecords(track.UniqueID, lap, progression.TopSpeed, (long)MathF.Ceiling(car.Dynamics.Distance));
        _trackRecordsSent = true;
    }

    public virtual global::Analytics.RaceType RetrieveRaceType() => global::Analytics.RaceType.Single;

    /// <summary>Reports the race to the service that counts races, regardless of its result.</summary>
    protected virtual void SendRaceCompletedAnalytics() { }

    /// <summary>Passes a race to the service that counts them. Does nothing without such a service.</summary>
    protected static void CountRace(Action<KivoUserService, PlayerData> count)
    {
        if (GameManager.TryGetInstance?.PlayerProfile is not KivoPlayerProfile)
            Logger.Log(nameof(IKivoRaceMode), "Player profile cast failed");
        else if (KivoUserService.Get() is not { } service)
            Logger.Log(nameof(IKivoRaceMode), "Failed to retrieve analytics UserService");
        else
            count(service, IPlayerProfileGameContext.GetAnalyticsPlayerData());
    }

    // Called while a report is created, so that race modes can add their own data.

    protected virtual void SetGameModeSpecificAnalyticsData(AnalyticsRaceParameters parameters) { }

    protected virtual void SetRewards(AnalyticsRaceParameters parameters) { }

    protected virtual void FillMultiplayerAnalytics(AnalyticsRaceParameters parameters) { }

    protected AnalyticsRaceParameters GenerateBaseAnalytics()
    {
        var report = new AnalyticsRaceParameters
        {
            RaceType = RetrieveRaceType(),
            RaceSegment = FindSegment(),
            EventID = FormatInvariant(EventId),
            IsRetry = _hasRetry,
            TrackLoadingTime = TrackLoadingAnalytics.TryGetInstance?.LastLoadingTimeInSec ?? 0,
            RivalType = RivalRacer?.Pilot is { IsHuman: true } ? RivalType.Human : RivalType.AI,
            VehicleName = RaceModeData?.PlayerVehicles.FirstOrDefault()?.VehicleProfile?.FindModelDescription()?.GetLocalizedName() ?? "",
        };
        DescribeRace(report);
        if (MainRacer is { } player)
            player.FillAnalytics(report);
        else
            Warn("MainRacer has not been set");
        if (_cupPoints >= 0)
            report.TotalCups = _cupPoints;
        else
            Warn("The cup points were not fetched at the start of the race.");
        return report;
    }

    /// <summary>Stores the cup points with which the player begins, because a race may change them.</summary>
    private void ReadCupPoints()
    {
        if (KivoPlayerProfile.Current is { } player)
            _cupPoints = player.Ranking.CupsPoints;
    }

    private void StartReports()
    {
        // Nothing is reported unless the player may be tracked.
        _raceService = AnalyticsManager.TryGetInstance is { IsPlayerTracked: true } analytics ? analytics.GetService<RaceService>() : null;
        HasNewBestLap = false;
        _trackRecordsSent = false;
        if (!IsFinished)
            SendStartRaceAnalytics();
    }

    private void SendStartRaceAnalytics()
    {
        if (_raceService is not { } service)
            return;
        AnalyticsRaceParameters report = GenerateBaseAnalytics();
        SetGameModeSpecificAnalyticsData(report);
        service.StartRace(IPlayerProfileGameContext.GetAnalyticsPlayerData(), report);
    }

    /// <summary>Reports to analytics how the race ended, and what the player has earned.</summary>
    private void ReportFinish(FinishState state)
    {
        SaveRecords();
        _reportedFinish = state;
        if (RewardsHolder is { AreMainRewardsReceived: false } rewards && state != FinishState.CarBroken)
            rewards.MainRewardsReceivedEvent += ReportWithRewards;
        else
            SendEndRaceAnalytics(state);
    }

    private void ReportWithRewards()
    {
        if (RewardsHolder is { } rewards)
            rewards.MainRewardsReceivedEvent -= ReportWithRewards;
        SendEndRaceAnalytics(_reportedFinish);
    }

    private void SendEndRaceAnalytics(FinishState state)
    {
        if (_raceService is not { } service)
            return;
        AnalyticsRaceParameters report = GenerateBaseAnalytics();
        DescribeEnd(report, state);
        if (state != FinishState.CarBroken)
            SetRewards(report);
        SetGameModeSpecificAnalyticsData(report);
        FillMultiplayerAnalytics(report);
        service.EndRace(IPlayerProfileGameContext.GetAnalyticsPlayerData(), report);
    }

    private void DescribeRace(AnalyticsRaceParameters report)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>() is not { } races)
        {
            Warn("The race catalog has not been loaded correctly");
            return;
        }
        if (Race is { } race)
        {
            report.RaceID = FormatInvariant(race.UniqueID);
            report.RaceName = race.Name;
            report.TrackID = FormatInvariant(race.TrackUID);
        }
        else
            Warn($"Race has not been retreived as it should for race id: {RaceId}");
        if (Track is { } track)
            report.TrackName = track.Name;
        else
            Warn($"Track has not been retreived as it should for race id: {RaceId}");
        if (Race is not null && races.FindEventFromRace(Race.UniqueID) is { } raceEvent)
            report.EventName = raceEvent.Name;
        else
            Warn($"Race event has not been retreived as it should for race id: {RaceId}");
    }

    private void DescribeEnd(AnalyticsRaceParameters report, FinishState state)
    {
        FinishType finish = FindFinish(state);
        report.FinishType = finish;
        report.RankingPosition = Ranking?.PlayerRank ?? 0;
        report.OpponentCount = Racers.Count - 1;
        report.InputDevice = Zorvik.Inputs.ControllerUtils.GetCurrentControllerType().ToString();
        if (finish != FinishType.Complete && finish != FinishType.Fail)
            report.PlayerRaceTimeInMS = (int)((MainRacer?.Progression?.EffectiveTotalTimeInSeconds ?? 0f) * 1000f);
        if (GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile is not KivoSettingsProfile settings)
        {
            Logger.LogError(GetType().Name, "Settings profile is null, can't send analytics.");
            return;
        }
        report.AssistanceBraking = settings.BrakingAssistance * 100f;
        report.AssistanceAntiSkid = settings.AntiSkiddingAssistance * 100f;
        report.AssistanceSteering = settings.SteeringAssistance * 100f;
        report.AssistanceRaceLine = settings.ShowRacingLine;
        report.CameraSettings = MainRacer?.View?.CameraType.ToString() ?? "";
    }

    /// <summary>Returns the segment in the terms of the reports. A random segment is reported as a start.</summary>
    private RaceSegment FindSegment() =>
        RaceModeData?.SegmentType switch
        {
            SegmentType.Qualifying => RaceSegment.Qualifying,
            SegmentType.RaceStart or SegmentType.Random => RaceSegment.Start,
            SegmentType.Overtaking => RaceSegment.Overtaking,
            SegmentType.PitStop => RaceSegment.Pit,
            SegmentType.RaceFinish => RaceSegment.End,
            _ => RaceSegment.NoSegment,
        };

    private FinishType FindFinish(FinishState state) =>
        state switch
        {
            FinishState.RaceComplete when RewardsHolder?.IsPlayerWinner ?? IsPlayerWinning() => FinishType.Complete,
            FinishState.PlayerGaveUp or FinishState.RageQuit => FinishType.Quit,
            FinishState.CarBroken => FinishType.BrokenCar,
            FinishState.Drop => FinishType.Drop,
            _ => FinishType.Fail,
        };

    private static string FormatInvariant(int id) => id.ToString(System.Globalization.CultureInfo.InvariantCulture);

    private void Warn(string message) => Logger.LogWarning(GetType().Name, message);
}
