namespace Zorvik.UI;

/// <summary>A button with a part that moves while it is pressed. Base class of list cells.</summary>
public class ButtonClassic : Button
{
    [Authored]
    internal UiRect? _rectToMove;

    // Graphics for the released and the pressed button. Only used if both are set.
    [Authored]
    internal UiRect? _toggleRectNormal;

    [Authored]
    internal UiRect? _toggleRectPressed;

    [Authored]
    internal float _moveOffset;

    [Authored]
    internal Vector3 _moveDirection = Vector3.Up;

    private Vector3 _localPositionUnmoved;
    private Vector3 _localPositionMoved;
    private bool _isInit;
    private bool _forceRectToMovePressed;

    public UiRect? RectToMove
    {
        get => _rectToMove;
        set => _rectToMove = value;
    }

    public UiRect? ToggleRectNormal
    {
        get => _toggleRectNormal;
        set => _toggleRectNormal = value;
    }

    public UiRect? ToggleRectPressed
    {
        get => _toggleRectPressed;
        set => _toggleRectPressed = value;
    }

    public float MoveOffset
    {
        get => _moveOffset;
        set => _moveOffset = value;
    }

    public Vector3 MoveDirection
    {
        get => _moveDirection;
        set => _moveDirection = value.Normalized;
    }

    /// <summary>Shows the button as pressed regardless of the pointer, for example while its key is held.</summary>
    public void ForceRectToMovePressed(bool enable)
    {
        _forceRectToMovePressed = enable;
        ShowPressed(CurrentState == SelectionState.Pressed);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        ShowGraphics(_forceRectToMovePressed);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // The button may be disabled while it is pressed.
        ShowPressed(false);
    }

    protected override void OnDestroy()
    {
        _rectToMove = null;
        _toggleRectNormal = null;
        _toggleRectPressed = null;
        base.OnDestroy();
    }

    protected override void DoStateTransition(SelectionState state, bool instant)
    {
        base.DoStateTransition(state, instant);
        if (!instant)
            ShowPressed(state == SelectionState.Pressed);
    }

    private void ShowPressed(bool isPressed)
    {
        isPressed |= _forceRectToMovePressed;
        Move(isPressed);
        ShowGraphics(isPressed);
    }

    private void Move(bool isPressed)
    {
        if (_rectToMove == null || (!_isInit && !isPressed))
            return;
        if (!_isInit)
        {
            _localPositionUnmoved = _rectToMove.LocalPosition;
            _localPositionMoved = _localPositionUnmoved + _moveDirection * _moveOffset;
            _isInit = true;
        }
        _rectToMove.LocalPosition = isPressed ? _localPositionMoved : _localPositionUnmoved;
    }

    private void ShowGraphics(bool isPressed)
    {
        if (_toggleRectNormal == null || _toggleRectPressed == null)
            return;
        _toggleRectNormal.SceneObject.SetActive(!isPressed);
        _toggleRectPressed.SceneObject.SetActive(isPressed);
    }
}
