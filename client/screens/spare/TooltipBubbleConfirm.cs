namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Asks for confirmation next to a button. Another press on the button confirms, a press elsewhere cancels.</summary>
public sealed class TooltipBubbleConfirm : TooltipBubble
{
    [Authored]
    internal Image? _backGroundButton;

    [Authored]
    internal Color _waitForConfirmColor = Color.White;

    private bool _waitForConfirm;
    private bool _waitForNextTouchInput;
    private Action? _confirmEvent;
    private EngineEvent? _previousButtonClicEvent;
    private Color _previousButtonColor = Color.White;

    /// <param name="waitForNextTouchInput">Whether to ignore the end of the current touch.</param>
    public void WaitForConfirm(Action? confirmEvent, bool waitForNextTouchInput)
    {
        if (_waitForConfirm)
            ConcealInset();
        _waitForConfirm = true;
        _confirmEvent = confirmEvent;
        _waitForNextTouchInput = waitForNextTouchInput;
        DeployInset();
    }

    public void onConfirmClick()
    {
        if (!_waitForConfirm)
            return;
        _confirmEvent?.Invoke();
        ConcealInset();
    }

    public override void DeployInset()
    {
        base.DeployInset();
        if (_button != null)
        {
            _previousButtonClicEvent = _button.Clicked;
            _button.Clicked = new EngineEvent();
            _button.Clicked.AddListener(onConfirmClick);
        }
        if (_backGroundButton == null)
            return;
        _previousButtonColor = _backGroundButton.Color;
        _backGroundButton.Color = _waitForConfirmColor;
    }

    public override void ConcealInset()
    {
        base.ConcealInset();
        if (!_waitForConfirm)
            return;
        _waitForConfirm = false;
        if (_button != null && _previousButtonClicEvent is { } usual)
            _button.Clicked = usual;
        if (_backGroundButton != null)
            _backGroundButton.Color = _previousButtonColor;
    }

    protected override void OnFirstFrame() => ListenForTexts();

    protected override void OnFrame()
    {
        if (!_waitForConfirm || Touches.Count == 0 || Touches.Get(0) is not { Phase: TouchPhase.Ended } touch)
            return;
        if (_waitForNextTouchInput)
            _waitForNextTouchInput = false;
        else if (_button == null || !UiPoint.IsInside(_button.UiRect, touch.Position, camera: null))
            ConcealInset();
    }

    protected override void OnDestroy()
    {
        _backGroundButton = null;
        _confirmEvent = null;
        _previousButtonClicEvent = null;
        base.OnDestroy();
    }
}
