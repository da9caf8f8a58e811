/*
 * Runs sign-in, picture and friends requests against a platform's game service and reports the
 * outcome through callbacks. Connect, GetImage and FetchFriends check ConnectionState first, then
 * start a coroutine with ExecuteOperation or call back at once. The coroutine sends the request,
 * checks the WaitingOperation once per frame until the service's answer changes its state, and
 * then passes on the result. Initialize must come before Connect, and the picture and friends
 * requests need a finished sign-in. When Games is null, connecting and fetching friends report
 * success without sending anything. The stored sign-in result outlives the connection and decides
 * what CanAutoConnect returns.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace Social;

/// <summary>Connects the game to a platform's game service. On platforms without such a service, requests succeed without any effect.</summary>
/// <param name="lastResultKey">The key of the stored result of the last sign-in. Signing out sets the result to false.</param>
public abstract partial class PlatformGamesAPI(SocialManager socialManager, SocialType apiType, string lastResultKey)
    : SocialAPI(socialManager, apiType),
        IAchievementAPI
{
    private protected const string CurrentUserId = "me";

    /// <summary>The platform's game service; null on other platforms.</summary>
    public IPlatformGames? Games { get; internal set; }

    /// <summary>Seconds of real time for signing in.</summary>
    private protected virtual double SignInTimeout => double.PositiveInfinity;

    public override bool CanExecuteAPI() => Games is not null;

    /// <summary>
    /// Busy counts as connected here, whereas IsReady accepts nothing but Connected. A true result
    /// therefore doesn't mean that a new request would be accepted.
    /// </summary>
    public override bool IsConnected() => ConnectionState is State.Connected or State.Busy;

    /// <summary>Returns whether the player can be signed in automatically. Also true if they have never tried to sign in.</summary>
    public override bool CanAutoConnect()
    {
        if (ConnectionState != State.Initialized)
        {
            Logger.LogError(GetType().Name, $" Can Auto Connect must be called after initialization. Current state : {ConnectionState}");
            return false;
        }
        if (!StoredPrefsHelper.TryGetString(lastResultKey, out string last))
            return true;
        // Parsing ignores case, so both the "True" written after a sign-in and the "false" written
        // by Close are understood. Text that is neither counts as a failed sign-in.
        return bool.TryParse(last, out bool hasSucceeded) && hasSucceeded;
    }

    public override void Initialize(Action<ResultState>? callback)
    {
        OnBeforeRequest();
        // The call that finds Created moves the state on and reports Success. A repeated call
        // reports Failed and leaves the state, and so any existing connection, as it is.
        bool isFirst = ConnectionState == State.Created;
        if (isFirst)
        {
            DebugLog(" Try Initialization.");
            ConnectionState = State.Initialized;
        }
        callback.Alive?.Invoke(isFirst ? ResultState.Success : ResultState.Failed);
    }

    public override void Connect(Action<ResultState>? callback)
    {
        OnBeforeRequest();
        // An existing connection is a success without a new sign-in, while a state such as Busy
        // ends in the warning. The operation gets no time limit of its own because TryConnect
        // keeps a deadline from SignInTimeout.
        if (ConnectionState == State.Connected)
            callback.Alive?.Invoke(ResultState.Success);
        else if (ConnectionState == State.Initialized)
            ExecuteOperation(operation => TryConnect(operation, callback), TimeOutType.NoTimeOut);
        else
        {
            Warn(" You must be in Initialized state to try to connect.");
            callback.Alive?.Invoke(ResultState.Failed);
        }
    }

    public override void Close()
    {
        OnBeforeRequest();
        if (ConnectionState is not (State.Initialized or State.Connected))
        {
            Warn(" You must be in Connected or Initialized state to try to close.");
            return;
        }
        // State and stored result change before SignOut, so an override already finds the API in
        // Initialized. The stored "false" makes CanAutoConnect refuse until a later sign-in
        // succeeds.
        ConnectionState = State.Initialized;
        StoredPrefsHelper.SetString(lastResultKey, "false");
        SignOut();
    }

    public override void GetImage(ImageCallback? callback, int width, int height)
    {
        OnBeforeRequest();
        if (IsReady("try to get image"))
            ExecuteOperation(operation => TryGetImage(operation, callback), TimeOutType.NormalTimeOut);
        else
            callback.Alive?.Invoke(null, "", null);
    }

    public override void FetchFriends(bool askForPermission, Action<ResultState>? callback)
    {
        OnBeforeRequest();
        if (IsReady("try to fetch friends"))
            ExecuteOperation(operation => TryFetchFriends(operation, callback), TimeOutType.NormalTimeOut);
        else
            callback.Alive?.Invoke(ResultState.Failed);
    }

    /// <summary>Called before every request to the service.</summary>
    private protected virtual void OnBeforeRequest([CallerMemberName] string wish = "") { }

    /// <summary>Stores the player's data. It is kept after signing out, until another player signs in.</summary>
    private protected abstract void OnSignedIn(PlatformPlayer player);

    private protected virtual void SignOut() { }

    /// <summary>Called when the service has responded without the requested data.</summary>
    private protected virtual void OnFailed(string what) { }

    /// <summary>Called when the service hasn't responded to the sign-in in time. The response may still arrive.</summary>
    private protected virtual void OnSignInTimeout() { }

    private protected virtual void OnLateSignIn() { }

    private protected abstract IEnumerator TryGetImage(WaitingOperation operation, ImageCallback? callback);

    private protected bool IsReady(string wish)
    {
        if (ConnectionState == State.Connected)
            return true;
        Warn($" You must be in Connected state to {wish}.");
        return false;
    }

    private protected void Warn(string message) => Logger.LogWarning(GetType().Name, $"{message} Current state : {ConnectionState}");

    /// <param name="ask">Sends the request. Its argument is the callback for the request's result.</param>
    private protected static IEnumerator Wait(WaitingOperation operation, Action<Action<bool>> ask)
    {
        // Running must be set before the request is sent. If the service answers inside ask,
        // setting it afterwards would overwrite the answer and the loop would go on waiting.
        operation.State = OperationState.Running;
        ask(isDone => operation.State = isDone ? OperationState.Success : OperationState.Failed);
        while (operation.IsRunning)
            yield return null;
    }

    private IEnumerator TryConnect(WaitingOperation operation, Action<ResultState>? callback)
    {
        DebugLog(" Try Connection.");
        if (Games is not { } games)
        {
            DebugLog(" Connection fake finished : True");
            ConnectionState = State.Connected;
            callback.Alive?.Invoke(ResultState.Success);
            yield break;
        }
        // The default SignInTimeout makes this infinite, so time never ends the loop. With an
        // override of 10 and the clock at 50, waiting stops at 60.
        double end = Clock.RealTimeExact + SignInTimeout;
        bool isLate = false;
        operation.State = OperationState.Running;
        games.SignIn(OnConnectionFinished);
        while (operation.IsRunning && Clock.RealTimeExact < end)
            yield return null;
        // Still running here means that the deadline has passed. The request itself isn't
        // cancelled, so OnConnectionFinished can run after this coroutine has ended, and isLate
        // tells it so.
        if (operation.IsRunning)
        {
            Logger.LogError(GetType().Name, "Connection operation took too long to complete.");
            isLate = true;
            operation.State = OperationState.Failed;
            StoredPrefsHelper.SetString(lastResultKey, "false");
            OnSignInTimeout();
        }
        DebugLog($" Connection finished : {operation.State}");
        callback.Alive?.Invoke(operation.Result);

        // Runs when the service answers. In time, it leaves the callback to the coroutine, which
        // notices the changed operation state at its next check. After a timeout the callback has
        // already been called, so a late success calls it a second time with Success, while a late
        // failure doesn't.
        void OnConnectionFinished(PlatformPlayer? player)
        {
            StoredPrefsHelper.SetString(lastResultKey, $"{player is not null}");
            ConnectionState = player is null ? State.Initialized : State.Connected;
            operation.State = player is null ? OperationState.Failed : OperationState.Success;
            if (player is null)
            {
                OnFailed(" Connection to game center failed.");
                return;
            }
            // Set before OnSignedIn so that overrides can read the new player's ID and picture.
            // ParseFriends also builds the friends with this ID.
            UserId = player.Id;
            UserImage = player.Picture;
            OnSignedIn(player);
            if (!isLate)
                return;
            OnLateSignIn();
            callback.Alive?.Invoke(ResultState.Success);
        }
    }

    private IEnumerator TryFetchFriends(WaitingOperation operation, Action<ResultState>? callback)
    {
        DebugLog(" Try Get Friends.");
        if (Games is not { } games)
        {
            DebugLog(" Get Friends fake finished : True");
            callback.Alive?.Invoke(ResultState.Success);
            yield break;
        }
        // OnFriendsReceived runs before done changes the operation state, so the list is already
        // filled when the wait ends and the callback is called.
        yield return Wait(operation, done => games.LoadFriends(friends => done(OnFriendsReceived(friends))));
        DebugLog($" Get Friends finished : {operation.State}");
        callback.Alive?.Invoke(operation.Result);
    }

    private bool OnFriendsReceived(PlatformPlayer[]? friends)
    {
        // Null means failure and keeps the friends of an earlier fetch. An empty array is a
        // success that empties the list.
        if (friends is not null)
            ParseFriends(friends);
        else
            OnFailed(" Friends loading failed.");
        return friends is not null;
    }

    private void ParseFriends(PlatformPlayer[] friends)
    {
        // Clearing first keeps a repeated fetch from adding the same friends twice. PostGetFriends
        // comes last so that it finds the complete list.
        _friends.Clear();
        _friends.AddRange(friends.Select(friend => new Friend(ApiType, UserId, friend.Id, friend.Name) { Image = friend.Picture }));
        PostGetFriends();
    }
}
