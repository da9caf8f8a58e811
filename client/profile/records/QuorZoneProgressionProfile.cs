/*
 * Keeps what the player has reached in one zone: whether it is discovered, and a list of event
 * progressions that in turn hold the races. Questions about stars, events and races are answered
 * by searching or summing that list, so no totals are stored here. Changes to the ID and the flag
 * go through Change, and an added event marks the zone itself. The savegame methods use the same
 * JSON as ToJSONString and SetFromJSON.
 */
using System.Runtime.CompilerServices;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>The player's progress in one zone of the world map.</summary>
public sealed class QuorZoneProgressionProfile : IProfile, ISavable
{
    private readonly DirtyList<QuorEventProgressionProfile> _events = new();
    private int _UID = int.MaxValue;
    private bool _discovered;

    public QuorZoneProgressionProfile() { }

    /// <summary>
    /// The argument becomes the UID, a value that QuorZoneProfile keeps apart from its ZoneId.
    /// </summary>
    public QuorZoneProgressionProfile(int zoneId) => _UID = zoneId;

    public int UID
    {
        get => _UID;
        set => Change(ref _UID, value);
    }

    public bool Discovered
    {
        get => _discovered;
        set => Change(ref _discovered, value);
    }

    public DirtyList<QuorEventProgressionProfile> EventProfiles => _events;

    // The methods for adding events don't check for duplicates.

    public void AddEvent(Event eventElement) => AddEvent(new QuorEventProgressionProfile(eventElement.UniqueID));

    public void AddEvent(QuorEventProgressionProfile eventProgression)
    {
        _events._CleanAdd(eventProgression);
        // AreEventsDirty asks only the events, so the zone must be marked itself or a new event
        // that isn't dirty would go unnoticed.
        _SetDirty();
    }

    public void Clear()
    {
        _UID = int.MaxValue;
        _events.Clear();
        _CleanDirty();
    }

    /// <summary>
    /// Adds up the events on each call: events with 3, 0 and 5 stars give 8, and a zone without
    /// events gives 0.
    /// </summary>
    public uint GetTotalStars()
    {
        uint stars = 0;
        foreach (QuorEventProgressionProfile each in _events)
            stars += each.GetTotalStars();
        return stars;
    }

    public bool ContainsEvent(int eventUniqueId) => GetEvent(eventUniqueId) is not null;

    /// <summary>
    /// Returns the first match, so a later event with the same ID is never found here.
    /// </summary>
    public QuorEventProgressionProfile? GetEvent(int eventUniqueId) => _events.Find(each => each.UID == eventUniqueId);

    public bool ContainsRace(int raceUniqueId) => GetEventContainingRace(raceUniqueId) is not null;

    public QuorEventProgressionProfile? GetEventContainingRace(int raceUniqueId) => _events.Find(each => each.ContainsRace(raceUniqueId));

    /// <summary>
    /// Finds the event first and then asks it for the race. Null if no event contains the race.
    /// </summary>
    public QuorRaceProgressionProfile? GetRace(int raceUniqueId) => GetEventContainingRace(raceUniqueId)?.GetRace(raceUniqueId);

    public bool AreEventsDirty() => _events.Exists(static each => each.IsDirty());

    public override bool IsDirty() => base.IsDirty() || AreEventsDirty();

    public override void _CleanDirty()
    {
        base._CleanDirty();
        ProfileList.CleanDirty(_events);
    }

    /// <summary>Writes everything, whether it has changed or not.</summary>
    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.UID.Value] = JSONNode.Text(_UID),
            [Keys.Discovered.Value] = JSONNode.Text(_discovered),
            [Keys.Events.Value] = ProfileList.Write(_events, ignoreDirty: true),
        };

    public override bool SetFromJSON(JSONNode? zoneJson)
    {
        // Checked before Clear, so JSON without an ID or flag leaves the existing progress as it
        // was.
        if (zoneJson?[Keys.UID.Value] is not { } id || zoneJson[Keys.Discovered.Value] is not { } discovered)
            return false;
        Clear();
        _UID = id.AsInt;
        _discovered = discovered.AsBool;
        // If the events can't be read, the result is false but the new ID and flag stay in place.
        if (!SetEventProfilesFromJSON(zoneJson[Keys.Events.Value]))
            return false;
        _CleanDirty();
        return true;
    }

    /// <summary>
    /// The test rejects events whose UID is still int.MaxValue, the value that also stands for an
    /// unset ID in this class.
    /// </summary>
    public bool SetEventProfilesFromJSON(JSONNode? eventProfilesJSON) =>
        ProfileList.Read(_events, eventProfilesJSON, static each => each.UID != int.MaxValue);

    /// <summary>
    /// The param has no effect here, nor in LoadFromJSON.
    /// </summary>
    public JSONNode SaveToJSON(Savegame.Param? param) => ToJSONString(ignoreDirty: true);

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => SetFromJSON(json);

    public override bool Equals(object? obj) =>
        obj is QuorZoneProgressionProfile other
        && (_UID, _discovered) == (other._UID, other._discovered)
        && ProfileList.AreEqual(_events, other._events);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
