using Analytics;

namespace Social;

/// <summary>Owns the adapters of all social services, and the list of the player's friends.</summary>
public sealed class SocialManager : Singleton<SocialManager>
{
    [Authored]
    internal bool _debugMode;

    /// <summary>One adapter for each service, in a fixed order.</summary>
    internal readonly List<SocialAPI> _socialAPI = [];

    private static Listeners<Action> _initializedEvent;

    private FriendsManager? _friendsManager;

    static SocialManager() => GameLoop.Ended += static () => _initializedEvent = default;

    public static event Action InitializedEvent
    {
        add => _initializedEvent.Add(value);
        remove => _initializedEvent.Remove(value);
    }

    public static FriendsManager FriendsManager => Instance.Friends;
    public static FriendsImageManager FriendsImageManager => FriendsManager.ImageManager;

    /// <summary>Whether the social services log more details.</summary>
    public bool DebugMode
    {
        get => _debugMode;
        set => _debugMode = value;
    }

    internal FriendsManager Friends => _friendsManager!;

    /// <summary>Returns the adapter of exactly this type, never a derived one.</summary>
    public static T? GetSocialAPI<T>()
        where T : SocialAPI
    {
        return Instance.GetAvailableSocialAPI<T>();
    }

    public T? GetAvailableSocialAPI<T>()
        where T : SocialAPI
    {
        return (T?)_socialAPI.Find(static way => way.GetType() == typeof(T));
    }

    /// <summary>Returns the name of a service in the statistics.</summary>
    public static SocialPlatformType GetPlatformType(SocialType socialType) => SocialPlatformType.Of(socialType);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void Initialize()
    {
        base.Initialize();
        _friendsManager = new FriendsManager(this);
        _socialAPI.AddRange([
            new FacebookAPI(this, new Club()),
            new GameCenterAPI(this),
            new GooglePlayAPI(this),
            new GetSocialAPI(this),
            new TwitterAPI(this),
        ]);
        _initializedEvent.Alive?.Invoke();
    }

    protected override void OnAppPause(bool paused)
    {
        if (paused)
            _friendsManager?.WriteOnDisk();
    }

    protected override void OnAppQuit() => _friendsManager?.WriteOnDisk();

    protected override void OnDestroy()
    {
        foreach (SocialAPI way in _socialAPI)
            way.Destroy();
        base.OnDestroy();
    }
}
