using DeduzazovudIrad;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Inputs;
using Zorvik.Rendering;
using Zorvik.UI;

namespace Map;

/// <summary>The world map with championships, car dealers and other places. The player starts races from here and returns here afterwards.</summary>
public sealed partial class Map : IGameMode
{
    private const float Second = 1f;

    [Authored]
    internal Transform? _decorRoot;

    [Authored]
    internal Transform? _decorRotatedRoot;

    [Authored]
    internal MapClouds? _mapClouds;

    [Authored]
    internal CameraFreeRoam _cameraFreeRoam = null!;

    /// <summary>Moves the camera between places.</summary>
    [Authored]
    internal CameraTravelParabolic _cameraTravel = null!;

    // Cameras that zoom out when the map opens, and that fly to a zone that was just unlocked.
    [Authored]
    internal CameraTravelParabolic? _cameraDezoom;

    [Authored]
    internal CameraTravelParabolic? _cameraNewZone;

    [Authored]
    internal UIChampionshipMenu? _championshipMenu;

    [Authored]
    internal UIChooseRaceMenu? _chooseRaceMenu;

    [Authored]
    internal UIMapDaridIconMenu _daridIconMenu = null!;

    [Authored]
    internal UIHeaderMenu? _headerMenu;

    [Authored]
    internal UIMapShortcuts? _shortcutsMenu;

    [Authored]
    internal UIChallengesMenu? _challengesMenu;

    [Authored]
    internal CarEventMenus? _carEvents;

    /// <summary>Parent of all places.</summary>
    [Authored]
    internal Transform _mapInfoTransform = null!;

    /// <summary>Limits the camera's position.</summary>
    [Authored]
    internal EditableBox? _cameraBoundingBox;

    [Authored]
    internal MapParameters _mapParameters = null!;

    [Authored]
    internal MeshCollider? _colliderForCamera;

    [Authored]
    internal Transform? _sceneLight;

    [Authored]
    internal SoundClip? _soundIconPop;

    [Authored]
    internal SoundClip? _soundZoneUnlock;

    /// <summary>Template for trails between championships.</summary>
    [Authored]
    internal Trail? _championshipPathTemplate;

    [Authored]
    internal CursorNavigator? _cursorNavigator;

    [Authored]
    internal CursorDaridIconSelector? _cursorDaridIconSelector;

    private readonly List<MapInfo> _allChampSoloList = [];
    private readonly List<MapInfo> _champSoloList = [];
    private readonly List<MapInfo> _challengeMapInfoList = [];
    private bool _canUpdate;
    private bool _isViewSet;
    private bool _isChallengeSetupDisplayed;
    private float _secondsToUpdate;
    private Listeners<Action> _gameModeStartedEvent;
    private Listeners<Action> _updateEverySecondEvent;

    static Map() => GameLoop.Ended += static () => Current = null;

    /// <summary>Raised when the map is ready for input.</summary>
    public event Action GameModeStarted
    {
        add => _gameModeStartedEvent.Add(value);
        remove => _gameModeStartedEvent.Remove(value);
    }

    /// <summary>Raised once per second, for countdowns.</summary>
    public event Action UpdateEverySecondEvent
    {
        add => _updateEverySecondEvent.Add(value);
        remove => _updateEverySecondEvent.Remove(value);
    }

    /// <summary>The open map, or null.</summary>
    public static Map? Current { get; private set; }

    public Transform? DecorRoot => _decorRoot.Alive;
    public Transform? DecorRotatedRoot => _decorRotatedRoot.Alive;
    public MapClouds? MapClouds => _mapClouds.Alive;
    public CameraFreeRoam? CameraFreeRoam => _cameraFreeRoam.Alive;
    public CameraTravelParabolic CameraTravel => _cameraTravel;
    public CameraTravelParabolic? CameraDezoom => _cameraDezoom.Alive;
    public CameraTravelParabolic? CameraNewZone => _cameraNewZone.Alive;
    public UIChampionshipMenu? ChampionshipMenu => _championshipMenu.Alive;
    public UIChooseRaceMenu? ChooseRaceMenu => _chooseRaceMenu.Alive;
    public UIMapDaridIconMenu DaridIconMenu => _daridIconMenu;
    public UIHeaderMenu? HeaderMenu => _headerMenu.Alive;
    public UIMapShortcuts? ShortcutsMenu => _shortcutsMenu.Alive;
    public UIChallengesMenu? ChallengesMenu => _challengesMenu.Alive;
    public CarEventMenus? CarEvents => _carEvents.Alive;
    public Transform MapInfoTransform => _mapInfoTransform;
    public EditableBox? CameraBoundingBox => _cameraBoundingBox.Alive;
    public MapParameters MapParameters => _mapParameters;
    public MeshCollider? ColliderForCamera => _colliderForCamera.Alive;
    public Transform? SceneLight => _sceneLight.Alive;
    public SoundClip? SoundIconPop => _soundIconPop;
    public SoundClip? SoundZoneUnlock => _soundZoneUnlock;
    public CursorNavigator? CursorNavigator => _cursorNavigator.Alive;
    public CursorDaridIconSelector? CursorDaridIconSelector => _cursorDaridIconSelector.Alive;

    /// <summary>The places on the map. The races of a championship are its children.</summary>
    public List<MapInfo> MapInfoList { get; } = [];
    public List<MapInfo> ChampSoloList => _champSoloList;
    public CameraTravelManager? CameraTravelManager { get; private set; }
    public IconVisibility? IconVisibility { get; private set; }

    /// <summary>An invisible place to which the camera can be sent.</summary>
    public MapInfo? HotSpotCustomTravel { get; private set; }
    public MapInfo? SelectedMapInfo { get; set; }

    /// <summary>Leaderboard of the open event.</summary>
    public EventBoard? CurrentEventBoard { get; set; }
    public LeagueDecor? LeagueDecor { get; set; }
    public IAsyncRef? LeagueBundleRef { get; set; }
    public bool DebugShowLock { get; set; }
    public bool IsChallengePanelDisplayed => false;

    /// <summary>Whether the challenge screen is shown in place of the race menu.</summary>
    public bool IsChallengeSetupDisplayed
    {
        get => _isChallengeSetupDisplayed;
        set
        {
            _isChallengeSetupDisplayed = value;
            if (value)
                ChooseRaceMenu?.FadeOut(destroyAfterFade: false);
            else
                ChooseRaceMenu?.Show();
        }
    }

    public override SoundGroup? GetMusicAudioMixerGroup() => GameManager.TryGetInstance?.MapMixer;

    public void SetLastSelectedMapInfo(MapInfo? mapInfo) => SelectedMapInfo = mapInfo;

    /// <summary>Closes the open menu, but not the map itself.</summary>
    public void CloseCurrentMenu()
    {
        if (MenuContext.MenuContextManager.GetLastContext() is not (null or MapUIMenuContext))
            MenuContext.MenuContextManager.PopCurrentContext(ignoreModal: false);
    }

    public void RefreshEventUI()
    {
        ChampionshipMenu?.RefreshUI();
        ChooseRaceMenu?.RefreshUI();
    }

    public void PlaySound(SoundClip? clip)
    {
        if (clip != null)
            UISoundManager.TryGetInstance?.PlayUISound(clip);
    }

    public void HideAllTextFadeGroups()
    {
        foreach (MapInfo place in MapInfoList)
            place.DaridIcon?.TextFadeGroup?.SceneObject.SetActive(false);
    }

    /// <summary>Sets the order of all renderers of an object. Higher orders are drawn on top.</summary>
    public static void SetSortingLayers(Transform root, int order)
    {
        foreach (MeshRenderer part in root.SceneObject.GetComponentsInChildren<MeshRenderer>())
            part.SortingOrder = order;
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        base.OnGameModePreStart(gameModeRequiredOperations);
        Current = this;
        _canUpdate = false;
        _isViewSet = false;
        // The career is loaded when the map opens for the first time.
        GameManager.Instance.GetGameContext<IPlayerProfileGameContext>()?.OpenCareer();
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
            QuorPlayerProgressionHelper.UnlockZonesByStars(player);
        CameraTravelManager = new CameraTravelManager(this);
        var operations = new ParallelAsyncOperations();
        if (Debug.IgnoreRefreshEventInMap)
        {
            Logger.LogWarning(
                nameof(Map),
                "IgnoreRefreshEventInMap activated in Debug Settings : you have only custom event setted in DebugAvailableEvent"
            );
        }
        else
        {
            _pendingEventOperation = new MapEventOperation();
            operations.AddOperation(_pendingEventOperation);
        }
        operations.AddOperation(new MapGetRewardOperation());
        operations.AddOperation(MakeLeagueDecor());
        gameModeRequiredOperations.AddOperation(new MapPendingReportsOperation());
        gameModeRequiredOperations.AddOperation(operations);
    }

    protected override void OnPreStartOperationsComplete(IAsyncOperation operation)
    {
        base.OnPreStartOperationsComplete(operation);
        IconVisibility = new IconVisibility(MapInfoList, _challengeMapInfoList);
        _daridIconMenu.InitializePools();
        LoadAndCreateAllIcons();
        if (_pendingEventOperation is { HasSucceeded: true })
            _pendingEventOperation = null;
    }

    protected override void OnGameModeStart()
    {
        base.OnGameModeStart();
        ManageChampionshipPushes();
        StartRewards();
        StartInputs();
        _daridIconMenu.Show();
        ChooseRaceMenu?.Hide();
        HeaderMenu?.Show();
        ChallengesMenu?.Hide();
        if (!Debug.ShowAllZones)
            MapClouds?.ShowOrFadeAllClouds(fade: false, fadeDuration: 0f);
        HeaderMenu?.Display(QuorPlayerProgressionHelper.GetProfile(), UIHeaderMenu.DisplayFlags.Wallet);
        // Open the menus each time, even if the scene was kept during a race.
        if (_daridIconMenu.GetComponentInParent<MapUIFlowManager>(includeInactive: true) is { } screens)
        {
            screens.PushFirstLevelContexts();
            screens.LoadAdditionalMenus();
        }
        CarEvents?.Follow();
        StartCamera();
        CheckReward();
        _secondsToUpdate = Second;
        StartChallenges();
        if (!Debug.ForceOfflineMode)
        {
            GameManager
                .Instance.GetGameContext<IServerInfoGameContext>()
                ?.PerformGetServerRootState(updateServerUrl: false, callback: null);
        }
        if (CursorNavigator is { } cursor && CursorDaridIconSelector is { } selector)
        {
            selector.InitAtGameModeStart();
            cursor.InitAtGameModeStart();
        }
        _canUpdate = true;
        RequestEventRankings();
        _gameModeStartedEvent.Alive?.Invoke();
    }

    protected override void OnFrame()
    {
        if (!_canUpdate)
            return;
        MenuContext.MenuContextManager.Update();
        if (!_isViewSet && _daridIconMenu.MenuContext is not null)
            SetFirstView();
        _secondsToUpdate -= Clock.FrameTime;
        if (_secondsToUpdate > 0f)
            return;
        _secondsToUpdate += Second;
        UpdateEverySecondFunction();
        RefreshEventsIfDue();
        OpenLeague();
    }

    private void UpdateEverySecondFunction() => _updateEverySecondEvent.Alive?.Invoke();

    private void LoadAndCreateAllIcons()
    {
        MapBuilder.BuildMap(MapInfoList, _allChampSoloList, _champSoloList, _challengeMapInfoList, _mapInfoTransform, this);
        foreach (MapInfo place in MapInfoList.Concat(_challengeMapInfoList))
            CreateIcons(place);
        HotSpotCustomTravel = MapBuilder.CreateHotSpot(_mapInfoTransform, this, "Travel Cam Specific", Vector3.Zero);
        _daridIconMenu.InitializeIconParents();
        IconVisibility!.ShowOnlyFirstIconsAndTrack();
        IconVisibility.ApplyVisibility(force: true);
        UpdateEverySecondFunction();
    }

    /// <summary>Creates the icons of a place and its races. Pooled icons are created later, when they become visible.</summary>
    private void CreateIcons(MapInfo place)
    {
        if (place.Type == MapInfo.MapInfoType.LockedZone)
            foreach (MapInfo hidden in place.Childrens ?? [])
                _daridIconMenu.CreatePreviewIcon(hidden, this);
        if (place.Type is MapInfo.MapInfoType.LockedZone or MapInfo.MapInfoType.NewZone or MapInfo.MapInfoType.HotSpot)
            return;
        _daridIconMenu.CreateDaridIcon(place, this);
        if (place.Type == MapInfo.MapInfoType.DailyEvent)
            _flashEventAddedEvent.Alive?.Invoke(place);
        foreach (MapInfo race in place.Childrens ?? [])
        {
            _daridIconMenu.CreateRaceIcon(race, this);
            if (!place.IsPvP && race.UsedRace is { } used)
                _daridIconMenu.CreateLineDaridIcon(place, race, used.GetVisibleNeededRacesToUnlock());
        }
    }

    private static DunvikDebugSettings Debug => DunvikDebugManager.Instance.DebugSettings;
}
