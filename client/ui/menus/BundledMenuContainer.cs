/*
 * Loads a menu from a bundle on demand, keeps the single instance and destroys it on unloading,
 * with _currentState deciding what a call may do. LoadMenu starts LoadBundle, whose routine
 * reports to OnAsyncRefLoaded; that creates the menu under _holder and announces it through
 * SetLoaded. UnloadMenu destroys the menu at once, or lets it fade and finishes in
 * OnInstancedMenuFadeFinished. A running load is not aborted: unloading during it only marks the
 * result to be dropped. Showing the menu also gives it a root MenuContext, unless it has one or is
 * ContextLess.
 */
namespace Zorvik.UI;

public enum BundledMenuContainerInternalState
{
    NotInitialized = 0,
    Unloaded = 1,
    AsyncLoading = 2,
    Loaded = 3,
    /// <summary>
    /// Set while a fade-out runs, and also after a load that was dropped or brought no asset. In
    /// the second case there is no menu, so the next LoadMenu starts a fresh load.
    /// </summary>
    Unloading = 4,
    /// <summary>
    /// UnloadMenu came during a load. The load runs on, and its result is dropped unless LoadMenu
    /// switches back to AsyncLoading first.
    /// </summary>
    WaitingLoadToReset = 5,
}

/// <summary>A menu that lives in a content bundle of its own and is brought in only while it is needed.</summary>
public sealed class BundledMenuContainer<T> : IDeletable where T : IMenu
{
    private readonly string _menuBundleRawPath;
    private BundledMenuContainerInternalState _currentState = BundledMenuContainerInternalState.Unloaded;
    private Transform? _parentTransform;
    private SceneObject? _holder;
    private IAsyncRef? _internalRef;
    private T? _instancedMenu;
    private Listeners<Action<T>> _containedMenuLoadedEvent;
    private Listeners<Action> _containedMenuShownEvent, _containedMenuHiddenEvent;

    public BundledMenuContainer(Transform? parentTransform, string menuBundleRawPath, Action<T>? onContainedMenuLoaded = null)
    {
        (_parentTransform, _menuBundleRawPath) = (parentTransform, menuBundleRawPath);
        _containedMenuLoadedEvent.Add(onContainedMenuLoaded);
    }

    public event Action<T> ContainedMenuLoaded
    {
        add => _containedMenuLoadedEvent.Add(value);
        remove => _containedMenuLoadedEvent.Remove(value);
    }

    public event Action ContainedMenuShown { add => _containedMenuShownEvent.Add(value); remove => _containedMenuShownEvent.Remove(value); }

    public event Action ContainedMenuHidden
    {
        add => _containedMenuHiddenEvent.Add(value);
        remove => _containedMenuHiddenEvent.Remove(value);
    }

    public T? ContainedMenu => _instancedMenu != null ? _instancedMenu : null;

    /// <summary>The menu is open, or on its way.</summary>
    public bool ContainedMenuEnabled =>
        _currentState is BundledMenuContainerInternalState.AsyncLoading or BundledMenuContainerInternalState.Loaded;

    /// <summary>
    /// Turns false as soon as UnloadMenu is called, although the load itself still runs in
    /// WaitingLoadToReset.
    /// </summary>
    public bool IsLoading => _currentState == BundledMenuContainerInternalState.AsyncLoading;

    /// <summary>During a fade-out the menu fades in again.</summary>
    public void LoadMenu()
    {
        switch (_currentState)
        {
            case BundledMenuContainerInternalState.WaitingLoadToReset:
                // The earlier load is still running, so it is enough to want its result again; a
                // second LoadBundle would overwrite _holder and _internalRef.
                _currentState = BundledMenuContainerInternalState.AsyncLoading;
                break;
            case BundledMenuContainerInternalState.Unloading when ContainedMenu is { } leaving:
                // Left attached, the handler would set the state to Unloaded when the new fade
                // ends. The menu stays enabled during a fade-out, so listeners hear
                // ContainedMenuLoaded again but not ContainedMenuShown.
                leaving.FadeFinishedEvent -= OnInstancedMenuFadeFinished;
                leaving.FadeIn();
                SetLoaded(leaving);
                break;
            case BundledMenuContainerInternalState.Unloaded or BundledMenuContainerInternalState.Unloading:
                _currentState = BundledMenuContainerInternalState.AsyncLoading;
                LoadBundle();
                break;
            default:
                Complain("Menu loader already loaded or loading ! You cannot ask for a load once more. You have to unload it first.");
                break;
        }
    }

    public void UnloadMenu(bool fade)
    {
        if (_currentState == BundledMenuContainerInternalState.AsyncLoading)
            _currentState = BundledMenuContainerInternalState.WaitingLoadToReset;
        else if (_currentState != BundledMenuContainerInternalState.Loaded)
            Complain("Menu loader is not loaded right now ! You cannot unload it !");
        else if (fade && ContainedMenu is { } menu)
        {
            _currentState = BundledMenuContainerInternalState.Unloading;
            // Attached before the fade starts, so its end cannot be missed. FadeOut gets false
            // because this class destroys the menu itself, together with releasing the bundle.
            menu.FadeFinishedEvent += OnInstancedMenuFadeFinished;
            menu.FadeOut(false);
        }
        else
        {
            _currentState = BundledMenuContainerInternalState.Unloaded;
            DestroyInstancedMenu();
        }
    }

    /// <summary>Gives everything back. The container is not used again.</summary>
    public void Delete()
    {
        _containedMenuLoadedEvent = default;
        // Runs before the hidden listeners are dropped, so they still hear of a menu that was open
        // until now.
        DestroyInstancedMenu();
        _parentTransform = null;
        _containedMenuShownEvent = _containedMenuHiddenEvent = default;
    }

    private void LoadBundle()
    {
        _holder = new SceneObject("MenuBundleLoader", typeof(UiRect), typeof(AsyncRefContainer));
        if (_parentTransform != null) _holder.Transform.SetParent(_parentTransform, keepWorldPlace: false);
        ((UiRect)_holder.Transform).Stretch();
        _internalRef = new IAsyncRef(_holder.GetComponent<AsyncRefContainer>()!) { FilePath = _menuBundleRawPath };
        // Subscribed before the routine starts, so that even a load that finishes at once is
        // noticed.
        _internalRef.Loaded += OnAsyncRefLoaded;
        RoutineManager.Start(_internalRef.LoadAsync());
    }

    private void OnAsyncRefLoaded(IAsyncRef reference)
    {
        if (_currentState == BundledMenuContainerInternalState.WaitingLoadToReset || reference.Asset == null)
        {
            _currentState = BundledMenuContainerInternalState.Unloading;
            ReleaseBundle();
            return;
        }
        SceneObject? made = reference.InstantiateAsset<SceneObject>();
        if (made == null || made.GetComponent<T>() is not { } menu)
        {
            Complain("Bundle used for loading this menu does not contain appropriate menu ! Bundle path : " + reference.FilePath);
            EngineObject.Destroy(made);
            return;
        }
        menu.Transform.SetParent(_holder!.Transform, keepWorldPlace: false);
        _instancedMenu = menu;
        menu.MenuShownEvent += OnMenuShown;
        menu.MenuHiddenEvent += OnMenuHidden;
        SetLoaded(menu);
        // A menu that showed itself while it was being instantiated raised MenuShownEvent before
        // the handler was attached; this call makes up for it, after the loaded listeners have
        // run.
        if (menu.IsEnabled()) OnMenuShown();
    }

    private void SetLoaded(T menu)
    {
        _currentState = BundledMenuContainerInternalState.Loaded;
        _containedMenuLoadedEvent.Alive?.Invoke(menu);
    }

    private void OnMenuShown()
    {
        // The MenuContext constructor enters itself in the menu, so a later showing finds it and
        // pushes no second one.
        if (ContainedMenu is { MenuContext: null, ContextLess: false } menu)
            MenuContextContainer.Instance.MenuContextManager.PushContext(new MenuContext(menu, null));
        _containedMenuShownEvent.Alive?.Invoke();
    }

    private void OnMenuHidden()
    {
        _containedMenuHiddenEvent.Alive?.Invoke();
    }

    private void OnInstancedMenuFadeFinished(bool isIn)
    {
        // Serves one fade only. IMenu has already disabled a faded-out menu and raised
        // MenuHiddenEvent, so the Hide in DestroyInstancedMenu does not raise it again.
        if (ContainedMenu is { } menu) menu.FadeFinishedEvent -= OnInstancedMenuFadeFinished;
        _currentState = BundledMenuContainerInternalState.Unloaded;
        if (!isIn) DestroyInstancedMenu();
    }

    private void DestroyInstancedMenu()
    {
        if (ContainedMenu is { } menu)
        {
            // Comes before the handlers are taken off, so that OnMenuHidden can still pass the
            // event on.
            menu.Hide();
            if (menu.MenuContext is { } context && ReferenceEquals(context.Handler, menu)) context.Leave();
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
            // Keeps a load that finishes after the release from reaching OnAsyncRefLoaded, which
            // needs _holder.
            _internalRef.Loaded -= OnAsyncRefLoaded;
            _internalRef.Unref();
        }
        _internalRef = null;
        EngineObject.Destroy(_holder);
        _holder = null;
    }

    private static void Complain(string message) => Logger.LogError(typeof(BundledMenuContainer<T>).Name, message);
}
