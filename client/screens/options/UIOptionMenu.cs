using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>The options of a whole game, a subject on each tab.</summary>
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

    private const OptionCategory RaceCategories = OptionCategory.Audio | OptionCategory.Race, FirstCategory = OptionCategory.Race;

    /// <summary>In the order of their tabs.</summary>
    [Authored] internal List<OptionPanel> _panels = [];

    /// <summary>Lies behind all subjects.</summary>
    [Authored(Optional = true)] internal SceneObject? _background;

    private readonly List<OptionPanel> _activePanels = [];
    private OptionPanel? _currentPanel;
    private Listeners<Action<OptionPanel>> _onDisplayOptionPanelEvent;

    public event Action<OptionPanel> OnDisplayPanel
    {
        add => _onDisplayOptionPanelEvent.Add(value);
        remove => _onDisplayOptionPanelEvent.Remove(value);
    }

    public SceneObject? Background => _background != null ? _background : null;
    public OptionPanel? CurrentPanel => _currentPanel != null ? _currentPanel : null;

    /// <summary>The first flag is selected as soon as there is one.</summary>
    public bool FocusFirstFlagItemNextFrame { get; set; }

    /// <summary>Flags have no tab: another subject leads to them.</summary>
    public void DisplayOptionMenu(DisplayMode displayMode)
    {
        _activePanels.Clear();
        foreach (OptionPanel panel in _panels)
        {
            bool isAllowed = panel.Category != OptionCategory.Flags
                && (displayMode == DisplayMode.Complete || (panel.Category & RaceCategories) != 0);
            if (panel.Tab != null) panel.Tab!.SceneObject.SetActive(isAllowed);
            if (isAllowed) _activePanels.Add(panel);
            if (!ReferenceEquals(panel, _currentPanel)) panel.SceneObject.SetActive(false);
        }
        if (_panels.Find(static panel => panel.Category == FirstCategory) is { } first) DisplayOptionPanel(first);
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
        panel.ParentMenu = this;
        panel.InitializePanel();
        if (InputManager.HasMainDevice()) panel.Tab?.Select();
        _onDisplayOptionPanelEvent.Alive?.Invoke(panel);
        RefreshSelection();
    }

    // Bound to the tabs and to the way back.
    public void OnTabPressed(int panel) => DisplayOptionPanel(_panels[panel]);
    public void ShowFlags() => DisplayOptionPanel(_panels.Find(static panel => panel.Category == OptionCategory.Flags)!);
    public void OnBackPressed() => OnCancel(null);

    public void GoToNextTab() => Go(1);
    public void GoToPreviousTab() => Go(-1);

    public override SceneObject? GetFirstSelectable() =>
        CurrentPanel?.GetFirstSelectable() ?? CurrentPanel?.Tab?.SceneObject ?? base.GetFirstSelectable();

    protected override void OnFrame()
    {
        if (!FocusFirstFlagItemNextFrame) return;
        if (CurrentPanel is FlagsPanel { GridLayout: var grid })
        {
            if (grid.GetActiveChildById(0) is not { } first) return;
            EventSystem.Current?.Select(first.SceneObject);
        }
        FocusFirstFlagItemNextFrame = false;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (CurrentPanel is { } panel) panel.TerminatePanel();
        _currentPanel = null;
        _activePanels.Clear();
    }

    private void Go(int step)
    {
        int at = CurrentPanel is { } current ? _activePanels.IndexOf(current) : -1, count = _activePanels.Count;
        for (int i = 1; i < count; i++)
        {
            OptionPanel next = _activePanels[(Math.Max(at, 0) + i * step + i * count) % count];
            if (!UINavigationUtils.CanBeSelected(next.Tab)) continue;
            DisplayOptionPanel(next);
            return;
        }
    }
}
