using QuorProfile;
using Zorvik.Common.Player;

// Stars, and the zones of the map in which they were won.
public partial class QuorPlayerProfile
{
    /// <summary>A whole list was replaced, or lost an entry.</summary>
    private bool _haveListsChanged;

    /// <summary>The championships, by the parts of the world map.</summary>
    public List<QuorZoneProgressionProfile> Progression { get; set; } = [];

    /// <summary>Earned on the world map.</summary>
    public int Stars => (int)GetTotalStars();

    /// <summary>Stars or zones of which the career's services haven't heard.</summary>
    public bool HasUnsentProgress { get; private set; }

    public uint GetTotalStars()
    {
        uint stars = 0;
        foreach (QuorZoneProgressionProfile zone in Progression) stars += zone.GetTotalStars();
        return stars;
    }

    /// <summary>All of them in a race that wasn't begun.</summary>
    public int GetRemainingStars(int raceUniqueId) => GetRaceProgression(raceUniqueId)?.GetRemainingStars() ?? QuorRaceProgressionProfile.MaxStars;

    public QuorEventProgressionProfile? GetProgressionFromEvent(int eventUniqueId) =>
        Progression.Find(zone => zone.ContainsEvent(eventUniqueId))?.GetEvent(eventUniqueId);

    public QuorEventProgressionProfile? GetProgressionFromRace(int raceUniqueId) =>
        Progression.Find(zone => zone.ContainsRace(raceUniqueId))?.GetEventContainingRace(raceUniqueId);

    public QuorRaceProgressionProfile? GetRaceProgression(int raceUniqueId) =>
        Progression.Find(zone => zone.ContainsRace(raceUniqueId))?.GetRace(raceUniqueId);

    public bool ContainsZoneProgression(int zoneUniqueID) => GetZoneProgression(zoneUniqueID) is not null;
    public QuorZoneProgressionProfile? GetZoneProgression(int zoneUniqueID) => Progression.Find(zone => zone.UID == zoneUniqueID);

    public void SetZoneDiscovered(int zoneUniqueID, bool discovered) =>
        QuorPlayerProgressionHelper.GetOrCreateQuorZone(zoneUniqueID, Progression).Discovered = discovered;

    /// <summary>Opens the parts of the map that are there for everyone.</summary>
    public void UnlockAndDiscoverZonesWithNoStarNeeded() => QuorPlayerProgressionHelper.UnlockAndDiscoverZonesWithNoStarNeeded(this);

    public JSONArray ProgressionToJSONString() => new(Progression.Select(static zone => zone.ToJSONString(ignoreDirty: true)));

    /// <summary>Takes the place of what was there. A zone that can't be read is left out.</summary>
    public bool SetProgressionFromJSON(JSONArray? progressionJson)
    {
        if (progressionJson is null) return true;
        bool areRead = ReadZones(progressionJson, out List<QuorZoneProgressionProfile> zones);
        (Progression, _haveListsChanged) = (zones, true);
        return areRead;
    }

    /// <summary>
    /// Adds what the services know to what was won here: of each race the higher number of stars counts, and what was discovered stays so.
    /// </summary>
    public bool MergeProgressionFromJSON(JSONArray? progressionJson)
    {
        if (progressionJson is null) return true;
        bool areRead = ReadZones(progressionJson, out List<QuorZoneProgressionProfile> told);
        bool isAhead = false;
        foreach (QuorZoneProgressionProfile own in Progression)
        {
            if (told.Find(zone => zone.UID == own.UID) is not { } zone)
            {
                told.Add(own);
                isAhead = true;
                continue;
            }
            isAhead |= own.Discovered && !zone.Discovered;
            zone.Discovered |= own.Discovered;
            foreach (QuorEventProgressionProfile championship in own.EventProfiles) isAhead |= Merge(championship, zone);
        }
        (Progression, _haveListsChanged, HasUnsentProgress) = (told, true, isAhead);
        return areRead;
    }

    /// <summary>The career's services have all of it.</summary>
    public void _ProgressSent() => HasUnsentProgress = false;

    /// <summary>Answers whether the player has more than the zone says.</summary>
    private static bool Merge(QuorEventProgressionProfile own, QuorZoneProgressionProfile zone)
    {
        if (zone.GetEvent(own.UID) is not { } championship)
        {
            zone.AddEvent(own);
            return own.GetTotalStars() > 0;
        }
        bool isAhead = false;
        foreach (QuorRaceProgressionProfile race in own.RaceProfiles)
        {
            championship.AddRace(new QuorRaceProgressionProfile(race.RaceUniqueID, 0));
            if (championship.GetRace(race.RaceUniqueID) is not { } known || known.Stars >= race.Stars) continue;
            known.Stars = race.Stars;
            isAhead = true;
        }
        return isAhead;
    }

    private static bool ReadZones(JSONArray json, out List<QuorZoneProgressionProfile> zones)
    {
        if (json.Contains(null)) LogError($"Progression json is wrong : {json}");
        return ProfileList.ReadEach(json, static zone => zone.UID != int.MaxValue, out zones);
    }
}
