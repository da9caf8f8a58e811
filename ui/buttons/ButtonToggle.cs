namespace Zorvik.UI;

/// <summary>A toggle that switches when it is released, with separate looks for on, off and pressed.</summary>
public class ButtonToggle : Toggle
{
    [Authored]
    internal UiRect? _rectToMove;

    [Authored]
    internal UiRect? _rectOn;

    [Authored]
    internal UiRect? _rectOff;

    [Authored]
    internal UiRect? _rectPressed;

    /// <summary>Upward movement while pressed.</summary>
    [Authored]
    internal float _moveOffset;

    [Authored]
    internal Sprite? _spriteNormal;

    [Authored]
    internal Sprite? _spritePressed;

    [Authored]
    internal Sprite? _spriteOn;

    private Vector2 _localPositionUnmoved;
    private Vector2 _localPositionMoved;
    private bool _isAnimStateOn = true;
    private bool _isInit;
    private bool _startValue;
    private bool _startIsOverride;
    private bool _valueOnWake;

    public UiRect? RectToMove
    {
        get => _rectToMove;
        set => _rectToMove = value;
    }

    public UiRect? RectOn
    {
        get => _rectOn;
        set => _rectOn = value;
    }

    public UiRect? RectOff
    {
        get => _rectOff;
        set => _rectOff = value;
    }

    public UiRect? RectPressed
    {
        get => _rectPressed;
        set => _rectPressed = value;
    }

    public float MoveOffset
    {
        get => _moveOffset;
        set => _moveOffset = value;
    }

    public Sprite? SpriteNormal
    {
        get => _spriteNormal;
        set => _spriteNormal = value;
    }

    public Sprite? SpritePressed
    {
        get => _spritePressed;
        set => _spritePressed = value;
    }

    public Sprite? SpriteOn
    {
        get => _spriteOn;
        set => _spriteOn = value;
    }

    public bool StartValue
    {
        get => _startValue;
        set => _startValue = value;
    }

    private bool CanFlip => IsActiveAndEnabled && IsInteractable();

    /// <summary>Sets the initial state. If the toggle is already initialised, the state changes immediately.</summary>
    public void SetStartValue(bool enable)
    {
        _startValue = enable;
        if (!_isInit)
            _startIsOverride = true;
        else
            SetAndShow(enable, isPressed: false);
    }

    /// <summary>Sets the state. When switched on, the toggle looks pressed.</summary>
    public void Force(bool enable)
    {
        if (IsOn != enable)
            SetAndShow(enable, isPressed: enable);
    }

    public void ForceOn() => Force(true);

    public void ForceOff() => Force(false);

    /// <summary>Sets the state.</summary>
    /// <param name="sendCallBack">Ignored; listeners are notified of every change.</param>
    public void ChangeState(bool newValue, bool sendCallBack) => IsOn = newValue;

    public override void OnPointerDown(PointerEventData data)
    {
        if (data.Button == PointerButton.Left && CanFlip)
            UpdateAppearance(isPressed: true);
        base.OnPointerDown(data);
    }

    public override void OnPointerUp(PointerEventData data)
    {
        base.OnPointerUp(data);
        if (data.Button == PointerButton.Left)
            Flip();
    }

    /// <summary>Does nothing, because the state has already changed on release.</summary>
    public override void OnPointerClick(PointerEventData data) { }

    public override void OnSubmit(EventData data) => Flip();

    protected override void OnWake()
    {
        base.OnWake();
        _valueOnWake = IsOn;
        if (!_startIsOverride)
            _startValue = IsOn;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateAppearance(isPressed: false);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        // A menu may have changed the state in the meantime.
        SetAndShow(IsOn == _valueOnWake ? _startValue : IsOn, isPressed: false);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_isAnimStateOn != IsOn)
            UpdateAppearance(isPressed: false);
    }

    /// <summary>Does nothing, because the separate looks show the state.</summary>
    protected override void DoStateTransition(SelectionState state, bool instant) { }

    private void Flip()
    {
        if (CanFlip)
            IsOn = !IsOn;
        UpdateAppearance(isPressed: false);
    }

    private void SetAndShow(bool value, bool isPressed)
    {
        IsOn = value;
        UpdateAppearance(isPressed);
    }

    private void UpdateAppearance(bool isPressed)
    {
        if (_rectToMove != null)
        {
            if (!_isInit)
            {
                _localPositionUnmoved = _rectToMove.AnchoredPosition;
                _localPositionMoved = _localPositionUnmoved + new Vector2(0f, _moveOffset);
            }
            _rectToMove.AnchoredPosition = isPressed ? _localPositionMoved : _localPositionUnmoved;
        }
        _isInit = true;
        Sprite? sprite =
            isPressed ? _spritePressed
            : IsOn ? _spriteOn
            : _spriteNormal;
        if (sprite is not null && Image is { } image)
            image.OverrideSprite = sprite;
        if (_rectOn != null && _rectOff != null)
        {
            _rectOn.SceneObject.SetActive(!isPressed && IsOn);
            _rectOff.SceneObject.SetActive(!isPressed && !IsOn);
        }
        if (_rectPressed != null)
            _rectPressed.SceneObject.SetActive(isPressed);
        _isAnimStateOn = IsOn;
    }
}
