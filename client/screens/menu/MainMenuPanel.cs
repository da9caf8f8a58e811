using System.Collections;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>One subject of the main menu. It fills the screen between the header and the bar of pages. Those behind “More races” are in `arcade`.</summary>
public abstract class MainMenuPanel : BaseUIHandler
{
    private UIMainMenu? _parentMenu;

    public UIMainMenu? ParentMenu { get => _parentMenu != null ? _parentMenu : null; set => _parentMenu = value; }

    /// <summary>What calls for the player, such as a reward; none where he looks around as he likes.</summary>
    public virtual Selectable? PreferredSelection => null;

    /// <summary>Nobody sees the car behind it turn.</summary>
    public virtual bool CoversCar => false;

    /// <summary>The menu begins, whichever page it shows. For pages on the bar.</summary>
    public virtual void OnMenuStart()
    {
    }

    /// <inheritdoc cref="OnMenuStart"/>
    public virtual void OnMenuDestroyed()
    {
    }

    /// <summary>Does, piece by piece, what would take long when the panel first opens. Nobody sees the menu yet, nor the panel.</summary>
    public virtual IEnumerator Prepare()
    {
        ActivateBriefly(SceneObject);
        yield return null;
    }

    /// <summary>Each time before the panel is shown.</summary>
    public virtual void InitializePanel(UIMainMenu parentMenu) => _parentMenu = parentMenu;

    /// <summary>Home again.</summary>
    public virtual void Back() => ParentMenu?.PopMenuPanelToInitialPanel();

    public virtual void Show() => SceneObject.SetActive(true);
    public virtual void Hide() => SceneObject.SetActive(false);

    /// <summary>What sleeps wakes for as long as this call lasts. Its layout and letters stay.</summary>
    internal static void ActivateBriefly(SceneObject sleeper, Action? fill = null)
    {
        if (sleeper.ActiveSelf) return;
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
        if (MenuContext is null && ParentMenu is { } menu) menu.SetCurrentSelectable(selectable);
        else base.SetCurrentSelectable(selectable);
    }

    /// <summary>A panel without a context of its own belongs to the menu's.</summary>
    public override void OnTabMove(AxisEventData data)
    {
        if (MenuContext is null && ParentMenu is { } menu) menu.OnTabMove(data);
        else base.OnTabMove(data);
    }

    public override void OnSecondaryMove(AxisEventData data)
    {
        if (MenuContext is null && ParentMenu is { } menu) menu.OnSecondaryMove(data);
        else base.OnSecondaryMove(data);
    }

    public override void OnSecondaryMoveStop()
    {
        if (MenuContext is null && ParentMenu is { } menu) menu.OnSecondaryMoveStop();
        else base.OnSecondaryMoveStop();
    }

    public override void OnZoom(AxisEventData data)
    {
        if (MenuContext is null && ParentMenu is { } menu) menu.OnZoom(data);
        else base.OnZoom(data);
    }

    protected override void OnDestroy()
    {
        _parentMenu = null;
        base.OnDestroy();
    }
}

/// <summary>The strip that shows what is being researched.</summary>
public sealed class MainMenuResearchSlots : MainMenuPanel;
