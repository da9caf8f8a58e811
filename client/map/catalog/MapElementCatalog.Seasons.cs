using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

// Daily events, car events, multiplayer districts and leagues.
public sealed partial class MapElementCatalog
{
    public List<Event> GetDailyEvents() =>
        [.. _data.Events.Values.Where(static each => each.Type is MapElementType.DailyEventSolo or MapElementType.DailyEventPvP)];

    /// <summary>Creates an empty event of the right type.</summary>
    public DailyEvent InstantiateDailyEvent(JSONNode dailyEventJson) =>
        dailyEventJson[Keys.PvP.Value].AsBool ? new DailyEventPvP() : new DailyEventSolo();

    public List<CarEvent> ConstructCarEventList() =>
        [.. CarEventConfiguration.ConstructCarEventArray().Select(id => _data.Events.GetValueOrDefault(id)).OfType<CarEvent>()];

    /// <summary>Returns null, because the map has no e-sports events.</summary>
    public List<ESportsEvent>? ConstructESportsEventList() => null;

    public bool ContainsDistrict(int districtUniqueID) => FindDistrict(districtUniqueID) is not null;

    public DistrictPvP? FindDistrict(int districtUniqueID) => _data.DistrictsPvP.Find(district => district.UniqueID == districtUniqueID);

    public bool RemoveDistrictPvP(DistrictPvP district) => RemoveDistrictPvP(district.UniqueID);

    public bool RemoveDistrictPvP(int uniqueID) => _data.DistrictsPvP.RemoveAll(district => district.UniqueID == uniqueID) > 0;

    public DistrictPvP? FindDistrictFromEvent(int eventUniqueID) =>
        _data.DistrictsPvP.Find(district => district.ContainEvent(eventUniqueID));

    public DistrictPvP? FindDistrictFromRace(int raceId) =>
        FindEventFromRace(raceId, excludeDailyEvent: false) is { } found ? FindDistrictFromEvent(found.UniqueID) : null;

    public DistrictPvP[] ConstructDistrictPvPArray() => [.. _data.DistrictsPvP];

    /// <summary>Returns the maximum number of stars of the previous district, or -1 for the first district.</summary>
    public int GetPreviousDistrictMinStar(int index) =>
        index != 0 && _data.DistrictsPvP.Count > 1 ? _data.DistrictsPvP[index - 1].StarMax : -1;

    /// <summary>Raises the minimum numbers of stars where necessary, so that they increase from district to district.</summary>
    public void UpdateDistrictMinStars()
    {
        int least = 0;
        foreach (DistrictPvP district in _data.DistrictsPvP)
        {
            district.StarMin = Math.Max(district.StarMin, least);
            least = district.StarMin + 1;
        }
    }

    /// <summary>Returns the leagues from the lowest level to the highest.</summary>
    public League[] ConstructLeaguesArray() => [.. _data.Leagues];

    public League? FindLeague(LeagueLevel level) => _data.Leagues.Find(league => league.Level == level);
}
