// Types are compared exactly, without subclasses. Lists of types may be null.
public partial class MenuContextManager
{
    /// <summary>The contexts of the current branch and the pop-ups, from bottom to top.</summary>
    public MenuContext[] ContextList => [.. CurrentNodes().Reverse().Select(static node => node.Context!)];

    public MenuContextTreeNode ContextTree => _contextTree;
    public bool HasModalMenuContextSet => _modalTree is not null;

    /// <summary>Returns the topmost context, ignoring some types.</summary>
    public MenuContext? GetLastContext(IReadOnlyCollection<Type>? ignoreList = null)
    {
        if (ignoreList is null or { Count: 0 })
            return Top;
        foreach (MenuContextTreeNode node in CurrentNodes())
            if (!ignoreList.Contains(node.Context!.GetType()))
                return node.Context;
        return null;
    }

    public Type? GetLastContextType(IReadOnlyCollection<Type>? ignoreList = null) => GetLastContext(ignoreList)?.GetType();

    public bool IsLastContextOfType(Type classType, IReadOnlyCollection<Type>? ignoreList = null) =>
        GetLastContextType(ignoreList) == classType;

    public MenuContext? GetLastNonModalContext() => _contextLeaf.Context;

    public MenuContext? GetLastModalContext() => _modalLeaf?.Context;

    public bool IsLastContext(MenuContext context, bool ignoreModal) => ReferenceEquals(ignoreModal ? _contextLeaf.Context : Top, context);

    public bool IsLastNonModalContext(MenuContext context) => ReferenceEquals(_contextLeaf.Context, context);

    public bool IsFirstContext(MenuContext context) => _contextTree.Children.Exists(node => ReferenceEquals(node.Context, context));

    public bool IsContextInCurrentBranch(MenuContext context) => FindInCurrentBranch(context) is not null;

    public bool IsContextLeaf(MenuContext context) =>
        FindAnywhere(context) is { } node && (_modalLeaf is null ? node.IsLeaf : ReferenceEquals(node, _modalLeaf));

    /// <summary>Returns the lowest context of this type in the current branch, or else among the pop-ups.</summary>
    public MenuContext? GetContextByType(Type classType) =>
        CurrentNodes().LastOrDefault(node => node.Context!.GetType() == classType)?.Context;

    public MenuContext? FindContext(Type contextType) =>
        (_contextTree.SearchContextPostOrder(contextType) ?? _modalTree?.SearchContextPostOrder(contextType))?.Context;

    /// <summary>Returns whether there is a context of this type.</summary>
    /// <param name="searchInAllbranchs">
    /// True to search the first two levels of all branches, false to search the current branch and the pop-ups.
    /// </param>
    public bool ContainType(Type classType, bool searchInAllbranchs)
    {
        if (!searchInAllbranchs)
            return GetContextByType(classType) is not null;
        return _contextTree.Children.Exists(first =>
            IsOfType(first, classType) || first.Children.Exists(second => IsOfType(second, classType))
        );
    }

    public bool ContainTypeInModals(Type classType) => _modalTree?.SearchContextPreOrder(classType) is not null;

    public bool ContainOnlyTypes(IReadOnlyCollection<Type>? typeList) =>
        CurrentNodes().All(node => typeList?.Contains(node.Context!.GetType()) == true);

    /// <summary>Returns whether there are no contexts except for those of some types.</summary>
    public bool IsEmpty(IReadOnlyCollection<Type>? ignoreList = null) =>
        ignoreList is null or { Count: 0 }
            ? IsManagerEmpty
            : HasOnly(_contextTree, ignoreList) && (_modalTree is null || HasOnly(_modalTree, ignoreList));

    public bool CanUseTouchNavigation() => Top is { IsUsingTouchNavigation: true };

    public bool CanUseSwipeNavigation() => Top is { IsUsingSwipeNavigation: true };

    private static bool IsOfType(MenuContextTreeNode node, Type type) => node.Context?.GetType() == type;

    private static bool HasOnly(MenuContextTreeNode node, IReadOnlyCollection<Type> types) =>
        (node.Context is null || types.Contains(node.Context.GetType())) && node.Children.TrueForAll(child => HasOnly(child, types));

    /// <summary>Returns the nodes of the pop-ups and the current branch, from top to bottom.</summary>
    private IEnumerable<MenuContextTreeNode> CurrentNodes()
    {
        for (MenuContextTreeNode? at = _modalLeaf; at is not null; at = at.Parent)
            yield return at;
        for (MenuContextTreeNode at = _contextLeaf; at.Parent is { } parent; at = parent)
            yield return at;
    }

    private MenuContextTreeNode? FindInCurrentBranch(MenuContext context) =>
        (context._IsModal && _modalLeaf is not null ? _modalLeaf : _contextLeaf).SearchContextInParents(context);

    private MenuContextTreeNode? FindAnywhere(MenuContext context) =>
        _contextTree.SearchContextPostOrder(context) ?? _modalTree?.SearchContextPostOrder(context);
}
