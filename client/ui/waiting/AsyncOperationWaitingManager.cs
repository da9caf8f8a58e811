using static MenuContext;

/// <summary>
/// Shows that the game waits for something slow, and may keep the player from pressing anything meanwhile. Icons appear at the end of the
/// frame, so that nobody sees a wait that is over at once.
/// </summary>
public sealed class AsyncOperationWaitingManager : Singleton<AsyncOperationWaitingManager>
{
    private const float ShadeAlpha = 0.25f, DisabledAlpha = 0.25f;

    [Authored] internal Image _loadingImageTemplate = null!;

    /// <summary>Covers the screen. Its group decides whether presses come through.</summary>
    [Authored] internal Image _background = null!;
    [Authored] internal Canvas _canvas = null!;

    /// <summary>Between icons and the edges of the screen.</summary>
    [Authored] internal float _margin;

    private readonly List<AsyncOperationWaiting> _currentAsyncOperationWaiters = [], _queueToInit = [];
    private MenuContext? _modalWaiterContext;
    private int _modalWaiterContextRefCounter;

    public AsyncOperationWaiting CreateNewWaiter(IconPosition iconPosition, bool useAlpha, bool isModal, Button[]? buttonsToDisable)
    {
        if (isModal) PushWaiterContext();
        return Add(new AsyncOperationWaiting
        {
            IconPosition = iconPosition, UseAlpha = useAlpha, IsModal = isModal, ButtonsToDisable = buttonsToDisable ?? [],
        });
    }

    /// <summary>Over one part of a screen. Null, with an error, without that part.</summary>
    public AsyncOperationWaiting? CreateNewWaiter(UiRect? targetTransform, Button[]? buttonsToDisable)
    {
        if (targetTransform != null)
            return Add(new AsyncOperationWaiting { TargetTransform = targetTransform, ButtonsToDisable = buttonsToDisable ?? [] });
        Logger.LogError(nameof(AsyncOperationWaitingManager), "Can't create a new waiter without providing valid parent RectTransform.");
        return null;
    }

    /// <summary>Handing one back twice does no harm.</summary>
    public void RemoveWaiter(AsyncOperationWaiting? operationWaitingToRemove)
    {
        if (operationWaitingToRemove is not { } waiter || !_currentAsyncOperationWaiters.Remove(waiter)) return;
        if (!_queueToInit.Remove(waiter))
        {
            if (waiter.LoadingIcon != null) Destroy(waiter.LoadingIcon!.SceneObject);
            foreach (Button button in waiter.ButtonsToDisable) SetUsable(button, true);
        }
        if (waiter.IsModal) PopWaiterContext();
        ShowBackground();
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
        if (GameManager.TryGetInstance is { } game) game.GameModeStopped -= OnGameModeStopped;
        base.OnDestroy();
    }

    private AsyncOperationWaiting Add(AsyncOperationWaiting waiter)
    {
        _currentAsyncOperationWaiters.Add(waiter);
        _queueToInit.Add(waiter);
        return waiter;
    }

    private void Show(AsyncOperationWaiting waiter)
    {
        Transform parent = waiter.TargetTransform != null ? waiter.TargetTransform! : _background.Transform;
        waiter.LoadingIcon = Clone(_loadingImageTemplate, parent);
        var place = (UiRect)waiter.LoadingIcon.Transform;
        Vector2 corner = waiter.IconPosition switch
        {
            IconPosition.TopRight => new Vector2(1f, 1f),
            IconPosition.TopLeft => new Vector2(0f, 1f),
            IconPosition.BottomRight => new Vector2(1f, 0f),
            IconPosition.BottomLeft => new Vector2(0f, 0f),
            _ => new Vector2(0.5f, 0.5f),
        };

        // The icon turns around its middle.
        place.Set(corner, corner, (new Vector2(0.5f, 0.5f) - corner) * (place.Size + new Vector2(2f * _margin, 2f * _margin)), place.Size);
        waiter.LoadingIcon.SceneObject.SetActive(waiter.IconPosition != IconPosition.Invisible);
        foreach (Button button in waiter.ButtonsToDisable) SetUsable(button, false);
    }

    private void ShowBackground()
    {
        bool isModal = false, isDimmed = false;
        foreach (AsyncOperationWaiting waiter in _currentAsyncOperationWaiters)
            (isModal, isDimmed) = (isModal || waiter.IsModal, isDimmed || waiter.UseAlpha);
        _canvas.SceneObject.SetActive(_currentAsyncOperationWaiters.Count > _queueToInit.Count);
        _background.Color = Color.Black.WithAlpha(isDimmed ? ShadeAlpha : 0f);
        _background.GetComponent<CanvasGroup>()!.BlocksRays = isModal;
    }

    /// <summary>Keys and gamepads have nothing to press while this context is on top.</summary>
    private void PushWaiterContext()
    {
        if (_modalWaiterContext is null)
        {
            _modalWaiterContext = new MenuContext(null, null, ContextFlags.Modal | ContextFlags.GameDriven);
            MenuContextContainer.Instance.MenuContextManager.PushContext(_modalWaiterContext);
        }
        _modalWaiterContextRefCounter++;
    }

    private void PopWaiterContext()
    {
        if (_modalWaiterContext is not null && --_modalWaiterContextRefCounter <= 0) ClearWaiterContext();
    }

    private void ClearWaiterContext()
    {
        _modalWaiterContext?.Leave();
        _modalWaiterContext = null;
        _modalWaiterContextRefCounter = 0;
    }

    private void OnGameModeStopped(IGameMode mode) => ClearWaiterContext();

    private static void SetUsable(Button button, bool isUsable)
    {
        if (button == null) return;
        CanvasGroup group = button.GetComponent<CanvasGroup>() ?? button.SceneObject.AddComponent<CanvasGroup>();
        group.Alpha = isUsable ? 1f : DisabledAlpha;
        button.Interactable = isUsable;
    }
}
