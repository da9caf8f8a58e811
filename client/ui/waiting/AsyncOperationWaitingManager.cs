using Zorvik.Common.Player;
using Zorvik.GameManagement;
using static MenuContext;

/// <summary>
/// Shows that the game waits for something slow, and may keep the player from pressing anything meanwhile. Icons appear at the end of the
/// frame, so that nobody sees a wait that is over at once.
/// </summary>
public sealed partial class AsyncOperationWaitingManager : Singleton<AsyncOperationWaitingManager>
{
    [Authored] internal Image _loadingImageTemplate = null!;

    /// <summary>Covers the screen. Its group decides whether presses come through.</summary>
    [Authored] internal Image _background = null!;
    [Authored] internal Canvas _canvas = null!;

    /// <summary>Draws the canvas, if that doesn't lie over everything anyway.</summary>
    [Authored(Optional = true)] internal Camera? _camera;

    /// <summary>One for each <see cref="IconPosition"/>: where its icon turns instead of the corner or the middle of the canvas.</summary>
    [Authored] internal List<UiRect?> _overridenAnchors = [];

    private readonly List<AsyncOperationWaiting> _currentAsyncOperationWaiters = [], _queueToInit = [];
    private MenuContext? _modalWaiterContext;
    private int _modalWaiterContextRefCounter;

    public Image LoadingImageTemplate { get => _loadingImageTemplate; set => _loadingImageTemplate = value; }
    public Image Background { get => _background; set => _background = value; }
    public Canvas Canvas { get => _canvas; set => _canvas = value; }
    public Camera? Camera { get => _camera; set => _camera = value; }

    /// <summary>Nothing can be pressed.</summary>
    internal bool IsModal => _modalWaiterContext is not null;

    public AsyncOperationWaiting CreateNewWaiter(IconPosition iconPosition, bool useAlpha, bool isModal, Button[]? buttonsToDisable)
    {
        AsyncOperationWaiting waiter = Add(new AsyncOperationWaiting
        {
            IconPosition = iconPosition, UseAlpha = useAlpha, IsModal = isModal, ButtonsToDisable = buttonsToDisable,
        });
        PushWaiterContext(isModal);
        if (isModal) waiter.Context = _modalWaiterContext;
        return waiter;
    }

    /// <summary>Over one part of a screen. Null, with an error, without that part.</summary>
    public AsyncOperationWaiting? CreateNewWaiter(UiRect? targetTransform, Button[]? buttonsToDisable)
    {
        if (targetTransform != null)
            return Add(new AsyncOperationWaiting { TargetTransform = targetTransform, ButtonsToDisable = buttonsToDisable });
        Log.Error("[AsyncOperationWaitingManager] Can't create a new waiter without providing valid parent RectTransform.");
        return null;
    }

    /// <summary>Handing one back twice does no harm.</summary>
    public void RemoveWaiter(AsyncOperationWaiting? operationWaitingToRemove)
    {
        if (operationWaitingToRemove is not { } waiter || !_currentAsyncOperationWaiters.Remove(waiter)) return;
        if (waiter.IsInit) Hide(waiter);
        else _queueToInit.Remove(waiter);
        waiter.IsInit = true;
        // A change of mode has taken the context of older waits away; the present one isn't theirs.
        if (waiter.Context is not null && ReferenceEquals(waiter.Context, _modalWaiterContext)) PopWaiterContext(waiter.IsModal);
        ShowBackground();
    }

    /// <summary>Everybody is signed in or out anew. Fits <see cref="IInitializerGameContext.ConnectionHandler"/>.</summary>
    public void RemoveAllWaiters(IPlayerProfile? playerProfile, bool isSigned)
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } initializer)
            initializer.ConnectionHandler -= RemoveAllWaiters;
        while (_currentAsyncOperationWaiters.Count > 0) RemoveWaiter(_currentAsyncOperationWaiters[0]);
    }

    /// <summary>Keys and gamepads have nothing to press while this context is on top.</summary>
    public void PushWaiterContext(bool isModal)
    {
        if (!isModal) return;
        if (_modalWaiterContext is null)
        {
            _modalWaiterContext = new MenuContext(null, null, ContextFlags.Modal | ContextFlags.GameDriven);
            MenuContextContainer.Instance.MenuContextManager.PushContext(_modalWaiterContext);
        }
        _modalWaiterContextRefCounter++;
    }

    public void PopWaiterContext(bool isModal)
    {
        if (isModal && _modalWaiterContext is not null && --_modalWaiterContextRefCounter <= 0) ClearWaiterContext();
    }

    public void ClearWaiterContext()
    {
        MenuContext? context = _modalWaiterContext;
        (_modalWaiterContext, _modalWaiterContextRefCounter) = (null, 0);
        context?.Leave();
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is { } game) game.GameModeStopped += OnGameModeStopped;
    }

    protected override void OnLateFrame()
    {
        if (_queueToInit.Count == 0) return;
        foreach (AsyncOperationWaiting waiter in _queueToInit) Show(waiter);
        _queueToInit.Clear();
        ShowBackground();
    }

    protected override void OnDestroy()
    {
        ClearWaiterContext();
        _currentAsyncOperationWaiters.Clear();
        _queueToInit.Clear();
        if (GameManager.TryGetInstance is { } game) game.GameModeStopped -= OnGameModeStopped;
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
