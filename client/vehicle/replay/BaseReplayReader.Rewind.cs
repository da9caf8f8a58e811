using Zorvik.Serialization;

namespace Zorvik.Vehicle;

// The history goes on after the recording's end, while the vehicle drives by itself.
public abstract partial class BaseReplayReader
{
    /// <summary>Remembers what the vehicle does after the replay has ended.</summary>
    public bool TryUpdateRewinder(float deltaFrameCount)
    {
        lock (_locker)
        {
            if (Rewinder is null) return false;
            float previous = _additionalFrameCount;
            _additionalFrameCount += deltaFrameCount;
            TryRemember(previous, _additionalFrameCount);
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
        if (!IsReading) _dynamics.SerializeLiteMotion(frame);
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
        if (!IsReading) _dynamics.DeserializeLiteMotion(frame, timeOffset, updateGround: false);
    }

    protected override void MoveFrameCount(int frameOffset)
    {
        float additional = _additionalFrameCount + frameOffset;
        if (_additionalFrameCount > 0f) frameOffset = (int)MathF.Min(additional, 0f);
        _additionalFrameCount = MathF.Max(0f, additional);
        FrameCount += frameOffset;
    }
}
