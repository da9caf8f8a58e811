namespace Zorvik.MemoryProfiler;

/// <summary>Defines the output format of a <see cref="Dumper"/>. Each push opens a level of the tree, and each pop closes a level.</summary>
public abstract class IFormater
{
    public abstract void PushItem(Item item);
    public abstract void PushItem(ItemRef itemRef);
    public abstract void PushItem(string? text);
    public abstract void PopItem();

    /// <summary>Ends the output.</summary>
    public abstract void Close();
}
