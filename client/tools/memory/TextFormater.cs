namespace Zorvik.MemoryProfiler;

/// <summary>Writes a tree as indented lines.</summary>
public sealed class TextFormater : IFormater
{
    private const string Indentation = "   ";

    private readonly TextWriter writer;
    private readonly Stack<int> _depthStack = new([0]);

    public TextFormater(string filePath) => writer = Tools.CreateTextWriter(filePath, Tools.DefaultFolder);

    public override void PushItem(Item item) => PushItem(item.ToString());

    public override void PushItem(ItemRef itemRef) => PushItem(itemRef.ToString());

    /// <param name="text">Null for a level without a line.</param>
    public override void PushItem(string? text)
    {
        int depth = _depthStack.Peek();
        if (text is not null)
        {
            for (int i = 0; i < depth; i++)
                writer.Write(Indentation);
            writer.WriteLine(text);
        }
        _depthStack.Push(depth + 1);
    }

    public override void PopItem() => _depthStack.Pop();

    public override void Close() => writer.Dispose();
}
