using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Missions;
using Zorvik.Serialization;
using MenuMode = Zorvik.Common.MainMenu.MainMenu;

namespace Zorvik.Kivo.Missions;

/// <summary>
/// Manages the game's missions: the permanent mission, one-time missions, daily missions, and the mission that leads to the e-sport events.
/// </summary>
public sealed partial class KivoMissionsManager : IMissionsManager
{
    public const int PERSISTENT_MISSION_INDEX = 0;
    public const int MAX_ACTIVE_REGULAR_MISSIONS_COUNT = 4;
    public const int MAX_ONE_TIME_MISSIONS_COUNT = 3;
    public const int MAX_DAILY_MISSIONS_COUNT = 3;
    public const int ESPORT_MISSIONS_COUNT = 1;

    // In seconds.
    private const float DAILY_COOLDOWN_CHECK_INTERVAL = 10f;
    private const float SecondsAfterFailedWrite = 15f;

    private readonly List<IMission> _dailyMissions = new(MAX_DAILY_MISSIONS_COUNT);
    private float _lastCooldownCheckTime = float.MinValue;
    private float _nextWrite = float.MinValue;
    private bool _hasUnsavedChanges;
    private bool _isReading;
    private Listeners<Action<IMission>> _missionFinishedEvent;
    private Listeners<Action<IMission, IMission?>> _dailyMissionChangedEvent;

    public event Action<IMission> MissionFinishedEvent
    {
        add => _missionFinishedEvent.Add(value);
        remove => _missionFinishedEvent.Remove(value);
    }

    /// <summary>Raised when a daily mission has expired, with the next one or null.</summary>
    public event Action<IMission, IMission?> DailyMissionChangedEvent
    {
        add => _dailyMissionChangedEvent.Add(value);
        remove => _dailyMissionChangedEvent.Remove(value);
    }

    public static new KivoMissionsManager? Instance => TryGetInstance as KivoMissionsManager;

    public IReadOnlyList<IMission> DailyMissions => _dailyMissions;
    public KivoMissionsProgression? Progression => _progression as KivoMissionsProgression;
    public KivoMissionsSettingsData? MissionsSettingsData => Settings?.Data as KivoMissionsSettingsData;
    public string DailyMissionSkipItemId => MissionsSettingsData?.DailyMissionSkipItemId ?? "";

    /// <summary>Whether a race is loading or running.</summary>
    private static bool IsRacing => GameManager.TryGetInstance is { } game && GameManager.IsGameModeRace(game.TopGameModeType);

    private static string PlayerUID => KivoPlayerProfile.Current?.ServerUID ?? "";
    private static KivoLeagueCatalog? Leagues => DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>();

    public int GetActiveMissionsCount() => CurrentMissions.Count(static mission => mission is not null);

    public int GetActiveDailyMissionsCount() => _dailyMissions.Count;

    public int GetTotalActiveMissionsCount() => GetActiveMissionsCount() + GetActiveDailyMissionsCount();

    public int GetFinishedDailyMissionsCount() => _dailyMissions.Count(static mission => mission.IsFinished());

    public bool IsCurrentDailyMission(IMission mission) => _dailyMissions.Contains(mission);

    public int TryGetDailyMissionIndex(int uid) => _dailyMissions.FindLastIndex(mission => mission.UniqueID == uid);

    public bool IsTimedMission(IMission mission) => mission.MissionType == MissionType.Daily;

    public bool TryGetDailyMission(int uid, out IMission? mission)
    {
        mission = _dailyMissions.FindLast(mission => mission.UniqueID == uid);
        return mission is not null;
    }

    /// <summary>Returns the cooldown after which a daily mission expires, or null for other missions.</summary>
    public KivoMissionsProgression.KivoCooldown? GetMissionCooldown(IMission mission) =>
        Progression?.DailyMissionsCooldown.GetValueOrDefault(mission.UniqueID);

    public bool IsMissionSkippable(IMission mission) =>
        mission.MissionType switch
        {
            MissionType.Daily => true,
            MissionType.ESport => IsEsportMissionSkippable(mission),
            _ => false,
        };

    public bool HaskippableMissions() =>
        CurrentMissions.Exists(mission => mission is not null && IsMissionSkippable(mission)) || _dailyMissions.Exists(IsMissionSkippable);

    /// <summary>
    /// Returns whether the next mission can be skipped. If the daily missions have a fixed order, the check also moves on in this order: the player
    /// then gets the mission after the checked one.
    /// </summary>
    public bool IsNextMissionSkippable(IMission finished) => FindSuccessor(finished) is { } next && IsMissionSkippable(next);

    public override bool InitializeMissions(bool onlyIfSavePresent)
    {
        bool isStored = IMissionsProgression.IsSavePresent(ProgressionPath);
        if (!isStored && onlyIfSavePresent)
        {
            InitEsportMissionsFromProfile();
            return false;
        }
        // Don't change the profile while loading. It contains the backend's data, which is compared with the progression afterwards.
        _isReading = true;
        if (isStored)
            Load();
        else
            _progression ??= CreateMissionsProgression();
        _isReading = false;
        if (!TryOverrideProgressionFromProfile())
        {
            if (isStored)
                UpdateMissionProfileFromProgression();
            else
                InitProgression();
        }
        IsLoaded = true;
        if (
            KivoPlayerProfile.Current is { } player
            && PendingSkip.TakePendingMission(player) is { } pendingId
            && TryGetDailyMission(pendingId, out IMission? unwanted)
            && !unwanted!.IsFinished()
        )
            SkipMission(unwanted);
        InitEsportMissionsFromProfile();
        OnMissionInitSuccess();
        return true;
    }

    /// <summary>Skips a mission. Returns the next one.</summary>
    public IMission? SkipMission(IMission mission)
    {
        IMission? next = Replace(mission, FindSuccessor(mission));
        SendMissionSkippedAnalytics(mission);
        return next;
    }

    /// <summary>Adds a daily mission if the player has none.</summary>
    public void CreateMissingDailyMissions()
    {
        if (_dailyMissions.Count > 0)
            return;
        if (PickNextDailyMission(null) is { } mission)
            AddDailyMission(mission, null);
        Save(SaveProgressionOrigin.CurrentMissionsChanged);
    }

    // For testing.

    public void CompleteAllMissions()
    {
        foreach (IMission mission in CurrentMissions.OfType<IMission>().Concat(_dailyMissions).ToArray())
            mission.ForceFinishMission();
        if (KivoPlayerProfile.Current?.Ranking.HighestLeagueReached == Leagues?.Configuration?.EliteLeagueIndex)
            _esportMissions.ForEach(static mission => mission.ForceFinishMission());
    }

    public void SetPersistentMissionProgression(int finishedRaces)
    {
        if (CurrentMissions.ElementAtOrDefault(PERSISTENT_MISSION_INDEX)?.Data is FinishRaceData races)
            races.FinishedRaces = finishedRaces;
    }

    protected override void OnGameModeStarted(IGameMode gameMode)
    {
        if (gameMode is not MenuMode)
            return;
        if (!IsInitialized)
            InitializeMissions(onlyIfSavePresent: false);
        else if (!IsGettingReward)
            FillSlots();
    }

    /// <summary>Fills free slots. The tutorial league has no daily missions, so slots may stay empty there.</summary>
    internal void FillSlots()
    {
        TryAddOneTimeMissions();
        TryAddDailyMissions();
    }

    protected override void OnFrame()
    {
        if (!IsLoaded)
            return;
        float now = ZorvikTime.RealtimeSinceStartup;
        // Daily missions don't expire during a race, which may still complete them.
        if (now - _lastCooldownCheckTime >= DAILY_COOLDOWN_CHECK_INTERVAL && !IsRacing)
        {
            _lastCooldownCheckTime = now;
            if (KivoPlayerProfile.Current is not null && Leagues is not null)
                CheckDailyMissionsCooldown();
        }
        if (now - _esportProgressionUpdatedTime >= ESPORT_PROGRESSION_DELAY)
            SendEsportMissionProgression();
    }

    /// <summary>Writes the file at most once per frame, and waits before trying again after a failure.</summary>
    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (_hasUnsavedChanges && ZorvikTime.RealtimeSinceStartup >= _nextWrite)
            Write();
    }

    protected override void OnAppQuit()
    {
        base.OnAppQuit();
        if (_hasUnsavedChanges)
            Write();
    }

    protected override void OnDestroy()
    {
        SaveChangedData();
        if (_hasUnsavedChanges)
            Write();
        foreach (IMission mission in _dailyMissions.Concat(_esportMissions))
            DeactivateMission(mission);
        _dailyMissions.Clear();
        _esportMissions.Clear();
        _missionFinishedEvent = default;
        _dailyMissionChangedEvent = default;
        base.OnDestroy();
    }

    protected override void OnMissionChanged(IMission mission)
    {
        if (mission.MissionType == MissionType.ESport)
            _esportProgressionUpdatedTime = ZorvikTime.RealtimeSinceStartup;
        else
            base.OnMissionChanged(mission);
    }

    protected override void OnMissionFinished(IMission mission)
    {
        base.OnMissionFinished(mission);
        _missionFinishedEvent.Alive?.Invoke(mission);
    }

    protected override IMissionsProgression CreateMissionsProgression() => new KivoMissionsProgression();

    /// <summary>
    /// Loads the progression. Ignores files of other players. If the file contains the <see cref="MissionsProgression"/> of another missions manager,
    /// only loads the current missions.
    /// </summary>
    protected override bool TryLoadProgression()
    {
        KivoMissionsProgression? progression = null;
        bool isLoaded = IMissionsProgression.Load(ref progression, ProgressionPath);
        if (isLoaded && progression is null)
        {
            progression = new KivoMissionsProgression();
            MissionsProgression? former = null;
            if (IMissionsProgression.Load(ref former, ProgressionPath) && former is not null)
            {
                progression.SetCurrentMissions(
                    former.CurrentMissions.Select(static each => KeyValuePair.Create(each.Key, (IMissionData?)each.Value))
                );
            }
        }
        string player = PlayerUID;
        if (progression is { _playerUID.Length: > 0 } stored && player.Length > 0 && stored._playerUID != player)
        {
            progression = null;
            isLoaded = false;
        }
        _progression = progression;
        return isLoaded;
    }

    protected override void SaveProgression(SaveProgressionOrigin origin)
    {
        _hasUnsavedChanges = true;
        if (origin != SaveProgressionOrigin.MissionDataChanged && !_isReading)
            UpdateMissionProfileFromProgression();
    }

    private void Write()
    {
        _hasUnsavedChanges = false;
        if (Progression is not { } progression)
            return;
        if (PlayerUID is { Length: > 0 } player)
            progression._playerUID = player;
        try
        {
            progression.Save<KivoMissionsProgression>(ProgressionPath);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(KivoMissionsManager), $"Missions can't be saved, and will be tried again : {error.Message}", error);
            _hasUnsavedChanges = true;
            _nextWrite = ZorvikTime.RealtimeSinceStartup + SecondsAfterFailedWrite;
        }
    }

    protected override void OnPreLoadProgression()
    {
        foreach (IMission mission in _dailyMissions)
            DeactivateMission(mission);
        _dailyMissions.Clear();
    }

    protected override void OnProgressionLoaded() { }

    protected override void CleanObsoleteMissionsFromProgression() { }
}
