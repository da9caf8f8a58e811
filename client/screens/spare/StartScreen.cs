/// <summary>Shows a start button when the game is ready.</summary>
public sealed class StartScreen : Component
{
    [Authored]
    internal Label _pressStartText = null!;

    [Authored]
    internal Button _button = null!;

    [Authored]
    internal UiRect _loadingAnimationTarget = null!;

    private bool _gameStarted;
    /// <summary>
    /// Remembers a press made before the game was ready, so that OnGameReadyToStart can start it
    /// without a second press.
    /// </summary>
    private bool _buttonPressed;
    private AsyncOperationWaiting? _waiter;

    // Bound to the button.
    public void OnStartPressed()
    {
        if (!_gameStarted && GameManager.Instance.IsReadyToStart)
            StartGame();
        _buttonPressed = true;
    }

    /// <summary>Hides the screen. Starts the game, unless it has already been started automatically.</summary>
    public void StartGame()
    {
        SceneObject.EnableChildren(false);
        if (!GameManager.Instance.HasBegun)
            GameManager.Instance.StartGame();
        _gameStarted = true;
    }

    protected override void OnEnable()
    {
        bool isReady = GameManager.Instance.IsReadyToStart;
        // The waiting animation and the button exclude each other: not ready shows the first,
        // ready the second, and OnGameReadyToStart switches between them.
        if (!isReady)
            EnableWaitAnimation();
        EnableTextAndButton(isReady);
        GameManager.Instance.GameReadyToStartEvent += OnGameReadyToStart;
    }

    protected override void OnDisable()
    {
        DisableWaitAnimation();
        // Uses TryGetInstance, unlike OnEnable, because the manager may already be gone when the
        // screen is disabled during shutdown.
        if (GameManager.TryGetInstance is { } game)
            game.GameReadyToStartEvent -= OnGameReadyToStart;
    }

    private void OnGameReadyToStart()
    {
        DisableWaitAnimation();
        EnableTextAndButton(true);
        // A press before readiness takes effect here. _gameStarted prevents a second start if
        // OnStartPressed has already made one.
        if (_buttonPressed && !_gameStarted)
            StartGame();
    }

    private void EnableWaitAnimation() =>
        _waiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(_loadingAnimationTarget, null);

    private void DisableWaitAnimation()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_waiter);
        // Cleared so that a second call, as from OnGameReadyToStart and then OnDisable, doesn't
        // hand over the same waiter again.
        _waiter = null;
    }

    private void EnableTextAndButton(bool enable)
    {
        _pressStartText.SceneObject.SetActive(enable);
        _button.SceneObject.SetActive(enable);
    }
}
