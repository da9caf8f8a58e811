using Zorvik.Serialization;

namespace Zorvik.Missions;

/// <summary>The settings of <see cref="MissionsManager"/>, which draws missions from a pool.</summary>
public sealed class MissionsSettings : IMissionsSettings
{
    [Authored]
    internal List<MissionIcon> _icons = [];

    public List<MissionIcon> Icons
    {
        get => _icons;
        set => _icons = value;
    }

    /// <summary>Returns the icon for the type of a mission, or null if the type has no icon.</summary>
    public Sprite? GetIconFromMissionType(IMission mission) =>
        _icons.Find(icon => icon._missionTypeName == mission.GetType().Name)?._sprite;

    protected override void DeserializeRawData() => Data = DtdTools.Deserialize<MissionsSettingsData>(RawData!);

    protected override void OnAfterDeserialize(IMissionsSettingsData data) => Clean(((MissionsSettingsData)data).ProceduralMissions);
}

/// <summary>The icon of a type of mission.</summary>
[Storable]
public sealed class MissionIcon
{
    /// <summary>The name of the mission's class.</summary>
    [Authored]
    internal string _missionTypeName = "";

    [Authored]
    internal Sprite _sprite = null!;

    public MissionIcon() { }

    public MissionIcon(string missionTypeName) => _missionTypeName = missionTypeName;
}

public sealed class MissionsSettingsData : IMissionsSettingsData
{
    /// <summary>The pool from which missions are drawn.</summary>
    [DtdSerializeField]
    internal List<IMission?> _proceduralMissions = [];

    [DtdSerializeField]
    internal int _simultaneousMissionCount = 3;

    /// <summary>The mission that unlocks skipping others; 0 if skipping is always available.</summary>
    [DtdSerializeField]
    internal int _skipMissionUnlockerUID;

    public List<IMission?> ProceduralMissions
    {
        get => _proceduralMissions;
        set => _proceduralMissions = value;
    }

    public int SimultaneousMissionCount
    {
        get => _simultaneousMissionCount;
        set => _simultaneousMissionCount = value;
    }

    public int SkipMissionUnlockerUID
    {
        get => _skipMissionUnlockerUID;
        set => _skipMissionUnlockerUID = value;
    }

    public override IMission? FindMissionByUID(int id) => base.FindMissionByUID(id) ?? FindMission(id, _proceduralMissions);
}
