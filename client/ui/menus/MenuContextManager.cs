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
        now?.OnMenuHasFocus();
    }
}

/// <summary>Holds the manager that is in use.</summary>
public sealed class MenuContextContainer : TrueSingleton<MenuContextContainer>
{
    public MenuContextManager MenuContextManager { get; set; } = new();
}
