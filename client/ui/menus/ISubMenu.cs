namespace Zorvik.UI;

/// <summary>A menu that takes the place of another until it is closed.</summary>
public abstract class ISubMenu : IMenu
{
    private BaseUIHandler? _parentMenu;

    public void ShowInPlaceOf(BaseUIHandler parentMenu)
    {
        _parentMenu = parentMenu;
        parentMenu.SceneObject.EnableChildren(false);
        Show();
    }

    /// <summary>Brings back the menu below.</summary>
    public override void Hide()
    {
        bool wasShown = IsEnabled();
        base.Hide();
        if (!wasShown) return;
        if (_parentMenu != null) _parentMenu!.SceneObject.EnableChildren(true);
        _parentMenu = null;
        MenuContext?.Remove();
    }
}
