namespace Zorvik.UI;

/// <summary>Opens and closes a menu over the scene's screens, for a button of the header.</summary>
internal sealed class HeaderMenuOpener<T>
    where T : IMenu
{
    private readonly UIHeaderMenu _header;
    private readonly Type _contextType;
    private readonly Func<T, MenuContext> _makeContext;
    private readonly Action _unload;

    public HeaderMenuOpener(UIHeaderMenu header, string bundlePath, Type contextType, Func<T, MenuContext> makeContext)
    {
        _header = header;
        _contextType = contextType;
        _makeContext = makeContext;
        _unload = Unload;
        Container = new BundledMenuContainer<T>(header.Transform.Parent, bundlePath, _ => Toggle());
    }

    public BundledMenuContainer<T> Container { get; }

    /// <summary>Called when the menu has opened, to adapt the header.</summary>
    public Action? Opened { private get; init; }
    public Action? OnClosing { private get; init; }

    public void LoadOrToggle()
    {
        if (Container.ContainedMenuEnabled)
            Toggle();
        else
            Container.LoadMenu();
    }

    /// <summary>Opens or closes the loaded menu. Opening it closes any other menu of the header.</summary>
    public void Toggle()
    {
        if (Container.ContainedMenu is not { } menu)
            return;
        MenuContextManager manager = MenuContext.MenuContextManager;
        if (manager.GetContextByType(_contextType) is { } open)
        {
            manager.PopToContextType(_contextType);
            open.Pop();
            Unload();
            return;
        }
        _header.UnloadCurrentMenu();
        _header.RegisterCurrentMenuUnloadDelegate(_unload);
        manager.PushContext(_makeContext(menu));
        Opened?.Invoke();
    }

    public void Unload()
    {
        _header.ClearUnloadDelegate(_unload);
        if (Container.ContainedMenu is null || !Container.NeedUnload())
            return;
        OnClosing?.Invoke();
        Container.UnloadMenu(fade: false);
    }
}
