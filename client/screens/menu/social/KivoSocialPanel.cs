using Analytics;
using MessageBoard;
using Social;
using SocialGameplay;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The player's social accounts that this device supports.</summary>
public sealed class KivoSocialPanel : Component
{
    private const string SOCIAL_DISCONNECTION = "SOCIAL_DISCONNECTION";
    private const string ThankYouText = "Thank you";

    [Authored]
    internal KivoSocialButton _facebookConnection = new();

    [Authored]
    internal KivoSocialButton _gameCenterConnection = new();

    [Authored]
    internal KivoSocialButton _googlePlayConnection = new();

    [Authored]
    internal KivoSocialButton? _likeUsButton;

    [Authored]
    internal bool _allowLikeUs;

    /// <summary>Contains the rows. Hidden if all rows are hidden.</summary>
    [Authored]
    internal SceneObject? _card;

    private AsyncOperationWaiting? _socialNetworkWaiter;
    private SocialType _currentSocial = SocialType.Facebook;

    /// <summary>Whether the player has left the game to open the publisher's page.</summary>
    private bool _likeUsCalled;

    private static SocialGameplayManager? Networks => SocialGameplayManager.TryGetInstance;

    private (KivoSocialButton Button, SocialType Type, Action Pressed)[] Accounts =>
        [
            (_facebookConnection, SocialType.Facebook, AskForFBConnection),
            (_gameCenterConnection, SocialType.GameCenter, AskForGCConnection),
            (_googlePlayConnection, SocialType.GooglePlay, AskForGooglePlayConnection),
        ];

    public void AskForFBConnection() => Press(_facebookConnection, SocialType.Facebook);

    public void AskForGCConnection() => Press(_gameCenterConnection, SocialType.GameCenter);

    public void AskForGooglePlayConnection() => Press(_googlePlayConnection, SocialType.GooglePlay);

    public void OnLikeUsCalled()
    {
        _likeUsCalled = true;
        Device.OpenLink(ExternalLinksHelper.GetFacebookPageUrl());
    }

    public void CheckLikeUs() =>
        (Networks?.GetSocialAPI(SocialType.Facebook) as FacebookAPI)?.GetPageLike(
            ExternalLinksHelper.GetFacebookPageId(),
            askForPermission: false,
            OnFBLikeCheck
        );

    public void OnFBLikeCheck(SocialAPI.ResultState result, bool liked)
    {
        if (result == SocialAPI.ResultState.Success && liked)
            _likeUsButton?.SetStatus(ThankYouText, active: true, interactable: false);
    }

    /// <summary>Confirms that the account was disconnected. Failures show their own dialog.</summary>
    public void OnDisconnection(bool success)
    {
        if (success)
            ShowDialog(SOCIAL_DISCONNECTION);
        UpdateStatus(_currentSocial);
    }

    public void OnSocialNetworkConnected(SocialType socialType, Result result)
    {
        if (result == Result.Failed)
            GSSocialTools.ShowConnectionError(socialType);
        else if (result == Result.Success)
            Networks?.SendConnectionAnalytics(socialType, SocialConnectionContext.SocialMenu);
        UpdateStatus(socialType);
        // Move the selection, because pressing the same button again would disconnect the account.
        if (result == Result.Success)
            GetComponentInParent<BaseUIHandler>()?.RefreshSelection();
    }

    public void UpdateStatus(SocialType socialType)
    {
        KivoSocialButton button = Array.Find(Accounts, account => account.Type == socialType).Button
            ?? throw new NotImplementedException($"Status update with {socialType} is not implemented.");
        button.Enable();
        button.CheckIsConnected(socialType);
        if (socialType == SocialType.Facebook)
            ShowLikeUs();
        RemoveWaiter();
    }

    protected override void OnEnable()
    {
        foreach ((KivoSocialButton button, SocialType type, Action pressed) in Accounts)
        {
            button.Initialize(pressed, type, checkConnection: true);
            if (Networks?.GetSocialAPI(type) is { } way)
                way.StateChanged += ShowConnections;
        }
        ShowLikeUs();
        if (_card != null)
            _card.SetActive(Accounts.Any(static account => Networks?.IsSocialNetworkInUse(account.Type) == true));
    }

    protected override void OnDisable()
    {
        foreach ((KivoSocialButton button, SocialType type, _) in Accounts)
        {
            button.Disable();
            button.RemoveListeners();
            if (Networks?.GetSocialAPI(type) is { } way)
                way.StateChanged -= ShowConnections;
        }
        _likeUsButton?.RemoveListeners();
    }

    /// <summary>Removes the waiting indicator, in case the game restarts while the player is still connecting.</summary>
    protected override void OnDestroy() => RemoveWaiter();

    protected override void OnAppPause(bool paused)
    {
        if (paused)
            return;
        if (_likeUsCalled)
            CheckLikeUs();
        _likeUsCalled = false;
    }

    private void RemoveWaiter()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_socialNetworkWaiter);
        _socialNetworkWaiter = null;
    }

    private void ShowConnections()
    {
        foreach ((KivoSocialButton button, SocialType type, _) in Accounts)
            button.CheckIsConnected(type);
    }

    private void ShowLikeUs()
    {
        if (!_allowLikeUs || _likeUsButton is not { } button)
            return;
        if (Networks?.IsConnected(SocialType.Facebook) == true)
        {
            button.Initialize(OnLikeUsCalled, SocialType.Facebook, checkConnection: false);
            CheckLikeUs();
        }
        else
            button.SetButtonActive(false);
    }

    private void Press(KivoSocialButton button, SocialType type)
    {
        if (!button.Enabled || Networks is not { } networks)
            return;
        button.Disable();
        _currentSocial = type;
        _socialNetworkWaiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.BottomRight,
            useAlpha: true,
            isModal: true,
            buttonsToDisable: null
        );
        if (!networks.IsConnected(type))
        {
            networks.Connect(type, OnSocialNetworkConnected);
            return;
        }
        if (type == SocialType.Facebook)
            Club.Leave();
        networks.GetSocialAPI(type)?.Close();
        if (GSManager.TryGetInstance is { } backend)
            backend.AddRequest(new GSSocialDisconnectRequest(type, OnDisconnection));
        else
            OnDisconnection(false);
    }

    private void ShowDialog(string dialog) =>
        GSSocialTools.Name(
            ConfirmDialogManager.TryGetInstance?.QueueDialog(
                dialog,
                null,
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            ),
            _currentSocial
        );
}
