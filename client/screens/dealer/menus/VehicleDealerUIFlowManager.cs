namespace Zorvik.UI;

/// <summary>Shows the header when the showroom has started.</summary>
public sealed class VehicleDealerUIFlowManager : BaseUIFlowManager<MenuContextManager>
{
    [Authored]
    internal UIHeaderMenu _headerHandler = null!;

    [Authored]
    internal UIVehiclePurchaseMenu _vehiclePurchaseMenu = null!;

    public UIHeaderMenu HeaderHandler
    {
        get => _headerHandler;
        set => _headerHandler = value;
    }

    public UIVehiclePurchaseMenu VehiclePurchaseMenu
    {
        get => _vehiclePurchaseMenu;
        set => _vehiclePurchaseMenu = value;
    }

    public override void PushFirstLevelContexts()
    {
        GameManager.Instance.LoopStateChangedEvent -= OnLoopStateChanged;
        MenuContextContainer.Instance.MenuContextManager = _menuContextManager = new MenuContextManager();
        _gameMode = VehicleDealer.Current;
        _menuContextManager.PushFirstLevelContext(new HeaderUIMenuContext(_headerHandler, null), null);
        // Move the menu focus from the header to the cars.
        _menuContextManager.GoToBranchContainingContext(typeof(GameUIMenuContext), ignoreModal: true);
        base.PushFirstLevelContexts();
    }

    protected override void OnWake()
    {
        if (GameManager.TryGetInstance is { } game)
            game.LoopStateChangedEvent += OnLoopStateChanged;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
            game.LoopStateChangedEvent -= OnLoopStateChanged;
        _menuContextManager = null;
        _gameMode = null;
        base.OnDestroy();
    }

    private void OnLoopStateChanged(GameManager.GameLoopState oldState, GameManager.GameLoopState currentState)
    {
        if (GameManager.Instance.CurrentGameMode is not { } mode)
            Logger.LogError(nameof(VehicleDealerUIFlowManager), "Cannot find current game mode.");
        else if (currentState == GameManager.GameLoopState.Running && EventSystem.Current is not null && mode is VehicleDealer)
            PushFirstLevelContexts();
    }
}
