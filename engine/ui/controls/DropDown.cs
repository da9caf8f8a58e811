namespace Engine;

/// <summary>An option of a drop-down list.</summary>
[Storable]
public sealed class DropDownOption
{
    [Authored]
    internal string _text = "";

    [Authored]
    internal Sprite? _picture;

    public DropDownOption() { }

    public DropDownOption(string text, Sprite? picture = null) => (_text, _picture) = (text, picture);

    public string Text
    {
        get => _text;
        set => _text = value;
    }

    public Sprite? Picture
    {
        get => _picture;
        set => _picture = value;
    }
}

/// <summary>An item of the open list.</summary>
public sealed class DropDownItem : UiBehaviour, ICancelHandler
{
    [Authored]
    internal TextGraphic? _label;

    [Authored]
    internal Image? _picture;

    [Authored]
    internal Toggle? _toggle;

    public TextGraphic? Label
    {
        get => _label;
        set => _label = value;
    }

    public Image? Picture
    {
        get => _picture;
        set => _picture = value;
    }

    public Toggle? Toggle
    {
        get => _toggle;
        set => _toggle = value;
    }

    public void OnCancel(EventData data) => GetComponentInParent<DropDown>()?.OnCancel(data);
}

/// <summary>
/// Shows the chosen option, and a list of all options when pressed. The list is a clone of the template. The template contains one <see
/// cref="DropDownItem"/>, which is cloned for each option.
/// </summary>
public class DropDown : Selectable, IPointerClickHandler, ISubmitHandler, ICancelHandler
{
    private const int ListOrder = 30000;
    private const string ListName = "List";

    [Authored]
    internal UiRect? _template;

    [Authored]
    internal TextGraphic? _label;

    [Authored]
    internal Image? _picture;

    [Authored]
    internal List<DropDownOption> _options = [];

    [Authored]
    internal int _value;

    [Authored]
    internal EngineEvent<int> _valueChanged = new();

    private readonly List<DropDownItem> _items = [];
    private UiRect? _list;
    private SceneObject? _backdrop;

    public UiRect? Template
    {
        get => _template;
        set
        {
            _template = value;
            if (_template != null)
                _template.SceneObject.SetActive(false);
        }
    }

    /// <summary>Displays the text of the chosen option.</summary>
    public TextGraphic? Label
    {
        get => _label;
        set => _label = value;
    }

    /// <summary>The options of the list. Call <see cref="RefreshShownValue"/> after changing them.</summary>
    public List<DropDownOption> Options
    {
        get => _options;
        set
        {
            _options = value;
            RefreshShownValue();
        }
    }

    /// <summary>Index of the chosen option.</summary>
    public int Value
    {
        get => _value;
        set => Set(value, tells: true);
    }

    public EngineEvent<int> ValueChanged
    {
        get => _valueChanged;
        set => _valueChanged = value;
    }

    public bool IsOpen => _list != null;

    public void SetWithoutNotify(int value) => Set(value, tells: false);

    public void RefreshShownValue()
    {
        DropDownOption? option = (uint)_value < (uint)_options.Count ? _options[_value] : null;
        if (_label != null)
            _label.Text = option?.Text ?? "";
        if (_picture == null)
            return;
        _picture.Sprite = option?.Picture;
        _picture.Enabled = _picture.Sprite != null;
    }

    /// <summary>Sets the picture of an option. An open list is updated too.</summary>
    public void SetPicture(int option, Sprite? picture)
    {
        _options[option].Picture = picture;
        if (option < _items.Count && _items[option].Picture is { } shown)
        {
            shown.Sprite = picture;
            shown.Enabled = picture != null;
        }
        if (option == _value)
            RefreshShownValue();
    }

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (data.Button == PointerButton.Left)
            Show();
    }

    public virtual void OnSubmit(EventData data) => Show();

    /// <summary>Closes the list. If it isn't open, the event goes to the objects above.</summary>
    public virtual void OnCancel(EventData data)
    {
        if (IsOpen)
        {
            Hide();
            data.Use();
        }
        else if (Transform.Parent is { } parent)
            UiEvents.ExecuteUpwards(parent.SceneObject, data, UiEvents.Cancel);
    }

    public void Show()
    {
        if (IsOpen || !IsActiveAndEnabled || !IsInteractable())
            return;
        if (_template == null || _template.GetComponentInChildren<DropDownItem>(includeInactive: true) == null)
        {
            Log.Error("DropDown: the list's template is missing or contains no item", this);
            return;
        }
        MakeBackdrop();
        _list = Clone(_template, Transform);
        _list.Name = ListName;
        _list.SetAsLastSibling();
        _list.SceneObject.SetActive(true);
        BringToFront(_list.SceneObject, ListOrder);
        FillList(_list.GetComponentInChildren<DropDownItem>(includeInactive: true)!);
        UiLayout.RebuildNow(_list);
        // Scroll a long list to the chosen option.
        if (_items.Count > 1 && _list.GetComponentInChildren<ScrollView>() is { } window)
            window.VerticalNormalizedPosition = 1f - _value / (_items.Count - 1f);
        if (_items.Count > 0 && _items[Math.Clamp(_value, 0, _items.Count - 1)].Toggle is { } chosen)
            chosen.Select();
    }

    public void Hide()
    {
        if (!IsOpen)
            return;
        Destroy(_list!.SceneObject);
        Destroy(_backdrop);
        _list = null;
        _backdrop = null;
        _items.Clear();
        Select();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_template != null)
            _template.SceneObject.SetActive(false);
        RefreshShownValue();
    }

    protected override void OnDisable()
    {
        if (IsOpen)
        {
            Destroy(_list!.SceneObject);
            Destroy(_backdrop);
            _list = null;
            _backdrop = null;
            _items.Clear();
        }
        base.OnDisable();
    }

    private void Set(int value, bool tells)
    {
        value = Math.Clamp(value, 0, Math.Max(0, _options.Count - 1));
        if (_value == value)
            return;
        _value = value;
        RefreshShownValue();
        if (tells)
            _valueChanged.Invoke(value);
    }

    private void FillList(DropDownItem template)
    {
        Transform container = template.Transform.Parent!;
        for (int i = 0; i < _options.Count; i++)
        {
            DropDownItem item = Clone(template, container);
            item.Name = $"Item {i}: {_options[i].Text}";
            item.SceneObject.SetActive(true);
            if (item.Label is { } label)
                label.Text = _options[i].Text;
            if (item.Picture is { } picture)
            {
                picture.Sprite = _options[i].Picture;
                picture.Enabled = picture.Sprite != null;
            }
            if (item.Toggle is { } toggle)
            {
                toggle.SetWithoutNotify(i == _value);
                int index = i;
                toggle.ValueChanged.AddListener(_ => Choose(index));
            }
            _items.Add(item);
        }
        template.SceneObject.SetActive(false);
        // Keep the navigation within the list.
        for (int i = 0; i < _items.Count; i++)
            if (_items[i].Toggle is { } toggle)
            {
                toggle.Navigation = new Navigation
                {
                    Mode = NavigationMode.Explicit,
                    SelectOnUp = _items.ElementAtOrDefault(i - 1)?.Toggle,
                    SelectOnDown = _items.ElementAtOrDefault(i + 1)?.Toggle,
                };
            }
    }

    private void Choose(int index)
    {
        Value = index;
        Hide();
    }

    /// <summary>Puts an invisible button behind the list. Pressing anywhere outside the list then closes it.</summary>
    private void MakeBackdrop()
    {
        if (Canvas.Of(Transform) is not { } canvas)
            return;
        _backdrop = new SceneObject("Backdrop") { Layer = SceneObject.Layer };
        var rect = _backdrop.AddComponent<UiRect>();
        rect.SetParent(canvas.Root.Transform, keepWorldPlace: false);
        rect.Stretch();
        BringToFront(_backdrop, ListOrder - 1);
        var plate = _backdrop.AddComponent<Image>();
        plate.Color = Color.Clear;
        plate.BlocksPointers = true;
        var button = _backdrop.AddComponent<Button>();
        button.Navigation = default;
        button.Clicked.AddListener(Hide);
    }

    private static void BringToFront(SceneObject target, int order)
    {
        Canvas canvas = target.GetComponent<Canvas>() ?? target.AddComponent<Canvas>();
        canvas.OverridesSorting = true;
        canvas.SortingOrder = order;
        if (target.GetComponent<GraphicRaycaster>() == null)
            target.AddComponent<GraphicRaycaster>();
    }
}
