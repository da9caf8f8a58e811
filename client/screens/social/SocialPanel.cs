namespace Zorvik.UI;

/// <summary>
/// A page about friends, with different content while no social network is connected. <see cref="SocialGameplay.SocialPanel"/> is the options page
/// for the networks.
/// </summary>
public class SocialPanel : Component
{
    [Authored]
    internal UISocialMenu.SocialCategory _socialCategory;

    [Authored]
    internal Image? _panelTab;

    [Authored]
    internal UiRect _connectedPanel = null!;

    [Authored]
    internal UiRect _disconnectedPanel = null!;

    public UISocialMenu.SocialCategory SocialCategory
    {
        get => _socialCategory;
        set => _socialCategory = value;
    }

    public Image? PanelTab
    {
        get => _panelTab;
        set => _panelTab = value;
    }

    public UiRect ConnectedPanel
    {
        get => _connectedPanel;
        set => _connectedPanel = value;
    }

    public UiRect DisconnectedPanel
    {
        get => _disconnectedPanel;
        set => _disconnectedPanel = value;
    }

    /// <param name="sprite">Sprite of the tab.</param>
    public virtual void SetActive(bool enabled, bool isPlayerConnected, Sprite? sprite)
    {
        _connectedPanel.SceneObject.SetActive(enabled && isPlayerConnected);
        _disconnectedPanel.SceneObject.SetActive(enabled && !isPlayerConnected);
        if (enabled)
            Transform.SetAsLastSibling();
        if (_panelTab != null && sprite is not null)
            _panelTab.Sprite = sprite;
    }

    /// <summary>Returns the control that keys and gamepads select first, or null if there is none.</summary>
    public virtual SceneObject? RefreshSelection(bool connected) => _panelTab.Alive?.SceneObject;
}
