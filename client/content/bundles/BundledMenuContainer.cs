using Zorvik.Rendering;

namespace Zorvik.UI;

/// <summary>State of a menu that is loaded from a bundle.</summary>
public enum BundledMenuContainerInternalState
{
    NotInitialized = 0,
    Unloaded = 1,
    AsyncLoading = 2,
    Loaded = 3,

    /// <summary>Fading out, or idle after a load that failed or was cancelled.</summary>
    Unloading = 4,

    /// <summary>Cancelled while the bundle is still loading.</summary>
    WaitingLoadToReset = 5,
}

/// <summary>Loads and unloads a menu that has its own content bundle. Input is blocked during loading.</summary>
public sealed class BundledMenuContainer<T> : IDeletable
    where T : IMenu
{
    private readonly string _menuBundleRawPath;
    private BundledMenuContainerInternalState _currentState;
    private AsyncRefContainer? _internalRefContainer;
    private IAsyncRef? _internalRef;
    private T? _instancedMenu;
    private Transform? _parentTransform;
    private AsyncOperationWaiting? _operationWaiting;
    private Listeners<Action<T>> _containedMenuLoadedEvent;
    private Listeners<Action<BundledMenuContainerInternalState, BundledMenuContainerInternalState>> _internalStateChangedEvent;
    private Listeners<Action> _containedMenuShownEvent;
    private Listeners<Action> _containedMenuHiddenEvent;

    public BundledMenuContainer(Transform? parentTransform, string menuBundleRawPath, Action<T>? onContainedMenuLoaded = null)
    {
        _parentTransform = parentTransform;
        _menuBundleRawPath = menuBundleRawPath;
        _containedMenuLoadedEvent.Add(onContainedMenuLoaded);
        _currentState = BundledMenuContainerInternalState.Unloaded;
    }

    /// <summary>Raised when the menu was loaded, or reopened while it was fading out.</summary>
    public event Action<T> ContainedMenuLoaded
    {
        add => _containedMenuLoadedEvent.Add(value);
        remove => _containedMenuLoadedEvent.Remove(value);
    }

    /// <summary>Raised with the previous and the new state.</summary>
    public event Action<BundledMenuContainerInternalState, BundledMenuContainerInternalState> InternalStateChanged
    {
        add => _internalStateChangedEvent.Add(value);
        remove => _internalStateChangedEvent.Remove(value);
    }

    public event Action ContainedMenuShown
    {
        add => _containedMenuShownEvent.Add(value);
        remove => _containedMenuShownEvent.Remove(value);
    }

    public event Action ContainedMenuHidden
    {
        add => _containedMenuHiddenEvent.Add(value);
        remove => _containedMenuHiddenEvent.Remove(value);
    }

    public T? ContainedMenu => _instancedMenu.Alive;

    /// <summary>Whether the menu is open or loading.</summary>
    public bool ContainedMenuEnabled =>
        _currentState is BundledMenuContainerInternalState.AsyncLoading or BundledMenuContainerInternalState.Loaded;

    public bool IsLoading => _currentState == BundledMenuContainerInternalState.AsyncLoading;

    public bool NeedUnload() => ContainedMenuEnabled || _currentState == BundledMenuContainerInternalState.WaitingLoadToReset;

    /// <summary>Loads the menu. A menu that is fading out fades in again.</summary>
    public void LoadMenu()
    {
        switch (_currentState)
        {
            case BundledMenuContainerInternalState.WaitingLoadToReset:
                SetInternalState(BundledMenuContainerInternalState.AsyncLoading);
                break;
            case BundledMenuContainerInternalState.Unloading when ContainedMenu is { } leaving:
                leaving.FadeFinishedEvent -= OnInstancedMenuFadeFinished;
                leaving.FadeIn();
                SetInternalState(BundledMenuContainerInternalState.Loaded);
                break;
            case BundledMenuContainerInternalState.Unloaded or BundledMenuContainerInternalState.Unloading:
                SetInternalState(BundledMenuContainerInternalState.AsyncLoading);
                LoadBundle();
                break;
            default:
                LogProblem("Menu loader already loaded or loading ! You cannot ask for a load once more. You have to unload it first.");
                break;
        }
    }

    public void UnloadMenu(bool fade)
    {
        if (_currentState == BundledMenuContainerInternalState.AsyncLoading)
            SetInternalState(BundledMenuContainerInternalState.WaitingLoadToReset);
        else if (_currentState != BundledMenuContainerInternalState.Loaded)
            LogProblem("Menu loader is not loaded right now ! You cannot unload it !");
        else if (fade && ContainedMenu is { } menu)
        {
            SetInternalState(BundledMenuContainerInternalState.Unloading);
            menu.FadeFinishedEvent += OnInstancedMenuFadeFinished;
            menu.FadeOut(false);
        }
        else
        {
            SetInternalState(BundledMenuContainerInternalState.Unloaded);
            if (!PopContext())
                return;
            ContainedMenu?.Hide();
            DestroyInstancedMenu();
        }
    }

    /// <summary>Closes the menu's context. Returns whether the menu is then unloaded or fading out. A listener may have reopened it.</summary>
    public bool PopContext()
    {
        // A menu that is part of a screen uses the screen's context, which must stay open.
        if (ContainedMenu is { MenuContext: { } context } menu && ReferenceEquals(context.Handler, menu) && !context.IsFirstContext())
            context.Pop();
        return _currentState is BundledMenuContainerInternalState.Unloaded or BundledMenuContainerInternalState.Unloading;
    }

    /// <summary>Releases all resources. The container can't be used afterwards.</summary>
    public void Delete()
    {
        EndWaiting();
        ContainedMenu?.Hide();
        PopContext();
        DestroyInstancedMenu();
        _parentTransform = null;
        _containedMenuLoadedEvent = default;
        _internalStateChangedEvent = default;
        _containedMenuShownEvent = default;
        _containedMenuHiddenEvent = default;
    }

    private void SetInternalState(BundledMenuContainerInternalState state)
    {
        if (_currentState == state)
            return;
        BundledMenuContainerInternalState previous = _currentState;
        _currentState = state;
        if (state == BundledMenuContainerInternalState.Loaded && ContainedMenu is { } menu)
            _containedMenuLoadedEvent.Alive?.Invoke(menu);
        _internalStateChangedEvent.Alive?.Invoke(previous, state);
    }

    private void LoadBundle()
    {
        // A listener may reopen the menu before the previous instance has been destroyed.
        DestroyInstancedMenu();
        EndWaiting();
        _operationWaiting = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.Invisible,
            useAlpha: false,
            isModal: true,
            null
        );
        var holder = new SceneObject("MenuBundleLoader", typeof(UiRect), typeof(AsyncRefContainer));
        if (_parentTransform != null)
            holder.Transform.SetParent(_parentTransform, keepWorldPlace: false);
        ((UiRect)holder.Transform).Stretch();
        _internalRefContainer = holder.GetComponent<AsyncRefContainer>()!;
        _internalRef = new IAsyncRef(_internalRefContainer)
        {
            FilePath = GraphicsQualityHelper.ComputeQualityProfiledMenuBundlePath(_menuBundleRawPath),
        };
        _internalRef.Loaded += OnAsyncRefLoaded;
        RoutineManager.Start(_internalRef.LoadAsync());
    }

    private void OnAsyncRefLoaded(IAsyncRef reference)
    {
        EndWaiting();
        if (_currentState == BundledMenuContainerInternalState.WaitingLoadToReset || reference.Asset == null)
        {
            SetInternalState(BundledMenuContainerInternalState.Unloading);
            // A listener may have started another load.
            if (ReferenceEquals(reference, _internalRef))
                ReleaseBundle();
            return;
        }
        SceneObject? made = reference.InstantiateAsset<SceneObject>();
        if (made == null || made.GetComponent<T>() is not { } menu)
        {
            LogProblem("Bundle used for loading this menu does not contain appropriate menu ! Bundle path : " + reference.FilePath);
            EngineObject.Destroy(made);
            return;
        }
        menu.Transform.SetParent(_internalRefContainer!.Transform, keepWorldPlace: false);
        _instancedMenu = menu;
        menu.MenuShownEvent += OnMenuShown;
        menu.MenuHiddenEvent += OnMenuHidden;
        SetInternalState(BundledMenuContainerInternalState.Loaded);
        if (menu.IsEnabled())
            OnMenuShown();
    }

    private void OnMenuShown()
    {
        if (ContainedMenu is { MenuContext: null, ContextLess: false } menu)
            MenuContextContainer.Instance.MenuContextManager.PushContext(new MenuContext(menu, null));
        _containedMenuShownEvent.Alive?.Invoke();
    }

    private void OnMenuHidden() => _containedMenuHiddenEvent.Alive?.Invoke();

    private void OnInstancedMenuFadeFinished(bool isIn)
    {
        if (ContainedMenu is { } menu)
            menu.FadeFinishedEvent -= OnInstancedMenuFadeFinished;
        SetInternalState(BundledMenuContainerInternalState.Unloaded);
        if (!isIn && PopContext())
            DestroyInstancedMenu();
    }

    private void DestroyInstancedMenu()
    {
        if (ContainedMenu is { } menu)
        {
            menu.OnStartDestroying();
            menu.MenuShownEvent -= OnMenuShown;
            menu.MenuHiddenEvent -= OnMenuHidden;
            EngineObject.Destroy(menu.SceneObject);
        }
        _instancedMenu = null;
        ReleaseBundle();
    }

    private void ReleaseBundle()
    {
        if (_internalRef is not null)
        {
            _internalRef.Loaded -= OnAsyncRefLoaded;
            _internalRef.Unref();
        }
        _internalRef = null;
        if (_internalRefContainer != null)
            EngineObject.Destroy(_internalRefContainer.SceneObject);
        _internalRefContainer = null;
    }

    private void EndWaiting()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_operationWaiting);
        _operationWaiting = null;
    }

    private static void LogProblem(string message) => Logger.LogError(typeof(BundledMenuContainer<T>).Name, message);
}
