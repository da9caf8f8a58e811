using Zorvik.Common.Player;
using Zorvik.GameManagement;

namespace Zorvik.Missions;

/// <summary>
/// Gives the player one-time missions first, then random ones. There is also one daily mission. The game's content doesn't use this manager.
/// </summary>
public sealed partial class MissionsManager : IMissionsManager
{
    /// <summary>
    /// Whether the missions menu opens immediately if a mission is completed on the world map. Otherwise it opens on the next visit to the map.
    /// </summary>
    [Authored]
    internal bool _autoShowInMap = true;

    private readonly Dictionary<MissionDuration, List<IMission>> _proceduralMissions = [];
    private Listeners<Action<bool>> _enableSkipMissionEvent;
    private Listeners<Action> _dailyMissionChangedEvent;
    private Listeners<Action> _skipMissionUnlockedEvent;

    /// <summary>Raised when skipping missions is enabled (true) or disabled (false).</summary>
    public event Action<bool> EnableSkipMissionEvent
    {
        add => _enableSkipMissionEvent.Add(value);
        remove => _enableSkipMissionEvent.Remove(value);
    }

    /// <summary>Raised when the daily mission has changed on a new day.</summary>
    public event Action DailyMissionChangedEvent
    {
        add => _dailyMissionChangedEvent.Add(value);
        remove => _dailyMissionChangedEvent.Remove(value);
    }

    public event Action SkipMissionUnlockedEvent
    {
        add => _skipMissionUnlockedEvent.Add(value);
        remove => _skipMissionUnlockedEvent.Remove(value);
    }

    /// <summary>The missions manager; null if the game uses another type of manager.</summary>
    public static new MissionsManager? Instance => TryGetInstance as MissionsManager;

    public IMission? DailyMission { get; private set; }
    public bool IsSkipMissionEnabled { get; private set; }
    public bool IsAvailable => !QuorPlayerHelper.IsInTutorial() && IsInitialized;
    public MissionsProgression? Progression => _progression as MissionsProgression;
    public MissionsSettingsData? MissionsSettingsData => Settings?.Data as MissionsSettingsData;

    /// <summary>Whether the player has unlocked skipping missions.</summary>
    public bool IsSkipMissionUnlocked =>
        MissionsSettingsData is { SkipMissionUnlockerUID: var unlocker }
        && (unlocker == 0 || Progression?.IsMissionFinished(unlocker) == true);

    protected override string ProgressionPath => MissionsProgression.GetFilePath();

    public bool CheckSkipMission() => IsSkipMissionUnlocked;

    public void RequestReward(IMission mission, IMission.RewardReceivedCallback? callback) => CreditReward(mission, callback);

    /// <summary>Enables skipping, or disables it until the next day.</summary>
    public void EnableSkipMission(bool enable)
    {
        IsSkipMissionEnabled = enable;
        _enableSkipMissionEvent.Alive?.Invoke(enable);
        if (enable)
            Progression?.SkipCooldown.Reset();
        else
            Progression?.SkipCooldown.Set();
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
    }

    /// <summary>Skips a mission. Returns the next one in its slot.</summary>
    public IMission? SkipMission(IMission mission)
    {
        EnableSkipMission(false);
        return EndMission(mission, skipped: true);
    }

    public override IMission? EndMission(int index, bool skipped)
    {
        bool wasUnlocked = IsSkipMissionUnlocked;
        IMission? next = base.EndMission(index, skipped);
        if (wasUnlocked || !IsSkipMissionUnlocked)
            return next;
        EnableSkipMission(true);
        _skipMissionUnlockedEvent.Alive?.Invoke();
        return next;
    }

    /// <summary>Ends the daily mission. The next one comes on the next day.</summary>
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
        if (!base.InitializeMissions(onlyIfSavePresent))
            return false;
        // A newly created progression also counts as loaded.
        IsLoaded = true;
        OnMissionInitSuccess();
        return true;
    }

    protected override void OnFrame()
    {
        if (!IsLoaded || Progression is not { } progression)
            return;
        if (progression.DailyMissionCooldown.HasOneDayPassed())
            ChangeDailyMission(progression);
        if (!IsSkipMissionEnabled && progression.SkipCooldown.HasOneDayPassed())
            EnableSkipMission(true);
    }

    protected override void OnDestroy()
    {
        if (DailyMission is { } daily)
            DeactivateMission(daily);
        DailyMission = null;
        _enableSkipMissionEvent = default;
        _dailyMissionChangedEvent = default;
        _skipMissionUnlockedEvent = default;
        UnsubscribeFromMenu();
        base.OnDestroy();
    }

    /// <summary>Initialises the missions after every connection, because the settings may have changed.</summary>
    protected override void OnConnectionEstablished(IPlayerProfile? playerProfile, bool isSigned)
    {
        SortProceduralMissions();
        if (!QuorPlayerHelper.IsInTutorial())
            InitializeMissions(onlyIfSavePresent: true);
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

    /// <summary>Ends the daily mission separately, because it has no slot.</summary>
    protected override void OnRewardReceived(
        bool success,
        List<RewardList>? rewards,
        IMission mission,
        IMission.RewardReceivedCallback? callback
    )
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

    // These missions aren't reported to analytics.

    protected override void SendMissionSkippedAnalytics(IMission mission) { }

    protected override void SendMissionCompletedAnalytics(IMission mission) { }

    private void ChangeDailyMission(MissionsProgression progression)
    {
        IMission? former = DailyMission;
        if (PickNextDailyMission() is not { } mission)
        {
            // Don't try again before the next day.
            progression.DailyMissionCooldown.Set();
            return;
        }
        if (former is not null)
            DeactivateMission(former);
        BeginDailyMission(mission);
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
        _dailyMissionChangedEvent.Alive?.Invoke();
    }

    /// <summary>Sets the daily mission and starts a new run of it.</summary>
    private void BeginDailyMission(IMission mission)
    {
        DailyMission = mission;
        ActivateMission(mission);
        mission.StartProgression();
        Progression?.SetDailyMission(mission);
    }
}
