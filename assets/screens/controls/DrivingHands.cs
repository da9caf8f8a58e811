using Zorvik.Inputs;

namespace Zorvik.Assets.Screens;

/// <summary>How the wheel follows keys, sticks, mouse and fingers.</summary>
internal static class DrivingHands
{
    private const float MpsToKmph = 3.6f;

    /// <summary>From the first speed to the second, in m/s, the wheel turns less and less far: tyres hold no more than that.</summary>
    private const float FirstHeldSpeed = 11f, LastHeldSpeed = 36f, HeldReach = 0.62f;

    /// <summary>Shares of the whole way that keys turn the wheel in a second, standing and at full speed.</summary>
    private static readonly (float Slow, float Fast) _out = (3f, 0.9f), _back = (3f, 1.5f);

    /// <summary>From one side to the other.</summary>
    private const float Across = 3.5f;

    /// <summary>In m/s.</summary>
    private const float FullSpeed = 60f;
    private const float HandTurn = 10f;

    /// <summary>What the player may choose. The middle is what he has until he does.</summary>
    public const float CalmestHands = 0.39f, UsualHands = 0.79f, QuickestHands = 1.19f;

    public static ControllerSettings Make(ContentOutput content)
    {
        ControllerSteeringSetup keys = content.Data<ControllerSteeringSetup>("Keys", FillKeys);
        ControllerSteeringSetup sticks = content.Data<ControllerSteeringSetup>("Sticks", static setup => FillSticks(setup, 0f));
        ControllerSteeringSetup wheel = content.Data<ControllerSteeringSetup>("VirtualWheel", static setup => FillSticks(setup, 0.5f));
        return content.Data<ControllerSettings>("Hands", settings =>
        {
            settings._defaultGamepadSteeringSetup = sticks;
            settings._gamepadSteeringSetups = [new ControllerSettings.InputStyleSteering { _style = InputStyle.Windows, _setup = keys }];
            (settings._arrowSteeringSetup, settings._virtualWheelSteeringSetup) = (keys, wheel);
            settings._deviceRollSensitivityCurve = AnimationCurve.Linear((0f, 0f), (2f, 0f), (35f, 1f));
            settings._handbrakeStrength = 1f;
        });
    }

    /// <summary>
    /// Keys know only all or nothing, so they move the wheel at a pace that suits the speed, and the car helps them in a slide.
    /// </summary>
    internal static void FillKeys(ControllerSteeringSetup setup)
    {
        setup._steeringAscendingNeutralZoneAngularVelocity = setup._steeringNeutralToMaxZoneAngularVelocity = setup._steeringMaxZoneAngularVelocity =
            AnimationCurve.Constant(_out.Slow);
        setup._steeringDescendingNeutralZoneAngularVelocity = setup._steeringDescendingMaxZoneAngularVelocity =
            setup._steeringMaxToNeutralZoneAngularVelocity = AnimationCurve.Constant(_back.Slow);
        setup._steeringNeutralToMaxOppositeDirZoneAngularVelocity = setup._steeringMaxToOtherMaxZoneAngularVelocity = AnimationCurve.Constant(Across);
        // The wheel's limit slows it too: what is left is up to the pace.
        setup._lowSpeedVelocityFactorCurve = OverSpeed(static speed => Pace(_out, speed) / _out.Slow / Reach(speed));
        setup._highSpeedVelocityFactorCurve = OverSpeed(static speed => Pace(_back, speed) / Pace(_out, speed));
        setup._speedToSteeringFactor = OverSpeed(Reach);
        setup._sensitivityOnNeutral = setup._sensitivityOnMax = OverChoice(0.55f, 1.8f);
        setup._stabilityAssistance = 1f;
    }

    /// <summary>Hands that know more than all or nothing: fine around the middle, and quick.</summary>
    private static void FillSticks(ControllerSteeringSetup setup, float stabilityAssistance)
    {
        setup._stickResponseCurve = new AnimationCurve(new Keyframe(0f, 0f, 0.45f, 0.45f), new Keyframe(1f, 1f, 1.55f, 1.55f));
        setup._steeringAscendingNeutralZoneAngularVelocity = setup._steeringDescendingNeutralZoneAngularVelocity =
            setup._steeringNeutralToMaxZoneAngularVelocity = setup._steeringNeutralToMaxOppositeDirZoneAngularVelocity =
            setup._steeringMaxToNeutralZoneAngularVelocity = setup._steeringMaxZoneAngularVelocity =
            setup._steeringDescendingMaxZoneAngularVelocity = setup._steeringMaxToOtherMaxZoneAngularVelocity = AnimationCurve.Constant(HandTurn);
        setup._speedToSteeringFactor = OverSpeed(Reach);
        setup._sensitivityOnNeutral = setup._sensitivityOnMax = OverChoice(0.3f, 2f);
        setup._stabilityAssistance = stabilityAssistance;
    }

    private static float Pace((float Slow, float Fast) pace, float speed) =>
        Maths.Lerp(pace.Slow, pace.Fast, Maths.Clamp01(speed / FullSpeed));
    private static float Reach(float speed) => Maths.Lerp(1f, HeldReach,
        Maths.Clamp01((speed - FirstHeldSpeed) / (LastHeldSpeed - FirstHeldSpeed)));

    /// <param name="calmest">How much slower than usual the wheel gets at most.</param>
    private static AnimationCurve OverChoice(float calmest, float quickest) =>
        AnimationCurve.Linear((CalmestHands, calmest), (UsualHands, 1f), (QuickestHands, quickest));

    private static AnimationCurve OverSpeed(Func<float, float> find) => AnimationCurve.Linear(
        [.. new[] { 0f, FirstHeldSpeed, 20f, 28f, LastHeldSpeed, 48f, FullSpeed }.Select(speed => (speed * MpsToKmph, find(speed)))]);
}
