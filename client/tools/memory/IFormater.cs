namespace Zorvik.MemoryProfiler;

/// <summary>Takes a tree from a <see cref="Dumper"/>, in whatever form. Each push opens a level that one pop closes.</summary>
public abstract class IFormater
{
    public abstract void PushItem(Item item);
    public abstract void PushItem(ItemRef itemRef);
    public abstract void PushItem(string? text);
    public abstract void PopItem();

    /// <summary>Nothing follows.</summary>
    public abstract void Close();
}
