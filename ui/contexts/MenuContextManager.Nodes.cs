public partial class MenuContextManager
{
    /// <summary>Returns all contexts, with or without the focus.</summary>
    public IEnumerable<MenuContext> GetAllContexts() =>
        new[] { _contextTree, _modalTree }.OfType<MenuContextTreeNode>().SelectMany(static tree => tree.Contexts);

    /// <summary>
    /// A node in the tree of normal contexts or in the chain of modal contexts. Only the root of the normal contexts has no context of its own.
    /// </summary>
    public sealed class MenuContextTreeNode(MenuContext? context)
    {
        private readonly List<MenuContextTreeNode> _children = [];
        private MenuContext? _context = context;

        public MenuContext? Context => _context;
        public MenuContextTreeNode? Parent { get; set; }
        public List<MenuContextTreeNode> Children => _children;
        public int ChildCount => _children.Count;
        public int Depth => Parent is null ? 0 : Parent.Depth + 1;
        public bool IsRoot => Parent is null;
        public bool IsFirstLevel => Parent is { IsRoot: true };
        public bool IsLeaf => _children.Count == 0;
        public MenuContextTreeNode Root => Parent?.Root ?? this;

        /// <summary>The contexts of this node and its descendants.</summary>
        internal IEnumerable<MenuContext> Contexts =>
            (_context is null ? [] : new[] { _context }).Concat(_children.SelectMany(static child => child.Contexts));

        /// <summary>The end of the first branch below this node.</summary>
        internal MenuContextTreeNode FirstLeaf => IsLeaf ? this : _children[0].FirstLeaf;

        public MenuContextTreeNode AddChild(MenuContextTreeNode child)
        {
            _children.Add(child);
            child.Parent = this;
            return child;
        }

        /// <summary>Inserts a node after the first child whose context has the target type.</summary>
        /// <param name="targetContextType">Null adds the node at the end. A type without a match inserts the node at the start.</param>
        public MenuContextTreeNode InsertChildAfter(MenuContextTreeNode child, Type? targetContextType)
        {
            if (targetContextType is null)
                return AddChild(child);
            _children.Insert(_children.FindIndex(sibling => sibling._context?.GetType() == targetContextType) + 1, child);
            child.Parent = this;
            return child;
        }

        public bool DetachChild(MenuContextTreeNode child)
        {
            if (ReferenceEquals(child.Parent, this))
                child.Parent = null;
            return _children.Remove(child);
        }

        /// <summary>Removes the node and destroys its context. Remaining children move to the parent.</summary>
        public bool Remove(bool removeChildren)
        {
            if (removeChildren)
                RemoveChildren();
            if (Parent is { } parent)
            {
                foreach (MenuContextTreeNode child in _children)
                    parent.AddChild(child);
                _children.Clear();
                parent.DetachChild(this);
            }
            else if (_context is not { _IsModal: true })
                return false;
            MenuContext? gone = _context;
            _context = null;
            gone?.Destroy();
            return true;
        }

        public void RemoveChildren()
        {
            foreach (MenuContextTreeNode child in _children)
                child.RemoveChildren();
            foreach (MenuContextTreeNode child in _children.ToArray())
                child.Remove(removeChildren: false);
            _children.Clear();
        }

        public bool IsChildOf(MenuContextTreeNode node) => ReferenceEquals(node, this) || Parent?.IsChildOf(node) == true;

        public MenuContextTreeNode? SearchContextPreOrder(MenuContext context)
        {
            if (ReferenceEquals(_context, context))
                return this;
            foreach (MenuContextTreeNode child in _children)
                if (child.SearchContextPreOrder(context) is { } found)
                    return found;
            return null;
        }

        public MenuContextTreeNode? SearchContextPreOrder(Type classType)
        {
            if (_context?.GetType() == classType)
                return this;
            foreach (MenuContextTreeNode child in _children)
                if (child.SearchContextPreOrder(classType) is { } found)
                    return found;
            return null;
        }

        public MenuContextTreeNode? SearchContextPostOrder(MenuContext context)
        {
            foreach (MenuContextTreeNode child in _children)
                if (child.SearchContextPostOrder(context) is { } found)
                    return found;
            return ReferenceEquals(_context, context) ? this : null;
        }

        public MenuContextTreeNode? SearchContextPostOrder(Type classType)
        {
            foreach (MenuContextTreeNode child in _children)
                if (child.SearchContextPostOrder(classType) is { } found)
                    return found;
            return _context?.GetType() == classType ? this : null;
        }

        /// <summary>Returns the node of a context. Searches this node and its ancestors.</summary>
        public MenuContextTreeNode? SearchContextInParents(MenuContext context)
        {
            for (MenuContextTreeNode? at = this; at is not null; at = at.Parent)
                if (ReferenceEquals(at._context, context))
                    return at;
            return null;
        }

        /// <summary>Returns the nearest node with a context of this type or a subclass. Searches this node and its ancestors.</summary>
        public MenuContextTreeNode? SearchContextInParents(Type classType)
        {
            for (MenuContextTreeNode? at = this; at is not null; at = at.Parent)
                if (classType.IsInstanceOfType(at._context))
                    return at;
            return null;
        }
    }
}
