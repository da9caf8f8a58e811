using System.Collections;

namespace Social;

/// <summary>Connects the game to a social network with pages, friends and requests.</summary>
public sealed partial class FacebookAPI(SocialManager socialManager, ISocialNetwork network) : SocialAPI(socialManager, SocialType.Facebook)
{
    public const string PublishPermission = "publish_actions";
    public const string FriendsPermission = "user_friends";
    public const string UserLikesPermission = "user_likes";

    /// <summary>Minimum number of seconds between the network's start and the first sign-in, in real time.</summary>
    private const double MinInitializationTime = 1.0;

    /// <summary>Time between the network's start and the search for the scene object that the network creates, in seconds of real time.</summary>
    private const double ObjectDelay = 1.0;

    /// <summary>The error code for a player's token that the network no longer accepts.</summary>
    private const int OAuthAccessTokenError = 190;

    private const string FBLastConnectionResult = "FBLastConnectionResult";

    // The game's registrations with the network: one for players, one for developers.
    public const string ProductionAppId = "2460031178500461";
    public const string TestAppId = "2460031178500462";

    /// <summary>Prefixes for the names of the game's objects on the network.</summary>
    private static readonly Dictionary<string, string> AppNameSpaces = new()
    {
        [ProductionAppId] = DefaultNameSpace,
        [TestAppId] = "brenik-test",
    };

    private const string DefaultNameSpace = "brenik";

    private readonly string[] _defaultConnectionPermissions = [];
    private string[] _grantedPermissions = [];
    private string[] _declinedPermissions = [];
    private double _initializeTime;

    public ISocialNetwork Network { get; internal set; } = network;
    public FacebookProfile FacebookProfile { get; } = new();
    public string[] DeclinedPermissions => _declinedPermissions;
    public string[] DefaultConnectionPermissions => _defaultConnectionPermissions;
    public string DefaultConnectionPermissionsString => string.Join(',', _defaultConnectionPermissions);
    public override string UserName => FacebookProfile.Name;

    /// <summary>
    /// The requests that <see cref="ReadPendingRequests"/> has received so far, and those that the player has sent. The list is cleared when reading
    /// starts, and again when it succeeds.
    /// </summary>
    public Request[] ReadRequests => [.. _readRequests];

    public static string GetAppNameSpace() =>
        AppNameSpaces.GetValueOrDefault(
            SocialManager.TryGetInstance?.GetAvailableSocialAPI<FacebookAPI>()?.Network.AppId ?? "",
            DefaultNameSpace
        );

    /// <summary>Returns whether the network can be used. Developers can always enable it for tests.</summary>
    public override bool CanExecuteAPI() => Network.IsAvailable || DunvikDebugManager.Instance.DebugSettings.EnableFacebookInEditor;

    public override bool IsConnected() => (ConnectionState is State.Connected or State.Busy) && Network.IsSignedIn;

    public override bool CanAutoConnect()
    {
        if (ConnectionState == State.Initialized)
            return Network.IsSignedIn;
        Logger.LogError(nameof(FacebookAPI), $"Can Auto Connect must be called after initialization. Current state : {ConnectionState}");
        return false;
    }

    /// <summary>Returns whether the player has given a permission, according to the network's last response.</summary>
    public bool HasLocalPermission(string permission)
    {
        PrintPermissions($"Search for {permission} in permissions ", _grantedPermissions);
        return _grantedPermissions.Contains(permission);
    }

    public bool CanGetFriends() => HasLocalPermission(FriendsPermission);

    public override void Initialize(Action<ResultState>? callback)
    {
        DebugLog("Initialize.");
        if (ConnectionState == State.Created)
            ExecuteOperation(operation => TryInitialization(operation, callback), TimeOutType.NormalTimeOut);
        else
            callback.Alive?.Invoke(ResultState.Failed);
    }

    public override void Connect(Action<ResultState>? callback)
    {
        DebugLog("Connect.");
        if (ConnectionState == State.Connected)
            callback.Alive?.Invoke(ResultState.Success);
        else if (WarnUnless(ConnectionState == State.Initialized, " You must be in Initialized state to try to connect"))
            ExecuteOperation(operation => TryConnection(operation, callback), TimeOutType.NoTimeOut);
        else
            callback.Alive?.Invoke(ResultState.Failed);
    }

    public override void Close()
    {
        DebugLog("Close");
        bool canClose = ConnectionState is State.Initialized or State.Connected;
        if (!WarnUnless(canClose, "You must be in Connected or Initialized state to try to close"))
            return;
        StoredPrefsHelper.SetString(FBLastConnectionResult, "false");
        ExecuteOperation(_ => Disconnection(), TimeOutType.NormalTimeOut);
    }

    public override void GetImage(ImageCallback? callback, int width, int height)
    {
        DebugLog("GetImage");
        // The operation only starts the download, so later operations don't wait for the picture.
        if (IsConnectedOrWarn("get image"))
            ExecuteOperation(_ => TryGetUserImage(callback, width, height), TimeOutType.NormalTimeOut);
        else
            callback.Alive?.Invoke(null, "", null);
    }

    public override void FetchFriends(bool askForPermission, Action<ResultState>? callback)
    {
        DebugLog("FetchFriends");
        Run("fetch friends", TimeOutType.NormalTimeOut, operation => TryGetFriends(operation, askForPermission), callback);
    }

    /// <param name="count">Ignored, because the network decides the number.</param>
    public void FetchInvitableFriends(int count, bool askForPermission, Action<ResultState, FacebookInvitableFriend[]?>? callback)
    {
        DebugLog("FetchInvitableFriends");
        List<FacebookInvitableFriend>? found = null;
        Run(
            "fetch invitable friends",
            TimeOutType.NormalTimeOut,
            operation =>
            {
                found = [];
                return TryGetInvitableFriends(operation, askForPermission, found);
            },
            result => callback.Alive?.Invoke(result, found?.ToArray())
        );
    }

    public void Publish(Publication publication, bool askForPermission, Action<ResultState>? callback)
    {
        DebugLog($"Publish : {publication}");
        Run("publish", TimeOutType.NoTimeOut, operation => TryPublish(operation, publication, askForPermission), callback);
    }

    /// <summary>Sends a request to friends. The callback also gets what was sent.</summary>
    public void SendRequest(RequestParameters parameters, Action<ResultState, Request[]?>? callback)
    {
        DebugLog($"SendRequest : {parameters}");
        Request[]? sent = null;
        Run(
            "send request",
            TimeOutType.NoTimeOut,
            operation => TrySendRequest(operation, parameters, request => sent = [request]),
            result => callback.Alive?.Invoke(result, sent)
        );
    }

    /// <summary>Reads all requests that wait for the player.</summary>
    public void ReadPendingRequests(Action<ResultState, Request[]?>? callback)
    {
        DebugLog("ReadPendingRequests");
        Request[]? read = null;
        Run(
            "read pending requests",
            TimeOutType.NormalTimeOut,
            operation => TryReadAllRequests(operation, requests => read = requests),
            result => callback.Alive?.Invoke(result, read)
        );
    }

    public void DeletePendingRequests(Request request)
    {
        DebugLog($"DeletePendingRequests {request}");
        Run("delete a request", TimeOutType.NormalTimeOut, operation => TryDeletePendingRequests(operation, request), null);
    }

    public void DeleteAllPendingRequests()
    {
        DebugLog("DeleteAllPendingRequests");
        if (IsConnectedOrWarn("delete all requests"))
            ExecuteOperation(TryDeleteAllPendingRequests, TimeOutType.NormalTimeOut);
    }

    public void SendInvite(FacebookAppInvite invite, Action<ResultState>? callback)
    {
        DebugLog($"SendInvite : {invite}");
        if (!WarnUnless(ConnectionState != State.Created, "You must be in Initialized state to try to invite friends"))
            callback.Alive?.Invoke(ResultState.Failed);
        else
            ExecuteOperation(operation => RunAndReport(operation, TrySendInvite(operation, invite), callback), TimeOutType.NoTimeOut);
    }

    /// <summary>Gets whether the player likes a page. The callback isn't called if the player isn't connected.</summary>
    public void GetPageLike(string targetPageId, bool askForPermission, Action<ResultState, bool>? callback)
    {
        DebugLog($"GetPageLike : {targetPageId}");
        if (!IsConnectedOrWarn("get page likes"))
            return;
        Run(
            "get page likes",
            TimeOutType.NormalTimeOut,
            operation => TryGetPageLike(operation, targetPageId, askForPermission),
            result => callback.Alive?.Invoke(result, result == ResultState.Success && FacebookProfile.PageLikes.ContainsKey(targetPageId))
        );
    }

    public override void ProveIdentity(Action<JSONClass?> callback) => Network.ProveIdentity(callback);

    private bool IsConnectedOrWarn(string wish) =>
        WarnUnless(ConnectionState == State.Connected, $"You must be in Connected state to try to {wish}");

    private bool WarnUnless(bool isRight, string refusal)
    {
        if (!isRight)
            Logger.LogWarning(nameof(FacebookAPI), $"{refusal}. Current state : {ConnectionState}");
        return isRight;
    }

    /// <summary>Runs an operation if the player is connected. The callback is called once in any case.</summary>
    private void Run(string wish, TimeOutType timeOut, Func<WaitingOperation, IEnumerator> operation, Action<ResultState>? callback)
    {
        if (IsConnectedOrWarn(wish))
            ExecuteOperation(running => RunAndReport(running, operation(running), callback), timeOut);
        else
            callback.Alive?.Invoke(ResultState.Failed);
    }

    private static IEnumerator RunAndReport(WaitingOperation operation, IEnumerator work, Action<ResultState>? callback)
    {
        yield return work;
        callback.Alive?.Invoke(operation.Result);
    }

    /// <summary>Sends a request to the network, and waits for the response. A late response is still read.</summary>
    /// <param name="read">Returns whether the response is valid.</param>
    /// <param name="failure">Logged before the network's error.</param>
    private IEnumerator RunRequest(
        WaitingOperation operation,
        Action<Action<NetworkResponse>> question,
        Func<NetworkResponse, bool>? read = null,
        string? failure = null
    )
    {
        operation.State = OperationState.Running;
        question(answer =>
        {
            bool isGood = HandleError(answer);
            if (!isGood && failure is not null)
                Logger.LogWarning(nameof(FacebookAPI), $"{failure}{answer.Error} : {answer.ErrorMessage}");
            operation.State = isGood && read?.Invoke(answer) != false ? OperationState.Success : OperationState.Failed;
        });
        while (operation.IsRunning)
            yield return null;
    }

    private IEnumerator Get(WaitingOperation operation, string path, Func<NetworkResponse, bool> read, string? failure = null) =>
        RunRequest(operation, answer => Network.SendRequest("GET", path, answer), read, failure);

    /// <summary>Returns whether the request succeeded. Signs the player out if the token has expired.</summary>
    private bool HandleError(NetworkResponse answer)
    {
        if (answer.Error.Length > 0)
        {
            Logger.LogError(nameof(FacebookAPI), $"Error : {answer.Error} : {answer.ErrorCode} : {answer.ErrorMessage}");
            if (answer.ErrorCode != OAuthAccessTokenError)
                return false;
            Logger.LogError(nameof(FacebookAPI), "Log out player because the access token is expired.");
            Network.SignOut();
            ConnectionState = State.Initialized;
            return false;
        }
        if (!answer.IsCancelled && Network.IsSignedIn)
            return true;
        // The player has cancelled, or is no longer signed in.
        Logger.LogWarning(nameof(FacebookAPI), "An unknown error occurred.");
        return false;
    }

    private void DebugLog(string label, NetworkResponse answer)
    {
        if (_socialManager.DebugMode)
            DebugLog($"{label}{answer}");
    }
}
