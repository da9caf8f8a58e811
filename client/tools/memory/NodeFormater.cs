namespace Zorvik.MemoryProfiler;

/// <summary>Keeps the output of a <see cref="Dumper"/> as a tree of nodes, which <see cref="MemoryPage"/> shows.</summary>
public sealed class NodeFormater : IFormater
{
    private readonly TreeNode _rootNode = new RootNode();
    private readonly Stack<TreeNode> _nodeStack = new();

    public NodeFormater() => _nodeStack.Push(_rootNode);

    public TreeNode RootNode => _rootNode;

    public override void PushItem(Item item) => Push(new ItemTreeNode(item));

    public override void PushItem(ItemRef itemRef) => Push(new ItemRefTreeNode(itemRef));

    public override void PushItem(string? text) => Push(new NamedNode(text ?? ""));

    public override void PopItem() => _nodeStack.Pop();

    public override void Close() => _nodeStack.Clear();

    private void Push(TreeNode node)
    {
        _nodeStack.Peek().Children.Add(node);
        _nodeStack.Push(node);
    }
}
