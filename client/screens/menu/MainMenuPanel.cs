using System.Collections;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>
/// A panel of the main menu between the header and the navigation bar. The menu behind “More races” has its own class of this name, in the folder
/// `arcade`.
/// </summary>
public abstract class MainMenuPanel : BaseUIHandler
{
    private UIMainMenu? _parentMenu;

    public UIMainMenu? ParentMenu
    {
        get => _parentMenu.Alive;
        set => _parentMenu = value;
    }

    /// <summary>The control to select first if something needs the player's attention, for example a reward. Otherwise null.</summary>
    public virtual Selectable? PreferredSelection => null;

    /// <summary>Whether the panel covers the car.</summary>
    public virtual bool CoversCar => false;

    /// <summary>Called when the menu starts, for each page on the navigation bar.</summary>
    public virtual void OnMenuStart() { }

    /// <summary>Called when the menu is destroyed, for each page on the navigation bar.</summary>
    public virtual void OnMenuDestroyed() { }

    /// <summary>Prepares the panel step by step, so that it opens quickly. Called while the loading screen covers the menu.</summary>
    public virtual IEnumerator Prepare()
    {
        ActivateBriefly(SceneObject);
        yield return null;
    }

    /// <summary>Called each time before the panel is shown.</summary>
    public virtual void InitializePanel(UIMainMenu parentMenu) => _parentMenu = parentMenu;

    /// <summary>Closes all panels above the home page, then shows the page that has the focus on the navigation bar.</summary>
    public virtual void Back() => ParentMenu?.PopMenuPanelToInitialPanel();

    public virtual void Show() => SceneObject.SetActive(true);

    public virtual void Hide() => SceneObject.SetActive(false);

    /// <summary>Activates the object for a moment, so that its layout and glyphs are cached.</summary>
    internal static void ActivateBriefly(SceneObject sleeper, Action? fill = null)
    {
        if (sleeper.ActiveSelf)
            return;
        sleeper.SetActive(true);
        try
        {
            fill?.Invoke();
            UiLayout.RebuildAllNow();
        }
        finally
        {
            sleeper.SetActive(false);
        }
    }

    public override void SetCurrentSelectable(SceneObject? selectable)
    {
        if (MenuContext is null && ParentMenu is { } menu)
            menu.SetCurrentSelectable(selectable);
        else
            base.SetCurrentSelectable(selectable);
    }

    /// <summary>Handles the keys that change the tab. Panels without their own context pass them to the menu.</summary>
    public override void OnTabMove(AxisEventData data)
    {
        if (MenuContext is null && ParentMenu is { } menu)
            menu.OnTabMove(data);
        else
            base.OnTabMove(data);
    }

    public override void OnSecondaryMove(AxisEventData data)
    {
        if (MenuContext is null && ParentMenu is { } menu)
            menu.OnSecondaryMove(data);
        else
            base.OnSecondaryMove(data);
    }

    public override void OnSecondaryMoveStop()
    {
        if (MenuContext is null && ParentMenu is { } menu)
            menu.OnSecondaryMoveStop();
        else
            base.OnSecondaryMoveStop();
    }

    public override void OnZoom(AxisEventData data)
    {
        if (MenuContext is null && ParentMenu is { } menu)
            menu.OnZoom(data);
        else
            base.OnZoom(data);
    }

    protected override void OnDestroy()
    {
        _parentMenu = null;
        base.OnDestroy();
    }
}

/// <summary>Shows the current research.</summary>
public sealed class MainMenuResearchSlots : MainMenuPanel;
