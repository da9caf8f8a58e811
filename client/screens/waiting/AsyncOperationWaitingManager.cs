using Zorvik.Common.Player;
using Zorvik.GameManagement;
using static MenuContext;

/// <summary>
/// Displays indicators for slow operations, and can block input during that time. Operations that end within a frame aren't displayed.
/// </summary>
public sealed partial class AsyncOperationWaitingManager : Singleton<AsyncOperationWaitingManager>
{
    [Authored]
    internal Image _loadingImageTemplate = null!;

    /// <summary>Covers the screen. Its canvas group determines whether it blocks input.</summary>
    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Canvas _canvas = null!;

    /// <summary>The camera that draws the canvas. Null if the canvas is an overlay.</summary>
    [Authored]
    internal Camera? _camera;

    /// <summary>Custom positions of the icons, one per <see cref="IconPosition"/>. Null for the default position.</summary>
    [Authored]
    internal List<UiRect?> _overridenAnchors = [];

    private readonly List<AsyncOperationWaiting> _currentAsyncOperationWaiters = [];
    private readonly List<AsyncOperationWaiting> _queueToInit = [];
    private MenuContext? _modalWaiterContext;
    private int _modalWaiterContextRefCounter;

    public Image LoadingImageTemplate
    {
        get => _loadingImageTemplate;
        set => _loadingImageTemplate = value;
    }

    public Image Background
    {
        get => _background;
        set => _background = value;
    }

    public Canvas Canvas
    {
        get => _canvas;
        set => _canvas = value;
    }

    public Camera? Camera
    {
        get => _camera;
        set => _camera = value;
    }

    /// <summary>Whether all input is blocked.</summary>
    internal bool IsModal => _modalWaiterContext is not null;

    public AsyncOperationWaiting CreateNewWaiter(IconPosition iconPosition, bool useAlpha, bool isModal, Button[]? buttonsToDisable)
    {
        AsyncOperationWaiting waiter = Add(
            new AsyncOperationWaiting
            {
                IconPosition = iconPosition,
                UseAlpha = useAlpha,
                IsModal = isModal,
                ButtonsToDisable = buttonsToDisable,
            }
        );
        PushWaiterContext(isModal);
        if (isModal)
            waiter.Context = _modalWaiterContext;
        return waiter;
    }

    /// <summary>Creates an indicator for a part of a screen.</summary>
    public AsyncOperationWaiting? CreateNewWaiter(UiRect? targetTransform, Button[]? buttonsToDisable)
    {
        if (targetTransform != null)
            return Add(new AsyncOperationWaiting { TargetTransform = targetTransform, ButtonsToDisable = buttonsToDisable });
        Log.Error("[AsyncOperationWaitingManager] Can't create a new waiter without providing valid parent RectTransform.");
        return null;
    }

    /// <summary>Removes an indicator. Does nothing if it was already removed.</summary>
    public void RemoveWaiter(AsyncOperationWaiting? operationWaitingToRemove)
    {
        if (operationWaitingToRemove is not { } waiter || !_currentAsyncOperationWaiters.Remove(waiter))
            return;
        if (waiter.IsInit)
            Hide(waiter);
        else
            _queueToInit.Remove(waiter);
        waiter.IsInit = true;
        // After a change of the game mode, the current context doesn't belong to older indicators.
        if (waiter.Context is not null && ReferenceEquals(waiter.Context, _modalWaiterContext))
            PopWaiterContext(waiter.IsModal);
        ShowBackground();
    }

    /// <summary>
    /// Removes all indicators after the player was signed in or out. Can be added to <see cref="IInitializerGameContext.ConnectionHandler"/>.
    /// </summary>
    public void RemoveAllWaiters(IPlayerProfile? playerProfile, bool isSigned)
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler -= RemoveAllWaiters;
        while (_currentAsyncOperationWaiters.Count > 0)
            RemoveWaiter(_currentAsyncOperationWaiters[0]);
    }

    /// <summary>Disables keys and gamepads by adding a menu context without controls.</summary>
    public void PushWaiterContext(bool isModal)
    {
        if (!isModal)
            return;
        if (_modalWaiterContext is null)
        {
            _modalWaiterContext = new MenuContext(null, null, ContextFlags.Modal | ContextFlags.GameDriven);
            MenuContextContainer.Instance.MenuContextManager.PushContext(_modalWaiterContext);
        }
        _modalWaiterContextRefCounter++;
    }

    public void PopWaiterContext(bool isModal)
    {
        if (isModal && _modalWaiterContext is not null && --_modalWaiterContextRefCounter <= 0)
            ClearWaiterContext();
    }

    public void ClearWaiterContext()
    {
        MenuContext? context = _modalWaiterContext;
        _modalWaiterContext = null;
        _modalWaiterContextRefCounter = 0;
        context?.Leave();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnLateFrame()
    {
        if (_queueToInit.Count == 0)
            return;
        foreach (AsyncOperationWaiting waiter in _queueToInit)
            Show(waiter);
        _queueToInit.Clear();
        ShowBackground();
    }

    protected override void OnDestroy()
    {
        ClearWaiterContext();
        _currentAsyncOperationWaiters.Clear();
        _queueToInit.Clear();
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped -= OnGameModeStopped;
        base.OnDestroy();
    }

    private AsyncOperationWaiting Add(AsyncOperationWaiting waiter)
    {
        _currentAsyncOperationWaiters.Add(waiter);
        _queueToInit.Add(waiter);
        return waiter;
    }

    private void OnGameModeStopped(IGameMode mode) => ClearWaiterContext();
}
