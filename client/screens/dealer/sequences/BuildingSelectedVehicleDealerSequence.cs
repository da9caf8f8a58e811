using Analytics;
using DeduzazovudIrad;
using Vehicle;
using Zorvik.Inputs;

namespace VehicleDealerInternal;

/// <summary>
/// Shows a car from close up, so that the player can look at it and buy it. A tap on another car selects that car. A tap beside the cars goes back.
/// </summary>
public sealed partial class BuildingSelectedVehicleDealerSequence : IVehicleDealerSequence
{
    /// <summary>Angle between the car's forward direction and the camera after switching cars, in degrees.</summary>
    [Authored]
    internal float _optimalAngleWhenChangingSelection = 35f;

    [Authored]
    internal CameraInterpolationAlgorithm _interpolationAlgorithm = CameraInterpolationAlgorithm.Orbital_POI;

    /// <summary>Shown beside the car.</summary>
    [Authored]
    internal Zorvik.UI.UIStatisticsMenu? _figures;

    private float _sequenceStartTime = float.MinValue;
    private ExitPinch _pinch;
    private Actor? _selectedVehicle;
    private Actor? _selectionChangedPreviousVehicle;
    private bool _isCameraClose;
    private Listeners<Action> _onChangeVehicle;

    public event Action OnChangeVehicle
    {
        add => _onChangeVehicle.Add(value);
        remove => _onChangeVehicle.Remove(value);
    }

    public Actor? SelectedVehicle
    {
        get => _selectedVehicle.Alive;
        set
        {
            if (!SequenceRunning || value == null || value == _selectedVehicle)
                return;
            StopSequence();
            _selectionChangedPreviousVehicle = _selectedVehicle;
            _selectedVehicle = value;
            StartSequence();
            _onChangeVehicle.Alive?.Invoke();
        }
    }

    private CameraCloseUp CloseUpCamera => _vehicleDealer.CameraCloseUp;

    public void InitBeforeStart(Actor car) => _selectedVehicle = car;

    public override void StartSequence()
    {
        _sequenceStartTime = ZorvikTime.RealtimeSinceStartupMinusPause;
        if (SelectedVehicle is not { } car)
        {
            SelfPopSequence();
            return;
        }
        StartCameraCloseUp(car);
        SetTouchInput(true);
        ShowPurchaseMenu(car);
        if (_figures == null)
            return;
        _figures.Display(car, RoadType.Circuit);
        _figures.FadeIn();
    }

    public override void UpdateSequence()
    {
        if (_pinch.IsComplete || SelectedVehicle is null)
            SelfPopSequence();
    }

    public override void StopSequence()
    {
        if (SelectedVehicle is { } car)
        {
            VehicleDealerAnalyticsHelper.SendVehicleDealerZoomAnalytics(
                _vehicleDealer,
                car,
                ZorvikTime.RealtimeSinceStartupMinusPause - _sequenceStartTime
            );
        }
        SetTouchInput(false);
        HidePurchaseMenu();
        if (_figures != null)
            _figures.FadeOut(destroyAfterFade: false);
        EndCameraCloseUp();
        _selectionChangedPreviousVehicle = null;
    }

    public override void PauseSequence() => SetTouchInput(false);

    public override void ResumeSequence() => SetTouchInput(true);

    /// <summary>Returns to the previous camera.</summary>
    internal void EndCameraCloseUp()
    {
        if (!_isCameraClose)
            return;
        _isCameraClose = false;
        _vehicleDealer.CursorNavigator?.AdjustCameraToCursorPosition();
        foreach (ICloseUpBehavior behavior in SelectedVehicle?.GetComponentsInChildren<ICloseUpBehavior>(includeInactive: true) ?? [])
            behavior.EndCloseUp(forceClose: false);
        if (CameraManager.TryGetInstance is not { MainFrame: not null } cameras)
            return;
        cameras.Interpolation -= OnInterpolation;
        cameras.PopCamera(CameraTransition.Interpolation_UpdateTarget, algorithm: _interpolationAlgorithm);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _selectedVehicle = null;
        _selectionChangedPreviousVehicle = null;
        _onChangeVehicle = default;
    }

    private void StartCameraCloseUp(Actor car)
    {
        _isCameraClose = true;
        CloseUpCamera.SetCamLimitsExtern(VehicleDealer.GetOrbitalCamLimitExternForCar(car));
        CloseUpCamera.SetCamLimitsIntern(VehicleDealer.GetOrbitalCamLimitInternForCar(car));
        AimCamera(car);
        CameraManager cameras = CameraManager.Instance;
        if (
            cameras.PushCamera(
                CloseUpCamera.GetComponent<Camera>(),
                CameraTransition.Interpolation_UpdateTarget,
                algorithm: _interpolationAlgorithm
            )
        )
            cameras.Interpolation += OnInterpolation;
        foreach (ICloseUpBehavior behavior in car.GetComponentsInChildren<ICloseUpBehavior>(includeInactive: true))
            behavior.StartCloseUp(CloseUpCamera);
    }

    /// <summary>Aims the camera at the car. If the player has switched cars, the camera looks diagonally at the new car's nose.</summary>
    private void AimCamera(Actor car)
    {
        Vector3 sight = _vehicleDealer.CameraFreeRoam.Transform.Forward;
        if (_selectionChangedPreviousVehicle != null)
        {
            float side = Vector3.Dot(CloseUpCamera.Transform.Forward, car.Transform.Right) > 0f ? -1f : 1f;
            sight = (-car.Transform.Forward).Rotate(car.Transform.Up, side * _optimalAngleWhenChangingSelection);
        }
        CloseUpCamera.LookAtTarget(car.Transform, sight, distanceRatio: 1f);
    }

    /// <summary>Keeps aiming during the transition, because the car may still move into position.</summary>
    private void OnInterpolation(CameraManagerFrame frame, CameraInterpolationEventType type)
    {
        if (frame != CameraManager.Instance.MainFrame)
            return;
        if (type == CameraInterpolationEventType.Interpolate_PreUpdate && SelectedVehicle is { } car)
            AimCamera(car);
        else if (type is CameraInterpolationEventType.Interpolate_TopCameraChanged or CameraInterpolationEventType.Interpolate_Ended)
            CameraManager.Instance.Interpolation -= OnInterpolation;
    }

    private void SetTouchInput(bool listens)
    {
        _pinch = default;
        TouchDeviceInputManager.Pinched -= OnPinch;
        TouchDeviceInputManager.Tap -= OnTap;
        if (!listens)
            return;
        TouchDeviceInputManager.Pinched += OnPinch;
        TouchDeviceInputManager.Tap += OnTap;
    }

    private void OnPinch(TouchDeviceInput.Pinch pinch) => _pinch.Follow(pinch, CloseUpCamera.IsAtMaxDistance);

    private void OnTap(Vector2 position)
    {
        if (FindTouchedCar(position) is not { } car)
            SelfPopSequence();
        else if (_vehicleDealer.IsActorSelectable(car))
            SelectedVehicle = car;
    }
}
