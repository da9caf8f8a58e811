using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

// What comes and goes: events of a day, in lent cars and against others, and the leagues.
public sealed partial class MapElementCatalog
{
    public List<Event> GetDailyEvents() => [.. _data.Events.Values.Where(static each => each.Type is MapElementType.DailyEventSolo or MapElementType.DailyEventPvP)];

    /// <summary>An event of the right kind, and still empty.</summary>
    public DailyEvent InstantiateDailyEvent(JSONNode dailyEventJson) => dailyEventJson[Keys.PvP.Value].AsBool ? new DailyEventPvP() : new DailyEventSolo();

    public List<CarEvent> ConstructCarEventList() =>
        [.. CarEventConfiguration.ConstructCarEventArray().Select(id => _data.Events.GetValueOrDefault(id)).OfType<CarEvent>()];

    /// <summary>The map holds no such contests.</summary>
    public List<ESportsEvent>? ConstructESportsEventList() => null;

    public bool ContainsDistrict(int districtUniqueID) => FindDistrict(districtUniqueID) is not null;
    public DistrictPvP? FindDistrict(int districtUniqueID) => _data.DistrictsPvP.Find(district => district.UniqueID == districtUniqueID);
    public bool RemoveDistrictPvP(DistrictPvP district) => RemoveDistrictPvP(district.UniqueID);
    public bool RemoveDistrictPvP(int uniqueID) => _data.DistrictsPvP.RemoveAll(district => district.UniqueID == uniqueID) > 0;
    public DistrictPvP? FindDistrictFromEvent(int eventUniqueID) => _data.DistrictsPvP.Find(district => district.ContainEvent(eventUniqueID));
    public DistrictPvP? FindDistrictFromRace(int raceId) =>
        FindEventFromRace(raceId, excludeDailyEvent: false) is { } found ? FindDistrictFromEvent(found.UniqueID) : null;

    public DistrictPvP[] ConstructDistrictPvPArray() => [.. _data.DistrictsPvP];

    /// <summary>Where the district before ends; -1 for the first.</summary>
    public int GetPreviousDistrictMinStar(int index) => index != 0 && _data.DistrictsPvP.Count > 1 ? _data.DistrictsPvP[index - 1].StarMax : -1;

    /// <summary>Each district begins at least a star after the one before it.</summary>
    public void UpdateDistrictMinStars()
    {
        int least = 0;
        foreach (DistrictPvP district in _data.DistrictsPvP)
        {
            district.StarMin = Math.Max(district.StarMin, least);
            least = district.StarMin + 1;
        }
    }

    /// <summary>Leagues from the lowest level to the highest.</summary>
    public League[] ConstructLeaguesArray() => [.. _data.Leagues];
    public League? FindLeague(LeagueLevel level) => _data.Leagues.Find(league => league.Level == level);
}
