namespace Zorvik.Kivo.Inputs;

/// <summary>Drives the player's car while he waits for the start: the throttle is down, only the clutch is his.</summary>
public sealed class IntroTouchController : ITouchController
{
    public override void Initialize()
    {
        base.Initialize();
        (HasManualAcceleration, HasManualBrake) = (false, true);
        (EnginePedalPosition, BrakingControlPedalPosition, HandBrakePosition) = (1f, 0f, 0f);
    }
}
