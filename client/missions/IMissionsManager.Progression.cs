namespace Zorvik.Missions;

// The missions are given back to the player as the file on this device knows them, or chosen anew.
public abstract partial class IMissionsManager
{
    /// <summary>Real seconds. A race changes its missions often, and each file waits for the disk.</summary>
    private const float SecondsBetweenSaves = 1f;

    private bool _hasChangedData;
    private float _lastSave = float.MinValue;

    /// <summary>Why the progression is saved.</summary>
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

    /// <summary>Answers whether there are missions now.</summary>
    public virtual bool InitializeMissions(bool onlyIfSavePresent)
    {
        if (IMissionsProgression.IsSavePresent(ProgressionPath))
        {
            Load();
            return IsLoaded;
        }
        if (onlyIfSavePresent) return false;
        InitProgression();
        return true;
    }

    /// <summary>What can't be read, or holds something else, is replaced by a new progression.</summary>
    protected void Load()
    {
        if (TryLoadProgression() && _progression is not null) InitializeFromProgression();
        else InitProgression();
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
            if (mission is not null && data is not null) mission.LoadData(data);
            if (mission is not null && mission.IsAlreadyFinished() && !mission.IsFinished())
            {
                _progression.CompleteMission(mission);
                (mission, hasChanged) = (null, true);
            }
            CurrentMissions.Add(mission);
            if (mission is not null) ActivateMission(mission);
        }
        OnProgressionLoaded();
        hasChanged |= ReplaceObsoleteMissionsOnProgressionLoaded();
        hasChanged |= CheckMissionsOnProgressionLoaded();
        if (!hasChanged) return;
        _progression.SetCurrentMissions(CurrentMissions);
        Save(SaveProgressionOrigin.Init);
    }

    /// <summary>What the player has reached without a mission is done. Answers whether there was any.</summary>
    protected virtual bool CheckMissionsOnProgressionLoaded()
    {
        bool hasChanged = false;
        foreach (IMission? mission in Settings?.Data?.PredefinedMissions ?? [])
        {
            if (mission is null || !mission.IsAlreadyFinished() || IsCurrentMission(mission) || !_progression!.IsSelectable(mission)) continue;
            _progression.CompleteMission(mission);
            hasChanged = true;
        }
        return hasChanged;
    }

    protected abstract IMissionsProgression CreateMissionsProgression();

    /// <summary>Answers whether there is a progression now.</summary>
    protected abstract bool TryLoadProgression();

    protected abstract void SaveProgression(SaveProgressionOrigin origin);

    protected abstract void OnPreLoadProgression();
    protected abstract void OnProgressionLoaded();

    /// <summary>Answers whether a place has changed.</summary>
    protected abstract bool ReplaceObsoleteMissionsOnProgressionLoaded();

    protected abstract void CleanObsoleteMissionsFromProgression();
    protected abstract void ChooseMissionsOnProgressionInit();

    protected virtual void OnMissionChanged(IMission mission)
    {
        _progression?.SaveMissionProgression(mission);
        _hasChangedData = true;
    }

    /// <summary>All changes of a frame are written together.</summary>
    protected override void OnLateFrame()
    {
        if (_hasChangedData && ZorvikTime.RealtimeSinceStartup - _lastSave >= SecondsBetweenSaves) SaveChangedData();
    }

    protected override void OnAppQuit() => SaveChangedData();

    private protected void Save(SaveProgressionOrigin origin)
    {
        (_hasChangedData, _lastSave) = (false, ZorvikTime.RealtimeSinceStartup);
        SaveProgression(origin);
    }

    private protected void SaveChangedData()
    {
        if (_hasChangedData) Save(SaveProgressionOrigin.MissionDataChanged);
    }
}
