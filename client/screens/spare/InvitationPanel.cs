/*
 * Runs the invitation panel of the social menu, which offers a Facebook connection button or, once
 * the player is connected, a list of friends. SetActive opens the list from a template when there
 * is none yet and calls its Init on each activation, which fetches the friends anew. The invite
 * button reads the selection from that navigator and sends one request for all chosen friends. A
 * modal waiter stays up from then until OnInvitationsSent removes it.
 */
using Analytics;
using Social;
using SocialGameplay;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Invites selected friends through Facebook.</summary>
public sealed class InvitationPanel : SocialPanel
{
    [Authored]
    internal InvitableFriendNavigator _invitableFriendNavigatorTemplate = null!;

    [Authored]
    internal UiRect _inviteFriendNavigatorAnchor = null!;

    [Authored]
    internal Button _facebookConnectionButton = null!;

    [Authored]
    internal Button _selectAllButton = null!;

    [Authored]
    internal Button _inviteButton = null!;

    [Authored]
    internal Label _facebookConnectionText = null!;

    private AsyncOperationWaiting? _operationWaiter;
    private InvitableFriendNavigator? _navigator;

    public InvitableFriendNavigator InvitableFriendNavigatorTemplate
    {
        get => _invitableFriendNavigatorTemplate;
        set => _invitableFriendNavigatorTemplate = value;
    }

    public UiRect InviteFriendNavigatorAnchor
    {
        get => _inviteFriendNavigatorAnchor;
        set => _inviteFriendNavigatorAnchor = value;
    }

    public Button FacebookConnectionButton => _facebookConnectionButton;
    public Button SelectAllButton => _selectAllButton;
    public Button InviteButton => _inviteButton;

    public override void SetActive(bool enabled, bool isPlayerConnected, Sprite? sprite)
    {
        base.SetActive(enabled, isPlayerConnected, sprite);
        if (!enabled)
            return;
        if (!isPlayerConnected)
        {
            _facebookConnectionText.Text = SocialRewardsManager.TryGetInstance?.GetSocialButtonString(
                SocialType.Facebook,
                SocialActionType.Connection
            ) ?? "";
            _facebookConnectionButton.SceneObject.SetActive(true);
            return;
        }
        // Opened on the first activation with a connection and then reused, so that repeated
        // activations don't stack up lists under the anchor.
        if (_navigator == null)
            _navigator = UISocialMenu.Open(_invitableFriendNavigatorTemplate, _connectedPanel, _inviteFriendNavigatorAnchor);
        _navigator.Init();
    }

    public override SceneObject? RefreshSelection(bool connected)
    {
        // Prefers the main button of the current state. If that can't be selected, a connected
        // panel leaves the choice to the base class and an unconnected one has nothing to select.
        Button first = connected ? _selectAllButton : _facebookConnectionButton;
        if (UINavigationUtils.CanBeSelected(first))
            return first.SceneObject;
        return connected ? base.RefreshSelection(connected) : null;
    }

    // Bound to the buttons.

    public void OnSelectAllButtonPressed()
    {
        if (_navigator != null)
            _navigator.SelectAllFriends();
    }

    /// <summary>Invites the selected friends. Does nothing if no friend is selected.</summary>
    public void OnInviteSelectedButtonPressed()
    {
        // The pattern fails for a missing navigator as well as for an empty selection, so chosen
        // has at least one friend below.
        if (
            _navigator is not { InvitableFriendsSelected: { Count: > 0 } chosen }
            || SocialGameplayManager.TryGetInstance?.GetSocialAPI(SocialType.Facebook) is not FacebookAPI network
        )
            return;
        // Keeps a waiter that is still up from an earlier press. The field holds only one, so a
        // second waiter would leave the first without an owner.
        _operationWaiter ??= AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.BottomRight,
            useAlpha: true,
            isModal: true,
            null
        );
        // The ids are copied here, so changes to the selection while the request runs don't affect
        // it.
        network.SendRequest(
            new RequestParameters(
                LocalizationTools.GetText("SOCIAL_INVITE_TITLE"),
                LocalizationTools.GetText("SOCIAL_INVITE_TEXT"),
                "",
                [.. chosen.Select(static friend => friend.UserId)]
            ),
            OnInvitationsSent
        );
    }

    public void OnInvitationsSent(SocialAPI.ResultState result, Request[]? requests)
    {
        // Comes before the check of the result, so that a failed or cancelled request also frees
        // the screen.
        RemoveWaiter();
        if (result == SocialAPI.ResultState.Success)
            SocialGameplayManager.TryGetInstance?.SendInviteSentAnalytics(SocialType.Facebook, SocialInviteContext.SocialMenu);
    }

    protected override void OnDestroy()
    {
        // The panel can be destroyed while a request is still running, and its waiter shouldn't
        // outlive it.
        RemoveWaiter();
        _navigator = null;
    }

    private void RemoveWaiter()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_operationWaiter);
        _operationWaiter = null;
    }
}
