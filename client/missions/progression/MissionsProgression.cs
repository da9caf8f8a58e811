using Zorvik.Serialization;

namespace Zorvik.Missions;

/// <summary>The player's progress in the missions of <see cref="MissionsManager"/>, stored on this device.</summary>
public sealed class MissionsProgression : IMissionsProgression
{
    [DtdSerializeField]
    internal Cooldown _skipCooldown = new();

    /// <summary>Completed missions that can't be chosen again yet.</summary>
    [DtdSerializeField]
    internal List<CompletedMission> _completedProceduralMissions = [];

    [DtdSerializeField]
    internal List<int> _completedPredifinedMissions = [];

    /// <summary>Id of the daily mission; 0 if there is none.</summary>
    [DtdSerializeField]
    internal int _dailyMissionUID;

    [DtdSerializeField]
    internal IMissionData? _dailyMissionData;

    [DtdSerializeField]
    internal Cooldown _dailyMissionCooldown = new();

    /// <summary>A completed mission. The game can't choose it again until the player has completed some other missions.</summary>
    public sealed class CompletedMission
    {
        [DtdSerializeField]
        internal int _missionUID;

        [DtdSerializeField]
        internal int _remainingTurns;

        public CompletedMission() { }

        public CompletedMission(IMission mission) => (_missionUID, _remainingTurns) = (mission.UniqueID, mission.TurnsBeforeRedraw);

        public int MissionUID => _missionUID;
        public int RemainingTurns => _remainingTurns;

        public void DecrementRemainingTurns() => _remainingTurns = _remainingTurns > 0 ? _remainingTurns - 1 : _remainingTurns;

        public bool IsRemovable() => _remainingTurns < 1;
    }

    public Cooldown SkipCooldown => _skipCooldown;
    public List<CompletedMission> CompletedProceduralMissions => _completedProceduralMissions;
    public List<int> CompletedPredifinedMissions => _completedPredifinedMissions;
    public int DailyMissionUID => _dailyMissionUID;
    public IMissionData? DailyMissionData => _dailyMissionData;
    public Cooldown DailyMissionCooldown => _dailyMissionCooldown;

    /// <summary>Returns the path of the file. The prefix prevents a conflict with the file of `KivoMissionsManager`.</summary>
    public static new string GetFilePath() => GetFilePath("drawn-");

    public override void Init()
    {
        base.Init();
        _completedProceduralMissions.Clear();
        _completedPredifinedMissions.Clear();
        ClearDailyMission();
        _skipCooldown.Reset();
        _dailyMissionCooldown.Reset();
    }

    public override void CompleteMission(IMission mission)
    {
        base.CompleteMission(mission);
        UpdateCompletedMissions();
        AddCompletedMission(mission);
    }

    public void UpdateCompletedMissions()
    {
        _completedProceduralMissions.ForEach(static completed => completed.DecrementRemainingTurns());
        _completedProceduralMissions.RemoveAll(static completed => completed.IsRemovable());
    }

    public void AddCompletedMission(IMission mission)
    {
        if (mission.IsProcedural)
            _completedProceduralMissions.Add(new CompletedMission(mission));
        else if (!_completedPredifinedMissions.Contains(mission.UniqueID))
            _completedPredifinedMissions.Add(mission.UniqueID);
    }

    public override bool IsSelectable(IMission mission) =>
        mission.IsProcedural
            ? !_completedProceduralMissions.Exists(completed => completed.MissionUID == mission.UniqueID)
            : !IsMissionFinished(mission.UniqueID);

    public override bool IsMissionFinished(int missionUID) => _completedPredifinedMissions.Contains(missionUID);

    public override bool SaveMissionProgression(IMission mission)
    {
        if (base.SaveMissionProgression(mission))
            return true;
        if (mission.UniqueID != _dailyMissionUID)
            return false;
        _dailyMissionData = mission.Data;
        return true;
    }

    public void SetDailyMission(IMission mission)
    {
        if (!_dailyMissionCooldown.HasOneDayPassed())
        {
            Logger.LogError(
                nameof(MissionsProgression),
                "A new daily mission has been set but the cooldown is not finished, this should not happen."
            );
        }
        _dailyMissionUID = mission.UniqueID;
        _dailyMissionData = mission.Data;
        _dailyMissionCooldown.Set();
    }

    public void ClearDailyMission()
    {
        _dailyMissionUID = 0;
        _dailyMissionData = null;
    }
}
