using System.Collections;

namespace Social;

/// <summary>The way to one social service: who the player is there, whom he knows, and one wish after the other.</summary>
public abstract partial class SocialAPI(SocialManager socialManager, SocialType apiType)
{
    private protected readonly SocialManager _socialManager = socialManager;
    protected readonly List<Friend> _friends = [];
    protected readonly List<Achievement> _achievements = [];
    protected readonly List<Request> _requests = [];

    private State _connectionState = State.Created;
    private Listeners<Action> _stateChanged;

    /// <summary>What the service allows right now.</summary>
    public enum State
    {
        Created = 0,
        Initialized = 1,
        Connected = 2,

        /// <summary>The player is signing in.</summary>
        Busy = 3,
    }

    /// <summary>What a callback hears.</summary>
    public enum ResultState
    {
        Success = 0,
        Failed = 1,
        Cancelled = 2,
        Pending = 3,
    }

    /// <summary>The player has been signed in or out, perhaps some time after he wanted it.</summary>
    public event Action StateChanged { add => _stateChanged.Add(value); remove => _stateChanged.Remove(value); }

    public SocialType ApiType => apiType;

    /// <summary>The player's, on the service. Empty while nobody is connected.</summary>
    public string UserId { get; protected set; } = "";
    public Texture? UserImage { get; set; }

    // Copies: what the service tells next changes the lists.
    public Friend[] Friends => [.. _friends];
    public Achievement[] Achievements => [.. _achievements];
    public Request[] Requests => [.. _requests];

    /// <summary>How the service calls the player; known once it is connected.</summary>
    public virtual string UserName => "";

    protected State ConnectionState
    {
        get => _connectionState;
        set
        {
            if (_connectionState == value) return;
            _connectionState = value;
            _stateChanged.Alive?.Invoke();
        }
    }

    public State GetState() => ConnectionState;

    public string[] GetFriendsId() => [.. _friends.Select(static friend => friend.UserId)];

    public Achievement? GetAchievement(string id) => _achievements.Find(achievement => achievement.Id == id);

    /// <summary>Whether a friend's picture can be shown at once.</summary>
    public bool HasImage(string userId) => _socialManager.Friends.HasImage(apiType, userId);

    public abstract void Initialize(Action<ResultState>? callback);

    /// <summary>Signs the player in. Who is connected already succeeds at once.</summary>
    public abstract void Connect(Action<ResultState>? callback);

    /// <summary>Fetches the player's own picture. Sizes in pixels, -1 for any.</summary>
    public abstract void GetImage(ImageCallback? callback, int width, int height);

    /// <param name="askForPermission">The player may be asked for leave.</param>
    public abstract void FetchFriends(bool askForPermission, Action<ResultState>? callback);

    /// <summary>Signs the player out. He isn't signed in by himself next time.</summary>
    public abstract void Close();

    /// <summary>Whether the service can be used on this device at all.</summary>
    public abstract bool CanExecuteAPI();

    public abstract bool IsConnected();

    /// <summary>Whether the player would be connected without being asked. Only known once the service is initialized.</summary>
    public abstract bool CanAutoConnect();

    public virtual void Destroy()
    {
    }

    /// <summary>
    /// Answers by what the service shows the game's own services who the player is: their names for it and its texts. None when it can't.
    /// </summary>
    public virtual void ProveIdentity(Action<JSONClass?> callback) => callback(null);

    /// <summary>After the friends were fetched: only those of the account that is connected now stay known.</summary>
    protected void PostGetFriends()
    {
        _socialManager.Friends.Integrate(_friends);
        _socialManager.Friends.TrimBySourceUserId(apiType, UserId);
    }

    protected void DebugLog(string message)
    {
        if (_socialManager.DebugMode) Logger.Log(GetType().Name, message);
    }
}

/// <param name="customData">Whatever came with the question.</param>
public delegate void ImageCallback(Texture? image, string userId, object? customData);
