using MessageBoard;
using Zorvik.Inputs;
using Zorvik.Vehicle;
using static MessageBoard.ConfirmDialogManager;

namespace Zorvik.UI;

/// <summary>The board on which dialogs appear: a title, a text, up to three buttons. The game waits as long as it is there.</summary>
public sealed partial class UIMessageBoard : IMenu
{
    /// <summary>Real seconds since the last step to the left or right, where answers lie, in a race that goes on. Up may be the throttle.</summary>
    private const float SteeringGraceSeconds = 1f;

    [Authored(Optional = true)] internal LocalizedRichText? _locTextTitle;
    [Authored(Optional = true)] internal Image? _backgroundTitle;

    /// <summary>Behind the title, with room for the cross and without.</summary>
    [Authored(Optional = true)] internal Sprite? _backgroundTitleCross, _backgroundTitleFull;
    [Authored(Optional = true)] internal LocalizedRichText? _locTextBody;
    [Authored] internal Image _bodyIcon = null!;
    [Authored] internal SceneObject _bodyIconContainer = null!;

    /// <summary>Something goes on meanwhile.</summary>
    [Authored] internal SceneObject _loadingIconContainer = null!;
    [Authored(Optional = true)] internal SceneObject? _spacer;
    [Authored] internal SceneObject _dialogButtonsContainer = null!;
    [Authored] internal List<UIMessageBoardButton> _dialogButtons = [];

    /// <summary>Confirms what offers no answers of its own.</summary>
    [Authored] internal SceneObject _defaultButtonContainer = null!;
    [Authored] internal Button _defaultButton = null!;
    [Authored] internal SceneObject _buttonCloseContainer = null!;
    [Authored] internal Button _buttonClose = null!;
    [Authored(Optional = true)] internal RectTranslatorAdvanced? _translator;
    [Authored(Optional = true)] internal Camera? _camera;

    private MessageBoardDialogContainer? _currentDialogContainer;
    private bool _hasPaused;
    private float _lastSteeringTime = float.MinValue;
    private IGameMode? _pausedMode;
    private Listeners<Action<UIMessageBoard>> _dialogDisplayedEvent;
    private Listeners<Action<MessageBoardButton>> _buttonClickedEvent;

    /// <summary>All of a dialog is on the board.</summary>
    public event Action<UIMessageBoard> DialogDisplayed { add => _dialogDisplayedEvent.Add(value); remove => _dialogDisplayedEvent.Remove(value); }

    /// <summary>Raised before the dialog is closed.</summary>
    public event Action<MessageBoardButton> ButtonClicked { add => _buttonClickedEvent.Add(value); remove => _buttonClickedEvent.Remove(value); }

    public LocalizedRichText? LocTextTitle => _locTextTitle;
    public LocalizedRichText? LocTextBody => _locTextBody;
    public List<UIMessageBoardButton> DialogButtons => _dialogButtons;
    public Button DefaultButton => _defaultButton;

    /// <summary>In a race that has waited for the player he goes on himself, by way of the pause menu.</summary>
    private bool ResumesInPauseMenu => GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { SuspendInputsOnPause: true, Sequencer: { } sequencer } race
        && race == _pausedMode && sequencer.CurrentSequence is (null or IRunSequence) && !IsRewinding;

    private static bool IsRewinding => VehicleManager.HasInstance && VehicleManager.Instance.IsRewinding;

    public void OnTopDialogChanged(MessageBoardDialogContainer? dialog)
    {
        if (ReferenceEquals(_currentDialogContainer, dialog)) return;
        _currentDialogContainer = dialog;
        // On its way out the board keeps its words, but takes no more answers.
        if (dialog is null)
        {
            if (_translator != null) _translator.Play();
        }
        else
        {
            Display(dialog);
            ZorvikStandaloneInputModule.Module()?.RestartVisibility();
            if (_translator != null) _translator.PlayBack();
        }
        if (IsInteractable) SetCurrentSelectable(GetFirstSelectable());
        (_acceptsAnswers, _inputChangeSeconds) = (false, 0f);
        WaitForRelease();
    }

    public override SceneObject? GetFirstSelectable()
    {
        if (_dialogButtons.Find(static slot => slot.SceneObject.ActiveSelf) is { } answer) return answer.Button.SceneObject;
        Button? other = Array.Find([_defaultButton, _buttonClose], static button => button != null && button.IsActiveAndEnabled);
        return other?.SceneObject ?? base.GetFirstSelectable();
    }

    /// <summary>A game that waits already keeps its own pause.</summary>
    public override void EnableUI(bool enable)
    {
        if (enable != IsEnabled() && GameManager.TryGetInstance is { } game)
        {
            if (enable && !game.IsPaused()) Pause(game);
            else if (!enable && _hasPaused)
            {
                _hasPaused = false;
                if (game.IsPaused() && !ResumesInPauseMenu) game.ResumeGame();
            }
        }
        base.EnableUI(enable);
        WaitForRelease();
    }

    /// <summary>What has come while a race was loaded or its grid filmed holds the race up once it can wait. Duels wait for nobody.</summary>
    protected override void OnFrame()
    {
        WaitForRelease();
        // A worn stick never quite rests, but selects nothing either.
        if (ZorvikStandaloneInputModule.Module()?.ActionSet is { move.X: >= InputDevice.PressPoint or <= -InputDevice.PressPoint }) _lastSteeringTime = Clock.RealTime;
        // An answered dialog is still on its way out when the race goes on.
        if (!IsEnabled() || _currentDialogContainer is null || GameManager.TryGetInstance is not
            { CurrentGameMode: IRaceMode { UsePauseMenuOnPause: true, SuspendInputsOnPause: true, IsFinished: false } race } game) return;
        // A level that begins paused runs all the same, and only a resumed one can be paused.
        if (_hasPaused && race != _pausedMode && game.CurrentGameLoopState == GameManager.GameLoopState.Paused)
        {
            _hasPaused = false;
            game.ResumeGame();
        }
        else if (!game.IsPaused() && game.CurrentGameLoopState == GameManager.GameLoopState.Running && race.Sequencer?.CurrentSequence is IIntroSequence or IRunSequence
            && race.GameStatus != RaceModeGameStatus.Replay && !IsRewinding) Pause(game);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_camera != null) _camera.Clear = Camera.All.Count == 0 ? CameraClear.Color : CameraClear.Nothing;
        TopDialogChanged += OnTopDialogChanged;
    }

    protected override void OnDisable()
    {
        TopDialogChanged -= OnTopDialogChanged;
        ZorvikStandaloneInputModule.Module()?.RemoveModulePreventer(this);
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_bodyIcon != null) _bodyIcon.Sprite = null;
        foreach (UIMessageBoardButton slot in _dialogButtons)
            if (slot != null) slot.UnloadSprites();
        (_dialogDisplayedEvent, _buttonClickedEvent, _currentDialogContainer) = (default, default, null);
    }

    private void Pause(GameManager game)
    {
        game.PauseGame();
        (_hasPaused, _pausedMode) = (game.IsPaused(), game.CurrentGameMode);
    }
}
