using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A subpanel of a page in the main menu, for example of the grand prix page.</summary>
public abstract class IEventUISubPanel : Component, IBackButtonUser
{
    /// <summary>The control that is selected first when the player uses the keyboard or a gamepad.</summary>
    [Authored]
    internal SceneObject? _defaultSelectable;

    private EventMainMenu? _mainMenuPanel;

    public virtual SceneObject? FirstSelectable => _defaultSelectable.Alive;

    /// <summary>The grand prix page that contains the subpanel, or null on pages of another type.</summary>
    public GPEventMainMenuPanel? GPEventMainMenuPanel => _mainMenuPanel as GPEventMainMenuPanel;

    public virtual void OnBackButtonClicked() => _mainMenuPanel?.CloseTopSubPanel();

    public virtual void OnParentDestroyed() { }

    public virtual void Open(EventMainMenu menu)
    {
        _mainMenuPanel = menu;
        SceneObject.SetActive(true);
    }

    public virtual void Close() => SceneObject.SetActive(false);

    public void OpenSeasonGetProfilesSubPanel(int uniqueID) => GPEventMainMenuPanel?.OpenSeasonGetProfilesSubPanel(uniqueID);

    public void OpenSeasonLeaderboardSubPanel(int uniqueID, int poolId) =>
        GPEventMainMenuPanel?.OpenSeasonLeaderboardSubPanel(uniqueID, poolId);

    public void OpenSeasonRewardsSubPanel(int uniqueID, int poolId) => GPEventMainMenuPanel?.OpenSeasonRewardsSubPanel(uniqueID, poolId);

    /// <summary>Shows or hides the parts of the main menu around the page.</summary>
    protected void ShowMenuWidgets(bool showNavigator, bool showHeader, bool showResearchSlots)
    {
        if (_mainMenuPanel?.ParentMenu is not { } menu)
            return;
        if (showNavigator)
            menu.ShowNavigator();
        else
            menu.HideNavigator();
        if (showHeader)
            menu.ShowHeader();
        else
            menu.HideHeader();
        if (showResearchSlots)
            menu.ShowResearchSlots();
        else
            menu.HideResearchSlots();
    }

    /// <summary>Opens the home page of the main menu. Called when the subpanel's data couldn't be loaded.</summary>
    protected void GoHome() => _mainMenuPanel?.ParentMenu?.ShowHome();

    protected override void OnDestroy() => _mainMenuPanel = null;

    protected void LogError(string text) => Logger.LogError(GetType().Name, text);
}

/// <summary>A subpanel for a season or one of its grands prix.</summary>
public abstract class IGPEventUISubPanel : IEventUISubPanel
{
    private KivoEventAgent? _curEventAgent;

    /// <summary>The event phase for which the panel was opened, for example the results of a grand prix.</summary>
    public KivoEventAgent? CurEventAgent => _curEventAgent;

    public virtual void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        _curEventAgent = agent;
        Open(menu);
    }

    protected override void OnDestroy()
    {
        _curEventAgent = null;
        base.OnDestroy();
    }
}
