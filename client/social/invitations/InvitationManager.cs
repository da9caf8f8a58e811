/*
 * Lets the player invite friends through the GetSocial service or through a social network's own
 * invitations. When a signed-in player connects, the service is started and logged in, then given
 * the nickname and avatar. Its answers arrive in callbacks, so the steps run in the order
 * InitializeManager, OnInitialized, OnConnected. OpenProvidersView gathers the providers, loads
 * the menu and fills it. A chosen provider goes through OnInviteProviderChosen to
 * OpenInvitationView, where its handler decides which way the invitation is sent.
 */
using System.Collections;
using Analytics;
using MessageBoard;
using Social;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Localization;
using Zorvik.UI;

namespace SocialGameplay;

/// <summary>Shows the ways in which friends can be invited, and carries out the player's choice.</summary>
public sealed class InvitationManager : Singleton<InvitationManager>
{
    public const string MenuPath = "GUI/Prefabs/Social/InvitationMenuBundle";

    private const string FacebookInviteDialogId = "SOCIAL_INVITEFRIENDSDISCLAIMER";

    [Authored]
    internal string _invitationMenuUIBundlePath = MenuPath;

    [Authored]
    internal InvitationProviderDatabase? _providerDatabase;

    [Authored]
    internal bool _debugMode;

    /// <summary>
    /// True once the service has answered the start, even with a failure, or if there is no such
    /// service. It does not mean that invitations can be sent; CanUseGetSocial tells that.
    /// </summary>
    private bool _isInitialized;
    private GetSocialAPI? _getSocialAPI;
    /// <summary>
    /// Kept in a field because the login callback carries only a result, while OnConnected needs
    /// the ID to save the profile.
    /// </summary>
    private string _getSocialUserId = "";
    /// <summary>
    /// Created in OnWake, so the menu methods must not be called earlier.
    /// </summary>
    private BundledMenuContainer<UIInvitationMenu> _invitationMenuContainer = null!;

    public string InvitationMenuUIBundlePath => _invitationMenuUIBundlePath;
    /// <summary>
    /// Also false before InitializeManager has found the service, because a null API compares
    /// unequal to true.
    /// </summary>
    public bool CanUseGetSocial => _getSocialAPI?.CanExecuteAPI() == true;

    private static IPlayerProfile? Player => GameManager.TryGetInstance?.PlayerProfile;
    private static IInitializerGameContext? Initializer => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    /// <summary>
    /// Maps Facebook to itself and any other handler to GetSocial, for analytics.
    /// </summary>
    public static SmartInviteHandler GetHandler(InvitationHandler handler) =>
        handler == InvitationHandler.Facebook ? SmartInviteHandler.Facebook : SmartInviteHandler.GetSocial;

    /// <summary>Lets the player choose how to invite friends.</summary>
    public void OpenProvidersView()
    {
        if (!CanUseGetSocial)
        {
            // Without the service the menu needs no answer from outside and opens with the
            // networks' own providers only.
            StartRoutine(OpenProvidersView(FindOwnProviders()));
            return;
        }
        _getSocialAPI!.GetInviteProviders(
            (_, ids) =>
            {
                DebugLog($"Providers retrieved:\n{string.Concat((ids ?? []).Select(static id => $"{id}\n"))}");
                // The networks' own providers come first, then those of the service in the order
                // it returned them. IDs without a configuration are dropped: three IDs of which
                // one is unknown add two entries. If the list is null, the menu still opens with
                // the own providers.
                StartRoutine(
                    OpenProvidersView([
                        .. FindOwnProviders(),
                        .. (ids ?? []).Select(id => _providerDatabase?.GetConfiguration(id)).OfType<InvitationProviderConfiguration>(),
                    ])
                );
            }
        );
    }

    public void CloseProvidersView() => Toggle();

    public void OnInviteProviderChosen(InvitationProviderConfiguration? provider)
    {
        if (provider is not null)
            OpenInvitationView(provider);
    }

    public void OpenInvitationView(InvitationProviderConfiguration provider)
    {
        if (provider.Handler == InvitationHandler.GetSocial)
        {
            if (CanUseGetSocial)
            {
                SendInvitation(provider);
            }
            else
            {
                Log.Error(
                    $"[{nameof(InvitationManager)}] Trying to open a GetSocial invitation provider view without GetSocial available."
                );
            }
            return;
        }
        if (SocialGameplayManager.TryGetInstance is not { } networks)
            return;
        // A connected network can show its invitations at once. Otherwise the player is asked
        // first, and the invitation continues in the local OnConnected after the login.
        if (networks.IsConnected(provider.SocialType))
        {
            networks.OpenAppInvites(provider.InvitationImageUrl, null);
            return;
        }
        ConfirmDialogManager
            .TryGetInstance?.QueueDialog(
                FacebookInviteDialogId,
                answer =>
                {
                    // Any other answer ends the attempt without a login or an invitation.
                    if (answer.Result == DialogButtonResult.Confirm)
                        networks.Connect(SocialType.Facebook, OnConnected);
                },
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            )
            ?.AddReplacementString(DialogTextPart.Body, "%%socialNetwork%%", networks.GetSocialTypeIcon(provider.SocialType));

        // Inside this method the name means this local function, not the class's OnConnected,
        // which handles the login to GetSocial.
        void OnConnected(SocialType network, Result result)
        {
            if (result == Result.Success)
                networks.OpenAppInvites(provider.InvitationImageUrl, null);
        }
    }

    /// <summary>Registers the player with the service that sends invitations.</summary>
    public void InitializeManager()
    {
        if (_isInitialized)
            return;
        _getSocialAPI = SocialManager.TryGetInstance?.GetAvailableSocialAPI<GetSocialAPI>();
        // Without the service there is nothing to wait for, so the start counts as done. Otherwise
        // OnInitialized sets the flag when the answer arrives.
        if (_getSocialAPI is null)
            _isInitialized = true;
        else
            _getSocialAPI.Initialize(OnInitialized);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        // OpenProvidersView only loads and fills the menu. Pushing its menu context is left to
        // Toggle, which the container receives here as a callback.
        _invitationMenuContainer = new BundledMenuContainer<UIInvitationMenu>(Transform.Parent, _invitationMenuUIBundlePath, _ => Toggle());
    }

    protected override void OnFirstFrame()
    {
        if (Initializer is not { } initializer)
            return;
        initializer.ConnectionHandler += OnConnection;
        initializer.DisconnectionHandler += OnDisconnection;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _invitationMenuContainer.Delete();
        if (NicknameManager.TryGetInstance is { } names)
            names.NicknameChanged -= OnNicknameChanged;
        if (Player is { } player)
            player.AvatarURLChangedEvent -= OnAvatarUrlChanged;
        // This early return must stay behind the other clean-up, which has to run even if the
        // initializer is gone.
        if (Initializer is not { } initializer)
            return;
        initializer.ConnectionHandler -= OnConnection;
        initializer.DisconnectionHandler -= OnDisconnection;
    }

    private void OnConnection(IPlayerProfile? player, bool isSigned)
    {
        if (isSigned)
            InitializeManager();
    }

    /// <summary>
    /// Lets the next signed-in connection start the service again and log in with the ID of the
    /// player who is current then.
    /// </summary>
    private void OnDisconnection() => _isInitialized = false;

    private void OnInitialized(SocialAPI.ResultState result)
    {
        DebugLog($"GetSocial initialized: {result}");
        // Set before the result is checked, so a failed start is not tried again until a
        // disconnection clears the flag.
        _isInitialized = true;
        if (result != SocialAPI.ResultState.Success || Player is not { } player)
            return;
        // Unlike the login, this ID may be seen by others.
        _getSocialUserId = player.ServerUID;
        _getSocialAPI!.Connect(_getSocialUserId, OnConnected);
    }

    private void OnConnected(SocialAPI.ResultState result)
    {
        DebugLog($"GetSocial connected: {result}");
        if (result != SocialAPI.ResultState.Success)
            return;
        SocialGameplayManager.TryGetInstance?.SaveSocialProfile(_getSocialUserId, SocialType.GetSocial);
        SetNickname();
        SetAvatar();
        _getSocialAPI!.FetchFriends(askForPermission: true, result => DebugLog($"GetSocial friends fetched: {result}"));
    }

    private void SetNickname()
    {
        if (NicknameManager.TryGetInstance is not { } names)
            return;
        names.NicknameChanged += OnNicknameChanged;
        _getSocialAPI!.SetNickname(names.RetrieveOwnName(), result => DebugLog($"GetSocial Nickname set: {result}"));
    }

    private void SetAvatar()
    {
        if (Player is not { } player)
            return;
        player.AvatarURLChangedEvent += OnAvatarUrlChanged;
        // An empty address is not sent. The subscription comes before this check, so a player
        // without an avatar is still covered when one is chosen later.
        if (player.AvatarUrl.Length > 0)
            _getSocialAPI!.SetAvatarURL(player.AvatarUrl, result => DebugLog($"GetSocial Avatar Url set: {result}"));
    }

    private void OnNicknameChanged(string name) => SetNickname();

    private void OnAvatarUrlChanged(string url) => SetAvatar();

    /// <summary>Returns the ways to invite friends without the invitation service.</summary>
    private InvitationProviderConfiguration[] FindOwnProviders()
    {
        // Without the networks or the database the list is empty rather than null, so callers can
        // combine it without a check.
        if (SocialGameplayManager.TryGetInstance is not { } networks || _providerDatabase == null)
            return [];
        return _providerDatabase
            .GetConfigurations(InvitationHandler.Facebook)
            .Where(way => networks.IsSocialNetworkInUse(way.SocialType))
            .ToArray();
    }

    private IEnumerator OpenProvidersView(InvitationProviderConfiguration[] providers)
    {
        DebugLog(
            $"Providers view opened with these providers:\n{string.Concat(providers.Select(static way => $"{way.ProviderDisplayName}\n"))}"
        );
        // A menu that is already enabled is not loaded again, only filled with the new providers.
        if (!_invitationMenuContainer.ContainedMenuEnabled)
            _invitationMenuContainer.LoadMenu();
        // Waits frame by frame, because the menu object can't be filled before its bundle has
        // loaded.
        while (_invitationMenuContainer.IsLoading)
            yield return null;
        // Null if it couldn't be loaded.
        _invitationMenuContainer.ContainedMenu?.InitializeMenu(providers);
    }

    private void Toggle()
    {
        if (_invitationMenuContainer.ContainedMenu is not { } menu)
            return;
        MenuContextManager contexts = MenuContext.MenuContextManager;
        // The context's presence decides the direction: if it exists the menu is closed, otherwise
        // it is opened.
        if (contexts.GetContextByType(typeof(MenuContextInvitation)) is { } open)
        {
            // First closes whatever lies above the invitation menu, so that the menu's own context
            // is on top when it is popped next.
            contexts.PopToContextType(typeof(MenuContextInvitation));
            open.Pop();
            if (_invitationMenuContainer.NeedUnload())
                _invitationMenuContainer.UnloadMenu(fade: false);
        }
        else
            contexts.PushContext(new MenuContextInvitation(menu));
    }

    private void SendInvitation(InvitationProviderConfiguration provider)
    {
        DebugLog($"Invitation sent via {provider.ProviderDisplayName}");
        // Without a picture the invitation goes out at once. Otherwise it waits for the download,
        // and the picture is resized to the provider's dimensions before sending.
        if (provider.InvitationImageUrl.Length == 0)
        {
            Send(null);
        }
        else
        {
            new ImageFetcher(
                provider.ProviderId,
                provider.InvitationImageUrl,
                (picture, _, _) => Send(UIHelpers.ResizeTexture2d(picture, provider.ImageWidth, provider.ImageHeight)),
                null
            ).Execute();
        }

        void Send(Texture? picture)
        {
            _getSocialAPI!.Invite(provider.ProviderId, provider.InvitationSubject.Text, provider.InvitationText.Text, picture);
            // Reported straight after the call to Invite without looking at a result, so the
            // numbers count attempts, not invitations received.
            SendAnalytics(provider);
        }
    }

    private static void SendAnalytics(InvitationProviderConfiguration provider)
    {
        // Nothing is reported, or kept for later, while no analytics session is open.
        if (AnalyticsManager.TryGetInstance is not { } analytics || analytics.GetService<GameService>() is not { IsSessionOpened: true })
            return;
        analytics
            .GetService<UserService>()
            ?.SmartInvite(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsSmartInviteParameters
                {
                    SocialNetwork = SocialManager.GetPlatformType(provider.SocialType),
                    Handler = GetHandler(provider.Handler),
                }
            );
    }

    /// <summary>
    /// Callers build the text even when _debugMode is off, so it must not rely on side effects.
    /// </summary>
    private void DebugLog(string message)
    {
        if (_debugMode)
            Logger.Log(nameof(InvitationManager), message);
    }
}
