/*
 * Records how many stars the player holds in one race. The setters go through Change, while Clear
 * and SetFromJSON write the fields directly. Reading resets first, so input without an ID or stars
 * leaves an empty profile.
 */
using System.Runtime.CompilerServices;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>The player's stars in one race of a championship. The race ID is <see cref="int.MaxValue"/> if there is no race.</summary>
public sealed class QuorRaceProgressionProfile : IProfile
{
    public static readonly int MaxStars = 3;

    private int _raceUniqueID = int.MaxValue;
    private uint _stars;

    public QuorRaceProgressionProfile() { }

    public QuorRaceProgressionProfile(int raceUniqueID, uint stars) => (_raceUniqueID, _stars) = (raceUniqueID, stars);

    public int RaceUniqueID
    {
        get => _raceUniqueID;
        set => Change(ref _raceUniqueID, value);
    }

    public uint Stars
    {
        get => _stars;
        set => Change(ref _stars, value);
    }

    public void Clear()
    {
        _raceUniqueID = int.MaxValue;
        _stars = 0;
        _CleanDirty();
    }

    /// <summary>
    /// For example, 2 stars leave 3 - 2 = 1. The cast keeps the subtraction in int; int minus uint
    /// would be computed as long.
    /// </summary>
    public int GetRemainingStars() => MaxStars - (int)_stars;

    public override JSONNode? ToJSONString(bool ignoreDirty) =>
        new JSONClass { [Keys.UID.Value] = JSONNode.Text(_raceUniqueID), [Keys.PlayerStars.Value] = JSONNode.Text(_stars) };

    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        Clear();
        if (profileJSON?[Keys.UID.Value] is not { } id || profileJSON[Keys.PlayerStars.Value] is not { } stars)
            return false;
        _raceUniqueID = id.AsInt;
        // Negative counts become 0 before the cast, because an unchecked cast would turn -1 into
        // 4294967295.
        _stars = (uint)Math.Max(0, stars.AsInt);
        return true;
    }

    public override bool Equals(object? obj) =>
        obj is QuorRaceProgressionProfile other && (_raceUniqueID, _stars) == (other._raceUniqueID, other._stars);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
