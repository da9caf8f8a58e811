using Zorvik.Inputs;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;

/// <summary>The context of the HUD while the player drives. A pause gives the focus to the pause menu.</summary>
public class RaceUIMenuContext : GameUIMenuContext
{
    public RaceUIMenuContext(IUIRaceHud handler, MenuContext? owner)
        : base(handler, owner)
    {
        IsBackable = false;
        CanRewind = true;
        IsUsingTouchNavigation = false;
        IsUsingSwipeNavigation = false;
    }

    private IUIRaceHud? RaceHud => Handler as IUIRaceHud;
    private static IRaceMode? Race => GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;

    public override void Destroy()
    {
        TearDownPauseCallbacks();
        base.Destroy();
    }

    public override void OnContextPushed()
    {
        base.OnContextPushed();
        RegisterPauseCallbacks();
    }

    public override void OnRemove()
    {
        TearDownPauseCallbacks();
        base.OnRemove();
    }

    public override void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        base.OnMenuHasFocus(focusInfos);
        RegisterPauseCallbacks();
    }

    public override void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        TearDownPauseCallbacks();
        base.OnMenuLostFocus(focusInfos);
    }

    /// <summary>Clears the selection. Otherwise, a key could press the button that was clicked last.</summary>
    public override void SaveSelectionState() => LastSelectable = null;

    public virtual void RegisterPauseCallbacks()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GamePausedEvent += OnGamePaused;
    }

    public virtual void TearDownPauseCallbacks()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GamePausedEvent -= OnGamePaused;
    }

    public void ChangeCamera() => RaceHud?.ChangeCamera();

    public void OnChangeCamAsk() => ChangeCamera();

    public void OnRearViewAsk() => LookBack(true);

    public void OnRearViewEnd() => LookBack(false);

    protected override void _OnMenu(EventData? data)
    {
        // Consume the press that pauses the race. Otherwise, the pause menu would resume the race with the same press.
        if (RaceHud is not { } display || !display.IsEnabled())
            return;
        data?.Use();
        display.PauseGame();
    }

    /// <summary>Pauses with Escape or a phone's back key. A gamepad has its own button for pausing.</summary>
    protected override void _OnEscape(EventData? data)
    {
        InputDevice device = InputManager.MainDevice;
        if (device is KeyboardInputDevice || !device.HasControl(ControlBindings.GetControl(InputActionType.Pause)))
            _OnMenu(data);
    }

    protected override void _OnRewind(EventData? data)
    {
        base._OnRewind(data);
        if (Race is { IsRaceStarted: true, IsFinished: false })
            RaceHud?.StartRewind();
    }

    private static void LookBack(bool isWanted)
    {
        if (Race is { MainRacer.View: { } view, IsLocalMultiplayer: false })
            view.LookBack(isWanted);
    }

    /// <summary>Gives the focus to the pause menu, unless another context has taken the focus.</summary>
    private void OnGamePaused(bool paused)
    {
        if (paused && (IsPushed || IsFocused))
            MenuContextManager.SwitchContextBranch(ignoreModal: true);
    }
}
