using Zorvik.Vehicle;

namespace Zorvik.Inputs;

/// <summary>
/// Turns keys, gamepad and mouse into feet and hands. Keys know only all or nothing, so they move the wheel at a pace that suits the speed.
/// The mouse drives while one of its buttons is held: left for the throttle, right for the brakes, its place for the wheel.
/// </summary>
public sealed class DriverHandling(IGameController controls)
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

    private bool _steersByKeys = true;

    /// <summary>How much the car has to help these hands, from 0 to 1.</summary>
    public float StabilityAssistance => _steersByKeys ? StabilityAssistanceForKeys : 0f;

    public void Drive(CarControllerActionSet actions, Dynamics car, float seconds)
    {
        bool mouseDrives = Mouse.IsHeld(Mouse.Left) || Mouse.IsHeld(Mouse.Right);
        controls.EnginePedalPosition = mouseDrives && Mouse.IsHeld(Mouse.Left) ? 1f : actions.accel.Value;
        controls.BrakingControlPedalPosition = mouseDrives && Mouse.IsHeld(Mouse.Right) ? 1f : actions.brake.Value;
        controls.HandBrakePosition = actions.handbrake.Value;

        float way = mouseDrives ? Maths.Clamp((Mouse.Position.X / Screen.Width - 0.5f) / MouseReach, -1f, 1f) : actions.steering.Value;
        if (mouseDrives) _steersByKeys = false;
        else if (way != 0f) _steersByKeys = !IsGradual(way < 0f ? actions.steerLeft : actions.steerRight);
        if (!controls.IsSteeringControlEnabled()) return;
        if (_steersByKeys) TurnByKeys(way, car, seconds);
        else controls.SteeringControlPosition = Maths.MoveTowards(controls.SteeringControlPosition, Curved(way) * GetReach(car), HandTurn * seconds);
    }

    private void TurnByKeys(float wanted, Dynamics car, float seconds)
    {
        float steering = controls.SteeringControlPosition;
        bool comesBack = wanted * steering <= 0f && steering != 0f;
        (float slow, float fast) = !comesBack ? _turn : wanted == 0f ? _return : _across;
        float pace = Maths.Lerp(slow, fast, Maths.Clamp01(MathF.Abs(car.LongitudinalVelocity) / FullSpeed));
        controls.SteeringControlPosition = Maths.MoveTowards(steering, comesBack ? 0f : wanted * GetReach(car), pace * seconds);
    }

    /// <summary>How far the wheel turns at most.</summary>
    private static float GetReach(Dynamics car)
    {
        float speed = Maths.Clamp01((MathF.Abs(car.LongitudinalVelocity) - FirstHeldSpeed) / (LastHeldSpeed - FirstHeldSpeed));
        float slide = Maths.Clamp01((MathF.Abs(car.SlipAngleInDeg) - FirstSlide) / (LastSlide - FirstSlide));
        return Maths.Lerp(1f, HeldReach, speed * (1f - slide));
    }

    /// <summary>Sticks and triggers know more than all or nothing.</summary>
    private static bool IsGradual(PlayerAction action) => action.LastInputType == BindingSourceType.DeviceBindingSource
        && ControlBindings.GetControl(action.ActionType) is >= InputControlType.LeftStickUp and <= InputControlType.LeftStickRight
            or >= InputControlType.RightStickUp and <= InputControlType.RightStickRight
            or InputControlType.LeftTrigger or InputControlType.RightTrigger;

    /// <summary>Fine around the middle.</summary>
    private static float Curved(float way) => way * (0.45f + 0.55f * MathF.Abs(way));
}
