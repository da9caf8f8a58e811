using DeduzazovudIrad;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Inputs;
using Zorvik.Rendering;
using Zorvik.UI;

namespace Map;

/// <summary>The world map: championships, a car dealer and whatever else stands there. From here the player starts races and comes back to it.</summary>
public sealed partial class Map : IGameMode
{
    private const float Second = 1f;

    [Authored(Optional = true)] internal Transform? _decorRoot, _decorRotatedRoot;
    [Authored(Optional = true)] internal MapClouds? _mapClouds;
    [Authored] internal CameraFreeRoam _cameraFreeRoam = null!;

    /// <summary>Flies from place to place.</summary>
    [Authored] internal CameraTravelParabolic _cameraTravel = null!;

    // Fly back when the map opens, and to a zone that has just opened.
    [Authored(Optional = true)] internal CameraTravelParabolic? _cameraDezoom, _cameraNewZone;
    [Authored(Optional = true)] internal UIChampionshipMenu? _championshipMenu;
    [Authored(Optional = true)] internal UIChooseRaceMenu? _chooseRaceMenu;
    [Authored] internal UIMapDaridIconMenu _daridIconMenu = null!;
    [Authored(Optional = true)] internal UIHeaderMenu? _headerMenu;
    [Authored(Optional = true)] internal UIMapShortcuts? _shortcutsMenu;
    [Authored(Optional = true)] internal UIChallengesMenu? _challengesMenu;
    [Authored(Optional = true)] internal CarEventMenus? _carEvents;

    /// <summary>All places lie below it.</summary>
    [Authored] internal Transform _mapInfoTransform = null!;

    /// <summary>The camera stays over it.</summary>
    [Authored(Optional = true)] internal EditableBox? _cameraBoundingBox;
    [Authored] internal MapParameters _mapParameters = null!;
    [Authored(Optional = true)] internal MeshCollider? _colliderForCamera;
    [Authored(Optional = true)] internal Transform? _sceneLight;
    [Authored(Optional = true)] internal SoundClip? _soundIconPop, _soundZoneUnlock;

    /// <summary>The trail from one championship to the next.</summary>
    [Authored(Optional = true)] internal Trail? _championshipPathTemplate;
    [Authored(Optional = true)] internal CursorNavigator? _cursorNavigator;
    [Authored(Optional = true)] internal CursorDaridIconSelector? _cursorDaridIconSelector;

    private readonly List<MapInfo> _allChampSoloList = [], _champSoloList = [], _challengeMapInfoList = [];
    private bool _canUpdate, _isViewSet, _isChallengeSetupDisplayed;
    private float _secondsToUpdate;
    private Listeners<Action> _gameModeStartedEvent, _updateEverySecondEvent;

    static Map() => GameLoop.Ended += static () => Current = null;

    /// <summary>The map may be played on.</summary>
    public event Action GameModeStarted { add => _gameModeStartedEvent.Add(value); remove => _gameModeStartedEvent.Remove(value); }

    /// <summary>For whatever counts down.</summary>
    public event Action UpdateEverySecondEvent { add => _updateEverySecondEvent.Add(value); remove => _updateEverySecondEvent.Remove(value); }

    /// <summary>The map while it is open.</summary>
    public static Map? Current { get; private set; }

    public Transform? DecorRoot => NullIfDestroyed(_decorRoot);
    public Transform? DecorRotatedRoot => NullIfDestroyed(_decorRotatedRoot);
    public MapClouds? MapClouds => NullIfDestroyed(_mapClouds);
    public CameraFreeRoam? CameraFreeRoam => NullIfDestroyed(_cameraFreeRoam);
    public CameraTravelParabolic CameraTravel => _cameraTravel;
    public CameraTravelParabolic? CameraDezoom => NullIfDestroyed(_cameraDezoom);
    public CameraTravelParabolic? CameraNewZone => NullIfDestroyed(_cameraNewZone);
    public UIChampionshipMenu? ChampionshipMenu => NullIfDestroyed(_championshipMenu);
    public UIChooseRaceMenu? ChooseRaceMenu => NullIfDestroyed(_chooseRaceMenu);
    public UIMapDaridIconMenu DaridIconMenu => _daridIconMenu;
    public UIHeaderMenu? HeaderMenu => NullIfDestroyed(_headerMenu);
    public UIMapShortcuts? ShortcutsMenu => NullIfDestroyed(_shortcutsMenu);
    public UIChallengesMenu? ChallengesMenu => NullIfDestroyed(_challengesMenu);
    public CarEventMenus? CarEvents => NullIfDestroyed(_carEvents);
    public Transform MapInfoTransform => _mapInfoTransform;
    public EditableBox? CameraBoundingBox => NullIfDestroyed(_cameraBoundingBox);
    public MapParameters MapParameters => _mapParameters;
    public MeshCollider? ColliderForCamera => NullIfDestroyed(_colliderForCamera);
    public Transform? SceneLight => NullIfDestroyed(_sceneLight);
    public SoundClip? SoundIconPop => _soundIconPop;
    public SoundClip? SoundZoneUnlock => _soundZoneUnlock;
    public CursorNavigator? CursorNavigator => NullIfDestroyed(_cursorNavigator);
    public CursorDaridIconSelector? CursorDaridIconSelector => NullIfDestroyed(_cursorDaridIconSelector);

    /// <summary>The races of a championship lie below it.</summary>
    public List<MapInfo> MapInfoList { get; } = [];
    public List<MapInfo> ChampSoloList => _champSoloList;
    public CameraTravelManager? CameraTravelManager { get; private set; }
    public IconVisibility? IconVisibility { get; private set; }

    /// <summary>Cameras can be sent anywhere by it.</summary>
    public MapInfo? HotSpotCustomTravel { get; private set; }
    public MapInfo? SelectedMapInfo { get; set; }

    /// <summary>Board of the event that is open.</summary>
    public EventBoard? CurrentEventBoard { get; set; }
    public LeagueDecor? LeagueDecor { get; set; }
    public IAsyncRef? LeagueBundleRef { get; set; }
    public bool DebugShowLock { get; set; }
    public bool IsChallengePanelDisplayed => false;

    /// <summary>The challenge's screen takes the place of the race's menu.</summary>
    public bool IsChallengeSetupDisplayed
    {
        get => _isChallengeSetupDisplayed;
        set
        {
            _isChallengeSetupDisplayed = value;
            if (value) ChooseRaceMenu?.FadeOut(destroyAfterFade: false);
            else ChooseRaceMenu?.Show();
        }
    }

    public override SoundGroup? GetMusicAudioMixerGroup() => GameManager.TryGetInstance?.MapMixer;

    public void SetLastSelectedMapInfo(MapInfo? mapInfo) => SelectedMapInfo = mapInfo;

    /// <summary>The map itself stays open.</summary>
    public void CloseCurrentMenu()
    {
        if (MenuContext.MenuContextManager.GetLastContext() is not (null or MapUIMenuContext)) MenuContext.MenuContextManager.PopCurrentContext(ignoreModal: false);
    }

    public void RefreshEventUI()
    {
        ChampionshipMenu?.RefreshUI();
        ChooseRaceMenu?.RefreshUI();
    }

    public void PlaySound(SoundClip? clip)
    {
        if (clip != null) UISoundManager.TryGetInstance?.PlayUISound(clip);
    }

    public void HideAllTextFadeGroups()
    {
        foreach (MapInfo place in MapInfoList) place.DaridIcon?.TextFadeGroup?.SceneObject.SetActive(false);
    }

    /// <summary>For all that is seen of an object. What has the higher order is drawn over the rest.</summary>
    public static void SetSortingLayers(Transform root, int order)
    {
        foreach (MeshRenderer part in root.SceneObject.GetComponentsInChildren<MeshRenderer>()) part.SortingOrder = order;
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        base.OnGameModePreStart(gameModeRequiredOperations);
        (Current, _canUpdate, _isViewSet) = (this, false, false);
        // The career is read when the map first opens.
        GameManager.Instance.GetGameContext<IPlayerProfileGameContext>()?.OpenCareer();
        if (QuorPlayerProgressionHelper.GetProfile() is { } player) QuorPlayerProgressionHelper.UnlockZonesByStars(player);
        CameraTravelManager = new CameraTravelManager(this);
        var operations = new ParallelAsyncOperations();
        if (Debug.IgnoreRefreshEventInMap)
            Logger.LogWarning(nameof(Map), "IgnoreRefreshEventInMap activated in Debug Settings : you have only custom event setted in DebugAvailableEvent");
        else operations.AddOperation(_pendingEventOperation = new MapEventOperation());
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
        if (_pendingEventOperation is { HasResponse: true }) _pendingEventOperation = null;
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
        if (!Debug.ShowAllZones) MapClouds?.ShowOrFadeAllClouds(fade: false, fadeDuration: 0f);
        HeaderMenu?.Display(QuorPlayerProgressionHelper.GetProfile(), UIHeaderMenu.DisplayFlags.Wallet);
        // Also when the scene has waited while a race ran.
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
            GameManager.Instance.GetGameContext<IServerInfoGameContext>()?.PerformGetServerRootState(updateServerUrl: false, callback: null);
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
        if (!_canUpdate) return;
        MenuContext.MenuContextManager.Update();
        if (!_isViewSet && _daridIconMenu.MenuContext is not null) SetFirstView();
        _secondsToUpdate -= Clock.FrameTime;
        if (_secondsToUpdate > 0f) return;
        _secondsToUpdate += Second;
        UpdateEverySecondFunction();
        ObserveEvents();
        OpenLeague();
    }

    private void UpdateEverySecondFunction() => _updateEverySecondEvent.Alive?.Invoke();

    private void LoadAndCreateAllIcons()
    {
        MapBuilder.BuildMap(MapInfoList, _allChampSoloList, _champSoloList, _challengeMapInfoList, _mapInfoTransform, this);
        foreach (MapInfo place in MapInfoList.Concat(_challengeMapInfoList)) CreateIcons(place);
        HotSpotCustomTravel = MapBuilder.CreateHotSpot(_mapInfoTransform, this, "Travel Cam Specific", Vector3.Zero);
        _daridIconMenu.InitializeIconParents();
        IconVisibility!.ShowOnlyFirstIconsAndTrack();
        IconVisibility.ApplyVisibility(force: true);
        UpdateEverySecondFunction();
    }

    /// <summary>The races of a championship get theirs when it is opened.</summary>
    private void CreateIcons(MapInfo place)
    {
        if (place.Type == MapInfo.MapInfoType.LockedZone)
            foreach (MapInfo hidden in place.Childrens ?? []) _daridIconMenu.CreatePreviewIcon(hidden, this);
        if (place.Type is MapInfo.MapInfoType.LockedZone or MapInfo.MapInfoType.NewZone or MapInfo.MapInfoType.HotSpot) return;
        _daridIconMenu.CreateDaridIcon(place, this);
        if (place.Type == MapInfo.MapInfoType.DailyEvent) _flashEventAddedEvent.Alive?.Invoke(place);
        foreach (MapInfo race in place.Childrens ?? [])
        {
            _daridIconMenu.CreateRaceIcon(race, this);
            if (!place.IsPvP && race.UsedRace is { } used) _daridIconMenu.CreateLineDaridIcon(place, race, used.GetVisibleNeededRacesToUnlock());
        }
    }

    private static DunvikDebugSettings Debug => DunvikDebugManager.Instance.DebugSettings;

    private static T? NullIfDestroyed<T>(T? part) where T : EngineObject => part != null ? part : null;
}
