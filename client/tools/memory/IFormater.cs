namespace Zorvik.MemoryProfiler;

/// <summary>Writes a tree from a <see cref="Dumper"/> in some format. Each push opens a level that is closed by a pop.</summary>
public abstract class IFormater
{
    public abstract void PushItem(Item item);
    public abstract void PushItem(ItemRef itemRef);
    public abstract void PushItem(string? text);
    public abstract void PopItem();

    /// <summary>Ends the output.</summary>
    public abstract void Close();
}
