using Vehicle;

/// <summary>The camera animation after a purchase.</summary>
public sealed class VehicleDealerCamera : Component
{
    private Listeners<Action> _onAnimationFinished;

    public event Action OnAnimationFinished
    {
        add => _onAnimationFinished.Add(value);
        remove => _onAnimationFinished.Remove(value);
    }

    // Bound to the end of the camera's movement.
    public void NotifyAnimationFinished() => _onAnimationFinished.Alive?.Invoke();

    protected override void OnDestroy() => _onAnimationFinished = default;
}

/// <summary>The purchase cameras by car.</summary>
public sealed class VehicleDealerCameraLibrary : DataAsset
{
    [Authored]
    internal VehicleDealerCamera? _defaultPurchaseCamera;

    [Authored]
    internal List<PurchaseCameraByCarModel> _purchaseCameraList = [];

    /// <summary>A camera for certain cars only.</summary>
    [Storable]
    public sealed class PurchaseCameraByCarModel
    {
        [Authored]
        internal List<int> _gameplayDescriptionID = [];

        [Authored]
        internal VehicleDealerCamera _purchaseCamera = null!;
    }

    public VehicleDealerCamera? DefaultPurchaseCamera => _defaultPurchaseCamera.Alive;

    public VehicleDealerCamera? FindPurchaseCamera(ModelDescription? model) =>
        _purchaseCameraList
            .Find(entry => model is not null && entry._gameplayDescriptionID.Contains(model.GameplayDescription.UniqueID))
            ?._purchaseCamera
        ?? DefaultPurchaseCamera;
}
