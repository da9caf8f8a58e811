namespace Zorvik.Vehicle;

/// <summary>A vehicle has come from one block of the track to another.</summary>
public class BlockCrossedEventArgs() : BaseEventArgs(EventType.BlockCrossed)
{
    public int PreviousBlockIndex { get; set; } = -1;
    public int BlockIndex { get; set; } = -1;

    public override void Clear()
    {
        base.Clear();
        PreviousBlockIndex = BlockIndex = -1;
    }
}
