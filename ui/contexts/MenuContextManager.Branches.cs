using Zorvik.UI;

// Switching between branches, and going back.
public partial class MenuContextManager
{
    /// <summary>Switches to the next branch. The last branch is followed by the first.</summary>
    /// <param name="ignoreModal">Whether to switch even while a pop-up is open.</param>
    public virtual bool SwitchContextBranch(bool ignoreModal)
    {
        if (_modalLeaf is not null && !ignoreModal)
            return false;
        if (NextContextBranch(_contextLeaf) is not { } branch || ManageDeadBranch(branch) is not { Context: { } next } node)
            return false;
        _contextLeaf.Context?.OnMenuLostFocus(new MenuContextFocusInfos(MenuContextFocusType.SwitchBranch, next));
        _contextLeaf = node;
        GiveFocus(next, MenuContextFocusType.SwitchBranch);
        Utils.InvokeEach(_contextChangeEvent.Alive, handler => handler(next));
        return true;
    }

    /// <summary>Opens a context. If it is already open, the contexts above it are closed.</summary>
    /// <param name="ignoreModal">
    /// Whether to leave pop-ups open. If false, open pop-ups are closed when the context is in the current branch. When it is in another branch, they
    /// prevent the switch, and the method returns false.
    /// </param>
    public bool GoToContext(MenuContext context, bool ignoreModal)
    {
        if (FindAnywhere(context) is null)
        {
            PushContext(context);
            return true;
        }
        if (!GoToBranchContainingContext(context, ignoreModal))
            return false;
        PopToContext(context, ignoreModal);
        return true;
    }

    public bool GoToBranchContainingContext(MenuContext context, bool ignoreModal) =>
        GoToBranch(() => FindInCurrentBranch(context) is not null, context.GetType(), ignoreModal);

    /// <summary>Switches to the branch with a context of this type or a subclass.</summary>
    public bool GoToBranchContainingContext(Type typeOfContext, bool ignoreModal) =>
        GoToBranch(() => _contextLeaf.SearchContextInParents(typeOfContext) is not null, typeOfContext, ignoreModal);

    public void PopToContext(MenuContext context, bool ignoreModal)
    {
        if (FindInCurrentBranch(context) is null)
            return;
        while (!IsManagerEmpty && !IsLastContext(context, ignoreModal) && !(ignoreModal && _contextLeaf.IsRoot))
            PopCurrentContext(ignoreModal);
    }

    /// <summary>Closes contexts until a context of exactly this type is on top. Closes all contexts if there is none.</summary>
    public void PopToContextType(Type classType)
    {
        while (!IsManagerEmpty && Top?.GetType() != classType)
            PopCurrentContext(ignoreModal: false);
    }

    public void PopAll()
    {
        while (!IsManagerEmpty)
            PopCurrentContext(ignoreModal: false);
    }

    /// <summary>Returns the context of the screen to which an object belongs.</summary>
    public MenuContext? FindContextOfSelectable(SceneObject? selectableObject)
    {
        if (selectableObject == null || selectableObject.GetComponentInParent<BaseUIHandler>(includeInactive: true) is not { } handler)
            Logger.LogError(GetType().Name, "Could not find the selectable or the handler of the selectable.");
        else if (handler.MenuContext is { } context)
            return context;
        else
            Logger.LogError(GetType().Name, "Could not find context. Handler is : " + handler.GetType().Name);
        return null;
    }

    public MenuContext? GoToContextOfSelectable(SceneObject? selectableObject)
    {
        MenuContext? context = FindContextOfSelectable(selectableObject);
        if (context is not null && !GoToContext(context, ignoreModal: true))
            Logger.LogError(GetType().Name, "Could not go to context : " + context.GetType().Name);
        return context;
    }

    public void SelectObject(SceneObject? objectToSelect) =>
        GoToContextOfSelectable(objectToSelect)?.Handler?.SetCurrentSelectable(objectToSelect);

    /// <summary>Goes back as if the player had pressed cancel.</summary>
    public void Back()
    {
        if (Top is { IsBackable: true, Handler: { } handler })
            handler.OnCancel(null);
        else if (CanBack())
            PopCurrentContext(ignoreModal: false);
    }

    public bool CanBack()
    {
        if (Top is { } top)
            return CanBack(top);
        Logger.LogError(nameof(MenuContextManager), " : CanBack() : no last context");
        return false;
    }

    public bool CanBack(MenuContext? context) =>
        context is { IsBackable: true } && _nonBackableList?.Exists(entry => entry.ContextType == context.GetType()) != true;

    /// <summary>Prevents going back from contexts of exactly this type until the preventer is removed.</summary>
    public void AddNonBackableContextPreventer(Type contextType, object preventer)
    {
        _nonBackableList ??= [];
        if (FindPreventer(contextType, preventer) >= 0)
            return;
        _nonBackableList.Add(new MenuContextBackableInfos(contextType, preventer));
        _nonBackableListChangedEvent.Alive?.Invoke();
    }

    public void RemoveNonBackableContextPreventer(Type contextType, object preventer)
    {
        int place = FindPreventer(contextType, preventer);
        if (place < 0)
            return;
        _nonBackableList!.RemoveAt(place);
        _nonBackableListChangedEvent.Alive?.Invoke();
    }

    private int FindPreventer(Type type, object preventer) =>
        _nonBackableList?.FindIndex(entry => entry.ContextType == type && ReferenceEquals(entry.Preventer, preventer)) ?? -1;

    private bool GoToBranch(Func<bool> isThere, Type type, bool ignoreModal)
    {
        MenuContextTreeNode start = _contextLeaf;
        do
        {
            if (isThere())
                return true;
            if (!SwitchContextBranch(ignoreModal))
                return false;
        } while (!ReferenceEquals(_contextLeaf, start));
        Logger.LogWarning(GetType().Name, "Searched all branches, context not found !" + type.Name);
        return false;
    }

    private void RemoveNonModal(MenuContextTreeNode node)
    {
        if (ReferenceEquals(node, _contextLeaf))
            _contextLeaf = LookForFallbackBranchAfterRemove(node);
        node.Remove(removeChildren: false);
    }

    /// <summary>
    /// Returns the node to show after this node is removed: its parent, or the end of the next branch if the parent has other children.
    /// </summary>
    private MenuContextTreeNode LookForFallbackBranchAfterRemove(MenuContextTreeNode node)
    {
        if (_contextLeaf.IsRoot || !_contextLeaf.IsChildOf(node))
            return _contextTree;
        return node.Parent is { ChildCount: 1 } parent ? parent : NextContextBranch(node) ?? _contextTree;
    }

    /// <summary>Returns the end of the next branch. The last branch is followed by the first.</summary>
    private MenuContextTreeNode? NextContextBranch(MenuContextTreeNode? node)
    {
        if (node?.Parent is null)
            return null;
        for (MenuContextTreeNode at = node; at.Parent is { } parent; at = parent)
        {
            int next = parent.Children.IndexOf(at) + 1;
            if (next < parent.ChildCount)
                return parent.Children[next].FirstLeaf;
        }
        return _contextLeaf.Root.FirstLeaf;
    }

    /// <summary>Removes the end of a branch if it is marked for removal. Returns the node to show.</summary>
    private MenuContextTreeNode? ManageDeadBranch(MenuContextTreeNode node)
    {
        if (node.Context is not { IsPendingRemove: true } dead)
            return node;
        bool isFirstLevel = node.IsFirstLevel;
        MenuContextTreeNode? parent = node.Parent;
        RemoveContext(dead, searchAllHierarchy: true);
        return isFirstLevel ? NextContextBranch(_contextLeaf) : parent;
    }
}
