/// <summary>
/// Invites the player to begin. A press that comes while the game still gets ready counts as soon as it is.
/// </summary>
public sealed class StartScreen : Component
{
    [Authored] internal Label _pressStartText = null!;
    [Authored] internal Button _button = null!;

    /// <summary>Something turns here as long as the player has to wait.</summary>
    [Authored] internal UiRect _loadingAnimationTarget = null!;

    private bool _gameStarted, _buttonPressed;
    private AsyncOperationWaiting? _waiter;

    /// <summary>Bound to the button.</summary>
    public void OnStartPressed()
    {
        _buttonPressed = true;
        if (!_gameStarted && GameManager.Instance.IsReadyToStart) StartGame();
    }

    protected override void OnEnable()
    {
        GameManager game = GameManager.Instance;
        if (!game.IsReadyToStart) EnableWaitAnimation();
        EnableTextAndButton(game.IsReadyToStart);
        game.GameReadyToStartEvent += OnGameReadyToStart;
    }

    protected override void OnDisable()
    {
        DisableWaitAnimation();
        if (GameManager.TryGetInstance is { } game) game.GameReadyToStartEvent -= OnGameReadyToStart;
    }

    private void OnGameReadyToStart()
    {
        DisableWaitAnimation();
        EnableTextAndButton(true);
        if (_buttonPressed && !_gameStarted) StartGame();
    }

    private void StartGame()
    {
        SceneObject.EnableChildren(false);
        GameManager.Instance.StartGame();
        _gameStarted = true;
    }

    private void EnableWaitAnimation() =>
        _waiter = AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(_loadingAnimationTarget, buttonsToDisable: null);

    private void DisableWaitAnimation()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_waiter);
        _waiter = null;
    }

    private void EnableTextAndButton(bool enable)
    {
        _pressStartText.SceneObject.SetActive(enable);
        _button.SceneObject.SetActive(enable);
    }
}
