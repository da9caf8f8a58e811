namespace Zorvik.MemoryProfiler;

/// <summary>A reference in a tree.</summary>
public class ItemRefTreeNode : TreeNode
{
    public ItemRef ItemRef;

    public ItemRefTreeNode() { }

    public ItemRefTreeNode(ItemRef itemRef) => ItemRef = itemRef;

    public override string ToString() => ItemRef.ToString();
}

/// <summary>A node whose children are the objects that reference its object.</summary>
public sealed class InItemRefTreeNode(ItemRef itemRef, InItemRefTreeNode? parent = null) : ItemRefTreeNode(itemRef)
{
    public readonly InItemRefTreeNode? Parent = parent;

    public override void UpdateChildren()
    {
        foreach (ItemRef holder in ItemRef.Item.InRefs)
            if (holder.Item.IsValid && !FindInParents(holder))
                Children.Add(new InItemRefTreeNode(holder, this));
    }

    /// <summary>Returns whether a parent already has this reference. Circular references would otherwise expand without end.</summary>
    public bool FindInParents(ItemRef itemRef)
    {
        for (InItemRefTreeNode? above = Parent; above is not null; above = above.Parent)
            if (above.ItemRef.Equals(itemRef))
                return true;
        return false;
    }
}

/// <summary>A node whose children are the objects that its object references.</summary>
public sealed class OutItemRefTreeNode(ItemRef itemRef, OutItemRefTreeNode? parent = null) : ItemRefTreeNode(itemRef)
{
    public readonly OutItemRefTreeNode? Parent = parent;

    public override void UpdateChildren()
    {
        foreach (ItemRef reference in ItemRef.Item.OutRefs)
            if (reference.Item.IsValid && !FindInParents(reference))
                Children.Add(new OutItemRefTreeNode(reference, this));
    }

    public bool FindInParents(ItemRef itemRef)
    {
        for (OutItemRefTreeNode? above = Parent; above is not null; above = above.Parent)
            if (above.ItemRef.Equals(itemRef))
                return true;
        return false;
    }
}
