/*
 * Stores the stars a player has won in one championship, as a list of race profiles looked up by
 * race ID. Races enter through AddRace or are read from JSON, and lookups scan the list in
 * GetRace. A change can be recorded in this profile's own flag or in a race's flag, so IsDirty and
 * _CleanDirty cover both. SetFromJSON goes through Clear, then takes the ID and the races.
 */
using System.Runtime.CompilerServices;
using Zorvik.Brenik.Catalogs;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>The player's progress in a championship, race by race. The ID <see cref="int.MaxValue"/> stands for no championship.</summary>
public sealed class QuorEventProgressionProfile : IProfile
{
    private readonly DirtyList<QuorRaceProgressionProfile> _races = new();

    public QuorEventProgressionProfile() { }

    public QuorEventProgressionProfile(int uid) => UID = uid;

    public int UID { get; private set; } = int.MaxValue;

    /// <summary>The races of the championship, each listed once.</summary>
    public DirtyList<QuorRaceProgressionProfile> RaceProfiles => _races;

    public void AddRace(Race race) => AddRace(new QuorRaceProgressionProfile(race.UniqueID, 0));

    /// <summary>
    /// A race whose ID is already listed is ignored, so the stars recorded first are kept: adding
    /// race 7 with 0 stars after race 7 with 2 stars leaves 2.
    /// </summary>
    public void AddRace(QuorRaceProgressionProfile race)
    {
        if (ContainsRace(race.RaceUniqueID))
            return;
        _races._CleanAdd(race);
        _SetDirty();
    }

    public bool ContainsRace(int raceUniqueId) => GetRace(raceUniqueId) is not null;

    public QuorRaceProgressionProfile? GetRace(int raceUniqueId) => _races.Find(race => race.RaceUniqueID == raceUniqueId);

    public uint GetTotalStars()
    {
        uint stars = 0;
        foreach (QuorRaceProgressionProfile race in _races)
            stars += race.Stars;
        return stars;
    }

    public void Clear()
    {
        UID = int.MaxValue;
        _races.Clear();
        _CleanDirty();
    }

    public override bool IsDirty() => base.IsDirty() || _races.Exists(static race => race.IsDirty());

    public override void _CleanDirty()
    {
        base._CleanDirty();
        ProfileList.CleanDirty(_races);
    }

    public override JSONNode? ToJSONString(bool ignoreDirty) =>
        new JSONClass { [Keys.UID.Value] = JSONNode.Text(UID), [Keys.Races.Value] = ProfileList.Write(_races, ignoreDirty: true) };

    /// <summary>
    /// Without an ID the call fails before Clear, and the profile stays as it was. If only the
    /// races can't be read, the call also fails, but by then the new ID is set and the earlier
    /// races are gone.
    /// </summary>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        if (profileJSON?[Keys.UID.Value] is not { } id)
            return false;
        Clear();
        UID = id.AsInt;
        if (!SetRaceProfilesFromJSON(profileJSON[Keys.Races.Value]))
            return false;
        _CleanDirty();
        return true;
    }

    public bool SetRaceProfilesFromJSON(JSONNode? node) => ProfileList.Read(_races, node, static race => race.RaceUniqueID != int.MaxValue);

    public override bool Equals(object? obj) =>
        obj is QuorEventProgressionProfile other && UID == other.UID && ProfileList.AreEqual(_races, other._races);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
