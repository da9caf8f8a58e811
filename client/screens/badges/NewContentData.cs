namespace NewContent;

/// <summary>An entry in the tree of new content. The leaves are new items. The other entries are buttons that lead to them.</summary>
public sealed class NewContentData(NodeSpecificType type, string hash)
{
    private readonly List<NewContentData> _children = [];

    public NodeSpecificType Type { get; } = type;
    public string Hash { get; } = hash;
    public int Count { get; set; } = 1;
    public NewContentData? Parent { get; private set; }
    public IReadOnlyList<NewContentData> Children => _children;

    /// <summary>The buttons and icons that display this entry.</summary>
    public List<NewContentNode> Nodes { get; } = [];

    public bool IsLeaf => _children.Count == 0;

    public void AddChild(NewContentData child)
    {
        _children.Add(child);
        child.Parent = this;
    }
}
