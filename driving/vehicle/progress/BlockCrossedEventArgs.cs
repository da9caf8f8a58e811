namespace Zorvik.Vehicle;

/// <summary>Data of the event for a vehicle that has entered another block of the track.</summary>
public class BlockCrossedEventArgs() : BaseEventArgs(EventType.BlockCrossed)
{
    public int PreviousBlockIndex { get; set; } = -1;
    public int BlockIndex { get; set; } = -1;

    public override void Clear()
    {
        base.Clear();
        BlockIndex = -1;
        PreviousBlockIndex = -1;
    }
}
