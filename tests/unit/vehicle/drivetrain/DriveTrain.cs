/*
 * Builds a cart without a body, describes its engine, clutch and gearbox with round numbers, and
 * connects it to one roller or, through a differential, to two. Tests construct it, usually call
 * Drive to start in a gear at a given speed, set pedals or clutch, and then call Step. Because
 * there is no body, Step itself carries the roller's speed back to the cart. Many expected values
 * in the tests are worked out from the constants and ratios here.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

using Engine = Zorvik.Vehicle.Engine;

/// <summary>
/// Test bench for the drivetrain: an engine that turns one or two rollers. The engine idles at 100 rad/s, and its red line is at 1000 rad/s.
/// </summary>
internal sealed class DriveTrain
{
    /// <summary>
    /// Six steps make up the 0.1 s that the clutch needs to open or close.
    /// </summary>
    public const float TimeStep = 1f / 60f;
    public const float EngineInertia = 0.25f;
    public const float Torque = 300f;
    public const float Drag = -60f;

    /// <summary>
    /// Made not ready, because the constructor first fills in the description and connects the
    /// shafts, and calls GetReady after that.
    /// </summary>
    public readonly Cart Cart = Cart.Make(hasBody: false, isReady: false);
    public readonly Roller Roller;
    public readonly Roller? SecondRoller;
    public readonly Differential? Differential;

    public Engine Engine => Cart.Engine;
    public Clutch Clutch => Cart.Clutch;
    public GearBox GearBox => Cart.GearBox;
    public BrakingControl Brakes => Cart.BrakingControl;

    public DriveTrain(GearBoxType type = GearBoxType.Automatic, bool hasDifferential = false, float load = 50f)
    {
        Cart.OnGround = true;
        Cart.IsFlying = false;
        Describe(Cart, type);
        Roller = new Roller(Cart, load);
        if (hasDifferential)
        {
            SecondRoller = new Roller(Cart, load);
            // The two halves add up to the coefficient of 1 that a single roller has from its
            // constructor.
            Roller.DrivenCoefficient = 0.5f;
            SecondRoller.DrivenCoefficient = 0.5f;
            Differential = new Differential(Cart);
            Differential.SetInputShaft(GearBox.OutputShaft);
            Roller.SetInputShaft(Differential.FirstOutputShaft);
            SecondRoller.SetInputShaft(Differential.SecondOutputShaft);
            Differential.IsValid = true;
        }
        else
        {
            Roller.SetInputShaft(GearBox.OutputShaft);
        }
        Engine.IsValid = true;
        Clutch.IsValid = true;
        GearBox.IsValid = true;
        Engine.SetDynamicSettings(new DynamicSettings(0f));
        GearBox.SetDynamicSettings(new DynamicSettings(0f));
        Engine.PostDeserializeDescriptionRec();
        Differential?.UpdateDataRec();
        Cart.GetReady();
        Cart.TryActivate();
    }

    /// <summary>Sets the vehicle rolling in a gear, with the clutch closed.</summary>
    public void Drive(GearBoxRatio gear, float velocity)
    {
        Cart.LongitudinalVelocity = velocity;
        GearBox.RatioId = gear;
        Clutch.Position = 0f;
        // Holding the roller makes its speed the one that the engine must follow.
        Roller.IsHeld = true;
        // Converts m/s to rad/s: 20 / 0.5 = 40. The second roller is not turned here.
        Roller.Turn(velocity / Roller.DiscRadius);
        // The order matters: the first pass carries the roller's speed up to the engine, and the
        // second carries the result back down to the rollers.
        Engine.UpdateInputVelocityRec();
        Engine.UpdateOutputVelocityRec();
    }

    public void Step(int count = 1, float timeStep = TimeStep)
    {
        for (int i = 0; i < count; i++)
        {
            // The speed left by the previous step decides both flags, and its sign is dropped so
            // that reversing counts in the same way.
            float speed = MathF.Abs(Cart.LongitudinalVelocity);
            Cart.IsMovingSlowly = speed <= 2f;
            Cart.IsMovingVerySlowly = speed <= 1f;
            Engine.PreSimulate(timeStep);
            Engine.Update(timeStep);
            Brakes.Update(timeStep);
            Roller.Simulate(timeStep);
            SecondRoller?.Simulate(timeStep);
            Engine.Simulate(timeStep);
            // The first roller's rim speed becomes the cart's speed, so 40 rad/s gives 20 m/s. The
            // next step and the choice of gear depend on it.
            Cart.LongitudinalVelocity = Roller.AngularVelocity * Roller.DiscRadius;
        }
    }

    public static void Describe(Dynamics vehicle, GearBoxType type)
    {
        Engine engine = vehicle.Engine;
        Clutch clutch = vehicle.Clutch;
        GearBox gearBox = vehicle.GearBox;
        // Constant curves make torque independent of engine speed. With throttle t it is 300 * t -
        // 60 * (1 - t), which the tests use for their expected values.
        engine._torqueCurve = AnimationCurve.Constant(Torque);
        engine._noThrottleTorqueCurve = AnimationCurve.Constant(Drag);
        engine._starterTorqueCurve = AnimationCurve.Constant(20f);
        engine._pedalPressingTimeCurve = AnimationCurve.Constant(0.5f);
        engine.DescribedIdleVelocity = 100f;
        engine.DescribedRedLine = 1000f;
        engine.DescribedMaxVelocity = 1100f;
        engine._deceleration = -500f;
        engine._acceleration = 2000f;
        engine._startingTime = 0.5f;
        engine._stallingTime = 0.5f;
        engine.DriveShaftAnchor.Inertia = EngineInertia;
        clutch.EngagingTime = 0.1f;
        clutch.DisengagingTime = 0.1f;
        gearBox.Type = type;
        gearBox._startEfficiency = 0.9f;
        gearBox._endEfficiency = 0.9f;
        gearBox._startShiftTimeDown = 0.1f;
        gearBox._startShiftTimeUp = 0.1f;
        gearBox._reverseTime = 0.5f;
        gearBox.MaxRatioId = GearBoxRatio.Fourth;
        // The index is the numeric value of GearBoxRatio, from Reverse at 0 and Neutral at 1 up to
        // Fourth at 5. A new gear must be put in at its enum position.
        ReadOnlySpan<float> ratios = [-3f, 0f, 3f, 2f, 1.5f, 1f];
        // The second value applies at full tuning and is half the first, so first gear goes from 3
        // to 1.5.
        for (int i = 0; i < ratios.Length; i++)
            gearBox.SetRatioRange((GearBoxRatio)i, ratios[i], ratios[i] * 0.5f);
        // The final ratio multiplies the chosen gear: second gear turns the engine 2 * 4 = 8 times
        // as fast as the roller.
        gearBox.SetRatioRange(GearBoxRatio.Final, 4f, 4f);
        foreach (GearBoxGear gear in new[] { GearBoxGear.Input, GearBoxGear.Idler, GearBoxGear.Output })
            gearBox.SetGearInertia(gear, 0.01f);
        clutch.SetInertia(ClutchGear.Input, 0.05f);
        clutch.SetInertia(ClutchGear.Output, 0.05f);
    }
}
