/*
 * Saves the analyser's position, distances, arc, block, lap and checkpoint state as one small
 * binary record, and restores it when the vehicle is rewound. The format has no tags or version,
 * so the reader must consume fields in exactly the order and width in which the writer emits them.
 * Reading first collects most values in locals, then steps the checkpoints back or forth through
 * the crossing methods, and only then overwrites the live fields.
 */
using Zorvik.Serialization;
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Rewinds the analyser together with its vehicle, including laps and checkpoints.</summary>
public sealed partial class RacingLineAnalyzer
{
    /// <summary>
    /// Bytes in the longest record, with 12 for each of the two positions: 36 for numbers up to the
    /// block index, 2 flags, 16, 3 for the item, 16, then 10 for lap and checkpoints. Without an
    /// item the record is 2 bytes shorter. Change it along with the fields written.
    /// </summary>
    private const int RewindDataSize = 83;

    /// <summary>Index for no nearest item.</summary>
    private const short NoItem = -1;

    public int GetRewindDataSize() => RewindDataSize;

    public bool TryWriteRewindData(SerializationWriter writer)
    {
        writer.Write(_mainDistance);
        writer.Write(_lastCheckpointDistance);
        writer.Write(_distance);
        writer.Write(_position.LateralCoefficient);
        writer.Write(_position.LateralDeviationCoefficient);
        writer.Write(_position.SignedWidth);
        writer.Write(_arcIndex);
        writer.Write(_arcTime);
        writer.Write(_blockIndex);
        writer.Write(_isOnWrongWay);
        writer.Write(_isOnMainWay);
        _position.MainItemNearestPosition.Serialize(writer);
        writer.Write(_position.MainItemNearestPositionLerpCoefficient);
        if (_position.NearestItem is { } item)
        {
            // A reference can't be stored, so the item becomes its main item's index plus its own
            // index beside it. These must fit in 16 and 8 signed bits, and -1 is reserved for no
            // item.
            writer.Write((short)item.MainOrSelf.Index);
            writer.Write((sbyte)item.CoItemIndex);
        }
        else
        {
            writer.Write(NoItem);
        }
        _position.NearestPosition.Serialize(writer);
        writer.Write(_position.NearestPositionLerpCoefficient);
        writer.Write((short)_raceLapIndex);
        writer.Write((short)_previousCheckpointIndex);
        writer.Write((byte)_previousCheckpointIntersectionState);
        writer.Write((short)_nextCheckpointIndex);
        writer.Write((byte)_nextCheckpointIntersectionState);
        writer.Write((short)_farthestCheckpointCrossedIndex);
        return true;
    }

    public bool TryReadRewindData(SerializationReader reader, float timeOffset)
    {
        float mainDistance = reader.ReadSingle();
        float lastCheckpointDistance = reader.ReadSingle();
        float distance = reader.ReadSingle();
        // Initialisers run in textual order, so these three lines must stay in the order written.
        var place = new RacingLinePosition
        {
            LateralCoefficient = reader.ReadSingle(),
            LateralDeviationCoefficient = reader.ReadSingle(),
            SignedWidth = reader.ReadSingle(),
        };
        int arcIndex = reader.ReadInt32();
        float arcTime = reader.ReadSingle();
        int blockIndex = reader.ReadInt32();
        bool isOnWrongWay = reader.ReadBoolean();
        bool isOnMainWay = reader.ReadBoolean();
        place.MainItemNearestPosition.Deserialize(reader);
        place.MainItemNearestPositionLerpCoefficient = reader.ReadSingle();
        short itemIndex = reader.ReadInt16();
        if (itemIndex != NoItem)
        {
            // Present only after a real item index. It is read before the line is checked, which
            // keeps later reads aligned even without a line.
            int coItemIndex = reader.ReadSByte();
            // The data may come from a previous analyser. This one may have no racing line.
            place.NearestItem = FollowedRacingLine?.Item(itemIndex).GetItem(coItemIndex);
        }
        place.NearestPosition.Deserialize(reader);
        place.NearestPositionLerpCoefficient = reader.ReadSingle();
        int raceLapIndex = reader.ReadInt16();
        int previousCheckpointIndex = reader.ReadInt16();
        var previousState = (CheckpointIntersectionState)reader.ReadByte();
        int nextCheckpointIndex = reader.ReadInt16();
        var nextState = (CheckpointIntersectionState)reader.ReadByte();
        // Set before the loops, so the crossing methods already see the recorded value while the
        // other fields still hold the current state.
        _farthestCheckpointCrossedIndex = reader.ReadInt16();

        if (!NoCheckpoint && !NoCheckpointData)
        {
            // Each call must move _nextCheckpointIndex towards the recorded index, or the loop
            // won't end. Going from 5 to 3 takes the first loop, from 3 to 5 the second.
            while (_nextCheckpointIndex > nextCheckpointIndex)
                RaisePreviousCheckpointCrossedEvent(nextState, elapsedTime: 0f);
            while (_nextCheckpointIndex < nextCheckpointIndex)
                RaiseNextCheckpointCrossedEvent(updateMainDistance: false, previousState, elapsedTime: 0f);
        }
        // Assigned after the loops so that the recorded values replace whatever the crossing
        // methods changed in these fields.
        _mainDistance = mainDistance;
        _lastCheckpointDistance = lastCheckpointDistance;
        _distance = distance;
        _position = place;
        _arcIndex = arcIndex;
        _arcTime = arcTime;
        _blockIndex = blockIndex;
        _isOnWrongWay = isOnWrongWay;
        _isOnMainWay = isOnMainWay;
        _raceLapIndex = raceLapIndex;
        _previousCheckpointIndex = previousCheckpointIndex;
        _previousCheckpointIntersectionState = previousState;
        _nextCheckpointIndex = nextCheckpointIndex;
        _nextCheckpointIntersectionState = nextState;
        return true;
    }

    public void StartRewinding() { }

    public void StopRewinding() { }

    public void DestroyRewindData() { }
}
