using Zorvik.Inputs;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>
/// Turns keys, gamepad and mouse into feet and hands. Keys know only all or nothing, so they move the wheel at a pace that suits the speed.
/// The mouse drives while one of its buttons is held: left for the throttle, right for the brakes, its place for the wheel.
/// </summary>
[FrameOrder(-100)]
public sealed class DriveControls : IGameController
{
    /// <summary>Shares of the whole way that keys turn the wheel in a second, standing and at full speed: out, back, and across.</summary>
    private static readonly (float Slow, float Fast) _turn = (3f, 0.9f), _return = (3f, 1.5f), _across = (4f, 2.2f);

    /// <summary>From the first speed to the second, in m/s, the wheel turns less and less far: tyres hold no more than that.</summary>
    private const float FirstHeldSpeed = 11f, LastHeldSpeed = 36f, HeldReach = 0.62f;

    /// <summary>In degrees: whoever slides may turn it further, to catch the car.</summary>
    private const float FirstSlide = 5f, LastSlide = 12f;
    private const float FullSpeed = 60f, HandTurn = 8.4f, MouseReach = 0.35f;

    /// <summary>Keys can't catch a slide gently, so the car helps whoever steers with them.</summary>
    private const float StabilityAssistanceForKeys = 1f;

    private CarControllerActionSet? _actions;
    private PlayerActionSet? _views;
    private PlayerAction _nextView = null!, _rearView = null!;
    private bool _steersByKeys = true;

    public DriveControls() => HasManualAcceleration = HasManualBrake = true;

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
        if (Car is not null) Drive(actions, Clock.FrameTime);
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

    private void Drive(CarControllerActionSet actions, float seconds)
    {
        bool mouseDrives = Mouse.IsHeld(Mouse.Left) || Mouse.IsHeld(Mouse.Right);
        EnginePedalPosition = mouseDrives && Mouse.IsHeld(Mouse.Left) ? 1f : actions.accel.Value;
        BrakingControlPedalPosition = mouseDrives && Mouse.IsHeld(Mouse.Right) ? 1f : actions.brake.Value;
        HandBrakePosition = actions.handbrake.Value;

        float way = mouseDrives ? Maths.Clamp((Mouse.Position.X / Screen.Width - 0.5f) / MouseReach, -1f, 1f) : actions.steering.Value;
        if (mouseDrives) _steersByKeys = false;
        else if (way != 0f) _steersByKeys = !IsGradual(way < 0f ? actions.steerLeft : actions.steerRight);
        Car!.StabilityAssistanceCoefficient = _steersByKeys ? StabilityAssistanceForKeys : 0f;
        if (!IsSteeringControlEnabled()) return;
        if (_steersByKeys) TurnByKeys(way, seconds);
        else SteeringControlPosition = Maths.MoveTowards(SteeringControlPosition, Curved(way) * GetReach(), HandTurn * seconds);
    }

    private void TurnByKeys(float wanted, float seconds)
    {
        float steering = SteeringControlPosition;
        bool comesBack = wanted * steering <= 0f && steering != 0f;
        (float slow, float fast) = !comesBack ? _turn : wanted == 0f ? _return : _across;
        float pace = Maths.Lerp(slow, fast, Maths.Clamp01(MathF.Abs(Car!.LongitudinalVelocity) / FullSpeed));
        SteeringControlPosition = Maths.MoveTowards(steering, comesBack ? 0f : wanted * GetReach(), pace * seconds);
    }

    /// <summary>How far the wheel turns at most.</summary>
    private float GetReach()
    {
        float speed = Maths.Clamp01((MathF.Abs(Car!.LongitudinalVelocity) - FirstHeldSpeed) / (LastHeldSpeed - FirstHeldSpeed));
        float slide = Maths.Clamp01((MathF.Abs(Car.SlipAngleInDeg) - FirstSlide) / (LastSlide - FirstSlide));
        return Maths.Lerp(1f, HeldReach, speed * (1f - slide));
    }

    /// <summary>Sticks and triggers know more than all or nothing.</summary>
    private static bool IsGradual(PlayerAction action) => action.LastInputType == BindingSourceType.DeviceBindingSource
        && ControlBindings.GetControl(action.ActionType) is >= InputControlType.LeftStickUp and <= InputControlType.LeftStickRight
            or >= InputControlType.RightStickUp and <= InputControlType.RightStickRight
            or InputControlType.LeftTrigger or InputControlType.RightTrigger;

    /// <summary>Fine around the middle.</summary>
    private static float Curved(float way) => way * (0.45f + 0.55f * MathF.Abs(way));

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
