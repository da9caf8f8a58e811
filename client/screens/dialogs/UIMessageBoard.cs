using MessageBoard;
using Zorvik.Inputs;
using Zorvik.Vehicle;
using static MessageBoard.ConfirmDialogManager;

namespace Zorvik.UI;

/// <summary>Shows dialogs with a title, a text and up to three buttons. The game pauses meanwhile, but duels continue.</summary>
public sealed partial class UIMessageBoard : IMenu
{
    /// <summary>While a race continues, answers are ignored for this many real seconds after steering left or right.</summary>
    private const float SteeringGraceSeconds = 1f;

    [Authored]
    internal LocalizedRichText? _locTextTitle;

    [Authored]
    internal Image? _backgroundTitle;

    // Backgrounds of the title, with and without room for the close button.
    [Authored]
    internal Sprite? _backgroundTitleCross;

    [Authored]
    internal Sprite? _backgroundTitleFull;

    [Authored]
    internal LocalizedRichText? _locTextBody;

    [Authored]
    internal Image _bodyIcon = null!;

    [Authored]
    internal SceneObject _bodyIconContainer = null!;

    /// <summary>Shown while the dialog waits for something.</summary>
    [Authored]
    internal SceneObject _loadingIconContainer = null!;

    [Authored]
    internal SceneObject? _spacer;

    [Authored]
    internal SceneObject _dialogButtonsContainer = null!;

    [Authored]
    internal List<UIMessageBoardButton> _dialogButtons = [];

    /// <summary>Confirms dialogs that have no buttons of their own.</summary>
    [Authored]
    internal SceneObject _defaultButtonContainer = null!;

    [Authored]
    internal Button _defaultButton = null!;

    [Authored]
    internal SceneObject _buttonCloseContainer = null!;

    [Authored]
    internal Button _buttonClose = null!;

    [Authored]
    internal RectTranslatorAdvanced? _translator;

    [Authored]
    internal Camera? _camera;

    private MessageBoardDialogContainer? _currentDialogContainer;
    private bool _hasPaused;
    private float _lastSteeringTime = float.MinValue;
    private IGameMode? _pausedMode;
    private Listeners<Action<UIMessageBoard>> _dialogDisplayedEvent;
    private Listeners<Action<MessageBoardButton>> _buttonClickedEvent;

    /// <summary>Raised when the texts and buttons of a dialog have been set.</summary>
    public event Action<UIMessageBoard> DialogDisplayed
    {
        add => _dialogDisplayedEvent.Add(value);
        remove => _dialogDisplayedEvent.Remove(value);
    }

    /// <summary>Raised before the dialog is closed.</summary>
    public event Action<MessageBoardButton> ButtonClicked
    {
        add => _buttonClickedEvent.Add(value);
        remove => _buttonClickedEvent.Remove(value);
    }

    public LocalizedRichText? LocTextTitle => _locTextTitle;
    public LocalizedRichText? LocTextBody => _locTextBody;
    public List<UIMessageBoardButton> DialogButtons => _dialogButtons;
    public Button DefaultButton => _defaultButton;

    /// <summary>Whether the race is resumed by the pause menu instead of the board.</summary>
    private bool ResumesInPauseMenu =>
        GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { SuspendInputsOnPause: true, Sequencer: { } sequencer } race
        && race == _pausedMode
        && sequencer.CurrentSequence is (null or IRunSequence)
        && !IsRewinding;

    private static bool IsRewinding => VehicleManager.HasInstance && VehicleManager.Instance.IsRewinding;

    public void OnTopDialogChanged(MessageBoardDialogContainer? dialog)
    {
        if (ReferenceEquals(_currentDialogContainer, dialog))
            return;
        _currentDialogContainer = dialog;
        // The board keeps its text while it slides out, but accepts no more answers.
        if (dialog is null)
        {
            if (_translator != null)
                _translator.Play();
        }
        else
        {
            Display(dialog);
            ZorvikStandaloneInputModule.Module()?.RestartVisibility();
            if (_translator != null)
                _translator.PlayBack();
        }
        if (IsInteractable)
            SetCurrentSelectable(GetFirstSelectable());
        _deviceGates.Clear();
        _pointerGate = new AnswerGate();
        UpdateAnswerGates();
    }

    public override SceneObject? GetFirstSelectable()
    {
        if (_dialogButtons.Find(static slot => slot.SceneObject.ActiveSelf) is { } answer)
            return answer.Button.SceneObject;
        Button? other = Array.Find([_defaultButton, _buttonClose], static button => button != null && button.IsActiveAndEnabled);
        return other?.SceneObject ?? base.GetFirstSelectable();
    }

    /// <summary>Shows or hides the board. The game is paused while the board is shown.</summary>
    public override void EnableUI(bool enable)
    {
        if (enable != IsEnabled() && GameManager.TryGetInstance is { } game)
        {
            // A rewind has already stopped the race.
            if (enable && !game.IsPaused() && !IsRewinding)
                Pause(game);
            else if (!enable && _hasPaused)
            {
                _hasPaused = false;
                if (game.IsPaused() && !ResumesInPauseMenu)
                    game.ResumeGame();
            }
        }
        base.EnableUI(enable);
        UpdateAnswerGates();
    }

    /// <summary>Pauses races that couldn't be paused when the dialog appeared, for example because they were still loading.</summary>
    protected override void OnFrame()
    {
        UpdateAnswerGates();
        // Use the press point: a worn stick never returns to exactly 0.
        if (ZorvikStandaloneInputModule.Module()?.ActionSet is { move.X: >= InputDevice.PressPoint or <= -InputDevice.PressPoint })
            _lastSteeringTime = Clock.RealTime;
        // After the answer the board is still enabled while it slides out.
        if (
            !IsEnabled()
            || _currentDialogContainer is null
            || GameManager.TryGetInstance
                is not { CurrentGameMode: IRaceMode { UsePauseMenuOnPause: true, SuspendInputsOnPause: true, IsFinished: false } race } game
        )
            return;
        // A race that started during the pause runs anyway, because races only stop at the moment when the game is paused. Resume the game, so that
        // the next frame can pause it again.
        if (_hasPaused && race != _pausedMode && game.CurrentGameLoopState == GameManager.GameLoopState.Paused)
        {
            _hasPaused = false;
            game.ResumeGame();
        }
        else if (CanPause(game, race))
            Pause(game);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_camera != null)
            _camera.Clear = Camera.All.Count == 0 ? CameraClear.Color : CameraClear.Nothing;
        TopDialogChanged += OnTopDialogChanged;
    }

    protected override void OnDisable()
    {
        TopDialogChanged -= OnTopDialogChanged;
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_bodyIcon != null)
            _bodyIcon.Sprite = null;
        foreach (UIMessageBoardButton slot in _dialogButtons)
            if (slot != null)
                slot.UnloadSprites();
        _dialogDisplayedEvent = default;
        _buttonClickedEvent = default;
        _currentDialogContainer = null;
    }

    private static bool CanPause(GameManager game, IRaceMode race) =>
        !game.IsPaused()
        && game.CurrentGameLoopState == GameManager.GameLoopState.Running
        && race.Sequencer?.CurrentSequence is IIntroSequence or IRunSequence
        && race.GameStatus != RaceModeGameStatus.Replay
        && !IsRewinding;

    private void Pause(GameManager game)
    {
        game.PauseGame();
        _hasPaused = game.IsPaused();
        _pausedMode = game.CurrentGameMode;
    }
}
