using Zorvik.Serialization;

namespace Zorvik.Vehicle;

// The rewind history of a vehicle that follows a recording. It continues after the end of the recording, when the vehicle is simulated again.
public abstract partial class BaseReplayReader
{
    /// <summary>Adds the vehicle's motion after the end of the recording to the rewind history. Returns false if there is no history.</summary>
    public bool TryUpdateRewinder(float deltaFrameCount)
    {
        lock (_locker)
        {
            if (Rewinder is null)
                return false;
            float previous = _additionalFrameCount;
            _additionalFrameCount += deltaFrameCount;
            RecordRewindFrameIfNew(previous, _additionalFrameCount);
            return true;
        }
    }

    protected override void WriteRewindData()
    {
        base.WriteRewindData();
        SerializationWriter frame = Rewinder!.Writer;
        frame.Write(IsReading);
        frame.Write(_isInitialMotionRead);
        frame.Write(_isReadingLockedMotionSequence);
        frame.Write(_nextLockedMotionFrameIntervalSize);
        frame.Write(RacingLineDistance);
        frame.Write(_time);
        frame.Write(_reader.PositionFromHeader);
        if (!IsReading)
            _dynamics.SerializeLiteMotion(frame);
    }

    protected override void DeserializeRewindData(float timeOffset)
    {
        SerializationReader frame = Rewinder!.Reader;
        IsReading = frame.ReadBoolean();
        _isInitialMotionRead = frame.ReadBoolean();
        _isReadingLockedMotionSequence = frame.ReadBoolean();
        _nextLockedMotionFrameIntervalSize = frame.ReadSingle();
        RacingLineDistance = frame.ReadSingle();
        _time = frame.ReadSingle();
        _reader.PositionFromHeader = frame.ReadInt32();
        if (!IsReading)
            _dynamics.DeserializeLiteMotion(frame, timeOffset, updateGround: false);
    }

    /// <summary>Moves through the history. <see cref="FrameCount"/> only counts the frames of the recording.</summary>
    protected override void MoveFrameCount(int frameOffset)
    {
        float before = _additionalFrameCount;
        _additionalFrameCount += frameOffset;
        FrameCount += (int)(MathF.Min(_additionalFrameCount, 0f) - MathF.Min(before, 0f));
    }

    protected override void StopRewinding()
    {
        base.StopRewinding();
        _additionalFrameCount = MathF.Max(0f, _additionalFrameCount);
    }
}
