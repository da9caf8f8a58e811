namespace Engine;

/// <summary>A switch, alone or as part of a group.</summary>
public class Toggle : Selectable, IPointerClickHandler, ISubmitHandler
{
    private const float FadeSeconds = 0.1f;

    [Authored]
    internal bool _isOn;

    [Authored]
    internal Graphic? _mark;

    [Authored]
    internal ToggleGroup? _group;

    [Authored]
    internal EngineEvent<bool> _valueChanged = new();

    /// <summary>The graphic that is visible while the toggle is on.</summary>
    public Graphic? Mark
    {
        get => _mark;
        set
        {
            _mark = value;
            ShowMark(instant: true);
        }
    }

    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            if (ReferenceEquals(_group, value))
                return;
            if (_group != null)
                _group.Remove(this);
            _group = value;
            if (_group != null && IsActiveAndEnabled)
                _group.Add(this);
        }
    }

    public EngineEvent<bool> ValueChanged
    {
        get => _valueChanged;
        set => _valueChanged = value;
    }

    public bool IsOn
    {
        get => _isOn;
        set => Set(value, tells: true);
    }

    public void SetWithoutNotify(bool isOn) => Set(isOn, tells: false);

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            Flip();
    }

    public virtual void OnSubmit(EventData data) => Flip();

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_group != null)
            _group.Add(this);
        ShowMark(instant: true);
    }

    protected override void OnDisable()
    {
        if (_group != null)
            _group.Remove(this);
        base.OnDisable();
    }

    private void Flip()
    {
        if (IsActiveAndEnabled && IsInteractable())
            IsOn = !_isOn;
    }

    private void Set(bool value, bool tells)
    {
        if (_isOn == value)
            return;
        bool isGrouped = _group != null && IsActiveAndEnabled;
        // Keep one toggle of a group on, unless the group allows all toggles to be off.
        if (!value && isGrouped && !_group!.AllowsNone && !_group.IsAnyOtherOn(this))
            return;
        _isOn = value;
        if (value && isGrouped)
            _group!.SwitchOthersOff(this, tells);
        ShowMark(instant: false);
        if (tells)
            _valueChanged.Invoke(_isOn);
    }

    private void ShowMark(bool instant)
    {
        if (_mark != null)
            _mark.FadeTint(new Color(1f, 1f, 1f, _isOn ? 1f : 0f), instant ? 0f : FadeSeconds);
    }
}
