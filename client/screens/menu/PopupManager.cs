namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Shows the popups of the main menu one at a time, by priority.</summary>
public sealed class PopupManager : Singleton<PopupManager>
{
    private readonly Dictionary<PopupType, PopupWidget> _popups = [];

    /// <summary>The open popups. The last one is visible.</summary>
    private readonly List<PopupWidget> _stackedPopups = [];

    /// <summary>Shows exactly those parts of the menu that popups have hidden.</summary>
    private Action? _showHidden;

    public PopupWidget? CurrentPopupWidget => _stackedPopups.Count > 0 ? _stackedPopups[^1] : null;

    private static UIMainMenu? Menu => Common.MainMenu.MainMenu.Current?.UIMainMenu;

    public void ShowPopup(PopupType popupType)
    {
        if (_popups.TryGetValue(popupType, out PopupWidget? popup))
            popup.Show();
        else
        {
            Logger.LogError(nameof(PopupManager), $"Unable to show popup of type {popupType} because it is not registered in popups !");
        }
    }

    /// <summary>Puts the popup on the stack. It covers the current popup, or stays hidden below it if its priority is lower.</summary>
    public void ShowPopup(PopupWidget popupWidget)
    {
        PopupWidget? current = CurrentPopupWidget;
        if (_stackedPopups.Contains(popupWidget))
        {
            if (!ReferenceEquals(popupWidget, current))
                popupWidget.Hide();
            return;
        }
        if (current is not null && popupWidget.PopupPriority < current.PopupPriority)
        {
            int place = _stackedPopups.FindIndex(other => other.PopupPriority >= popupWidget.PopupPriority);
            _stackedPopups.Insert(place, popupWidget);
            popupWidget.Hide();
        }
        else
        {
            _stackedPopups.Add(popupWidget);
            current?.Hide();
        }
        ShowOrHideCommonUI();
    }

    /// <summary>Removes the popup and shows the next one on the stack. Does nothing unless the popup is the visible one.</summary>
    public void RemovePopup(PopupWidget toRemove)
    {
        if (!ReferenceEquals(toRemove, CurrentPopupWidget))
            return;
        _stackedPopups.RemoveAt(_stackedPopups.Count - 1);
        CurrentPopupWidget?.Show();
        ShowOrHideCommonUI();
    }

    /// <summary>Returns whether the popup is visible or covered.</summary>
    public bool Contains(PopupWidget popup) => _stackedPopups.Contains(popup);

    public void ShowCommonUI()
    {
        Action? show = _showHidden;
        _showHidden = null;
        show?.Invoke();
    }

    public void HideCommonUI()
    {
        if (_showHidden is not null || Menu is not { } menu)
            return;
        _showHidden = static () => { };
        if (menu.CurrentPanel is { } panel)
            Hide(panel.SceneObject, panel.Hide, () => ShowIfCurrent(menu, panel));
        Hide(MainMenuNavigator.TryGetInstance?.SceneObject, menu.HideNavigator, menu.ShowNavigator);
        Hide(menu.Header?.SceneObject, menu.HideHeader, menu.ShowHeader);
        // Prevent the attract mode, which would distract the player.
        menu.OnCameraModalOpened();
        _showHidden += () => NotifyCameraModalClosed(menu);

        void Hide(SceneObject? target, Action hide, Action show)
        {
            if (target is null || !target.ActiveSelf)
                return;
            hide();
            _showHidden += show;
        }
    }

    protected override void Initialize()
    {
        foreach (PopupWidget popup in GetComponentsInChildren<PopupWidget>())
        {
            if (popup.Type == PopupType.Undefined || _popups.TryAdd(popup.Type, popup))
                continue;
            Logger.LogWarning(nameof(PopupManager), $"PopupManager already records a popup widget of type {popup.Type}");
        }
    }

    protected override void OnDestroy()
    {
        _stackedPopups.Clear();
        _showHidden = null;
        base.OnDestroy();
    }

    private static void NotifyCameraModalClosed(UIMainMenu menu)
    {
        if (menu != null)
            menu.OnCameraModalClosed();
    }

    private static void ShowIfCurrent(UIMainMenu menu, MainMenuPanel panel)
    {
        if (menu != null && ReferenceEquals(menu.CurrentPanel, panel))
            panel.Show();
    }

    private void ShowOrHideCommonUI()
    {
        if (CurrentPopupWidget is { ShowCommonUI: false })
            HideCommonUI();
        else
            ShowCommonUI();
    }
}
