using Zorvik.Inputs;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>The controls of who drives alone.</summary>
[FrameOrder(-100)]
public sealed class DriveControls : IGameController
{
    private readonly DriverHandling _handling;
    private CarControllerActionSet? _actions;
    private PlayerActionSet? _views;
    private PlayerAction _nextView = null!, _rearView = null!;

    public DriveControls()
    {
        HasManualAcceleration = HasManualBrake = true;
        _handling = new DriverHandling(this);
    }

    /// <summary>What the wheel's pace depends on; none lets everything rest.</summary>
    public CarDynamics? Car { get; set; }

    /// <summary>The driver chooses the gears.</summary>
    public bool IsManual
    {
        get => GearBoxType == GearBoxType.SemiAutomatic;
        set => SetGearBoxType(value ? GearBoxType.SemiAutomatic : GearBoxType.Automatic);
    }

    /// <summary>Seen for one frame.</summary>
    public bool WantsRestart { get; private set; }
    public bool WantsReset { get; private set; }
    public bool WantsNextView { get; private set; }
    public bool WantsGhost { get; private set; }
    public bool LooksBack { get; private set; }

    protected override void OnFrame()
    {
        if (FindActions() is not { } actions) return;
        // Keys that are pressed in a menu mean nothing to the car.
        bool isFree = GameManager.TryGetInstance?.IsPaused() != true;
        WantsRestart = isFree && actions.backToGrid.WasPressed;
        WantsReset = isFree && actions.backOnTrack.WasPressed;
        WantsNextView = isFree && _nextView.WasPressed;
        WantsGhost = isFree && actions.ghost.WasPressed;
        if (!isFree) return;
        LooksBack = _rearView.IsPressed;
        if (actions.gearBoxMode.WasPressed) IsManual = !IsManual;
        // A press lasts until a step has seen it.
        _shiftUp |= actions.shiftUp.WasPressed;
        _shiftDown |= actions.shiftDown.WasPressed;
        if (Car is null) return;
        _handling.Drive(actions, Car, Clock.FrameTime);
        Car.StabilityAssistanceCoefficient = _handling.StabilityAssistance;
    }

    protected override void OnDestroy()
    {
        _actions?.Destroy();
        _views?.Destroy();
    }

    /// <summary>There is no device before the first one is found.</summary>
    private CarControllerActionSet? FindActions()
    {
        if (_actions is not null) return _actions;
        InputDevice device = InputManager.MainDevice;
        _actions = CarControllerActionSetCreator.CreateCarActionSet(device, null, GearBoxType.Automatic);
        if (_actions is null) return null;
        _views = new PlayerActionSet(device);
        _nextView = _views.CreatePlayerAction((int)InputActionType.ChangeCam, "changeCam");
        _rearView = _views.CreatePlayerAction((int)InputActionType.RearCam, "rearCam");
        return _actions;
    }

    // A press counts for one step.
    public override bool ShiftDown() => Take(ref _shiftDown);
    public override bool ShiftUp() => Take(ref _shiftUp);

    private static bool Take(ref bool press)
    {
        bool was = press;
        press = false;
        return was;
    }
}
