namespace Zorvik.Missions;

// Restores the missions from the file on this device, or chooses new ones.
public abstract partial class IMissionsManager
{
    /// <summary>In seconds of real time. Missions change often during a race, and each save blocks the game.</summary>
    private const float SecondsBetweenSaves = 1f;

    private bool _hasChangedData;
    private float _lastSave = float.MinValue;

    /// <summary>The reason for saving the progression.</summary>
    public enum SaveProgressionOrigin
    {
        Init = 0,
        FirstConnectionOfDay = 1,
        CurrentMissionsChanged = 2,
        MissionDataChanged = 3,
    }

    protected virtual string ProgressionPath => IMissionsProgression.GetFilePath();

    public void StartProgression() => InitializeMissions(onlyIfSavePresent: false);

    public void ResetProgression() => IMissionsProgression.ResetSave(ProgressionPath);

    /// <summary>Loads the saved missions, or chooses new ones if there is no save.</summary>
    /// <param name="onlyIfSavePresent">Whether to return false instead of choosing new missions.</param>
    public virtual bool InitializeMissions(bool onlyIfSavePresent)
    {
        if (IMissionsProgression.IsSavePresent(ProgressionPath))
        {
            Load();
            return IsLoaded;
        }
        if (onlyIfSavePresent)
            return false;
        InitProgression();
        return true;
    }

    /// <summary>Loads the progression. Creates a new progression if the file is damaged.</summary>
    protected void Load()
    {
        if (TryLoadProgression() && _progression is not null)
            InitializeFromProgression();
        else
            InitProgression();
        IsLoaded = true;
    }

    protected void InitProgression()
    {
        ClearMissions();
        _progression ??= CreateMissionsProgression();
        _progression.Init();
        CleanObsoleteMissionsFromProgression();
        ChooseMissionsOnProgressionInit();
        Save(SaveProgressionOrigin.Init);
    }

    protected void InitializeFromProgression()
    {
        OnPreLoadProgression();
        ClearMissions();
        bool hasChanged = false;
        foreach ((int id, IMissionData? data) in _progression!.CurrentMissions.ToArray())
        {
            IMission? mission = Settings?.Data?.FindMissionByUID(id);
            if (mission is not null && data is not null)
                mission.LoadData(data);
            if (mission is not null && mission.IsAlreadyFinished() && !mission.IsFinished())
            {
                _progression.CompleteMission(mission);
                mission = null;
                hasChanged = true;
            }
            CurrentMissions.Add(mission);
            if (mission is not null)
                ActivateMission(mission);
        }
        OnProgressionLoaded();
        hasChanged |= ReplaceObsoleteMissionsOnProgressionLoaded();
        hasChanged |= CheckMissionsOnProgressionLoaded();
        if (!hasChanged)
            return;
        _progression.SetCurrentMissions(CurrentMissions);
        Save(SaveProgressionOrigin.Init);
    }

    /// <summary>Completes the predefined missions whose goals the player has already reached. Returns whether there were any.</summary>
    protected virtual bool CheckMissionsOnProgressionLoaded()
    {
        bool hasChanged = false;
        foreach (IMission? mission in Settings?.Data?.PredefinedMissions ?? [])
        {
            if (mission is null || !mission.IsAlreadyFinished() || IsCurrentMission(mission) || !_progression!.IsSelectable(mission))
                continue;
            _progression.CompleteMission(mission);
            hasChanged = true;
        }
        return hasChanged;
    }

    protected abstract IMissionsProgression CreateMissionsProgression();

    /// <summary>Loads the progression from its file. Returns whether this succeeded.</summary>
    protected abstract bool TryLoadProgression();

    protected abstract void SaveProgression(SaveProgressionOrigin origin);

    protected abstract void OnPreLoadProgression();
    protected abstract void OnProgressionLoaded();

    /// <summary>Replaces missions that are no longer valid. Returns whether there are changes to save.</summary>
    protected abstract bool ReplaceObsoleteMissionsOnProgressionLoaded();

    protected abstract void CleanObsoleteMissionsFromProgression();
    protected abstract void ChooseMissionsOnProgressionInit();

    protected virtual void OnMissionChanged(IMission mission)
    {
        _progression?.SaveMissionProgression(mission);
        _hasChangedData = true;
    }

    /// <summary>Saves the changes, at most once per second.</summary>
    protected override void OnLateFrame()
    {
        if (_hasChangedData && ZorvikTime.RealtimeSinceStartup - _lastSave >= SecondsBetweenSaves)
            SaveChangedData();
    }

    protected override void OnAppQuit() => SaveChangedData();

    private protected void Save(SaveProgressionOrigin origin)
    {
        _hasChangedData = false;
        _lastSave = ZorvikTime.RealtimeSinceStartup;
        SaveProgression(origin);
    }

    private protected void SaveChangedData()
    {
        if (_hasChangedData)
            Save(SaveProgressionOrigin.MissionDataChanged);
    }
}
