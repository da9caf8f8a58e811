/*
 * Turns a stored start rule into the player's index on the grid. The mode picks the rule, and the
 * second field matters only for Manual, as a position, and for Chassis, as a car id. Manual and
 * Chassis requests that can't be met are logged and lead to the last place, while modes without a
 * rule throw.
 */
using System.Runtime.CompilerServices;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Race;

/// <summary>The player's start position on the grid.</summary>
public sealed class PlayerStartRank
{
    [DtdSerializeField]
    internal PlayerPosition _mode = PlayerPosition.Random;

    /// <summary>
    /// -1 is no valid position, so Manual with this default is refused and gives the last place.
    /// </summary>
    [DtdSerializeField]
    internal int _positionOrChassisId = -1;

    public enum PlayerPosition
    {
        First = 0,
        Last = 1,
        Random = 2,
        Manual = 3,
        Server = 4,
        Chassis = 5,
        Count = 6,
    }

    public PlayerPosition Mode => _mode;

    /// <summary>The position from 0, or the id of the car whose position is used.</summary>
    public int PositionOrChassisId => _positionOrChassisId;

    /// <summary>Returns the player's position on the grid, from 0.</summary>
    public int GetPlayerStartingRank(int racersCount, int[]? chassisIdsArray)
    {
        // A mismatch is only logged; the method goes on with both arguments as given.
        if (chassisIdsArray is not null && chassisIdsArray.Length != racersCount)
        {
            Logger.LogWarning(
                nameof(PlayerStartRank),
                "The racers count doesn't match the size of the chassis IDs array\n"
                    + $"Racer count : {racersCount} / Chassis IDs array length : {chassisIdsArray.Length}"
            );
        }
        int last = racersCount - 1;
        switch (_mode)
        {
            case PlayerPosition.First:
                return 0;
            case PlayerPosition.Last:
                return last;
            case PlayerPosition.Random:
                return SharedRandom.Range(0, racersCount);
            case PlayerPosition.Manual:
                // With 8 racers, 0 to 7 are accepted; 8 is refused and gives 7.
                if (_positionOrChassisId >= 0 && _positionOrChassisId < racersCount)
                    return _positionOrChassisId;
                return Refuse($"Position asked ({_positionOrChassisId}) doesn't match : must be between 0 and {last}");
            case PlayerPosition.Chassis:
                if (chassisIdsArray is null)
                    return Refuse("Chassis IDs array must be provided if mode is \"Chassis\"");
                // The index in the array is the grid position: for id 40, [12, 40, 7] gives 1. If
                // an id occurs twice, the first place counts.
                int index = Array.IndexOf(chassisIdsArray, _positionOrChassisId);
                return index >= 0 ? index : Refuse($"Chassis ID asked ({_positionOrChassisId}) doesn't exist in provided array");
            // Server and Count end here, as do numbers outside the enum.
            default:
                throw new NotImplementedException($"No start rank for {_mode}");
        }

        int Refuse(string reason)
        {
            Logger.LogError(nameof(PlayerStartRank), reason);
            return last;
        }
    }

    /// <summary>
    /// The second field counts only in the modes that use it: two First ranks with 3 and 5 are
    /// equal, two Manual ones aren't.
    /// </summary>
    public override bool Equals(object? obj) =>
        obj is PlayerStartRank other
        && _mode == other._mode
        && (_mode is not (PlayerPosition.Manual or PlayerPosition.Chassis) || _positionOrChassisId == other._positionOrChassisId);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
