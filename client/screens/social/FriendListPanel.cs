using Social;
using SocialGameplay;

namespace Zorvik.UI;

/// <summary>Lists the player's friends, or offers to connect an account.</summary>
public sealed class FriendListPanel : SocialPanel
{
    [Authored]
    internal HorizontalLayout _buttonsPanel = null!;

    [Authored]
    internal Button? _facebookConnectionButton;

    [Authored]
    internal Button? _gameCenterConnectionButton;

    [Authored]
    internal Button? _googlePlayConnectionButton;

    [Authored]
    internal Button _inviteFriendsButton = null!;

    [Authored]
    internal LocalizedRichText? _disclaimer;

    [Authored]
    internal FriendNavigator _friendNavigatorTemplate = null!;

    [Authored]
    internal UiRect _friendNavigatorAnchor = null!;

    private readonly List<UiRect> _currentButtons = [];
    private FriendNavigator? _friendNavigator;

    public HorizontalLayout ButtonsPanel
    {
        get => _buttonsPanel;
        set => _buttonsPanel = value;
    }

    public Button? FacebookConnectionButton
    {
        get => _facebookConnectionButton;
        set => _facebookConnectionButton = value;
    }

    public Button? GameCenterConnectionButton
    {
        get => _gameCenterConnectionButton;
        set => _gameCenterConnectionButton = value;
    }

    public Button? GooglePlayConnectionButton
    {
        get => _googlePlayConnectionButton;
        set => _googlePlayConnectionButton = value;
    }

    public LocalizedRichText? Disclaimer
    {
        get => _disclaimer;
        set => _disclaimer = value;
    }

    public FriendNavigator FriendNavigatorTemplate
    {
        get => _friendNavigatorTemplate;
        set => _friendNavigatorTemplate = value;
    }

    public UiRect FriendNavigatorAnchor
    {
        get => _friendNavigatorAnchor;
        set => _friendNavigatorAnchor = value;
    }

    public FriendNavigator? FriendNavigator => _friendNavigator.Alive;

    public override void SetActive(bool enabled, bool isPlayerConnected, Sprite? sprite)
    {
        base.SetActive(enabled, isPlayerConnected, sprite);
        _buttonsPanel.SceneObject.SetActive(enabled);
        ReadOnlySpan<Button?> buttons =
        [
            _facebookConnectionButton,
            _gameCenterConnectionButton,
            _googlePlayConnectionButton,
            _inviteFriendsButton,
        ];
        foreach (Button? button in buttons)
            if (button != null)
                button.SceneObject.SetActive(false);
        if (!enabled)
            return;
        if (!isPlayerConnected)
        {
            _disclaimer?.AddReplacementString(
                "%%socialNetwork%%",
                SocialGameplayManager.TryGetInstance?.GetSocialTypeIcon(SocialType.Facebook) ?? ""
            );
        }
        _currentButtons.Clear();
        OfferConnection(_facebookConnectionButton, SocialType.Facebook);
        ShowButton(_inviteFriendsButton);
        OfferConnection(_googlePlayConnectionButton, SocialType.GooglePlay);
        if (isPlayerConnected && FriendNavigator is null)
            _friendNavigator = UISocialMenu.Open(_friendNavigatorTemplate, _connectedPanel, _friendNavigatorAnchor);
    }

    public override SceneObject? RefreshSelection(bool connected)
    {
        if (connected && FriendNavigator is { GridLayout: { NbVirtualChildren: > 0 } grid })
        {
            grid.CenterToItem(0);
            return grid.GetActiveChildById(0)?.SceneObject;
        }
        return _currentButtons.Find(static button => UINavigationUtils.CanBeSelected(button.GetComponent<Button>()))?.SceneObject
            ?? base.RefreshSelection(connected);
    }

    protected override void OnDestroy()
    {
        _friendNavigator = null;
        _currentButtons.Clear();
    }

    /// <summary>Shows the button that connects a network, if the network is supported on this device and not connected yet.</summary>
    private void OfferConnection(Button? button, SocialType network)
    {
        if (
            button == null
            || SocialGameplayManager.TryGetInstance is not { } networks
            || !networks.IsSocialNetworkInUse(network)
            || networks.IsConnected(network)
        )
            return;
        if (button.GetComponentInChildren<Label>(includeInactive: true) is { } label && SocialRewardsManager.TryGetInstance is { } rewards)
            label.Text = rewards.GetSocialButtonString(network, SocialActionType.Connection);
        ShowButton(button);
    }

    private void ShowButton(Button button)
    {
        button.SceneObject.SetActive(true);
        _currentButtons.Add((UiRect)button.Transform);
    }
}
