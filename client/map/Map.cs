using DeduzazovudIrad;
using Zorvik.Common;
using Zorvik.GameManagement;
using Zorvik.Inputs;
using Zorvik.UI;

namespace Map;

/// <summary>
/// The world map of the framework's earlier game, where events stand. It shows its places over a ground and lets the player move there;
/// what a place leads to isn't built.
/// </summary>
public sealed class Map : IGameMode
{
    [Authored] internal CameraFreeRoam _cameraFreeRoam = null!;

    /// <summary>Flies from place to place.</summary>
    [Authored] internal CameraTravelParabolic _cameraTravel = null!;

    /// <summary>Flies back when the map opens.</summary>
    [Authored(Optional = true)] internal CameraTravelParabolic? _cameraDezoom;
    [Authored] internal UIMapDaridIconMenu _daridIconMenu = null!;
    [Authored(Optional = true)] internal UIHeaderMenu? _headerMenu;
    [Authored(Optional = true)] internal BaseUIHandler? _championshipMenu;
    [Authored] internal MapParameters _mapParameters = null!;
    [Authored(Optional = true)] internal CursorNavigator? _cursorNavigator;
    [Authored(Optional = true)] internal CursorDaridIconSelector? _cursorDaridIconSelector;

    private readonly Preventer<object> _lockTouchPreventer = new(), _lockClickMapInfoPreventer = new();
    private bool _canUpdate;
    private Listeners<Action> _preventerChanged;

    static Map() => GameLoop.Ended += static () => Current = null;

    /// <summary>Somebody has taken or given back a lock.</summary>
    public event Action PreventerChanged { add => _preventerChanged.Add(value); remove => _preventerChanged.Remove(value); }

    /// <summary>The map while it is open.</summary>
    public static Map? Current { get; private set; }

    public CameraFreeRoam? CameraFreeRoam => _cameraFreeRoam != null ? _cameraFreeRoam : null;
    public CameraTravelParabolic CameraTravel => _cameraTravel;
    public CameraTravelParabolic? CameraDezoom => _cameraDezoom != null ? _cameraDezoom : null;
    public CameraTravelManager? CameraTravelManager { get; private set; }
    public UIMapDaridIconMenu DaridIconMenu => _daridIconMenu;
    public UIHeaderMenu? HeaderMenu => _headerMenu != null ? _headerMenu : null;
    public BaseUIHandler? ChampionshipMenu => _championshipMenu != null ? _championshipMenu : null;
    public MapParameters MapParameters => _mapParameters;
    public List<MapInfo> MapInfoList { get; } = [];

    /// <summary>Holds back every touch of the map.</summary>
    public Preventer<object> LockTouchPreventer => _lockTouchPreventer;

    /// <summary>Holds back clicks on its places.</summary>
    public Preventer<object> LockClickMapInfoPreventer => _lockClickMapInfoPreventer;

    /// <summary>What is new lies over the map until the player has seen it.</summary>
    public BundledMenuContainer<UIMapNewStuffMenu>? NewStuffMenuContainer { get; set; }

    public bool CanClickOnMapInfo() => _lockTouchPreventer.IsEmpty() && _lockClickMapInfoPreventer.IsEmpty();

    public void HideMapNewStuff()
    {
        if (NewStuffMenuContainer is { ContainedMenuEnabled: true } news) news.UnloadMenu(fade: true);
    }

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        base.OnGameModePreStart(gameModeRequiredOperations);
        Current = this;
        GameManager.TryGetInstance?.GetGameContext<IPlayerProfileGameContext>()?.OpenCareer();
        CameraTravelManager = new CameraTravelManager(this);
    }

    protected override void OnGameModeStart()
    {
        base.OnGameModeStart();
        _lockTouchPreventer.Changed += OnPreventerChanged;
        _lockClickMapInfoPreventer.Changed += OnPreventerChanged;
        _daridIconMenu.SceneObject.SetActive(true);
        MenuContext.MenuContextManager.PushContext(new MenuContext(_daridIconMenu, null, MenuContext.ContextFlags.UseMenu | MenuContext.ContextFlags.UseCursorNavigation));
        CameraManager.Instance.PushCamera(_cameraFreeRoam.Camera, CameraTransition.Cut);
        CameraTravelManager!.SetCameraStart(null, MapInfoList.FirstOrDefault(), _mapParameters.InitCamStartDistance);
        if (_cursorNavigator != null && _cursorDaridIconSelector != null)
        {
            _cursorDaridIconSelector!.InitAtGameModeStart();
            _cursorNavigator!.InitAtGameModeStart();
        }
        CameraTravelManager.EndCameraStart();
        _canUpdate = true;
    }

    protected override void OnFrame()
    {
        if (_canUpdate) MenuContext.MenuContextManager.Update();
    }

    protected override void OnGameModeStop()
    {
        base.OnGameModeStop();
        _canUpdate = false;
        if (_cursorNavigator != null && _cursorDaridIconSelector != null)
        {
            _cursorDaridIconSelector!.UninitForGameModeStop();
            _cursorNavigator!.UnInitAtGameModeStop();
        }
        _lockTouchPreventer.Delete();
        _lockClickMapInfoPreventer.Delete();
        MenuContext.MenuContextManager.RemoveAll();
        MapInfoList.Clear();
        _preventerChanged = default;
    }

    protected override void OnGameModePostStop()
    {
        base.OnGameModePostStop();
        if (CameraFreeRoam is not null) CameraManager.TryGetInstance?.PopCamera(CameraTransition.Interpolation_UpdateTarget);
        CameraTravelManager?.Delete();
        (CameraTravelManager, Current) = (null, null);
    }

    private void OnPreventerChanged(bool value) => _preventerChanged.Alive?.Invoke();
}
