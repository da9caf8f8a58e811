using Vehicle;
using Zorvik.Inputs;

namespace VehicleDealerInternal;

/// <summary>A mode of the showroom, for example the close-up of a car.</summary>
public abstract class IVehicleDealerSequence : ISequence
{
    private const float MaxTapDistance = 100f;

    protected VehicleDealer _vehicleDealer = null!;

    public VehicleDealer VehicleDealerMode => _vehicleDealer;

    /// <summary>Called when the dealer is set.</summary>
    public virtual void Initialize() { }

    public void _InitSequence(VehicleDealer vehicleDealer)
    {
        _vehicleDealer = vehicleDealer;
        Initialize();
    }

    /// <summary>Returns the car at a position on the screen, or null if there is none.</summary>
    protected static Actor? FindTouchedCar(Vector2 position)
    {
        if (CameraManager.Instance.MainFrame?.CurrentCamera is not { } eye)
            return null;
        bool isHit = Physics.RayCast(eye.ScreenPointToRay(position), MaxTapDistance, out RayHit hit);
        return isHit ? hit.Collider?.GetComponentInParent<Actor>(includeInactive: true) : null;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _vehicleDealer = null!;
    }
}

/// <summary>The free camera. Touching a car opens its close-up.</summary>
public sealed class FreeRoamVehicleDealerSequence : IVehicleDealerSequence
{
    private DeduzazovudIrad.CameraFreeRoam? _currentCamera;

    public DeduzazovudIrad.CameraFreeRoam? CurrentCamera => _currentCamera;

    public override void Initialize() => _currentCamera = _vehicleDealer.CameraFreeRoam;

    public void GoToSelectSequence(Actor car)
    {
        if (
            !_vehicleDealer.IsActorSelectable(car)
            || _vehicleDealer.GetSequence(VehicleDealer.VehicleDealerSequences.BuildingSelected)
                is not BuildingSelectedVehicleDealerSequence closeUp
        )
            return;
        closeUp.InitBeforeStart(car);
        SelfPushSequence(closeUp);
    }

    public override void StartSequence()
    {
        TouchDeviceInputManager.Tap += OnTap;
        _vehicleDealer.VehicleStandsMenu?.Open(_vehicleDealer);
    }

    public override void StopSequence()
    {
        TouchDeviceInputManager.Tap -= OnTap;
        _vehicleDealer.VehicleStandsMenu?.Close();
    }

    public override void PauseSequence() => TouchDeviceInputManager.Tap -= OnTap;

    public override void ResumeSequence() => TouchDeviceInputManager.Tap += OnTap;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _currentCamera = null;
    }

    private void OnTap(Vector2 position) => _vehicleDealer.TrySelect(FindTouchedCar(position));
}
