/*
 * Holds the predefined and daily missions of a game and looks them up by id; subclasses extend the
 * search to their own lists.
 */
using Zorvik.Serialization;

namespace Zorvik.Missions;

/// <summary>The missions of a game. Their ids are unique.</summary>
public class IMissionsSettingsData
{
    [DtdSerializeField]
    internal List<IMission?> _predefinedMissions = [];

    [DtdSerializeField]
    internal List<IMission?> _dailyMissions = [];

    public List<IMission?> PredefinedMissions
    {
        get => _predefinedMissions;
        set => _predefinedMissions = value;
    }

    public List<IMission?> DailyMissions
    {
        get => _dailyMissions;
        set => _dailyMissions = value;
    }

    public virtual IMission? FindMissionByUID(int id) => FindMission(id, _predefinedMissions) ?? FindMission(id, _dailyMissions);

    /// <summary>
    /// Searches from the end, so the later of two equal ids would win. Null entries never match.
    /// </summary>
    protected static IMission? FindMission(int id, List<IMission?> missions) => missions.FindLast(mission => mission?.UniqueID == id);
}
