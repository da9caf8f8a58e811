using Vehicle;
using Zorvik.UI;

namespace VehicleDealerInternal;

/// <summary>Plays the cinematic after a purchase.</summary>
public sealed class BuyCarCinematicVehicleDealerSequence : IVehicleDealerSequence
{
    private const float DoorSeconds = 0.8f;

    [Authored]
    internal UICongratsMenu _congratsMenu = null!;

    [Authored]
    internal VehicleDealerCameraLibrary? _cameraLibrary;

    private Actor? _purchasedVehicle;
    private VehicleDealerCamera? _purchasedVehicleCamera;

    public void InitBeforeStart(Actor purchasedVehicle) => _purchasedVehicle = purchasedVehicle;

    public override void StartSequence()
    {
        if (_cameraLibrary == null || _cameraLibrary!.DefaultPurchaseCamera is null || _purchasedVehicle == null)
        {
            SelfPopSequence();
            return;
        }
        Actor car = _purchasedVehicle!;
        ActorHelper.ClosePartOpeners(car, DoorSeconds);
        _purchasedVehicleCamera = Clone(_cameraLibrary.FindPurchaseCamera(car.ModelDescription)!, car.Transform);
        _purchasedVehicleCamera.OnAnimationFinished += OnAnimationFinished;
        CameraManager.Instance.PushCamera(
            _purchasedVehicleCamera.GetComponentInChildren<Camera>(includeInactive: true),
            CameraTransition.Cut
        );
        _vehicleDealer.HeaderMenu?.Hide();
        _vehicleDealer.VehiclePurchaseMenu.Hide();
        MenuContext.MenuContextManager.PushContextIfNotPushed(new MenuContextDealerCongrats(_congratsMenu, null));
        _congratsMenu.Show();
        _congratsMenu.Initialize(car, OnSkipped);
    }

    public override void StopSequence()
    {
        // The showroom may close during the cinematic.
        EndCinematic(pops: false);
        if (_purchasedVehicle != null && _vehicleDealer != null)
            _vehicleDealer.CallVehiclePurchase(_purchasedVehicle!.Profile!);
        _purchasedVehicle = null;
    }

    protected override void OnDestroy()
    {
        EndCinematic(pops: false);
        _purchasedVehicle = null;
        base.OnDestroy();
    }

    private void OnAnimationFinished() => _congratsMenu.State = UICongratsMenu.MenuState.End;

    private void OnSkipped()
    {
        if (_congratsMenu.State == UICongratsMenu.MenuState.Congratulation)
            OnAnimationFinished();
        else if (_congratsMenu.State == UICongratsMenu.MenuState.End)
        {
            _congratsMenu.Hide();
            _congratsMenu.State = UICongratsMenu.MenuState.Uninitialized;
            EndCinematic(pops: true);
        }
    }

    private void EndCinematic(bool pops)
    {
        if (_purchasedVehicleCamera == null)
            return;
        VehicleDealerCamera film = _purchasedVehicleCamera!;
        _purchasedVehicleCamera = null;
        film.OnAnimationFinished -= OnAnimationFinished;
        if (CameraManager.TryGetInstance is { MainFrame: not null } cameras)
            cameras.PopCamera(CameraTransition.Cut);
        film.GetComponentInChildren<ClipPlayer>(includeInactive: true)?.Stop();
        Destroy(film.SceneObject);
        _vehicleDealer.HeaderMenu?.Show();
        if (_congratsMenu != null)
            _congratsMenu.Terminate();
        if (MenuContext.MenuContextManager.GetContextByType(typeof(MenuContextDealerCongrats)) is { } context)
            MenuContext.MenuContextManager.RemoveContext(context, searchAllHierarchy: true);
        if (pops)
            SelfPopSequence();
    }
}
