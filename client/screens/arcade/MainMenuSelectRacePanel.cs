namespace Zorvik.Brenik.UI;

/// <summary>Lets the players choose a race or a championship.</summary>
public sealed class MainMenuSelectRacePanel : MainMenuPanel
{
    [Authored]
    internal List<SceneObject> _arcadeSceneObjects = [];

    [Authored]
    internal List<SceneObject> _championshipSceneObjects = [];

    [Authored]
    internal ArcadeSelectRacePanel _arcadePanel = null!;

    [Authored]
    internal ChampionshipSelectRacePanel _championshipPanel = null!;

    private ILocalMultiplayerSelectRacePanel? List =>
        ParentMenu?.CurrentMultiplayerCategory switch
        {
            UIMainMenu.MultiplayerCategory.Arcade => _arcadePanel,
            UIMainMenu.MultiplayerCategory.Championship => _championshipPanel,
            _ => null,
        };

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        ChangeActiveSceneObjects(parentMenu.CurrentMultiplayerCategory);
        if (Data is { } data)
            List?.Initialize(data, parentMenu);
    }

    public override void TerminatePanel() => List?.Terminate();

    /// <summary>Shows or hides the button that continues the championship.</summary>
    public override void OnPlayerCountChanged() => _championshipPanel.ShowNextRace();

    /// <summary>Returns the button that continues a championship if it is shown, otherwise the item that is chosen initially.</summary>
    public override SceneObject? GetFirstSelectable() => List?.FirstSelectable ?? base.GetFirstSelectable();

    private void ChangeActiveSceneObjects(UIMainMenu.MultiplayerCategory category)
    {
        foreach (SceneObject part in _arcadeSceneObjects)
            part.SetActive(category == UIMainMenu.MultiplayerCategory.Arcade);
        foreach (SceneObject part in _championshipSceneObjects)
            part.SetActive(category == UIMainMenu.MultiplayerCategory.Championship);
    }
}
