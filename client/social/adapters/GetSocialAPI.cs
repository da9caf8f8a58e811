/*
 * Imitates a social network by moving through the connection states and reporting results without
 * contacting a service. Initialize leads from Created to Initialized, and Connect with a login
 * from there to Connected, which most requests require. Accepted requests go through the operation
 * queue of the base class, so their results come later, while refused ones are reported at once.
 * An open window occupies that queue until it is closed.
 */
using System.Collections;

namespace Social;

/// <summary>
/// A placeholder for an invitation service, which this game doesn't have. Operations of a connected player succeed, but nothing is sent.
/// </summary>
public sealed class GetSocialAPI(SocialManager socialManager) : SocialAPI(socialManager, SocialType.GetSocial)
{
    private const string CurrentUserId = "me";

    /// <summary>
    /// Written by the two window methods. The waiting routine and OpenView read it when they run.
    /// </summary>
    private bool _hasWindowOpened;

    /// <summary>
    /// Works only once, from Created. The state changes when the queued operation runs, so calling
    /// Connect right after this still finds Created and fails. Wait for the callback instead.
    /// </summary>
    public override void Initialize(Action<ResultState>? callback)
    {
        if (ConnectionState != State.Created)
            callback.Alive?.Invoke(ResultState.Failed);
        else
            Queue(" Try Initialization.", TimeOutType.NormalTimeOut, callback, State.Initialized);
    }

    /// <summary>
    /// This overload fails in any state and leaves the state as it is.
    /// </summary>
    public override void Connect(Action<ResultState>? callback)
    {
        Logger.LogError(nameof(GetSocialAPI), "Obsolete : Use Connect(string userLogin, Action<ResultState> callback) instead.");
        callback.Alive?.Invoke(ResultState.Failed);
    }

    public void Connect(string userLogin, Action<ResultState>? callback)
    {
        // Already connected counts as success and is reported at once, without the queue.
        if (ConnectionState == State.Connected)
            callback.Alive?.Invoke(ResultState.Success);
        else if (ConnectionState != State.Initialized)
            Fail(" You must be in Initialized state to try to connect.", callback);
        else
            Queue("Successfully Fake logged in to GetSocial.", TimeOutType.NormalTimeOut, callback, State.Connected);
    }

    public void SetNickname(string nickname, Action<ResultState>? callback) => QueueConnected("set nickname", "TrySetNickname", callback);

    public void SetAvatarURL(string avatarURL, Action<ResultState>? callback) =>
        QueueConnected("set avatar URL", "TrySetAvatarURL", callback);

    public override void FetchFriends(bool askForPermission, Action<ResultState>? callback) =>
        QueueConnected("fetch friends", "TryFetchFriends.", callback);

    public void AutoInvite(Action<ResultState>? callback)
    {
        if (ConnectionState == State.Connected)
            OpenView("TryAutoInvite.", callback);
        else
            Fail("You must be in Connected state to try to auto invite.", callback);
    }

    // If the player isn't connected, OpenChat and OpenChatRoom don't call the callback.

    public void OpenChat(string targetUserLogin, Action<ResultState>? callback)
    {
        if (ConnectionState == State.Connected)
            OpenView("TryOpenChat.", callback);
        else
            Fail("You must be in connected state to try to openChat.", null);
    }

    public void OpenChatRoom(string roomName, string roomTitle, Action<ResultState>? callback)
    {
        if (ConnectionState == State.Connected)
            OpenView("TryOpenChatRoom.", callback);
        else
            Fail("You must be in connected state to try to openChat room.", null);
    }

    public void GetInviteProviders(Action<ResultState, string[]?>? callback)
    {
        if (ConnectionState != State.Connected)
        {
            // The callback here has another signature than the one Fail takes, so it is called
            // separately, with null for the list. A connected player gets an empty list instead.
            Fail("You must be in Connected state to try to get providers.", null);
            callback.Alive?.Invoke(ResultState.Failed, null);
            return;
        }
        DebugLog("Invite Providers : ");
        callback.Alive?.Invoke(ResultState.Success, []);
    }

    /// <summary>
    /// Has no callback. The only effect is a warning if the player isn't connected.
    /// </summary>
    public void Invite(string provider, string subject, string text, Texture? image)
    {
        if (ConnectionState != State.Connected)
            Fail("You must be in Connected state.", null);
    }

    public override void GetImage(ImageCallback? callback, int width, int height)
    {
        if (ConnectionState != State.Connected)
            Fail("You must be in Connected state to try to get image.", null);
        // Called in any state, so the caller gets an answer even after the warning. The picture is
        // null, which receivers have to handle.
        callback.Alive?.Invoke(null, CurrentUserId, null);
    }

    public override void Close()
    {
        DebugLog("Close.");
        // Goes back to Initialized rather than Created, so that Connect can be used again without
        // another Initialize.
        if (ConnectionState is State.Initialized or State.Connected)
            ConnectionState = State.Initialized;
        else
            Fail(" You must be in Connected or Initialized state to try to close.", null);
    }

    public override bool CanExecuteAPI() => false;

    public override bool IsConnected() => ConnectionState == State.Connected;

    public override bool CanAutoConnect() => true;

    public bool HasViewOpened() => _hasWindowOpened;

    /// <summary>Delays later operations until the window is closed.</summary>
    public void OnWindowOpened()
    {
        // A repeated call must not queue a second wait for the same window.
        if (_hasWindowOpened)
            return;
        _hasWindowOpened = true;
        // Has no time limit, since the player decides how long the window stays open. With the
        // normal one the queue would move on after 20 seconds.
        ExecuteOperation(WaitForWindow, TimeOutType.NoTimeOut);
        DebugLog("Window opened.");
    }

    /// <summary>
    /// Clearing the flag lets WaitForWindow finish at its next check, and the queue continues.
    /// </summary>
    public void OnWindowClosed()
    {
        _hasWindowOpened = false;
        DebugLog("Window Closed.");
    }

    /// <summary>
    /// Lower case by invariant rules, so the result doesn't depend on the device's language:
    /// GetSocial becomes "getsocial".
    /// </summary>
    public static string GetProviderIdentity(SocialType socialType) => socialType.ToString().ToLowerInvariant();

    private IEnumerator WaitForWindow(WaitingOperation operation)
    {
        operation.State = OperationState.Running;
        while (_hasWindowOpened)
            yield return null;
        operation.State = OperationState.Success;
    }

    /// <summary>
    /// Checks the connection at the time of the call, not when the operation gets its turn.
    /// </summary>
    private void QueueConnected(string wish, string step, Action<ResultState>? callback)
    {
        if (ConnectionState == State.Connected)
            Queue(step, TimeOutType.NormalTimeOut, callback);
        else
            Fail($"You must be in Connected state to try to {wish}.", callback);
    }

    /// <summary>
    /// Queues a step that succeeds as soon as it runs. Without a next state the connection state
    /// stays the same.
    /// </summary>
    private void Queue(string step, TimeOutType timeOut, Action<ResultState>? callback, State? next = null)
    {
        ExecuteOperation(Finish, timeOut);

        IEnumerator Finish(WaitingOperation operation)
        {
            DebugLog(step);
            // Set before the callback runs, so that a callback of Initialize can call Connect
            // directly.
            ConnectionState = next ?? ConnectionState;
            operation.State = OperationState.Success;
            callback.Alive?.Invoke(ResultState.Success);
            yield break;
        }
    }

    /// <summary>
    /// Queues the opening of a view. Whether another one is open is checked when the operation
    /// runs, and the callback then gets Failed.
    /// </summary>
    private void OpenView(string step, Action<ResultState>? callback)
    {
        ExecuteOperation(Open, TimeOutType.NoTimeOut);

        IEnumerator Open(WaitingOperation operation)
        {
            if (_hasWindowOpened)
                Logger.LogError(nameof(GetSocialAPI), "Another view is already opened.");
            else
                DebugLog(step);
            operation.State = _hasWindowOpened ? OperationState.Failed : OperationState.Success;
            // The result is derived from the operation's state, so the state has to be set first.
            callback.Alive?.Invoke(operation.Result);
            yield break;
        }
    }

    /// <summary>
    /// Logs the reason with the current state and reports the failure immediately, ahead of
    /// operations still in the queue. Callers pass null if they report in another way or not at
    /// all.
    /// </summary>
    private void Fail(string reason, Action<ResultState>? callback)
    {
        Logger.LogWarning(nameof(GetSocialAPI), $"{reason} Current state : {ConnectionState}");
        callback.Alive?.Invoke(ResultState.Failed);
    }
}
