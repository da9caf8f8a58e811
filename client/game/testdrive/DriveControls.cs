using Zorvik.Inputs;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>
/// Turns keys, gamepad and mouse into feet and hands. Keys know only all or nothing, so they move the wheel at a pace that suits the speed.
/// The mouse drives while one of its buttons is held: left for the throttle, right for the brakes, its place for the wheel.
/// </summary>
[FrameOrder(-100)]
public sealed class DriveControls : Component, IInputs
{
    /// <summary>Shares of the whole way that keys turn the wheel in a second, standing and at full speed: out, back, and across.</summary>
    private static readonly (float Slow, float Fast) _turn = (3f, 0.9f), _return = (3f, 1.5f), _across = (4f, 2.2f);

    /// <summary>From the first speed to the second, in m/s, the wheel turns less and less far: tyres hold no more than that.</summary>
    private const float FirstHeldSpeed = 11f, LastHeldSpeed = 36f, HeldReach = 0.62f;

    /// <summary>In degrees: whoever slides may turn it further, to catch the car.</summary>
    private const float FirstSlide = 5f, LastSlide = 12f;
    private const float FullSpeed = 60f, HandTurn = 8.4f, StickRest = 0.12f, MouseReach = 0.35f;

    /// <summary>Keys can't catch a slide gently, so the car helps whoever steers with them.</summary>
    private const float StabilityAssistanceForKeys = 1f;

    private readonly BoundControls _bound = new();

    private float _throttle, _brake, _steering, _handBrake;
    private bool _shiftsUp, _shiftsDown;
    private bool _steersByKeys = true;

    /// <summary>What the wheel's pace depends on; none lets everything rest.</summary>
    public CarDynamics? Car { get; set; }

    /// <summary>The driver chooses the gears.</summary>
    public bool IsManual { get; set; }
    public float Steering => _steering;

    /// <summary>Seen for one frame.</summary>
    public bool WantsRestart { get; private set; }
    public bool WantsReset { get; private set; }
    public bool WantsNextView { get; private set; }
    public bool WantsGhost { get; private set; }
    public bool LooksBack { get; private set; }

    protected override void OnFrame()
    {
        _bound.Read();
        // Keys that are pressed in a menu mean nothing to the car.
        bool isFree = GameManager.TryGetInstance?.IsPaused() != true;
        WantsRestart = isFree && _bound.WentDown(InputActionType.BackToGrid);
        WantsReset = isFree && _bound.WentDown(InputActionType.BackOnTrack);
        WantsNextView = isFree && _bound.WentDown(InputActionType.ChangeCam);
        WantsGhost = isFree && _bound.WentDown(InputActionType.Ghost);
        if (!isFree) return;
        LooksBack = _bound.IsHeld(InputActionType.RearCam);
        if (_bound.WentDown(InputActionType.GearBoxMode)) IsManual = !IsManual;
        // A press lasts until a step has seen it.
        _shiftsUp |= _bound.WentDown(InputActionType.ShiftUp);
        _shiftsDown |= _bound.WentDown(InputActionType.ShiftDown);
        if (Car is not null) Drive(Clock.FrameTime);
    }

    private void Drive(float seconds)
    {
        bool mouseDrives = Mouse.IsHeld(Mouse.Left) || Mouse.IsHeld(Mouse.Right);
        _throttle = mouseDrives && Mouse.IsHeld(Mouse.Left) ? 1f : Push(InputActionType.Accel);
        _brake = mouseDrives && Mouse.IsHeld(Mouse.Right) ? 1f : Push(InputActionType.Brake);
        _handBrake = Push(InputActionType.Handbrake);

        float way = mouseDrives ? Maths.Clamp((Mouse.Position.X / Screen.Width - 0.5f) / MouseReach, -1f, 1f)
            : Rested(_bound.GetPull(InputActionType.SteerRight) - _bound.GetPull(InputActionType.SteerLeft));
        float keys = _bound.GetPress(InputActionType.SteerRight) - _bound.GetPress(InputActionType.SteerLeft);
        if (mouseDrives || way != 0f) _steersByKeys = false;
        else if (keys != 0f) _steersByKeys = true;
        Car!.StabilityAssistanceCoefficient = _steersByKeys ? StabilityAssistanceForKeys : 0f;
        if (_steersByKeys) TurnByKeys(keys, seconds);
        else _steering = Maths.MoveTowards(_steering, Curved(way) * GetReach(), HandTurn * seconds);
    }

    private void TurnByKeys(float wanted, float seconds)
    {
        bool comesBack = wanted * _steering <= 0f && _steering != 0f;
        (float slow, float fast) = !comesBack ? _turn : wanted == 0f ? _return : _across;
        float pace = Maths.Lerp(slow, fast, Maths.Clamp01(MathF.Abs(Car!.LongitudinalVelocity) / FullSpeed));
        _steering = Maths.MoveTowards(_steering, comesBack ? 0f : wanted * GetReach(), pace * seconds);
    }

    /// <summary>How far the wheel turns at most.</summary>
    private float GetReach()
    {
        float speed = Maths.Clamp01((MathF.Abs(Car!.LongitudinalVelocity) - FirstHeldSpeed) / (LastHeldSpeed - FirstHeldSpeed));
        float slide = Maths.Clamp01((MathF.Abs(Car.SlipAngleInDeg) - FirstSlide) / (LastSlide - FirstSlide));
        return Maths.Lerp(1f, HeldReach, speed * (1f - slide));
    }

    private float Push(InputActionType action) => MathF.Max(_bound.GetPress(action), _bound.GetPull(action));

    private static float Rested(float stick) =>
        MathF.Abs(stick) <= StickRest ? 0f : MathF.Sign(stick) * (MathF.Abs(stick) - StickRest) / (1f - StickRest);

    /// <summary>Fine around the middle.</summary>
    private static float Curved(float way) => way * (0.45f + 0.55f * MathF.Abs(way));

    bool IInputs.IsEngineControlEnabled() => true;
    float IInputs.GetEnginePedalPosition() => _throttle;
    bool IInputs.IsEngineAutomaticallyControlled() => false;
    bool IInputs.IsBrakingControlEnabled() => true;
    float IInputs.GetBrakingControlPedalPosition() => _brake;
    float IInputs.GetHandBrakePosition() => _handBrake;
    float IInputs.GetSteeringControlPosition() => _steering;
    bool IInputs.IsGearBoxControlEnabled() => true;
    GearBoxType IInputs.GetGearBoxType() => IsManual ? GearBoxType.SemiAutomatic : GearBoxType.Automatic;
    bool IInputs.ShiftDown() => Take(ref _shiftsDown);
    bool IInputs.ShiftUp() => Take(ref _shiftsUp);
    GearBoxRatio IInputs.ShiftTo() => GearBoxRatio.Neutral;
    float IInputs.GetClutchPosition() => 0f;

    private static bool Take(ref bool press)
    {
        bool was = press;
        press = false;
        return was;
    }
}
