using Zorvik.Network;
using Zorvik.Race;
using Zorvik.UI.EventSystems;

namespace Zorvik.UI;

/// <summary>What a driver can do while the race waits.</summary>
public sealed class UIPauseMenu : IMenu, IPauseHandler
{
    /// <summary>Without one the race runs at once.</summary>
    [Authored(Optional = true)] internal UIResumeLogic? _resumeLogicTemplate;
    [Authored(Optional = true)] internal UIGameParametersMenu? _gameParametersMenuTemplate;
    [Authored(Optional = true)] internal UIControlsMenu? _controlsMenu;
    [Authored(Optional = true)] internal Button? _buttonRetry, _buttonGiveUp, _buttonTitleScreen;

    // Made when they are first needed, beside this menu.
    private UIResumeLogic? _resumeLogic;
    private UIGameParametersMenu? _gameParametersMenu;

    /// <summary>None before the first countdown.</summary>
    public UIResumeLogic? ResumeLogic => _resumeLogic != null ? _resumeLogic : null;

    private static IRaceMode? Race => GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;

    /// <summary>Each race tells what may be done while it waits. Who drives alone may do all but give up.</summary>
    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (!enable) return;
        IRacePermissions? permissions = Race?.GetPermissions();
        if (_buttonRetry is not null) _buttonRetry.Interactable = true;
        Show(_buttonRetry, permissions?.HasFlag(RaceModePermissions.CanRetryPauseMenu) != false);
        Show(_buttonGiveUp, Race is not null && permissions?.HasFlag(RaceModePermissions.CanGiveUp) != false);
        Show(_buttonTitleScreen, Race is null);
    }

    // Bound to the buttons.

    public void Resume() => ResumeGame(useResumeLogic: true);

    /// <summary>Begins the same race anew.</summary>
    public void Retry()
    {
        GameManager game = GameManager.Instance;
        if (!IsEnabled() || game.StackedGameModes is not [var race, ..]) return;
        if (Race is { } mode)
        {
            if (_buttonRetry is not null) _buttonRetry.Interactable = false;
            mode.OnRetry();
            return;
        }
        ResumeGame(useResumeLogic: false);
        game.ReplaceGameMode(race.RawSceneName, race.ModeType, race.RuntimeData);
    }

    /// <summary>The race is over at once, without a place.</summary>
    public void GiveUp()
    {
        if (!IsEnabled() || Race is not { Sequencer: { } sequencer } race || race.GetSequence(RaceModeSequence.Finish) is not { } finish) return;
        EnableUI(false);
        ((IFinishSequence)finish).Initialize(FinishState.PlayerGaveUp);
        sequencer.PushSequence(finish);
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

    /// <summary>Ends a drive without a result.</summary>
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
        if (!useResumeLogic || _resumeLogicTemplate == null || Race is { } race && !(race.IsRaceStarted && race.UseResumeLogic))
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

    private static void Show(Button? button, bool isShown)
    {
        if (button != null) button!.SceneObject.SetActive(isShown);
    }

    private void OnResumeLogicStarted(bool started)
    {
        if (started) return;
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        GameManager.Instance.ResumeGame();
    }
}
