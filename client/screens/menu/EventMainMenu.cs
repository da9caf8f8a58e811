using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A panel with a stack of subpanels. The back button closes them one by one, except the first.</summary>
public abstract class EventMainMenu : MainMenuPanel
{
    /// <summary>Indexed by the enum of the derived class, for example GPEventSubPanels.</summary>
    [Authored]
    internal IEventUISubPanel[] _subPanels = [];

    /// <summary>The top one is open.</summary>
    private readonly Stack<IEventUISubPanel> _stackPanels = [];

    public IEventUISubPanel[] SubPanels => _subPanels;

    public abstract void OpenInitialScreen();

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        Clear();
        OpenInitialScreen();
    }

    public void OpenSubPanel(int panelIndex, KivoEventAgent? curGPEventAgent) => OpenSubPanel(_subPanels[panelIndex], curGPEventAgent);

    /// <summary>Opens a subpanel above the current one. If the subpanel is already on the stack, closes those above it instead.</summary>
    public void OpenSubPanel(IEventUISubPanel? subPanel, KivoEventAgent? curGPEventAgent)
    {
        while (subPanel != null && _stackPanels.Contains(subPanel) && !ReferenceEquals(_stackPanels.Peek(), subPanel))
            PopSubPanel();
        if (_stackPanels.TryPeek(out IEventUISubPanel? top))
            top.Close();
        if (subPanel == null)
            return;
        if (!ReferenceEquals(subPanel, top))
        {
            if (top is not null)
                BackButton.TryGetInstance?.RegisterUser(subPanel);
            _stackPanels.Push(subPanel);
        }
        Open(subPanel, curGPEventAgent);
    }

    /// <summary>Closes the top subpanel and reopens the one below it.</summary>
    public void CloseTopSubPanel()
    {
        PopSubPanel();
        if (_stackPanels.TryPeek(out IEventUISubPanel? top))
            Open(top, (top as IGPEventUISubPanel)?.CurEventAgent);
    }

    private protected IEventUISubPanel? TopSubPanel => _stackPanels.TryPeek(out IEventUISubPanel? top) ? top : null;

    /// <summary>Returns the open subpanel. There must be one.</summary>
    public IEventUISubPanel PeekSubPanel() => _stackPanels.Peek();

    public void Clear()
    {
        while (PopSubPanel()) { }
        foreach (IEventUISubPanel panel in _subPanels)
            if (panel != null)
                panel.SceneObject.SetActive(false);
    }

    public override SceneObject? GetFirstSelectable() =>
        _stackPanels.TryPeek(out IEventUISubPanel? top) ? top.FirstSelectable : base.GetFirstSelectable();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Clear();
        foreach (IEventUISubPanel panel in _subPanels)
            if (panel != null)
                panel.OnParentDestroyed();
    }

    /// <summary>Returns whether the subpanel is open or below the open one.</summary>
    private protected bool Contains(IEventUISubPanel panel) => _stackPanels.Contains(panel);

    private void Open(IEventUISubPanel panel, KivoEventAgent? agent)
    {
        if (panel is IGPEventUISubPanel shown)
            shown.Open(this, agent);
        else
            panel.Open(this);
        ParentMenu?.KeepSelection();
    }

    private bool PopSubPanel()
    {
        if (!_stackPanels.TryPop(out IEventUISubPanel? panel))
            return false;
        if (panel != null)
            panel.Close();
        if (_stackPanels.Count > 0)
            BackButton.TryGetInstance?.UnregisterUser(panel!);
        return true;
    }
}
