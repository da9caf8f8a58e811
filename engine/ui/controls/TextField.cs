namespace Engine;

public enum TextFieldKind
{
    Standard = 0,
    Password = 1,
    WholeNumber = 2,
}

/// <summary>
/// A single line of editable text. Editing starts with a click, a submit or the first typed character. It ends with Return, Escape or the selection
/// of another object.
/// </summary>
public partial class TextField
    : Selectable,
        IPointerClickHandler,
        ISubmitHandler,
        IUpdateSelectedHandler,
        IPotentialDragHandler,
        IDragHandler
{
    private const char Hidden = '•';

    [Authored]
    internal TextGraphic? _display;

    [Authored]
    internal Graphic? _placeholder;

    [Authored]
    internal string _text = "";

    [Authored]
    internal TextFieldKind _kind;

    [Authored]
    internal int _maxCharacters;

    [Authored]
    internal Color _selectionColor = new(0.25f, 0.55f, 1f, 0.45f);

    [Authored]
    internal EngineEvent<string> _changed = new();

    [Authored]
    internal EngineEvent<string> _ended = new();

    [Authored]
    internal EngineEvent<string> _submitted = new();

    private string _textBeforeEdit = "";
    private int _caret;
    private int _anchor;

    /// <summary>Displays the text.</summary>
    public TextGraphic? Display
    {
        get => _display;
        set
        {
            _display = value;
            Show();
        }
    }

    /// <summary>The graphic that is visible while the text is empty.</summary>
    public Graphic? Placeholder
    {
        get => _placeholder;
        set
        {
            _placeholder = value;
            Show();
        }
    }

    public string Text
    {
        get => _text;
        set => SetText(value ?? "", tells: true);
    }

    public TextFieldKind Kind
    {
        get => _kind;
        set
        {
            _kind = value;
            Show();
        }
    }

    /// <summary>Maximum number of characters; 0 for no limit.</summary>
    public int MaxCharacters
    {
        get => _maxCharacters;
        set => _maxCharacters = value;
    }

    /// <summary>Raised whenever the text changes.</summary>
    public EngineEvent<string> Changed
    {
        get => _changed;
        set => _changed = value;
    }

    /// <summary>Raised when editing ends for any reason.</summary>
    public EngineEvent<string> Ended
    {
        get => _ended;
        set => _ended = value;
    }

    /// <summary>Raised before <see cref="Ended"/> when editing ends with Return.</summary>
    public EngineEvent<string> Submitted
    {
        get => _submitted;
        set => _submitted = value;
    }

    /// <summary>The field that is being edited.</summary>
    public static TextField? Current { get; private set; }

    public bool IsEditing { get; private set; }

    /// <summary>Set while an on-screen keyboard edits the text. Selecting another object doesn't end editing then.</summary>
    public bool IsEditedExternally { get; set; }

    /// <summary>Whether the last edit was cancelled.</summary>
    public bool WasCanceled { get; private set; }

    protected override bool HasSelection
    {
        set
        {
            if (value != HasSelection)
                base.HasSelection = Keyboard.ExpectsText = value;
        }
    }

    public void SetWithoutNotify(string text) => SetText(text, tells: false);

    public void BeginEdit()
    {
        if (IsEditing || !IsActiveAndEnabled || !IsInteractable())
            return;
        if (EventSystem.Current is { IsSelecting: false } system)
            system.Select(SceneObject);
        IsEditing = true;
        WasCanceled = false;
        Current = this;
        Keyboard.IsTyping = true;
        _textBeforeEdit = _text;
        _anchor = 0;
        _caret = _text.Length;
        ShowCaret();
    }

    public void EndEdit(bool keeps = true)
    {
        if (!IsEditing)
            return;
        IsEditing = false;
        IsEditedExternally = false;
        WasCanceled = !keeps;
        Current = null;
        Keyboard.IsTyping = false;
        if (!keeps)
            Text = _textBeforeEdit;
        ShowCaret();
        _ended.Invoke(_text);
    }

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            BeginEdit();
    }

    public virtual void OnSubmit(EventData data) => BeginEdit();

    public override void OnPointerDown(PointerEventData data)
    {
        base.OnPointerDown(data);
        if (IsEditing)
            _caret = _anchor = GetCharacterIndex(data);
        ShowCaret();
    }

    public virtual void OnPotentialDrag(PointerEventData data) => data.UsesDragThreshold = false;

    public virtual void OnDrag(PointerEventData data)
    {
        if (!IsEditing)
            return;
        _caret = GetCharacterIndex(data);
        ShowCaret();
    }

    public override void OnDeselect(EventData data)
    {
        if (!IsEditedExternally)
            EndEdit();
        base.OnDeselect(data);
    }

    /// <summary>Processes the typed keys. While the field is being edited, marks the event as used.</summary>
    public virtual void OnUpdateSelected(EventData data)
    {
        IReadOnlyList<KeyStroke> strokes = Keyboard.Strokes;
        for (int i = 0; i < strokes.Count && !IsEditing; i++)
            if (strokes[i].Text.Length > 0 && !char.IsWhiteSpace(strokes[i].Text[0]))
                BeginEdit();
        if (!IsEditing)
            return;
        for (int i = 0; i < strokes.Count && IsEditing; i++)
            HandleKeyStroke(strokes[i]);
        if (IsEditing)
            Blink();
        data.Use();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    protected override void OnDisable()
    {
        EndEdit();
        base.OnDisable();
    }

    /// <summary>Returns whether the text may contain a character.</summary>
    protected virtual bool Accepts(char letter) => _kind == TextFieldKind.WholeNumber ? char.IsAsciiDigit(letter) : !char.IsControl(letter);

    private void SetText(string text, bool tells)
    {
        if (_maxCharacters > 0 && text.Length > _maxCharacters)
            text = text[.._maxCharacters];
        if (_text == text)
            return;
        _text = text;
        _caret = Math.Min(_caret, text.Length);
        _anchor = Math.Min(_anchor, text.Length);
        Show();
        if (tells)
            _changed.Invoke(text);
    }

    private void Show()
    {
        if (_placeholder != null)
            _placeholder.Enabled = _text.Length == 0;
        if (_display == null)
            return;
        _display.Text = _kind == TextFieldKind.Password ? new string(Hidden, _text.Length) : _text;
        ShowCaret();
    }
}
