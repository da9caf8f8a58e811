using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Zorvik.Missions;

/// <summary>
/// Runs missions that are drawn: first those that come once, then others from a pool, so that short and long ones stand side by side. One more comes each
/// day, and once a day the player may be rid of one. No content makes one.
/// </summary>
public sealed partial class MissionsManager : IMissionsManager
{
    /// <summary>On the world map the menu opens as soon as a mission is done.</summary>
    [Authored] internal bool _autoShowInMap = true;

    private readonly Dictionary<MissionDuration, List<IMission>> _proceduralMissions = [];
    private Listeners<Action<bool>> _enableSkipMissionEvent;
    private Listeners<Action> _dailyMissionChangedEvent, _skipMissionUnlockedEvent;

    /// <summary>Whether the player may skip a mission now.</summary>
    public event Action<bool> EnableSkipMissionEvent { add => _enableSkipMissionEvent.Add(value); remove => _enableSkipMissionEvent.Remove(value); }

    /// <summary>A new day has brought another one.</summary>
    public event Action DailyMissionChangedEvent { add => _dailyMissionChangedEvent.Add(value); remove => _dailyMissionChangedEvent.Remove(value); }

    public event Action SkipMissionUnlockedEvent { add => _skipMissionUnlockedEvent.Add(value); remove => _skipMissionUnlockedEvent.Remove(value); }

    /// <summary>None in a game whose missions have rules of their own.</summary>
    public static new MissionsManager? Instance => TryGetInstance as MissionsManager;

    public IMission? DailyMission { get; private set; }
    public bool IsSkipMissionEnabled { get; private set; }
    public bool IsAvailable => !QuorPlayerHelper.IsInTutorial() && IsInitialized;
    public MissionsProgression? Progression => _progression as MissionsProgression;
    public MissionsSettingsData? MissionsSettingsData => Settings?.Data as MissionsSettingsData;

    /// <summary>The player has earned the right to skip missions.</summary>
    public bool IsSkipMissionUnlocked => MissionsSettingsData is { SkipMissionUnlockerUID: var unlocker } && (unlocker == 0 || Progression?.IsMissionFinished(unlocker) == true);

    protected override string ProgressionPath => MissionsProgression.GetFilePath();

    public bool CheckSkipMission() => IsSkipMissionUnlocked;

    public void RequestReward(IMission mission, IMission.RewardReceivedCallback? callback) => CreditReward(mission, callback);

    /// <summary>A right that is used comes back the next day.</summary>
    public void EnableSkipMission(bool enable)
    {
        IsSkipMissionEnabled = enable;
        _enableSkipMissionEvent.Alive?.Invoke(enable);
        if (enable) Progression?.SkipCooldown.Reset();
        else Progression?.SkipCooldown.Set();
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
    }

    /// <summary>Answers what comes in its place.</summary>
    public IMission? SkipMission(IMission mission)
    {
        EnableSkipMission(false);
        return EndMission(mission, skipped: true);
    }

    public override IMission? EndMission(int index, bool skipped)
    {
        bool wasUnlocked = IsSkipMissionUnlocked;
        IMission? next = base.EndMission(index, skipped);
        if (wasUnlocked || !IsSkipMissionUnlocked) return next;
        EnableSkipMission(true);
        _skipMissionUnlockedEvent.Alive?.Invoke();
        return next;
    }

    /// <summary>The next one comes with the next day.</summary>
    public void EndDailyMission(IMission mission)
    {
        DeactivateMission(mission);
        Progression?.CompleteMission(mission);
        DailyMission = null;
        Progression?.ClearDailyMission();
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
    }

    public IMission? NewDailyMission()
    {
        if (PickNextDailyMission() is not { } mission)
        {
            Logger.LogError(nameof(MissionsManager), "No mission available for daily mission.");
            return null;
        }
        BeginDailyMission(mission);
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
        FireNewMissionEvent(mission);
        return mission;
    }

    public override bool InitializeMissions(bool onlyIfSavePresent)
    {
        if (!base.InitializeMissions(onlyIfSavePresent)) return false;
        // A new progression counts as read.
        IsLoaded = true;
        OnMissionInitSuccess();
        return true;
    }

    protected override void OnFrame()
    {
        if (!IsLoaded || Progression is not { } progression) return;
        if (progression.DailyMissionCooldown.HasOneDayPassed()) ChangeDailyMission(progression);
        if (!IsSkipMissionEnabled && progression.SkipCooldown.HasOneDayPassed()) EnableSkipMission(true);
    }

    protected override void OnDestroy()
    {
        if (DailyMission is { } daily) DeactivateMission(daily);
        DailyMission = null;
        (_enableSkipMissionEvent, _dailyMissionChangedEvent, _skipMissionUnlockedEvent) = (default, default, default);
        UnsubscribeFromMenu();
        base.OnDestroy();
    }

    /// <summary>Every connection counts: the settings may have changed.</summary>
    protected override void OnConnectionEstablished(IPlayerProfile? playerProfile, bool isSigned)
    {
        SortProceduralMissions();
        if (!QuorPlayerHelper.IsInTutorial()) InitializeMissions(onlyIfSavePresent: true);
    }

    protected override void OnMissionInitSuccess()
    {
        if (FillEmptySlots())
        {
            _progression!.SetCurrentMissions(CurrentMissions);
            Save(SaveProgressionOrigin.CurrentMissionsChanged);
        }
        if (ZorvikTime.UtcNow.Date != _progression!.FirstConnectionOfTheDay.Date)
        {
            _progression.FirstConnectionOfTheDay = ZorvikTime.UtcNow;
            Save(SaveProgressionOrigin.FirstConnectionOfDay);
            _isMenuDisplayRequested = true;
        }
        base.OnMissionInitSuccess();
    }

    /// <summary>The one of the day has no place among the others.</summary>
    protected override void OnRewardReceived(bool success, List<RewardList>? rewards, IMission mission, IMission.RewardReceivedCallback? callback)
    {
        if (!success || !mission.IsDailyMission)
        {
            base.OnRewardReceived(success, rewards, mission, callback);
            return;
        }
        IsGettingReward = false;
        EndDailyMission(mission);
        callback?.Invoke(true, rewards, null);
    }

    // Nobody counts these missions.

    protected override void SendMissionSkippedAnalytics(IMission mission)
    {
    }

    protected override void SendMissionCompletedAnalytics(IMission mission)
    {
    }

    private void ChangeDailyMission(MissionsProgression progression)
    {
        IMission? former = DailyMission;
        if (PickNextDailyMission() is not { } mission)
        {
            // Once a day is often enough to look.
            progression.DailyMissionCooldown.Set();
            return;
        }
        if (former is not null) DeactivateMission(former);
        BeginDailyMission(mission);
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
        _dailyMissionChangedEvent.Alive?.Invoke();
    }

    /// <summary>A new run, which is paid once.</summary>
    private void BeginDailyMission(IMission mission)
    {
        DailyMission = mission;
        ActivateMission(mission);
        mission.StartProgression();
        Progression?.SetDailyMission(mission);
    }
}
