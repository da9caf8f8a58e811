namespace Zorvik.Vehicle;

// Saves and restores the recording's state for rewinds. Rewinds never reach the countdown, so the state of the countdown isn't saved.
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

    /// <summary>Continues the recording at this frame, and overwrites what was recorded after it.</summary>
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
