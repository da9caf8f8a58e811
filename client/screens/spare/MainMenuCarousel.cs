namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>An older main menu that shows the pages as a row of images. Replaced by the menu bar.</summary>
public sealed class MainMenuCarousel : Component
{
    // Duration and tolerance of the movement that centres the focused entry.
    private const float SnapSeconds = 0.12f;
    private const float SnapTolerance = 0.0005f;

    [Authored]
    internal UIMainMenu? _mainMenu;

    /// <summary>
    /// The row. Its content needs a margin of half the viewport's width on both sides. Otherwise, the outer entries can't be centred.
    /// </summary>
    [Authored]
    internal ScrollView _rect = null!;

    [Authored]
    internal Transform _grid = null!;

    [Authored]
    internal Label? _menuTitleTxt;

    [Authored]
    internal MainMenuCarouselButton _defaultFocusButton = null!;

    private readonly List<MainMenuCarouselButton> _buttons = [];
    private MainMenuCarouselButton? _focusedButton;
    private float _snapVelocity;
    private bool _pressed;
    private bool _snaps;
    private Listeners<Action<MainMenuCarouselButton, int>> _changeFocusEvent;

    /// <summary>Raised with the new entry and the direction of the change: -1 for left, 1 for right, 0 for none.</summary>
    public event Action<MainMenuCarouselButton, int> ChangeFocusEvent
    {
        add => _changeFocusEvent.Add(value);
        remove => _changeFocusEvent.Remove(value);
    }

    public MainMenuCarouselButton? FocusedButton => _focusedButton.Alive;

    public void Focus(MainMenuCarouselButton button) => Focus(_buttons.IndexOf(button));

    public void Focus(int index)
    {
        if (index < 0 || index >= _buttons.Count)
            return;
        int before = _buttons.IndexOf(_focusedButton!);
        if (before >= 0 && before != index)
        {
            _buttons[before].UnFocus();
            _buttons[before].HidePreview();
        }
        _focusedButton = _buttons[index];
        _focusedButton.Focus();
        if (_menuTitleTxt != null)
            _menuTitleTxt.Text = _focusedButton.IsInteractable ? _focusedButton.Info : $"{_focusedButton.Info} (Soon)";
        _snaps = true;
        _changeFocusEvent.Alive?.Invoke(_focusedButton, before < 0 ? 0 : Math.Sign(index - before));
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    // Bound to the entries. Those without a page do nothing.

    public void OnCustomizationButtonPressed() => Open(MainMenuPage.Custo);

    public void OnRnDButtonPressed() => Open(MainMenuPage.RnD);

    public void OnEventButtonPressed() => Open(MainMenuPage.Event);

    public void OnSingleButtonPressed() => Open(MainMenuPage.Single);

    public void OnShopButtonPressed() => Open(MainMenuPage.Shop);

    public void OnDuelButtonPressed() => _mainMenu?.StartDuel();

    protected override void OnFirstFrame()
    {
        foreach (Transform child in _grid)
        {
            if (child.SceneObject.GetComponent<MainMenuCarouselButton>() is not { } entry)
                continue;
            entry.CarouselIndex = _buttons.Count;
            entry.Button.Clicked.AddListener(() => OnCarouselButtonClick(entry));
            _buttons.Add(entry);
        }
        _rect.ValueChanged.AddListener(OnValueChange);
        Focus(_defaultFocusButton);
        _rect.HorizontalNormalizedPosition = GetScrollPosition(_defaultFocusButton);
    }

    protected override void OnFrame()
    {
        bool isPressed = Touches.Count > 0 || Mouse.IsHeld(Mouse.Left);
        if (isPressed != _pressed)
        {
            _pressed = isPressed;
            _snaps = !isPressed;
            _snapVelocity = 0f;
            _rect.StopMovement();
        }
        if (!_snaps || FocusedButton is not { } focused)
            return;
        float target = GetScrollPosition(focused);
        float place = Maths.SmoothDamp(
            _rect.HorizontalNormalizedPosition,
            target,
            ref _snapVelocity,
            SnapSeconds,
            float.PositiveInfinity,
            Clock.FrameTime
        );
        _snaps = MathF.Abs(place - target) > SnapTolerance;
        _rect.HorizontalNormalizedPosition = _snaps ? place : target;
    }

    protected override void OnDestroy()
    {
        if (_rect != null)
            _rect.ValueChanged.RemoveListener(OnValueChange);
        _buttons.Clear();
        _focusedButton = null;
        _changeFocusEvent = default;
    }

    private float GetScrollPosition(MainMenuCarouselButton entry) => (entry.CarouselIndex + 0.5f) / _buttons.Count;

    /// <summary>Focuses the entry in the middle while the player drags the row, unless the entry is disabled.</summary>
    private void OnValueChange(Vector2 position)
    {
        if (!_pressed)
            return;
        int index = Math.Clamp((int)(position.X * _buttons.Count), 0, _buttons.Count - 1);
        if (_buttons[index] == _focusedButton || !_buttons[index].IsInteractable)
            return;
        Focus(index);
        _snaps = false;
    }

    private void OnCarouselButtonClick(MainMenuCarouselButton entry)
    {
        if (entry.Focussed)
            entry.OpenAction.Invoke();
        else
            Focus(entry);
    }

    private void Open(MainMenuPage page)
    {
        if (_mainMenu != null && MainMenuNavigator.TryGetInstance?.HasPage(page) == true)
            _mainMenu.OpenPage(page);
    }
}

/// <summary>Was used to add debug buttons to the carousel. Removes itself.</summary>
public sealed class MainMenuCarouselDebugButtonAdder : Component
{
    [Authored]
    internal UIMainMenu? _menu;

    protected override void OnWake() => Destroy(this);
}
