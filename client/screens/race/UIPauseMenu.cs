using Zorvik.Network;
using Zorvik.UI.EventSystems;

namespace Zorvik.UI;

/// <summary>What a driver can do while the race waits.</summary>
public sealed class UIPauseMenu : IMenu, IPauseHandler
{
    /// <summary>Without one the race runs at once.</summary>
    [Authored(Optional = true)] internal UIResumeLogic? _resumeLogicTemplate;
    [Authored(Optional = true)] internal UIGameParametersMenu? _gameParametersMenuTemplate;
    [Authored(Optional = true)] internal UIControlsMenu? _controlsMenu;

    // Made when they are first needed, beside this menu.
    private UIResumeLogic? _resumeLogic;
    private UIGameParametersMenu? _gameParametersMenu;

    /// <summary>None before the first countdown.</summary>
    public UIResumeLogic? ResumeLogic => _resumeLogic != null ? _resumeLogic : null;

    // Bound to the buttons.

    public void Resume() => ResumeGame(useResumeLogic: true);

    /// <summary>Begins the same race anew.</summary>
    public void Retry()
    {
        GameManager game = GameManager.Instance;
        if (!IsEnabled() || game.StackedGameModes is not [var race, ..]) return;
        ResumeGame(useResumeLogic: false);
        game.ReplaceGameMode(race.RawSceneName, race.ModeType, race.RuntimeData);
    }

    public void ShowGameParameters()
    {
        if (!IsEnabled() || _gameParametersMenuTemplate == null) return;
        if (_gameParametersMenu == null) _gameParametersMenu = Clone(_gameParametersMenuTemplate!, Transform.Parent!);
        _gameParametersMenu!.Show(this);
        MenuContextContainer.Instance.MenuContextManager.PushContext(new GameParametersUIMenuContext(_gameParametersMenu, MenuContext));
    }

    public void ShowControls()
    {
        if (IsEnabled() && _controlsMenu != null) _controlsMenu!.Open(this);
    }

    /// <summary>Gives the race up.</summary>
    public void GoToMainMenu()
    {
        if (!IsEnabled()) return;
        ResumeGame(useResumeLogic: false);
        GameManager.Instance.PopToSpecificMode(SceneNames.MainMenu, GameManager.DunvikGameModes.MainMenu);
    }

    /// <summary>The button that has stopped the race lets it go on, whichever the player has chosen for it.</summary>
    public void OnPause(EventData data) => OnMenu(data);

    public void QuitGame() => NetworkErrorHelper.QuitGame();

    /// <param name="useResumeLogic">Gives the driver a moment first.</param>
    public void ResumeGame(bool useResumeLogic)
    {
        if (!IsEnabled()) return;
        Hide();
        if (!useResumeLogic || _resumeLogicTemplate == null)
        {
            GameManager.Instance.ResumeGame();
            return;
        }
        if (_resumeLogic == null) _resumeLogic = Clone(_resumeLogicTemplate!, Transform.Parent!);
        UIResumeLogic.ResumeLogicStartedEvent += OnResumeLogicStarted;
        _resumeLogic!.StartLogic();
    }

    protected override void OnDestroy()
    {
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        if (_resumeLogic != null) Destroy(_resumeLogic!.SceneObject);
        if (_gameParametersMenu != null) Destroy(_gameParametersMenu!.SceneObject);
        base.OnDestroy();
    }

    private void OnResumeLogicStarted(bool started)
    {
        if (started) return;
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        GameManager.Instance.ResumeGame();
    }
}
