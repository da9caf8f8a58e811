using System.Collections;

namespace Social;

/// <summary>Connects the game to one social service, where the player has an identity and friends.</summary>
public abstract class SocialAPI(SocialManager socialManager, SocialType apiType)
{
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

    /// <summary>The state of an operation.</summary>
    public enum OperationState
    {
        Idle = 0,
        Running = 1,
        Success = 2,
        Failed = 3,
        Cancelled = 4,
    }

    public enum TimeOutType
    {
        /// <summary>For operations that wait for the player.</summary>
        NoTimeOut = 0,
        NormalTimeOut = 1,
    }

    /// <summary>Seconds after which the next operation starts anyway. Doesn't apply to operations that wait for the player.</summary>
    public const float MaxOperationDuration = 20f;

    private protected readonly SocialManager _socialManager = socialManager;
    protected readonly List<Friend> _friends = [];
    protected readonly List<Achievement> _achievements = [];
    protected readonly List<Request> _requests = [];
    private readonly Queue<WaitingOperation> _operations = new();

    private State _connectionState = State.Created;
    private Listeners<Action> _stateChanged;
    private IAsyncOperation? _sequencerOperation;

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

    /// <summary>Queues an operation. The adapter runs its operations one after the other.</summary>
    /// <param name="operation">
    /// The routine to run. It stores its result in the <see cref="WaitingOperation.State"/> of the operation that is passed to it.
    /// </param>
    protected void ExecuteOperation(Func<WaitingOperation, IEnumerator> operation, TimeOutType timeOutType)
    {
        if (_socialManager.DebugMode)
            DebugLog($"{operation.Method.Name} executed by {Environment.StackTrace}");
        RunDelayedOperation(operation, timeOutType);
    }

    /// <summary>Runs the operation when its turn comes.</summary>
    private void RunDelayedOperation(Func<WaitingOperation, IEnumerator> operation, TimeOutType timeOutType)
    {
        _operations.Enqueue(new WaitingOperation(operation, timeOutType));
        if (_sequencerOperation is { IsDone: false })
            return;
        _sequencerOperation = new IAsyncOperation(SequenceOperation(), "Social sequencing");
        _sequencerOperation.Execute();
    }

    private IEnumerator SequenceOperation()
    {
        while (_operations.Count > 0)
        {
            yield return null;
            yield return RunNowOperation(_operations.Dequeue());
            yield return null;
        }
    }

    /// <summary>Runs an operation. If it takes too long, it counts as failed. Its routine continues, so that a late response is still used.</summary>
    private IEnumerator RunNowOperation(WaitingOperation operation)
    {
        double end = operation.TimeOutType == TimeOutType.NoTimeOut ? double.PositiveInfinity : Clock.RealTimeExact + MaxOperationDuration;
        RoutineEx routine = RoutineManager.Start(operation.Routine(operation));
        while (!routine.IsDone)
        {
            if (Clock.RealTimeExact >= end)
            {
                Logger.LogWarning(GetType().Name, "Operation took too long to execute. Abort it!");
                operation.Abort();
                yield break;
            }
            yield return null;
        }
    }

    /// <summary>An operation of the queue. It has its own state, so that a late response can't end a later operation.</summary>
    protected sealed class WaitingOperation(Func<WaitingOperation, IEnumerator> routine, TimeOutType timeOutType)
    {
        private OperationState _operationState;
        private bool _isAborted;

        public Func<WaitingOperation, IEnumerator> Routine => routine;
        public TimeOutType TimeOutType => timeOutType;

        /// <summary>State of the operation's latest request. An aborted operation stays failed.</summary>
        public OperationState State
        {
            get => _operationState;
            set
            {
                if (!_isAborted)
                    _operationState = value;
            }
        }

        public bool IsRunning => _operationState == OperationState.Running;

        /// <summary>Result for the operation's callback.</summary>
        public ResultState Result =>
            _operationState switch
            {
                OperationState.Success => ResultState.Success,
                OperationState.Cancelled => ResultState.Cancelled,
                _ => ResultState.Failed,
            };

        public void Abort()
        {
            _operationState = OperationState.Failed;
            _isAborted = true;
        }
    }
}

/// <param name="customData">Passed on from the request.</param>
public delegate void ImageCallback(Texture? image, string userId, object? customData);
