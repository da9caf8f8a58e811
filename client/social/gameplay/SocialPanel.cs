/*
 * Shows a button for each network that the player can still connect, and runs the connection
 * attempt behind it. A press leads to Connect, which puts up a modal waiting icon and hands
 * OnConnected to SocialGameplayManager as the callback. OnConnected takes the icon away, reports a
 * failure, and after a success sends analytics and runs InitializePanel again, which hides the
 * button of the network just connected. At most one waiter is held at a time, in
 * _socialNetworkWaiter.
 */
using Analytics;
using Social;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Network;
using Zorvik.UI;

namespace SocialGameplay;

/// <summary>The options page for connecting to social networks, and for opening the game's pages on them.</summary>
public sealed class SocialPanel : OptionPanel
{
    [Authored]
    internal Button? _like;

    [Authored]
    internal Button? _followUs;

    [Authored]
    internal Button? _gameCenter;

    [Authored]
    internal Button? _googlePlay;

    [Authored]
    internal Button? _facebook;

    [Authored]
    internal Button? _twitter;

    [Authored]
    internal Button? _googlePlus;

    [Authored]
    internal Label? _gameCenterButtonConnectionText;

    [Authored]
    internal Label? _googlePlayButtonConnectionText;

    [Authored]
    internal Label? _facebookButtonConnectionText;

    /// <summary>
    /// The icon of the running attempt, or null. RemoveWaiter is the only way it is taken down, so
    /// each new path out of an attempt must call it.
    /// </summary>
    private AsyncOperationWaiting? _socialNetworkWaiter;

    public Button? Like
    {
        get => _like;
        set => _like = value;
    }

    public Button? FollowUs
    {
        get => _followUs;
        set => _followUs = value;
    }

    public Button? GameCenter
    {
        get => _gameCenter;
        set => _gameCenter = value;
    }

    public Button? GooglePlay
    {
        get => _googlePlay;
        set => _googlePlay = value;
    }

    public Button? Facebook
    {
        get => _facebook;
        set => _facebook = value;
    }

    public Button? Twitter
    {
        get => _twitter;
        set => _twitter = value;
    }

    public Button? GooglePlus
    {
        get => _googlePlus;
        set => _googlePlus = value;
    }

    /// <summary>
    /// The whole page depends on Facebook being usable, even though it has buttons for other
    /// networks.
    /// </summary>
    public override bool IsAvailable => Networks?.IsSocialNetworkInUse(SocialType.Facebook) == true;

    private static SocialGameplayManager? Networks => SocialGameplayManager.TryGetInstance;

    // Bound to the buttons.

    public void OnLikeUsButtonPressed() => Device.OpenLink(ExternalLinksHelper.GetFacebookPageUrl());

    public void OnFollowUsButtonPressed() => Device.OpenLink(ExternalLinksHelper.GetTwitterProfileUrl());

    public void OnConnectToGameCenterButtonPressed() => Connect(SocialType.GameCenter);

    public void OnConnectToGooglePlayButtonPressed() => Connect(SocialType.GooglePlay);

    public void OnConnectToFacebookButtonPressed() => Connect(SocialType.Facebook);

    public void OnConnectToTwitterButtonPressed() => Connect(SocialType.Twitter);

    public void OnConnectToGooglePlusButtonPressed() => Log.Warning("Google Plus features aren't implemented yet");

    public override void InitializePanel()
    {
        base.InitializePanel();
        Show(_facebook, _facebookButtonConnectionText, SocialType.Facebook);
        Show(_googlePlay, _googlePlayButtonConnectionText, SocialType.GooglePlay);
        Show(_gameCenter, _gameCenterButtonConnectionText, SocialType.GameCenter);
        // Must follow the call of Show for Game Center, which would otherwise switch the button on
        // again while that network isn't connected.
        if (_gameCenter != null)
            _gameCenter.SceneObject.SetActive(false);

        static void Show(Button? button, Label? text, SocialType network)
        {
            if (text != null)
                text.Text = SocialRewardsManager.TryGetInstance?.GetSocialButtonString(network, SocialActionType.Connection) ?? "";
            // Without a manager the comparison is with null, so the button stays visible. Pressing
            // it then ends in OnConnected with a failure.
            if (button != null)
                button.SceneObject.SetActive(Networks?.IsConnected(network) != true);
        }
    }

    /// <summary>
    /// The order of the array decides which button gets the focus first. The result is null if none
    /// can be selected.
    /// </summary>
    public override SceneObject? GetFirstSelectable() =>
        Array
            .Find([_like, _followUs, _gameCenter, _googlePlay, _facebook, _twitter, _googlePlus], static button =>
                UINavigationUtils.CanBeSelected(button)
            )
            ?.SceneObject;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        RemoveWaiter();
    }

    private void Connect(SocialType network)
    {
        // Takes down the icon of an earlier attempt before the field is overwritten; otherwise
        // nothing could remove that icon any more.
        RemoveWaiter();
        _socialNetworkWaiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.BottomRight,
            useAlpha: true,
            isModal: true,
            null
        );
        // Without a manager nobody would call back, so the failure is reported directly. This also
        // removes the modal icon.
        if (Networks is { } networks)
            networks.Connect(network, OnConnected);
        else
            OnConnected(network, Result.Failed);
    }

    private void OnConnected(SocialType network, Result result)
    {
        RemoveWaiter();
        if (result == Result.Failed)
            GSSocialTools.ShowConnectionError(network);
        // A cancelled attempt ends here without an error message, because the player chose to
        // stop.
        if (result != Result.Success)
            return;
        Networks?.SendConnectionAnalytics(network, SocialConnectionContext.OptionMenu);
        InitializePanel();
    }

    private void RemoveWaiter()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_socialNetworkWaiter);
        _socialNetworkWaiter = null;
    }
}
