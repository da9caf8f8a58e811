using Zorvik.Inputs;
using Zorvik.UI;

/// <summary>Knows all open screens and which of them has the focus: the last modal one, else the last.</summary>
public sealed class MenuContextManager
{
    private readonly List<MenuContext> _contexts = [], _modals = [];

    public bool HasModalMenuContextSet => _modals.Count > 0;

    public MenuContext? GetLastContext() => _modals.Count > 0 ? _modals[^1] : _contexts.Count > 0 ? _contexts[^1] : null;
    public bool IsLastContext(MenuContext context) => ReferenceEquals(GetLastContext(), context);

    /// <summary>What the player opens lies below what the game has opened itself, such as a loading screen.</summary>
    public void PushContext(MenuContext context)
    {
        MenuContext? old = GetLastContext();
        List<MenuContext> list = context.IsModal ? _modals : _contexts;
        int place = list.Count;
        if (context.IsModal && !IsGameDriven(context))
            while (place > 0 && IsGameDriven(list[place - 1])) place--;
        list.Insert(place, context);
        TellFocus(old);

        static bool IsGameDriven(MenuContext context) => (context.Flags & MenuContext.ContextFlags.GameDriven) != 0;
    }

    /// <summary>
    /// Moves the focus to the next tree of contexts, and the one that had it to the end of the row. Answers whether there was another.
    /// </summary>
    public bool SwitchContextBranch(bool ignoreModal)
    {
        if (_contexts.Count == 0 || (_modals.Count > 0 && !ignoreModal)) return false;
        MenuContext root = RootOf(_contexts[^1]);
        List<MenuContext> branch = _contexts.FindAll(context => ReferenceEquals(RootOf(context), root));
        if (branch.Count == _contexts.Count) return false;
        MenuContext? old = GetLastContext();
        _contexts.RemoveAll(branch.Contains);
        _contexts.InsertRange(0, branch);
        TellFocus(old);
        return true;

        static MenuContext RootOf(MenuContext context) => context.OwnerContext is { } owner ? RootOf(owner) : context;
    }

    /// <summary>Gives the focus to the tree of a context. Answers whether it has it then.</summary>
    public bool GoToBranchContainingContext(MenuContext context, bool ignoreModal)
    {
        for (int i = _contexts.Count; i > 0 && !IsInFocusedBranch(context); i--)
            if (!SwitchContextBranch(ignoreModal)) return false;
        return IsInFocusedBranch(context);

        bool IsInFocusedBranch(MenuContext wanted)
        {
            for (MenuContext? at = _contexts.LastOrDefault(); at is not null; at = at.OwnerContext)
                if (ReferenceEquals(at, wanted)) return true;
            return false;
        }
    }

    public void PopCurrentContext()
    {
        if (GetLastContext() is { } top) RemoveContext(top);
    }

    public void RemoveContext(MenuContext context)
    {
        MenuContext? old = GetLastContext();
        if (!_modals.Remove(context) && !_contexts.Remove(context)) return;
        context.OnRemove();
        TellFocus(ReferenceEquals(old, context) ? null : old);
    }

    private void TellFocus(MenuContext? old)
    {
        MenuContext? now = GetLastContext();
        if (ReferenceEquals(old, now)) return;
        old?.OnMenuLostFocus();
        if (now is null) ZorvikStandaloneInputModule.SetHelpBarType(HelpBarType.None);
        else now.OnMenuHasFocus();
    }
}

/// <summary>Holds the manager that is in use.</summary>
public sealed class MenuContextContainer : TrueSingleton<MenuContextContainer>
{
    public MenuContextManager MenuContextManager { get; set; } = new();
}
