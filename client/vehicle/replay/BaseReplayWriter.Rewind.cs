namespace Zorvik.Vehicle;

// The history exists only from the moment on when the vehicle may go, so frames don't tell of the time before.
public abstract partial class BaseReplayWriter
{
    protected override void WriteRewindData()
    {
        base.WriteRewindData();
        Serialization.SerializationWriter frame = Rewinder!.Writer;
        frame.Write(_frameIntervalSize);
        frame.Write(_writer.PositionFromHeader);
        _dynamics.SerializeLiteMotion(frame);
    }

    /// <summary>What is recorded from here on replaces what came after this frame.</summary>
    protected override void DeserializeRewindData(float timeOffset)
    {
        Serialization.SerializationReader frame = Rewinder!.Reader;
        _frameIntervalSize = frame.ReadSingle();
        _writer.PositionFromHeader = frame.ReadInt32();
        _dynamics.DeserializeLiteMotion(frame, timeOffset, updateGround: false);
    }

    protected override void StopRewinding()
    {
        _checkpointFrameCounts.RemoveAll(checkpoint => checkpoint.FrameCount > FrameCount);
        base.StopRewinding();
    }
}
