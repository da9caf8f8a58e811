/*
 * Answers the game's questions about Facebook, Google Play and Game Center, and ties their use to
 * the player's session. On the first frame it subscribes to the game's connection events: a signed
 * player starts initialization, while a disconnection ends it and waits for the backend to come
 * back. The flag _isInitialized links these two sides, because FindUsable hands out an adapter
 * only while it is set, and IsConnected and CanAutoConnect both go through FindUsable.
 * SaveSocialProfile writes a network's user ID to the player's profile and then uploads it.
 */
using Network;
using Social;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;

namespace SocialGameplay;

public enum Result
{
    Success = 0,
    Failed = 1,
    Cancelled = 2,

    /// <summary>The player is choosing between two saved games.</summary>
    DuringSaveTransfer = 3,
}

/// <summary>Gives the game access to social networks.</summary>
public sealed partial class SocialGameplayManager : Singleton<SocialGameplayManager>
{
    /// <summary>
    /// An alias for whoever is signed in. It doesn't identify a player, so SaveSocialProfile
    /// refuses to store it.
    /// </summary>
    private const string CurrentUserId = "me";

    // In the order in which they are started.
    private static readonly SocialType[] _networks = [SocialType.Facebook, SocialType.GooglePlay, SocialType.GameCenter];

    [Authored]
    internal PublicationDatabase? _publicationDatabase;

    // Size of friends' pictures, in pixels.
    [Authored]
    internal int _pictureHeight = 200;

    [Authored]
    internal int _pictureWidth = 200;

    /// <summary>
    /// Cleared on disconnection. While it is false, each network counts as not connected, whatever
    /// its adapter says.
    /// </summary>
    private bool _isInitialized;
    private RoutineEx? _initializationRoutine;
    private Listeners<Action<SocialType, Result>> _socialNetworkConnected;
    private Listeners<Action<SocialType>> _socialNetworkImageRetrieved;
    private Listeners<Action<Result, PublicationContainer>> _facebookPublished;

    /// <summary>Raised when an attempt to connect a network has ended.</summary>
    public event Action<SocialType, Result> SocialNetworkConnected
    {
        add => _socialNetworkConnected.Add(value);
        remove => _socialNetworkConnected.Remove(value);
    }

    /// <summary>Raised when the player's own picture has arrived.</summary>
    public event Action<SocialType> SocialNetworkImageRetrieved
    {
        add => _socialNetworkImageRetrieved.Add(value);
        remove => _socialNetworkImageRetrieved.Remove(value);
    }

    public event Action<Result, PublicationContainer> FacebookPublished
    {
        add => _facebookPublished.Add(value);
        remove => _facebookPublished.Remove(value);
    }

    private static IPlayerProfile? Player => GameManager.TryGetInstance?.PlayerProfile;
    private static IInitializerGameContext? Initializer => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    /// <summary>Returns whether this game can use the network.</summary>
    public bool IsSocialNetworkInUse(SocialType socialType) => GetSocialAPI(socialType)?.CanExecuteAPI() == true;

    public bool IsConnected(SocialType socialType) => FindUsable(socialType)?.IsConnected() == true;

    /// <summary>Returns whether the player can be signed in to the network automatically.</summary>
    public bool CanAutoConnect(SocialType socialType) => FindUsable(socialType)?.CanAutoConnect() == true;

    public bool IsConnectedToOSDependantSocialNetwork() => IsConnected(GetOSDependentSocialType());

    /// <summary>
    /// Fixed to Google Play, without a check of the device, so
    /// IsConnectedToOSDependantSocialNetwork asks about that network.
    /// </summary>
    public SocialType GetOSDependentSocialType() => SocialType.GooglePlay;

    /// <summary>
    /// Networks outside _networks, such as Twitter, give null even if SocialManager holds an
    /// adapter for them. The result is also null while there is no SocialManager.
    /// </summary>
    public SocialAPI? GetSocialAPI(SocialType socialType) =>
        _networks.Contains(socialType) ? SocialManager.TryGetInstance?._socialAPI.Find(way => way.ApiType == socialType) : null;

    /// <summary>Returns whether the player was never connected to the network.</summary>
    public bool IsFirstConnection(SocialType socialType) =>
        _networks.Contains(socialType) && Player?.SocialProfile.GetUserId(socialType).Length == 0;

    /// <summary>Returns a network's icon for texts, or its name.</summary>
    public string GetSocialTypeIcon(SocialType socialType) =>
        socialType switch
        {
            SocialType.Facebook => GSSocialTools.NameOf(socialType),
            SocialType.GameCenter => TextIcon.GAME_CENTER,
            SocialType.GooglePlay => TextIcon.GOOGLE_PLAY,
            _ => "",
        };

    public void SaveSocialProfile(string userId, SocialType socialType)
    {
        if (userId == CurrentUserId)
        {
            DebugLog("Once again, the mysterious me has struck. Do not save at all.");
            return;
        }
        if (Player is not { } player)
            return;
        // Once a non-empty ID is stored, IsFirstConnection returns false for this network, because
        // it tests for an empty one.
        player.SetSocialUserId(userId, socialType);
        // Only these two networks have their picture stored here. If the adapter is missing or has
        // no picture, the stored one is replaced by null.
        if (socialType == SocialType.GooglePlay)
            player.SocialProfile.GooglePlayImage = GetSocialAPI(socialType)?.UserImage;
        else if (socialType == SocialType.GameCenter)
            player.SocialProfile.GameCenterImage = GetSocialAPI(socialType)?.UserImage;
        // Forced offline mode skips only the upload; the local profile has already changed.
        if (!DunvikDebugManager.Instance.DebugSettings.ForceOfflineMode)
            RequestHelper.Instance.PerformUploadPlayerSocialProfile(player, socialType, userId, null);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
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
        RoutineManager.Stop(_initializationRoutine);
        RoutineManager.Stop(_socialNetworksAutoConnectRoutine);
        // This subscription is made on disconnection and dropped when the backend returns, but the
        // object can be destroyed in between.
        if (GSManager.TryGetInstance is { } backend)
            backend.ConnectionEndedHandler -= OnBackendReconnected;
        if (Initializer is not { } initializer)
            return;
        initializer.ConnectionHandler -= OnConnection;
        initializer.DisconnectionHandler -= OnDisconnection;
    }

    private static void DebugLog(string message)
    {
        if (SocialManager.TryGetInstance is { DebugMode: true })
            Logger.Log(nameof(SocialGameplayManager), message);
    }

    /// <summary>
    /// Any state other than success or cancellation counts as a failure, so a new adapter state
    /// would too. DuringSaveTransfer never comes from here.
    /// </summary>
    private static Result Convert(SocialAPI.ResultState result) =>
        result switch
        {
            SocialAPI.ResultState.Success => Result.Success,
            SocialAPI.ResultState.Cancelled => Result.Cancelled,
            _ => Result.Failed,
        };

    /// <summary>Returns the adapter of a network that can be used now.</summary>
    private SocialAPI? FindUsable(SocialType socialType) =>
        _isInitialized && IsSocialNetworkInUse(socialType) ? GetSocialAPI(socialType) : null;

    private void OnConnection(IPlayerProfile? player, bool isSigned)
    {
        if (isSigned)
            InitializeManager();
        else
        {
            Logger.LogWarning(nameof(SocialGameplayManager), "OnConnection : player is not signed");
            // Listeners must be called even if no network connects.
            EndAutoConnection();
        }
    }

    private void OnDisconnection()
    {
        // Cleared before EndAutoConnection, so that listeners called from there already find the
        // networks unusable.
        _isInitialized = false;
        RoutineManager.Stop(_initializationRoutine);
        EndAutoConnection();
        if (GSManager.TryGetInstance is { } backend)
            backend.ConnectionEndedHandler += OnBackendReconnected;
    }

    private void OnBackendReconnected(bool isAvailable)
    {
        // The subscription stays in place after a failed attempt, so the next attempt is still
        // noticed.
        if (!isAvailable)
            return;
        if (GSManager.TryGetInstance is { } backend)
            backend.ConnectionEndedHandler -= OnBackendReconnected;
        // OnConnection may have initialized the manager in the meantime, and then there is nothing
        // left to do.
        if (!_isInitialized)
            InitializeManager();
    }
}
