using Zorvik.Inputs;

namespace Zorvik.Assets.Screens;

/// <summary>Settings for steering with keys, sticks, mouse and touch.</summary>
internal static class SteeringSetups
{
    private const float MpsToKmph = 3.6f;

    // The tyres can't hold large steering angles at high speed. The maximum angle falls to MinSteeringShare between these two speeds, in m/s.
    private const float FirstLimitedSpeed = 11f;
    private const float LastLimitedSpeed = 36f;
    private const float MinSteeringShare = 0.62f;

    // Steering rates with keys, at standstill and at FullSpeed. A rate of 1 turns from the centre to full lock in a second.
    private static readonly (float Slow, float Fast) _steerRate = (3f, 0.9f);
    private static readonly (float Slow, float Fast) _returnRate = (3f, 1.5f);

    /// <summary>Steering rate with keys when the player changes sides, in the same unit.</summary>
    private const float SideToSideRate = 3.5f;

    /// <summary>In m/s.</summary>
    private const float FullSpeed = 60f;
    private const float StickTurnRate = 10f;

    // Range of the sensitivity setting, and its default.
    public const float MinSensitivity = 0.39f;
    public const float DefaultSensitivity = 0.79f;
    public const float MaxSensitivity = 1.19f;

    public static ControllerSettings Make(ContentOutput content)
    {
        ControllerSteeringSetup keys = content.Data<ControllerSteeringSetup>("Keys", FillKeys);
        ControllerSteeringSetup sticks = content.Data<ControllerSteeringSetup>("Sticks", static setup => FillSticks(setup, 0f));
        ControllerSteeringSetup wheel = content.Data<ControllerSteeringSetup>("VirtualWheel", static setup => FillSticks(setup, 0.5f));
        return content.Data<ControllerSettings>("Hands", settings =>
        {
            settings._defaultGamepadSteeringSetup = sticks;
            settings._gamepadSteeringSetups = [new ControllerSettings.InputStyleSteering { _style = InputStyle.Windows, _setup = keys }];
            settings._arrowSteeringSetup = keys;
            settings._virtualWheelSteeringSetup = wheel;
            settings._deviceRollSensitivityCurve = AnimationCurve.Linear((0f, 0f), (2f, 0f), (35f, 1f));
            settings._handbrakeStrength = 1f;
        });
    }

    /// <summary>Sets up steering with keys. The faster the car, the slower they turn the wheel.</summary>
    internal static void FillKeys(ControllerSteeringSetup setup)
    {
        setup._steeringAscendingNeutralZoneAngularVelocity =
            setup._steeringNeutralToMaxZoneAngularVelocity =
            setup._steeringMaxZoneAngularVelocity =
                AnimationCurve.Constant(_steerRate.Slow);
        setup._steeringDescendingNeutralZoneAngularVelocity =
            setup._steeringDescendingMaxZoneAngularVelocity =
            setup._steeringMaxToNeutralZoneAngularVelocity =
                AnimationCurve.Constant(_returnRate.Slow);
        setup._steeringNeutralToMaxOppositeDirZoneAngularVelocity = setup._steeringMaxToOtherMaxZoneAngularVelocity =
            AnimationCurve.Constant(SideToSideRate);
        // The limited steering angle also slows the wheel down, so compensate for that.
        setup._lowSpeedVelocityFactorCurve = MakeSpeedCurve(static speed =>
            GetTurnRate(_steerRate, speed) / _steerRate.Slow / GetMaxSteering(speed)
        );
        setup._highSpeedVelocityFactorCurve = MakeSpeedCurve(static speed =>
            GetTurnRate(_returnRate, speed) / GetTurnRate(_steerRate, speed)
        );
        setup._speedToSteeringFactor = MakeSpeedCurve(GetMaxSteering);
        setup._sensitivityOnNeutral = setup._sensitivityOnMax = MakeSensitivityCurve(0.55f, 1.8f);
    }

    /// <summary>Sets up analogue controls. They steer more finely around the centre.</summary>
    private static void FillSticks(ControllerSteeringSetup setup, float stabilityAssistance)
    {
        setup._stickResponseCurve = new AnimationCurve(new Keyframe(0f, 0f, 0.45f, 0.45f), new Keyframe(1f, 1f, 1.55f, 1.55f));
        setup._steeringAscendingNeutralZoneAngularVelocity =
            setup._steeringDescendingNeutralZoneAngularVelocity =
            setup._steeringNeutralToMaxZoneAngularVelocity =
            setup._steeringNeutralToMaxOppositeDirZoneAngularVelocity =
            setup._steeringMaxToNeutralZoneAngularVelocity =
            setup._steeringMaxZoneAngularVelocity =
            setup._steeringDescendingMaxZoneAngularVelocity =
            setup._steeringMaxToOtherMaxZoneAngularVelocity =
                AnimationCurve.Constant(StickTurnRate);
        setup._speedToSteeringFactor = MakeSpeedCurve(GetMaxSteering);
        setup._sensitivityOnNeutral = setup._sensitivityOnMax = MakeSensitivityCurve(0.3f, 2f);
        setup._stabilityAssistance = stabilityAssistance;
    }

    private static float GetTurnRate((float Slow, float Fast) pace, float speed) =>
        Maths.Lerp(pace.Slow, pace.Fast, Maths.Clamp01(speed / FullSpeed));

    private static float GetMaxSteering(float speed) =>
        Maths.Lerp(1f, MinSteeringShare, Maths.Clamp01((speed - FirstLimitedSpeed) / (LastLimitedSpeed - FirstLimitedSpeed)));

    /// <param name="calmest">Factor of the steering rate at the lowest sensitivity.</param>
    private static AnimationCurve MakeSensitivityCurve(float calmest, float quickest) =>
        AnimationCurve.Linear((MinSensitivity, calmest), (DefaultSensitivity, 1f), (MaxSensitivity, quickest));

    private static AnimationCurve MakeSpeedCurve(Func<float, float> find) =>
        AnimationCurve.Linear([
            .. new[] { 0f, FirstLimitedSpeed, 20f, 28f, LastLimitedSpeed, 48f, FullSpeed }.Select(speed =>
                (speed * MpsToKmph, find(speed))
            ),
        ]);
}
