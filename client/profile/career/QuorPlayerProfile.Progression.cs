using QuorProfile;
using Zorvik.Common.Player;

// Stars, and the zones of the map in which they were won.
public partial class QuorPlayerProfile
{
    /// <summary>Whether there are new zones or challenges that aren't saved yet.</summary>
    private bool _haveListsChanged;

    /// <summary>The player's progress in the championships, by zone of the world map.</summary>
    public List<QuorZoneProgressionProfile> Progression { get; set; } = [];

    /// <summary>The stars that the player has earned on the world map.</summary>
    public int Stars => (int)GetTotalStars();

    /// <summary>Whether there are stars or zones that the career's services haven't received yet.</summary>
    public bool HasUnsentProgress { get; private set; }

    public uint GetTotalStars()
    {
        uint stars = 0;
        foreach (QuorZoneProgressionProfile zone in Progression)
            stars += zone.GetTotalStars();
        return stars;
    }

    public int GetRemainingStars(int raceUniqueId) =>
        GetRaceProgression(raceUniqueId)?.GetRemainingStars() ?? QuorRaceProgressionProfile.MaxStars;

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

    /// <summary>Opens the zones that require no stars.</summary>
    public void UnlockAndDiscoverZonesWithNoStarNeeded() => QuorPlayerProgressionHelper.UnlockAndDiscoverZonesWithNoStarNeeded(this);

    public JSONArray ProgressionToJSONString() => new(Progression.Select(static zone => zone.ToJSONString(ignoreDirty: true)));

    /// <summary>Reads the player's progress, which replaces the previous one. Unreadable zones are skipped.</summary>
    public bool SetProgressionFromJSON(JSONArray? progressionJson)
    {
        if (progressionJson is null)
            return true;
        bool areRead = ReadZones(progressionJson, out List<QuorZoneProgressionProfile> zones);
        Progression = zones;
        _haveListsChanged = true;
        return areRead;
    }

    /// <summary>Merges the services' progress with the progress on this device. For each race, the higher number of stars counts.</summary>
    public bool MergeProgressionFromJSON(JSONArray? progressionJson)
    {
        if (progressionJson is null)
            return true;
        bool areRead = ReadZones(progressionJson, out List<QuorZoneProgressionProfile> serverZones);
        bool isAhead = false;
        foreach (QuorZoneProgressionProfile own in Progression)
        {
            if (serverZones.Find(zone => zone.UID == own.UID) is not { } zone)
            {
                serverZones.Add(own);
                isAhead = true;
                continue;
            }
            isAhead |= own.Discovered && !zone.Discovered;
            zone.Discovered |= own.Discovered;
            foreach (QuorEventProgressionProfile championship in own.EventProfiles)
                isAhead |= Merge(championship, zone);
        }
        Progression = serverZones;
        _haveListsChanged = true;
        HasUnsentProgress = isAhead;
        return areRead;
    }

    /// <summary>Called when the career's services have received everything.</summary>
    public void _ProgressSent() => HasUnsentProgress = false;

    /// <summary>
    /// Merges this device's stars in a championship into the services' zone. Returns whether this device had more stars in any race.
    /// </summary>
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
            if (championship.GetRace(race.RaceUniqueID) is not { } existing || existing.Stars >= race.Stars)
                continue;
            existing.Stars = race.Stars;
            isAhead = true;
        }
        return isAhead;
    }

    private static bool ReadZones(JSONArray json, out List<QuorZoneProgressionProfile> zones)
    {
        if (json.Contains(null))
            LogError($"Progression json is wrong : {json}");
        return ProfileList.ReadEach(json, static zone => zone.UID != int.MaxValue, out zones);
    }
}
