/// <summary>Manages the contexts of all open screens. Normal contexts form a tree of branches, and modal contexts cover the whole tree.</summary>
public partial class MenuContextManager
{
    private MenuContextTreeNode _contextTree = new(null);
    private MenuContextTreeNode _contextLeaf;

    // The first and the last modal context; null if there is none.
    private MenuContextTreeNode? _modalTree;
    private MenuContextTreeNode? _modalLeaf;

    private List<MenuContextBackableInfos>? _nonBackableList = [];
    private Listeners<Action<MenuContext?>> _contextChangeEvent;
    private Listeners<Action<MenuContext>> _contextPushedEvent;
    private Listeners<Action<MenuContext>> _contextCancelledEvent;
    private Listeners<Action<Type?>> _contextTypeRemoveEvent;
    private Listeners<Action> _nonBackableListChangedEvent;

    public MenuContextManager() => _contextLeaf = _contextTree;

    /// <summary>
    /// Raised when a context is opened or removed, or the branch is switched. The argument is usually the new topmost context. If a covered context
    /// was removed, the argument is that context.
    /// </summary>
    public event Action<MenuContext?> ContextChange
    {
        add => _contextChangeEvent.Add(value);
        remove => _contextChangeEvent.Remove(value);
    }

    public event Action<MenuContext> ContextPushed
    {
        add => _contextPushedEvent.Add(value);
        remove => _contextPushedEvent.Remove(value);
    }

    public event Action<Type?> ContextTypeRemove
    {
        add => _contextTypeRemoveEvent.Add(value);
        remove => _contextTypeRemoveEvent.Remove(value);
    }

    /// <summary>Raised when the player has left a context by cancelling.</summary>
    public event Action<MenuContext> ContextCancelled
    {
        add => _contextCancelledEvent.Add(value);
        remove => _contextCancelledEvent.Remove(value);
    }

    public event Action NonBackableListChanged
    {
        add => _nonBackableListChangedEvent.Add(value);
        remove => _nonBackableListChangedEvent.Remove(value);
    }

    private MenuContext? Top => _modalLeaf is null ? _contextLeaf.Context : _modalLeaf.Context;
    private bool IsManagerEmpty => _contextLeaf.IsRoot && _modalTree is null;

    /// <summary>Updates the topmost context. Called each frame by the running game mode.</summary>
    public void Update() => Top?.LateUpdate();

    public void OnSlide() => Top?.OnSlide();

    public void OnPinchOut() => Top?.OnPinchOut();

    public void OnTap(Vector2 position) => Top?.OnTap(position);

    /// <summary>Opens a context in the branch of its owner, or else in the current branch. Modal contexts cover all branches.</summary>
    public void PushContext(MenuContext menuContextToAdd)
    {
        if (menuContextToAdd._IsModal)
            PushModal(menuContextToAdd);
        else
            PushNonModal(menuContextToAdd);
        RaisePushed(menuContextToAdd);
    }

    public void PushContextIfNotPushed(MenuContext menuContext)
    {
        if (GetContextByType(menuContext.GetType()) is null)
            PushContext(menuContext);
    }

    /// <summary>Starts a new branch.</summary>
    /// <param name="targetContextType">
    /// The new branch follows the branch whose first context has this type. Null adds the new branch at the end.
    /// </param>
    public virtual void PushFirstLevelContext(MenuContext firstLevelContext, Type? targetContextType)
    {
        if (firstLevelContext._IsModal)
        {
            PushContext(firstLevelContext);
            return;
        }
        MenuContext? old = Top;
        old?.OnMenuLostFocus(new MenuContextFocusInfos(MenuContextFocusType.PushFirstLevelContext, firstLevelContext));
        _contextLeaf = _contextTree.InsertChildAfter(new MenuContextTreeNode(firstLevelContext), targetContextType);
        firstLevelContext.OnContextPushed();
        ReturnFocusToModal(firstLevelContext);
        RaisePushed(firstLevelContext);
    }

    /// <summary>Closes the topmost context, and those below it that are marked for removal.</summary>
    /// <param name="ignoreModal">Whether to close the topmost non-modal context, even if a modal context covers it.</param>
    public void PopCurrentContext(bool ignoreModal)
    {
        while (Top is { } top)
        {
            bool isModal = _modalLeaf is not null && !ignoreModal;
            MenuContextTreeNode leaf = isModal ? _modalLeaf! : _contextLeaf;
            if (leaf.Context is not { } popped)
                return;
            popped.OnRemove();
            // The screen may have closed the context itself in OnRemove. Then the focus has already moved.
            if (!ReferenceEquals(leaf.Context, popped))
                return;
            Type type = popped.GetType();
            if (isModal)
                RemoveModal(leaf);
            else
                RemoveNonModal(leaf);
            MenuContext? next = Top;
            if (next is { IsPendingRemove: false })
            {
                // The modal context above the closed one gets the focus again. Save its selection, because OnMenuHasFocus restores the saved one.
                if (ReferenceEquals(next, top))
                    next.SaveSelectionState();
                MenuContextFocusType reason = isModal ? MenuContextFocusType.PopModal : MenuContextFocusType.PopNonModal;
                next.OnMenuHasFocus(new MenuContextFocusInfos(reason, next));
            }
            Utils.InvokeEach(_contextTypeRemoveEvent.Alive, handler => handler(type));
            Utils.InvokeEach(_contextChangeEvent.Alive, handler => handler(next));
            if (next is not { IsPendingRemove: true })
                return;
            ignoreModal = false;
        }
    }

    public void RemoveContextInAllHierarchy(MenuContext context) => RemoveContext(context, searchAllHierarchy: true);

    public void RemoveContext(MenuContext context, bool searchAllHierarchy)
    {
        MenuContext? leaving = context;
        while (leaving is not null)
        {
            if (ReferenceEquals(leaving, Top))
            {
                PopCurrentContext(ignoreModal: false);
                return;
            }
            if ((searchAllHierarchy ? FindAnywhere(leaving) : FindInCurrentBranch(leaving)) is not { } node)
            {
                Logger.LogError(GetType().Name, "No such context to remove");
                return;
            }
            leaving = Remove(node, leaving);
        }
    }

    /// <summary>Removes all contexts of exactly this type in the current branch and among the modal contexts.</summary>
    public void RemoveAllContextType(Type classType)
    {
        bool isAnyRemoved = false;
        MenuContext? old = Top;
        MenuContextTreeNode? at = _modalLeaf;
        while (at is not null)
        {
            MenuContextTreeNode node = at;
            at = at.Parent;
            if (node.Context is not { } context || context.GetType() != classType)
                continue;
            isAnyRemoved = true;
            context.OnRemove();
            RemoveModal(node);
            Utils.InvokeEach(_contextTypeRemoveEvent.Alive, handler => handler(classType));
        }
        at = _contextLeaf;
        while (at is { IsRoot: false })
        {
            MenuContextTreeNode node = at;
            at = at.Parent;
            if (node.Context is not { } context || context.GetType() != classType)
                continue;
            isAnyRemoved = true;
            if (node.IsLeaf)
                _contextLeaf = LookForFallbackBranchAfterRemove(node);
            context.OnRemove();
            node.Remove(removeChildren: false);
            Utils.InvokeEach(_contextTypeRemoveEvent.Alive, handler => handler(classType));
        }
        if (!isAnyRemoved)
            return;
        if (Top is not { } top)
            Logger.LogError(nameof(MenuContextManager), $"RemoveAllContextType{classType.Name} lastContext is null !");
        else if (!ReferenceEquals(top, old))
        {
            MenuContextFocusType reason = old is { _IsModal: true } ? MenuContextFocusType.PopModal : MenuContextFocusType.PopNonModal;
            top.OnMenuHasFocus(new MenuContextFocusInfos(reason, top));
        }
        MenuContext? now = Top;
        Utils.InvokeEach(_contextChangeEvent.Alive, handler => handler(now));
        _contextTypeRemoveEvent.Alive?.Invoke(Top?.GetType());
    }

    /// <summary>
    /// Removes all contexts, and all preventers that were added with <see cref="AddNonBackableContextPreventer"/>. Raises no events.
    /// </summary>
    public void RemoveAll()
    {
        MenuContextTreeNode? at = _modalLeaf;
        while (at is not null)
        {
            MenuContextTreeNode node = at;
            at = at.Parent;
            node.Context?.OnRemove();
            node.Remove(removeChildren: false);
        }
        _modalTree = null;
        _modalLeaf = null;
        _contextTree.RemoveChildren();
        _contextTree = _contextLeaf = new MenuContextTreeNode(null);
        _nonBackableList = null;
    }

    public virtual void UnreferenceAll()
    {
        _contextChangeEvent = default;
        _contextPushedEvent = default;
        _contextTypeRemoveEvent = default;
        _contextCancelledEvent = default;
    }

    public virtual void Destroy() => Reset();

    /// <summary>Removes all contexts, all preventers and most listeners. Listeners that are still needed must subscribe again.</summary>
    public void Reset()
    {
        RemoveAll();
        UnreferenceAll();
    }

    /// <summary>Takes over another manager's contexts, preventers and most listeners. Raises no events.</summary>
    public void IntegrateContextManager(MenuContextManager menuContextManager)
    {
        foreach (MenuContextTreeNode node in menuContextManager._contextTree.Children.ToArray())
        {
            menuContextManager._contextTree.DetachChild(node);
            _contextTree.AddChild(node);
        }
        menuContextManager._contextLeaf = menuContextManager._contextTree;
        if (_contextLeaf.IsRoot)
            _contextLeaf = _contextTree.FirstLeaf;

        if (menuContextManager._modalTree is { } modals)
        {
            if (_modalLeaf is null)
                _modalTree = modals;
            else
                _modalLeaf.AddChild(modals);
            _modalLeaf = modals.FirstLeaf;
            menuContextManager._modalTree = null;
            menuContextManager._modalLeaf = null;
        }
        if (menuContextManager._nonBackableList is { } preventers)
            _nonBackableList = [.. preventers];
        _contextChangeEvent.Join(menuContextManager._contextChangeEvent);
        _contextPushedEvent.Join(menuContextManager._contextPushedEvent);
        _contextTypeRemoveEvent.Join(menuContextManager._contextTypeRemoveEvent);
    }

    internal void _NotifyOnCancel(MenuContext context) => _contextCancelledEvent.Alive?.Invoke(context);

    private void PushModal(MenuContext context)
    {
        var node = new MenuContextTreeNode(context);
        MenuContext? old = Top;
        old?.OnMenuLostFocus(new MenuContextFocusInfos(MenuContextFocusType.ModalSet, context));
        if (_modalLeaf is null)
        {
            _modalTree = node;
            _modalLeaf = node;
            context.OnContextPushed();
        }
        else if (old is { IsGameDriven: true } && !context.IsGameDriven)
        {
            InsertBelowGameDriven(node);
            context.OnContextPushed();
            context.OnMenuLostFocus(new MenuContextFocusInfos(MenuContextFocusType.ModalSet, old));
            old.OnMenuHasFocus(new MenuContextFocusInfos(MenuContextFocusType.ModalSet, old));
        }
        else
        {
            _modalLeaf = _modalLeaf.AddChild(node);
            context.OnContextPushed();
        }
    }

    /// <summary>Inserts a node below the topmost game-driven contexts, such as a loading screen.</summary>
    private void InsertBelowGameDriven(MenuContextTreeNode node)
    {
        MenuContextTreeNode lowest = _modalLeaf!;
        while (lowest.Parent is { Context.IsGameDriven: true } below)
            lowest = below;
        if (lowest.Parent is { } anchor)
        {
            anchor.DetachChild(lowest);
            anchor.AddChild(node);
        }
        else
            _modalTree = node;
        node.AddChild(lowest);
    }

    private void PushNonModal(MenuContext context)
    {
        // Don't go to a modal owner, because this would close all non-modal contexts.
        if (context.OwnerContext is { _IsModal: false } owner)
            GoToContext(owner, ignoreModal: true);
        MenuContext? old = Top;
        old?.OnMenuLostFocus(new MenuContextFocusInfos(MenuContextFocusType.PushNonModal, context));
        _contextLeaf = _contextLeaf.AddChild(new MenuContextTreeNode(context));
        context.OnContextPushed();
        ReturnFocusToModal(context);
    }

    private void RaisePushed(MenuContext context)
    {
        Utils.InvokeEach(_contextPushedEvent.Alive, handler => handler(context));
        _contextChangeEvent.Alive?.Invoke(context);
    }

    /// <summary>
    /// Gives a context the focus. If the context is covered by a modal one, the focus then returns to the modal context immediately.
    /// </summary>
    private void GiveFocus(MenuContext context, MenuContextFocusType type)
    {
        if (!context._IsModal)
            _modalLeaf?.Context?.OnMenuLostFocus(new MenuContextFocusInfos(type, context));
        context.OnMenuHasFocus(new MenuContextFocusInfos(type, context));
        if (!context._IsModal)
            ReturnFocusToModal(context);
    }

    private void ReturnFocusToModal(MenuContext context)
    {
        if (_modalLeaf?.Context is not { } modal)
            return;
        context.OnMenuLostFocus(new MenuContextFocusInfos(MenuContextFocusType.ModalSet, modal));
        modal.OnMenuHasFocus(new MenuContextFocusInfos(MenuContextFocusType.ModalSet, modal));
    }

    /// <summary>Removes a context that isn't on top. Returns the next context to remove, or null.</summary>
    private MenuContext? Remove(MenuContextTreeNode node, MenuContext context)
    {
        MenuContext? next = null;
        bool isCurrent = ReferenceEquals(node, _contextLeaf);
        if (isCurrent)
            _contextLeaf = LookForFallbackBranchAfterRemove(node);
        context.OnRemove();
        Type type = context.GetType();
        if (ReferenceEquals(node.Root, _contextTree))
            node.Remove(removeChildren: false);
        else
            RemoveModal(node);
        if (isCurrent && _contextLeaf.Context is { } revealed)
        {
            if (revealed.IsPendingRemove)
                next = revealed;
            else
                GiveFocus(revealed, MenuContextFocusType.PopNonModal);
        }
        Utils.InvokeEach(_contextTypeRemoveEvent.Alive, handler => handler(type));
        Utils.InvokeEach(_contextChangeEvent.Alive, handler => handler(context));
        return next;
    }

    /// <summary>Removes a modal context. If it was the first, the next one becomes the root.</summary>
    private void RemoveModal(MenuContextTreeNode node)
    {
        MenuContextTreeNode? above = node.IsLeaf ? null : node.Children[0];
        if (above is null)
            _modalLeaf = node.Parent;
        if (node.IsRoot)
        {
            _modalTree = above;
            if (above is not null)
                node.DetachChild(above);
        }
        node.Remove(removeChildren: false);
    }
}

/// <summary>Prevents going back from the contexts of one type.</summary>
public sealed class MenuContextBackableInfos(Type contextType, object preventer)
{
    public Type ContextType { get; } = contextType;
    public object Preventer { get; } = preventer;
}
