using MessageBoard;
using Purchase;
using Zorvik.Inputs;
using Zorvik.Kivo.Race;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.UI.EventSystems;
using static TouchController;

namespace Zorvik.UI;

/// <summary>The pause menu of a race.</summary>
public sealed class UIPauseMenu : IRaceMenu, IPauseHandler
{
    private const string PricePlaceholder = "%%price%%";

    /// <summary>Template of the countdown before the race resumes. If it's null, the race resumes immediately.</summary>
    [Authored]
    internal UIResumeLogic? _resumeLogicTemplate;

    [Authored]
    internal UIGameParametersMenu? _gameParametersMenuTemplate;

    [Authored]
    internal IUIAssistancesMenu? _assistancesMenuTemplate;

    [Authored]
    internal UIControlsMenu? _controlsMenu;

    [Authored]
    internal Button? _buttonResume;

    [Authored]
    internal Button? _buttonRetry;

    [Authored]
    internal Button? _buttonCompete;

    [Authored]
    internal Button? _buttonReCompete;

    [Authored]
    internal Button? _buttonGiveUp;

    [Authored]
    internal Button? _buttonTitleScreen;

    [Authored]
    internal Button? _buttonParameters;

    [Authored]
    internal Button? _buttonControls;

    [Authored]
    internal Button? _buttonAssistances;

    /// <summary>Leaves a race against ghosts or without opponents. Replaces the button for giving up there.</summary>
    [Authored]
    internal Button? _buttonMainMenu;

    /// <summary>Warns that all cars keep driving during the pause, including the player's own.</summary>
    [Authored]
    internal SceneObject? _raceContinuesText;

    // Created on first use, as siblings of this menu.
    private UIResumeLogic? _resumeLogic;
    private UIGameParametersMenu? _gameParametersMenu;
    private IUIAssistancesMenu? _assistancesMenu;

    private UIResumeLogic.InputState? _state;
    private AsyncOperationWaiting? _operationWaiting;
    private ConfirmDialogData? _dialogConfirmData;

    /// <summary>The countdown that resumes the race, or null before the first one.</summary>
    public UIResumeLogic? ResumeLogic => _resumeLogic.Alive;

    /// <summary>Whether the race has been resumed since the menu last received the focus.</summary>
    internal bool HasRaceContinued { get; set; }

    /// <summary>Whether the menu has asked a question and a message is still open.</summary>
    private bool IsDialogOpen => _dialogConfirmData is not null && ConfirmDialogManager.TryGetInstance is { HaveCurrentMessage: true };

    private bool CanResumeByButton =>
        InputManager.ForceGamepadControls
        && GameManager.TryGetInstance?.IsPaused() == true
        && IsEnabled()
        && MenuContext is null or { IsFocused: true };

    /// <summary>Whether the controls menu is loading. Most buttons do nothing meanwhile.</summary>
    private bool IsControlsMenuLoading => _controlsMenu is { IsLoading: true };

    /// <summary>
    /// Shows the buttons that the race allows during a pause. In a race against ghosts or without opponents, a button for leaving the race replaces
    /// the one for giving up.
    /// </summary>
    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (!enable)
            return;
        SaveInputState();
        IRacePermissions? permissions = RaceMode?.GetPermissions();
        bool isShared = RaceMode is { IsLocalMultiplayer: true };
        bool isAlone = RaceMode is { Opponents: not OpponentsMode.AI };
        if (_raceContinuesText != null)
            _raceContinuesText.SetActive(RaceMode is { SuspendInputsOnPause: false });
        Show(_buttonResume, true);
        if (_buttonRetry != null)
            _buttonRetry.Interactable = true;
        Show(_buttonRetry, Allows(RaceModePermissions.CanRetryPauseMenu));
        Show(_buttonCompete, RaceMode is not null && Allows(RaceModePermissions.CanCompete));
        if (_buttonCompete is { SceneObject.ActiveSelf: true } compete)
            ShowPrice(compete);
        Show(_buttonReCompete, false);
        Show(_buttonGiveUp, !isAlone && Allows(RaceModePermissions.CanGiveUp));
        Show(_buttonMainMenu, isAlone);
        if (_buttonMainMenu != null)
            _buttonMainMenu.GetComponentInChildren<LocalizedRichText>(includeInactive: true)?.SetUniqueId(IRaceMode.QuitTextId);
        Show(_buttonControls, !isShared);
        Show(_buttonParameters, !isShared);
        Show(_buttonAssistances, !isShared);
        Show(_buttonTitleScreen, DeviceHelper.IsPremiumConsoleGamePlay() && !isShared);

        bool Allows(RaceModePermissions flag) => permissions?.HasFlag(flag) != false;
    }

    // Bound to the buttons.

    public void Resume() => ResumeGame(useResumeLogic: true);

    /// <summary>Restarts the race. Asks for confirmation if several players share the screen.</summary>
    public void ConfirmRetry()
    {
        if (RaceMode is { IsLocalMultiplayer: true })
            ShowConfirmation("RETRY_SHARED", Retry);
        else
            Retry();
    }

    public void Retry()
    {
        if (!IsEnabled() || IsControlsMenuLoading)
            return;
        if (RaceMode is not { } race)
        {
            Logger.LogError(GetType().Name, "This shouldn't happens.");
            return;
        }
        if (_buttonRetry != null)
            _buttonRetry.Interactable = false;
        race.OnRetry();
    }

    /// <summary>Restarts the race as a competition instead of practice.</summary>
    public void Compete()
    {
        if (!IsEnabled() || IsControlsMenuLoading || _operationWaiting is not null)
            return;
        if (RaceMode is not { } race)
        {
            Logger.LogError(GetType().Name, "This shouldn't happens.");
            return;
        }
        race.RaceModeData?.SetParameterState(RaceData.RaceModeDataParameters.PracticeMode, false);
        race.RestartRaceEvent += OnPurchaseRaceAccess;
        race.RetryErrorEvent += OnPurchaseRaceAccess;
        _operationWaiting = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.BottomRight,
            useAlpha: true,
            isModal: true,
            buttonsToDisable: null
        );
        Retry();
    }

    /// <summary>Gives up the race. Asks for confirmation if the player would lose something.</summary>
    public void ConfirmGiveUp()
    {
        if (RaceMode is DuelRaceMode { IsBeforeLights: true })
        {
            GoToMainMenu();
            return;
        }
        string? question = RaceMode switch
        {
            { IsLocalMultiplayer: true } => "GIVE_UP_SHARED",
            DuelRaceMode { CannotLose: true } => "GIVE_UP_LAST",
            DuelRaceMode => "GIVE_UP_DUEL",
            GrandPrixRaceMode { HasResult: false } => "GIVE_UP_GRAND_PRIX",
            _ when CareerRuns.IsDailyEventAttempt => "GIVE_UP_TODAY",
            _ => null,
        };
        if (question is null)
            GiveUp();
        else
            ShowConfirmation(question, GiveUp);
    }

    /// <summary>Gives up the race. On a shared screen, the race counts as completed if a player has finished.</summary>
    public void GiveUp()
    {
        if (
            !IsEnabled()
            || IsControlsMenuLoading
            || RaceMode is not { Sequencer: { } sequencer } race
            || race.GetSequence(RaceModeSequence.Finish) is not { } finish
        )
            return;
        EnableUI(false);
        if (race.HasFinishedPlayer)
        {
            race.Complete();
            return;
        }
        ((IFinishSequence)finish).Initialize(FinishState.PlayerGaveUp);
        sequencer.PushSequence(finish);
    }

    public void ShowGameParametersMenu()
    {
        if (!IsEnabled() || IsControlsMenuLoading || _gameParametersMenuTemplate == null)
            return;
        if (_gameParametersMenu == null)
            _gameParametersMenu = Clone(_gameParametersMenuTemplate, Transform.Parent);
        _gameParametersMenu.SubMenuHid += OnSubMenuHid;
        _gameParametersMenu.Show(this);
        MenuContextContainer.Instance.MenuContextManager.PushContext(new GameParametersUIMenuContext(_gameParametersMenu, MenuContext));
    }

    public void ShowAssistancesMenu()
    {
        if (!IsEnabled() || IsControlsMenuLoading || _assistancesMenuTemplate == null)
            return;
        if (_assistancesMenu == null)
            _assistancesMenu = Clone(_assistancesMenuTemplate, Transform.Parent);
        _assistancesMenu.SubMenuHid += OnSubMenuHid;
        _assistancesMenu.Show(this);
        MenuContextContainer.Instance.MenuContextManager.PushContext(new AssistanceUIMenuContext(_assistancesMenu, MenuContext));
    }

    public void ShowControlsMenu()
    {
        if (IsEnabled() && !IsControlsMenuLoading && _controlsMenu != null)
            _controlsMenu.Open(this);
    }

    /// <summary>Returns to the title screen after asking for confirmation.</summary>
    public void GoToTitleScreen()
    {
        if (
            ConfirmDialogManager.TryGetInstance is not { } dialogs
            || dialogs.HaveCurrentMessage
            || !IsActiveAndEnabled
            || IsControlsMenuLoading
        )
            return;
        _dialogConfirmData = dialogs.QueueDialog(
            "RETURN_TITLE_SCREEN",
            OnTitleScreenConfirm,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
    }

    public void GoToMainMenu()
    {
        if (!IsEnabled())
            return;
        ResumeGame(useResumeLogic: false);
        RaceMode?.OnQuit();
    }

    /// <summary>Quits the game. Asks for confirmation if anything would be lost.</summary>
    public void QuitGame()
    {
        if (
            ConfirmDialogManager.TryGetInstance is not { } dialogs
            || dialogs.HaveCurrentMessage
            || !IsActiveAndEnabled
            || IsControlsMenuLoading
        )
            return;
        if (QuitConfirmation.Find() is not { } question)
        {
            NetworkErrorHelper.QuitGame();
            return;
        }
        _dialogConfirmData = dialogs.QueueDialog(
            question,
            OnQuitConfirm,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
    }

    /// <summary>Resumes the race when the player presses the pause button.</summary>
    public void OnPause(EventData data) => OnMenu(data);

    /// <param name="useResumeLogic">Whether to start a countdown first.</param>
    public void ResumeGame(bool useResumeLogic)
    {
        if (!IsEnabled() || IsDialogOpen || IsControlsMenuLoading)
            return;
        Hide();
        HasRaceContinued = true;
        if (!useResumeLogic || _resumeLogicTemplate == null || RaceMode is not { IsRaceStarted: true, UseResumeLogic: true })
        {
            GameManager.Instance.ResumeGame();
            return;
        }
        if (_resumeLogic == null)
            _resumeLogic = Clone(_resumeLogicTemplate, Transform.Parent);
        _resumeLogic.SetInputState(_state!);
        UIResumeLogic.ResumeLogicStartedEvent += OnResumeLogicStarted;
        bool needsSteeringHelper =
            RaceMode?.MainRacer?.TouchController is { SteeringType: not (SteeringControlType.Arrows or SteeringControlType.VirtualPad) };
        _resumeLogic.StartCountdown(showSteeringHelper: needsSteeringHelper && !InputManager.HasMainDevice());
    }

    /// <summary>
    /// Resumes the race when the player presses the control that is bound to `resume`, unless a page or dialog is open above the menu.
    /// </summary>
    protected override void OnFrame()
    {
        if (!CanResumeByButton)
            return;
        if (
            ZorvikStandaloneInputModule.Module()?.ActionSet is { resume: { WasPressed: true } resume }
            && !InputManager.IsPressConsumed(resume)
        )
        {
            InputManager.ConsumePress(resume);
            ResumeGame(useResumeLogic: true);
        }
    }

    protected override void OnDestroy()
    {
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        OnPurchaseRaceAccess();
        // The race has ended, so its open question is obsolete.
        if (_dialogConfirmData is { } question)
            ConfirmDialogManager.TryGetInstance?.DiscardDialog(question.Dialog);
        if (_resumeLogic != null)
            Destroy(_resumeLogic.SceneObject);
        if (_gameParametersMenu != null)
            Destroy(_gameParametersMenu.SceneObject);
        if (_assistancesMenu != null)
            Destroy(_assistancesMenu.SceneObject);
        _state = null;
        _dialogConfirmData = null;
        base.OnDestroy();
    }

    private static void Show(Button? button, bool isShown)
    {
        if (button != null)
            button.SceneObject.SetActive(isShown);
    }

    private void ShowPrice(Button compete)
    {
        if (RaceMode?.RaceModeData?.Race is not IPurchasable race)
            return;
        string price = FormatHelper.FormatPrice(
            new QuorPurchaseContext(race),
            FormatHelper.ConsumablesSeparator.LargeSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: true
        );
        compete.GetComponentInChildren<LocalizedRichText>(includeInactive: true)?.AddReplacementString(PricePlaceholder, price);
    }

    /// <summary>Stores which pedals are held on the touch screen, and the tilt of the device. The countdown after the pause shows them.</summary>
    private void SaveInputState()
    {
        if (RaceMode?.MainRacer?.TouchController is not { } controller)
        {
            _state = new UIResumeLogic.InputState(false, false, false, 0f);
            return;
        }
        bool isManual = controller.HasManualAcceleration && !controller.HasDeviceId;
        bool usesYaw = InputManager.HasMainDevice() && TouchController.UseYawForSteering();
        float angle =
            !TouchDeviceInputManager.HasInstance ? 0f
            : usesYaw ? TouchDeviceInputManager.GetDeviceYaw()
            : TouchDeviceInputManager.GetDeviceRoll();
        _state = new UIResumeLogic.InputState(
            isManual,
            controller is { HasManualBrake: true, HasDeviceId: false, BrakingControlPedalPosition: > 0f },
            isManual && controller.EnginePedalPosition > 0f,
            angle
        );
    }

    private void OnResumeLogicStarted(bool started)
    {
        if (started)
            return;
        UIResumeLogic.ResumeLogicStartedEvent -= OnResumeLogicStarted;
        GameManager.Instance.ResumeGame();
    }

    /// <summary>Hides the waiting indicator. Called when the race has restarted or couldn't be restarted.</summary>
    private void OnPurchaseRaceAccess()
    {
        if (_operationWaiting is null)
            return;
        if (RaceMode is { } race)
        {
            race.RestartRaceEvent -= OnPurchaseRaceAccess;
            race.RetryErrorEvent -= OnPurchaseRaceAccess;
        }
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_operationWaiting);
        _operationWaiting = null;
    }

    private void ShowConfirmation(string question, Action agreed)
    {
        if (!IsEnabled() || IsControlsMenuLoading || ConfirmDialogManager.TryGetInstance is not { } dialogs || dialogs.HaveCurrentMessage)
            return;
        _dialogConfirmData = dialogs.QueueDialog(
            question,
            OnAnswer,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );

        void OnAnswer(MessageBoardButton button)
        {
            _dialogConfirmData = null;
            if (button.Result == DialogButtonResult.Confirm)
                agreed();
        }
    }

    private void OnTitleScreenConfirm(MessageBoardButton button)
    {
        _dialogConfirmData = null;
        if (button.Result == DialogButtonResult.Confirm)
            GameManager.Instance.PopToSpecificMode(SceneNames.MainMenu, GameManager.DunvikGameModes.MainMenu);
    }

    private void OnQuitConfirm(MessageBoardButton button)
    {
        _dialogConfirmData = null;
        if (button.Result == DialogButtonResult.Confirm)
            NetworkErrorHelper.QuitGame();
    }

    private static void OnSubMenuHid(ISubMenu menu) => StoredPrefsHelper.Save();
}
