using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The options menu. It shows one category at a time.</summary>
public sealed class UIOptionMenu : IMenu
{
    public enum DisplayMode
    {
        Complete = 0,
        DuringRace = 1,
    }

    [Flags]
    public enum OptionCategory
    {
        Audio = 1,
        Race = 2,
        Flags = 4,
        Help = 8,
        Social = 16,
    }

    private static readonly Dictionary<DisplayMode, OptionCategory> OptionModes = new()
    {
        [DisplayMode.Complete] =
            OptionCategory.Audio | OptionCategory.Race | OptionCategory.Flags | OptionCategory.Help | OptionCategory.Social,
        [DisplayMode.DuringRace] = OptionCategory.Audio | OptionCategory.Race,
    };

    /// <summary>The category that is opened first.</summary>
    private static readonly Dictionary<DisplayMode, OptionCategory> DefaultCategory = new()
    {
        [DisplayMode.Complete] = OptionCategory.Race,
        [DisplayMode.DuringRace] = OptionCategory.Race,
    };

    [Authored]
    internal List<OptionPanel> _panels = [];

    /// <summary>The order of the tabs.</summary>
    [Authored]
    internal List<OptionCategory> _panelNavigationOrder = [];

    /// <summary>Background of all categories.</summary>
    [Authored]
    internal Image? _background;

    // Sprites of the tabs. TabStrip.SetSprites describes when each sprite is used.
    [Authored]
    internal Sprite? _selectedNormal;

    [Authored]
    internal Sprite? _selectedPressed;

    [Authored]
    internal Sprite? _bothSideNormal;

    [Authored]
    internal Sprite? _bothSidePressed;

    [Authored]
    internal Sprite? _uncutNormal;

    [Authored]
    internal Sprite? _uncutPressed;

    [Authored]
    internal Sprite? _leftNormal;

    [Authored]
    internal Sprite? _leftPressed;

    [Authored]
    internal Sprite? _rightNormal;

    [Authored]
    internal Sprite? _rightPressed;

    private readonly List<OptionPanel> _activePanels = [];
    private OptionPanel? _currentPanel;
    private Listeners<Action<OptionPanel>> _onDisplayOptionPanelEvent;

    public event Action<OptionPanel> OnDisplayPanel
    {
        add => _onDisplayOptionPanelEvent.Add(value);
        remove => _onDisplayOptionPanelEvent.Remove(value);
    }

    public List<OptionPanel> Panels => _panels;
    public List<OptionCategory> PanelNavigationOrder
    {
        get => _panelNavigationOrder;
        set => _panelNavigationOrder = value;
    }

    public Image? Background => _background.Alive;
    public OptionPanel? CurrentPanel => _currentPanel.Alive;

    /// <summary>Whether to select the first flag as soon as there is one.</summary>
    public bool FocusFirstFlagItemNextFrame { get; set; }

    /// <summary>Shows the menu with the tabs of the allowed categories. Flags have no tab, because a separate button opens them.</summary>
    public void DisplayOptionMenu(DisplayMode displayMode)
    {
        List<OptionPanel> allowed = [];
        foreach (OptionPanel panel in _panels)
        {
            bool isAllowed =
                panel.Category != OptionCategory.Flags && (panel.Category & OptionModes[displayMode]) != 0 && panel.IsAvailable;
            if (panel.Tab != null)
                panel.Tab.SceneObject.SetActive(isAllowed);
            if (isAllowed)
                allowed.Add(panel);
            if (!ReferenceEquals(panel, _currentPanel))
                panel.SceneObject.SetActive(false);
        }
        _activePanels.Clear();
        foreach (OptionCategory category in _panelNavigationOrder)
            if (allowed.Find(panel => panel.Category == category) is { } next)
                _activePanels.Add(next);
        if (_panels.Find(panel => panel.Category == DefaultCategory[displayMode]) is { } first)
            DisplayOptionPanel(first);
        Show();
        RefreshSelection();
    }

    public void DisplayOptionPanel(OptionPanel panel)
    {
        if (CurrentPanel is { } old)
        {
            _currentPanel = null;
            old.SceneObject.SetActive(false);
            old.TerminatePanel();
        }
        _currentPanel = panel;
        panel.SceneObject.SetActive(true);
        DrawTabs();
        panel.ParentMenu = this;
        panel.InitializePanel();
        if (InputManager.HasMainDevice() && panel.Tab is { } tab)
            SetCurrentSelectable(tab.SceneObject);
        _onDisplayOptionPanelEvent.Alive?.Invoke(panel);
        RefreshSelection();
    }

    // Bound to the buttons.
    public void OnTabPressed(int panel) => DisplayOptionPanel(_panels[panel]);

    public void ShowFlags() => Show(OptionCategory.Flags);

    public void ShowClub() => Show(OptionCategory.Social);

    public void OnBackPressed() => OnCancel(null);

    public void GoToNextTab() => SwitchPanel(1);

    public void GoToPreviousTab() => SwitchPanel(-1);

    /// <summary>Closes the menu and frees the memory of its pictures.</summary>
    public override void Hide()
    {
        base.Hide();
        GarbageManager.GCCollect();
    }

    public override SceneObject? GetFirstSelectable() =>
        CurrentPanel?.GetFirstSelectable() ?? CurrentPanel?.Tab?.SceneObject ?? base.GetFirstSelectable();

    protected override void OnFrame()
    {
        if (!FocusFirstFlagItemNextFrame)
            return;
        if (CurrentPanel is FlagsPanel { GridLayout: var grid })
        {
            if (grid.GetActiveChildById(0) is not { } first)
                return;
            SetCurrentSelectable(first.SceneObject);
        }
        FocusFirstFlagItemNextFrame = false;
    }

    protected override void _OnGamepadConnected(InputDevice device)
    {
        base._OnGamepadConnected(device);
        SetScrollBars(areUsable: false);
        // Move the selection off a volume slider, because left and right on the gamepad would change the volume.
        if (
            !IsInteractable
            || EventSystem.Current?.Selected is not { } selected
            || selected == null
            || selected.GetComponent<Slider>() is not { } slider
        )
            return;
        if (_panels.OfType<AudioPanel>().Any(audio => IsVolumeSlider(audio, slider)))
            SetCurrentSelectable(slider.FindSelectableOnLeft()?.SceneObject ?? GetFirstSelectable());
    }

    protected override void _OnGamepadDisconnected(InputDevice device)
    {
        base._OnGamepadDisconnected(device);
        SetScrollBars(areUsable: true);
    }

    /// <summary>Closes the current category, which applies the player's choices.</summary>
    protected override void OnDisable()
    {
        if (CurrentPanel is { } panel)
            panel.TerminatePanel();
        _currentPanel = null;
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _activePanels.Clear();
    }

    private static bool IsVolumeSlider(AudioPanel audio, Slider slider) =>
        slider == audio.MusicSlider || slider == audio.SoundSlider || slider == audio.UISoundSlider;

    /// <summary>Disables the scroll bars for keys and gamepads, which scroll by changing the selection.</summary>
    private void SetScrollBars(bool areUsable)
    {
        foreach (OptionPanel panel in _panels)
        {
            if (panel is not FlagsPanel { GridLayout.ScrollRect.HorizontalBar: { } bar })
                continue;
            bool wasSelected = ReferenceEquals(EventSystem.Current?.Selected, bar.SceneObject);
            bar.Interactable = areUsable;
            if (wasSelected && !areUsable && IsInteractable && CurrentPanel?.Tab is { } tab)
                SetCurrentSelectable(tab.SceneObject);
        }
    }

    private void Show(OptionCategory category) => DisplayOptionPanel(_panels.Find(panel => panel.Category == category)!);

    private void DrawTabs()
    {
        if (_selectedNormal == null)
            return;
        TabStrip.SetSprites(
            _activePanels.Select(static panel => panel.Tab),
            _activePanels.IndexOf(_currentPanel!),
            new(_selectedNormal, _selectedPressed),
            new(_bothSideNormal, _bothSidePressed),
            new(_uncutNormal, _uncutPressed),
            new(_leftNormal, _leftPressed),
            new(_rightNormal, _rightPressed)
        );
    }

    /// <summary>Opens the next or previous category whose tab can be selected.</summary>
    private void SwitchPanel(int step)
    {
        int count = _panelNavigationOrder.Count;
        int at = CurrentPanel is { } current ? _panelNavigationOrder.IndexOf(current.Category) : -1;
        if (at < 0 && step < 0)
            at = 0;
        for (int i = 1; i <= count; i++)
        {
            OptionCategory category = _panelNavigationOrder[(at + i * step + i * count) % count];
            if (
                _panels.FindLast(panel => panel.Category == category) is not { } next
                || ReferenceEquals(next, CurrentPanel)
                || !UINavigationUtils.CanBeSelected(next.Tab)
            )
                continue;
            DisplayOptionPanel(next);
            return;
        }
    }
}
