using Zorvik.Common.Player;
using Zorvik.Defines;
using Zorvik.GameManagement;

namespace Zorvik.Missions;

/// <summary>
/// Manages the current missions: gives them to the player, stores their progress and pays the rewards. Subclasses define the missions and their
/// order.
/// </summary>
public abstract partial class IMissionsManager : Singleton<IMissionsManager>
{
    /// <summary>The settings for each platform. The index is the platform's value in the enum Platform.</summary>
    [Authored]
    internal List<IMissionsSettings?> _settings = [];

    private readonly List<IMission?> _currentMissions = [];
    private protected IMissionsProgression? _progression;

    private Listeners<Action<IMission>> _newMissionEvent;
    private Listeners<Action> _missionsInitializedEvent;

    /// <summary>Raised when the player has received a new mission.</summary>
    public event Action<IMission> NewMissionEvent
    {
        add => _newMissionEvent.Add(value);
        remove => _newMissionEvent.Remove(value);
    }

    public event Action MissionsInitializedEvent
    {
        add => _missionsInitializedEvent.Add(value);
        remove => _missionsInitializedEvent.Remove(value);
    }

    public IMissionsSettings? Settings => _settings.ElementAtOrDefault((int)PlatformManager.Instance.CurrentPlatform);

    /// <summary>Missions by slot. Empty slots are null.</summary>
    public List<IMission?> CurrentMissions => _currentMissions;
    public IMissionsProgression? BaseProgression => _progression;

    /// <summary>Whether a reward has been requested and not received yet.</summary>
    public bool IsGettingReward { get; private protected set; }
    public bool IsInitialized => _currentMissions.Count > 0;

    private protected bool IsLoaded { get; set; }

    /// <summary>Returns whether the progression has been loaded. A newly created progression also counts as loaded.</summary>
    public bool GetIsLoaded() => IsLoaded;

    public void SetIsLoaded() => IsLoaded = true;

    public int GetFinishedMissionsCount() => _currentMissions.Count(static mission => mission?.IsFinished() == true);

    public bool IsCurrentMission(IMission mission) => _currentMissions.Contains(mission);

    public void FireNewMissionEvent(IMission mission) => _newMissionEvent.Alive?.Invoke(mission);

    /// <summary>Activates a mission and subscribes to its events.</summary>
    public void ActivateMission(IMission mission)
    {
        mission.Activate();
        mission.MissionChangedEvent += OnMissionChanged;
        mission.MissionFinishedEvent += OnMissionFinished;
    }

    public void DeactivateMission(IMission mission)
    {
        mission.MissionFinishedEvent -= OnMissionFinished;
        mission.MissionChangedEvent -= OnMissionChanged;
        mission.Deactivate();
    }

    /// <inheritdoc cref="EndMission(int, bool)"/>
    public IMission? EndMission(IMission mission, bool skipped) =>
        _currentMissions.LastIndexOf(mission) is >= 0 and var index ? EndMission(index, skipped) : null;

    /// <summary>Ends a mission. Returns the next one in its slot; null if there is none.</summary>
    public virtual IMission? EndMission(int index, bool skipped)
    {
        if (_currentMissions[index] is { } ended)
        {
            if (skipped)
                SendMissionSkippedAnalytics(ended);
            DeactivateMission(ended);
            _progression?.CompleteMission(ended);
            _currentMissions[index] = null;
        }
        if (TryPickNextMissionOnMissionEnd(index) is not { } next)
            return null;
        ActivateMission(next);
        _currentMissions[index] = next;
        _progression?.SetCurrentMissions(_currentMissions);
        next.StartProgression();
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
        FireNewMissionEvent(next);
        return next;
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        if (game.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler += OnConnectionEstablished;
        game.GameModeStarted += OnGameModeStarted;
        game.GameModeStopped += OnModeStopped;
    }

    /// <summary>Deactivates the missions. They outlive the scene and must stop tracking the player's actions.</summary>
    protected override void OnDestroy()
    {
        SaveChangedData();
        if (GameManager.TryGetInstance is { } game)
        {
            if (game.GetGameContext<IInitializerGameContext>() is { } initializer)
                initializer.ConnectionHandler -= OnConnectionEstablished;
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnModeStopped;
        }
        ClearMissions();
        _progression = null;
        _newMissionEvent = default;
        _missionsInitializedEvent = default;
        base.OnDestroy();
    }

    /// <summary>Initialises saved missions after the first connection. Later connections are ignored.</summary>
    protected virtual void OnConnectionEstablished(IPlayerProfile? playerProfile, bool isSigned)
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler -= OnConnectionEstablished;
        InitializeMissions(onlyIfSavePresent: true);
    }

    protected abstract void OnGameModeStarted(IGameMode gameMode);

    protected virtual void OnGameModeStopped(IGameMode gameMode) { }

    protected virtual void OnMissionInitSuccess() => _missionsInitializedEvent.Alive?.Invoke();

    protected virtual void OnMissionFinished(IMission mission)
    {
        mission.EndProgression();
        SendMissionCompletedAnalytics(mission);
    }

    /// <summary>Returns the next mission for a slot; null leaves it empty.</summary>
    protected abstract IMission? TryPickNextMissionOnMissionEnd(int slotIndex);

    /// <summary>Chooses the next mission.</summary>
    /// <param name="data">Any data that the game needs for the choice.</param>
    protected abstract IMission? PickNextMission(object? data);

    protected abstract void SendMissionSkippedAnalytics(IMission mission);
    protected abstract void SendMissionCompletedAnalytics(IMission mission);

    private void OnModeStopped(IGameMode gameMode)
    {
        OnGameModeStopped(gameMode);
        SaveChangedData();
    }

    private protected void ClearMissions()
    {
        foreach (IMission? mission in _currentMissions)
            if (mission is not null)
                DeactivateMission(mission);
        _currentMissions.Clear();
    }
}
