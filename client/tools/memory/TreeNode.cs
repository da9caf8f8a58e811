namespace Zorvik.MemoryProfiler;

/// <summary>A line in the view of a snapshot, with its children.</summary>
public abstract class TreeNode
{
    public readonly List<TreeNode> Children = [];
    public string? Name;

    public abstract override string? ToString();

    /// <summary>Adds the children. Called once, when the node is first opened.</summary>
    public virtual void UpdateChildren() { }
}

public sealed class RootNode : TreeNode
{
    public override string? ToString() => null;
}

public class NamedNode : TreeNode
{
    public NamedNode(string name) => Name = name;

    public override string? ToString() => Name;
}

/// <summary>All objects of one type.</summary>
public sealed class TypeNode(IGrouping<ItemType, Item> group) : NamedNode(group.Key.ToString())
{
    public readonly IGrouping<ItemType, Item> Group = group;

    public override void UpdateChildren() =>
        Children.AddRange(Group.OrderBy(static item => item.Name).Select(static item => new ItemTreeNode(item)));
}

/// <summary>All types of one assembly.</summary>
public sealed class AssemblyNode(string name, IEnumerable<IGrouping<ItemType, Item>> group) : NamedNode(name)
{
    public readonly IEnumerable<IGrouping<ItemType, Item>> Group = group;

    public override void UpdateChildren() =>
        Children.AddRange(Group.OrderBy(static types => types.Key.Name).Select(static types => new TypeNode(types)));
}

/// <summary>All existing objects of a context, by assembly and type.</summary>
public sealed class ContextNode(Context context) : NamedNode(context.ToString())
{
    public readonly Context Context = context;

    public override void UpdateChildren()
    {
        IEnumerable<IGrouping<ItemType, Item>> itemsByType = Context
            .Items.Where(static item => item.IsValid)
            .GroupBy(static item => item.Type);
        foreach (IGrouping<string, IGrouping<ItemType, Item>> assembly in itemsByType.GroupBy(static types => types.Key.Assembly))
        {
            var node = new NamedNode(assembly.Key);
            node.Children.AddRange(assembly.OrderBy(static types => types.Key.Name).Select(static types => new TypeNode(types)));
            Children.Add(node);
        }
    }
}

public sealed class ItemTreeNode(Item item) : TreeNode
{
    public readonly Item Item = item;

    public override string ToString() => Item.ToString();
}
