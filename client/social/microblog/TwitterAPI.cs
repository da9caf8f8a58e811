/*
 * Imitates a social service by stepping through connection states without network traffic.
 * Initialize leads from Created to Initialized, and Connect or EnterPin leads on to Connected,
 * which pictures, posts and user information require. Run wraps the work in an operation: its
 * routine logs the given steps and then calls the action, which usually sets the state or invokes
 * the callback. Requests for friends fail in every state. Two small data classes hold a user's
 * profile and the registration keys.
 */
using System.Collections;

namespace Social;

/// <summary>A placeholder for a microblog service, which this game doesn't have. Most operations succeed, but nothing is sent.</summary>
public sealed class TwitterAPI(SocialManager socialManager) : SocialAPI(socialManager, SocialType.Twitter)
{
    private const string CurrentUserId = "me";

    public override void Initialize(Action<ResultState>? callback)
    {
        // Only the step out of Created is handled. In a later state the call changes nothing and
        // leaves the callback uncalled.
        if (ConnectionState == State.Created)
        {
            Run(
                TimeOutType.NormalTimeOut,
                () => SetState(State.Initialized, callback),
                " Try Initialization.",
                " Initialization fake finished : True"
            );
        }
    }

    public override void Connect(Action<ResultState>? callback) => Connect("Try Connection.", callback);

    /// <summary>Connects the player. Accepts any PIN.</summary>
    public void EnterPin(string pin, Action<ResultState>? callback) => Connect(" Try Enter PIN.", callback);

    private void Connect(string step, Action<ResultState>? callback)
    {
        // The callback gets an answer in every state: success at once if already connected,
        // success through an operation from Initialized, and failure at once otherwise.
        if (ConnectionState == State.Connected)
            callback?.Invoke(ResultState.Success);
        else if (ConnectionState == State.Initialized)
            Run(TimeOutType.NoTimeOut, () => SetState(State.Connected, callback), step, " Connection fake finished : True");
        else
        {
            Warn(" You must be in Initialized state to try to connect.");
            callback?.Invoke(ResultState.Failed);
        }
    }

    public override void GetImage(ImageCallback? callback, int width, int height)
    {
        // The callback gets the user ID "me" but no picture, so receivers must accept null. The
        // requested size has no effect.
        if (ConnectionState == State.Connected)
            Run(TimeOutType.NormalTimeOut, () => callback?.Invoke(null, CurrentUserId, null), " Get image fake finished : True");
        else
            Warn("You must be in Connected state to try to get image.");
    }

    public override void FetchFriends(bool askForPermission, Action<ResultState>? callback)
    {
        // The state only decides whether an error or a warning is logged. The callback gets Failed
        // either way.
        if (ConnectionState == State.Connected)
            Logger.LogError(nameof(TwitterAPI), "No friends on Twitter.");
        else
            Warn("You must be in Connected state to try to fetch friends.");
        callback?.Invoke(ResultState.Failed);
    }

    public void Publish(Publication publication, Action<ResultState>? callback)
    {
        // The publication isn't read. Success depends only on being connected when the call is
        // made.
        if (ConnectionState == State.Connected)
            Run(TimeOutType.NormalTimeOut, () => callback?.Invoke(ResultState.Success));
        else
            Warn("You must be in Connected state.");
    }

    public void GetUserInfo()
    {
        if (ConnectionState == State.Connected)
            Run(TimeOutType.NormalTimeOut, static () => { });
        else
            Warn("You must be in Connected state.");
    }

    public override void Close()
    {
        // Goes back to Initialized and not to Created, so the player can connect again without
        // another Initialize.
        if (ConnectionState is State.Initialized or State.Connected)
            ConnectionState = State.Initialized;
        else
            Warn(" You must be in Connected or Initialized state to try to close.");
    }

    public override bool CanExecuteAPI() => true;

    /// <summary>Always returns false, and ends the connection.</summary>
    public override bool IsConnected()
    {
        // Asking changes the state, so the order of calls matters. For example, CanAutoConnect
        // returns true while Connected, but false right after this method has moved the state to
        // Initialized.
        if (ConnectionState == State.Connected)
            ConnectionState = State.Initialized;
        return false;
    }

    public override bool CanAutoConnect() => ConnectionState == State.Connected;

    private void SetState(State state, Action<ResultState>? callback)
    {
        // The state changes before the callback runs, so the callback can already make calls that
        // need the new state.
        ConnectionState = state;
        callback?.Invoke(ResultState.Success);
    }

    private void Run(TimeOutType timeOut, Action act, params string[] steps)
    {
        ExecuteOperation(Steps, timeOut);

        // An iterator's body runs only when it is stepped through, so neither the log lines nor
        // the action happen until the operation runs it.
        IEnumerator Steps(WaitingOperation operation)
        {
            foreach (string step in steps)
                DebugLog(step);
            act();
            // The only yield in the body. Without it the compiler wouldn't treat this function as
            // an iterator.
            yield break;
        }
    }

    private void Warn(string message) => Logger.LogWarning(nameof(TwitterAPI), $"{message} Current state : {ConnectionState}");
}

/// <summary>A user of the microblog service.</summary>
public sealed class TwitterProfile
{
    public string UserId = "";
    public string Name = "";
    public string AvatarUrl = "";

    public override string ToString() => $"UserId : {UserId}\nName : {Name}\nAvatarUrl : {AvatarUrl}\n";
}

/// <summary>The game's registration with the service. Empty, because there is none.</summary>
public sealed class TwitterSettings : SingletonDataAsset<TwitterSettings>
{
    // Stored; nothing reads them.
    [Authored]
    internal string _consumerKey = "";

    [Authored]
    internal string _consumerSecret = "";

    public string ConsumerKey
    {
        get => _consumerKey;
        set => _consumerKey = value;
    }

    public string ConsumerSecret
    {
        get => _consumerSecret;
        set => _consumerSecret = value;
    }
}
