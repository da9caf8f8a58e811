using System.Collections;

namespace Social;

/// <summary>Connects the game to one social service, where the player has an identity and friends.</summary>
public abstract partial class SocialAPI(SocialManager socialManager, SocialType apiType)
{
    private protected readonly SocialManager _socialManager = socialManager;
    protected readonly List<Friend> _friends = [];
    protected readonly List<Achievement> _achievements = [];
    protected readonly List<Request> _requests = [];

    private State _connectionState = State.Created;
    private Listeners<Action> _stateChanged;

    /// <summary>The state of the service, which determines what is possible.</summary>
    public enum State
    {
        Created = 0,
        Initialized = 1,
        Connected = 2,

        /// <summary>The player is signing in, or their data is being loaded.</summary>
        Busy = 3,
    }

    /// <summary>The result that callbacks get.</summary>
    public enum ResultState
    {
        Success = 0,
        Failed = 1,
        Cancelled = 2,
        Pending = 3,
    }

    /// <summary>Raised when the state of the service has changed, for example because the player was signed in or out.</summary>
    public event Action StateChanged
    {
        add => _stateChanged.Add(value);
        remove => _stateChanged.Remove(value);
    }

    public SocialType ApiType => apiType;

    /// <summary>The player's ID on the service. Empty until the service has sent it.</summary>
    public string UserId { get; protected set; } = "";
    public Texture? UserImage { get; set; }

    // Copies, because the next response changes the lists.
    public Friend[] Friends => [.. _friends];
    public Achievement[] Achievements => [.. _achievements];
    public Request[] Requests => [.. _requests];

    /// <summary>The player's name on the service. Empty until the service has sent it.</summary>
    public virtual string UserName => "";

    protected State ConnectionState
    {
        get => _connectionState;
        set
        {
            if (_connectionState == value)
                return;
            _connectionState = value;
            _stateChanged.Alive?.Invoke();
        }
    }

    public State GetState() => ConnectionState;

    public string[] GetFriendsId() => [.. _friends.Select(static friend => friend.UserId)];

    public Achievement? GetAchievement(string id) => _achievements.Find(achievement => achievement.Id == id);

    /// <summary>Returns whether a friend's picture can be shown immediately.</summary>
    public bool HasImage(string userId) => _socialManager.Friends.HasImage(apiType, userId);

    public abstract void Initialize(Action<ResultState>? callback);

    /// <summary>Signs the player in. Succeeds immediately if the player is connected already.</summary>
    public abstract void Connect(Action<ResultState>? callback);

    /// <summary>Fetches the player's own picture. Sizes in pixels, -1 for any.</summary>
    public abstract void GetImage(ImageCallback? callback, int width, int height);

    /// <param name="askForPermission">Whether the player may be asked for permission.</param>
    public abstract void FetchFriends(bool askForPermission, Action<ResultState>? callback);

    /// <summary>Signs the player out. Most services then don't sign them in automatically next time.</summary>
    public abstract void Close();

    /// <summary>Returns whether the service can be used on this device at all.</summary>
    public abstract bool CanExecuteAPI();

    public abstract bool IsConnected();

    /// <summary>Returns whether the player can be signed in automatically. May only be called after the service was initialised.</summary>
    public abstract bool CanAutoConnect();

    public virtual void Destroy() { }

    /// <summary>
    /// Requests a proof of who the player is on this social service, for the game's backend. The callback gets null if there is no proof.
    /// </summary>
    public virtual void ProveIdentity(Action<JSONClass?> callback) => callback(null);

    /// <summary>Stores the fetched friends, and removes the friends of the player's other accounts on this service.</summary>
    protected void PostGetFriends()
    {
        _socialManager.Friends.Integrate(_friends);
        _socialManager.Friends.TrimBySourceUserId(apiType, UserId);
    }

    protected void DebugLog(string message)
    {
        if (_socialManager.DebugMode)
            Logger.Log(GetType().Name, message);
    }
}

/// <param name="customData">Passed on from the request.</param>
public delegate void ImageCallback(Texture? image, string userId, object? customData);
