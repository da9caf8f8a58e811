/*
 * Checks the state and forces of single wheels on a buggy, without driving it. MakeOver places the
 * buggy at a given height and forces a ground plane, so that a test can set velocities, forces or
 * offsets and read the wheel's answer directly. The slope test uses colliders in the physics scene
 * instead, and the spring and braking tests need no ground at all.
 */
using Zorvik.Tests.EnginePhysics;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>One wheel: its ground, its suspension, its slip and the grip of its tyre.</summary>
public sealed class WheelTests : EngineTest
{
    private const float Step = 1f / 60f;

    /// <summary>Makes a buggy above a plane through the origin.</summary>
    /// <param name="height">Height of the wheels above the ground without suspension travel, in metres.</param>
    private static Buggy MakeOver(Vector3 normal, float height = 0f)
    {
        Buggy buggy = Buggy.MakeUnplaced();
        buggy.TryStart();
        buggy.SetPosition(new Vector3(0f, height - 0.33f + Buggy.WheelRadius, 0f));
        buggy.Rotation = Quaternion.Identity;
        buggy.Chassis.UpdateTransform();
        // The ground is forced last, after the chassis has taken over the new position. The
        // wheel's ContactNormalOffset is then the negative height: 0.1 m above the ground gives
        // -0.1.
        buggy.Chassis.ForceGround(normal, 0f);
        return buggy;
    }

    // A wheel in the air hangs slightly lower than the given height. It still counts as loaded up to 0.4 m above the ground.
    [Theory]
    [InlineData(-0.03f, false, false, true)]
    [InlineData(0.0f, false, false, true)]
    [InlineData(0.1f, true, false, true)]
    [InlineData(0.41f, true, false, true)]
    [InlineData(0.43f, true, true, false)]
    public void WheelGroundStateDependsOnHeight(float height, bool isOnAir, bool isFar, bool isLoaded)
    {
        Wheel wheel = MakeOver(Vector3.Up, height).Chassis.FrontLeftWheel;
        Assert.Equal(-height, wheel.ContactNormalOffset, 1e-4f);
        Assert.True(wheel.TrySimulate(Step));
        Assert.Equal((isOnAir, !isOnAir), (wheel.IsOnAir, wheel.IsOnGround));
        // The wheel is still loaded at 0.41 but not at 0.43, so it hangs between 0.01 and 0.03 m
        // lower. The suspension impulse ends earlier than the load: at 0.1 it is already zero.
        Assert.Equal((isFar, isLoaded), (wheel.IsFarFromGround, wheel.LoadImpulse > 0f));
        Assert.Equal(isOnAir, wheel.SuspensionImpulse == Vector3.Zero);
    }

    [Fact]
    public void SuspensionIsLimitedInSpeedAndTravel()
    {
        Buggy buggy = MakeOver(Vector3.Up, height: 0.5f);
        Wheel wheel = buggy.Chassis.FrontLeftWheel;
        wheel.MaxNormalVelocity = 1.5f;
        wheel.ContactNormalOffset = 0.08f;
        Assert.Equal(1.5f, wheel.NormalVelocity, 1e-5f);
        // The speed limit keeps the wheel from jumping to the new offset, so the assignment is
        // repeated until it reaches the upper stop at 0.08.
        for (int i = 0; i < 10; i++)
            wheel.ContactNormalOffset = 0.08f;
        Assert.True(wheel.IsIntoUpperStop);
        wheel.UpdateTransformComponent();
        Assert.Equal(0.08f, wheel.Transform!.LocalPosition.Y, 1e-4f);
        Assert.Equal(-0.02f, wheel.Transform.GetChild(0).LocalPosition.Y, 1e-4f);
    }

    [Theory]
    [InlineData(0f, 0f, -0.02f)]
    [InlineData(0f, 5f, -0.017082f)]
    [InlineData(2000f, 5f, 0f)]
    public void SuspensionSpringHasNoForceAtItsEmptyLength(float missingForce, float bias, float emptyLength)
    {
        Wheel wheel = Buggy.MakeUnplaced().Chassis.FrontLeftWheel;
        wheel.SpringStiffnessBias = bias;
        wheel.UpperStop = 0.5f;
        // Without a bias, a force of 1600 lost over a length of 0.02 means a stiffness of 80000.
        // The last row has -400 at rest, and its empty length stops at 0 instead of becoming
        // positive.
        wheel.SpringForceAtRest = 1600f - missingForce;
        Assert.Equal(emptyLength, wheel.SpringEmptyLength, 1e-4f);
        Assert.Equal(0f, wheel.GetSpringForce(wheel.SpringEmptyLength));
        Assert.Equal(4000f, wheel.GetDamping(-1f, wheel.SpringEmptyLength));
        Assert.Equal(6000f, wheel.GetDamping(0f, wheel.SpringEmptyLength));
    }

    // The front left wheel is above a slope. If the slope is too steep, the wheel uses the right wheel's ground.
    [Theory]
    [InlineData(40f, false)]
    [InlineData(50f, true)]
    public void SteepSlopeIsNotUsedAsGround(float degrees, bool takesOther)
    {
        PhysicsScene.Ground();
        Vector3 left = new(-0.8f, 0.6f, 1.5f);
        Vector3 end = Vector3.Forward * 0.5f;
        Vector3 along = Quaternion.AngleAxis(degrees, Vector3.Forward) * Vector3.Left * 0.6f;
        PhysicsScene.Mesh("slope", [left - along - end, left - along + end, left + along + end, left + along - end], [0, 3, 1, 1, 3, 2]);
        Buggy buggy = Buggy.MakeUnplaced();
        buggy.TryStart();
        buggy.SetPosition(new Vector3(0f, 0.5f, 0f));
        // The right wheel goes first because the left one may take over its ground, which is flat
        // with a normal of 1. At 40 degrees the slope is used, and the normal's height is cos 40°
        // = 0.766.
        buggy.Chassis.FrontRightWheel.UpdateGround(Step, DynamicsSimulationMode.Normal);
        buggy.Chassis.FrontLeftWheel.UpdateGround(Step, DynamicsSimulationMode.Normal);
        Plane ground = buggy.Chassis.FrontLeftWheel.Ground;
        Assert.Equal(takesOther ? 1f : MathF.Cos(degrees * Constants.DegToRad), ground.Normal.Y, 0.001f);
    }

    [Theory]
    [InlineData(10f, 0f, 0f)]
    [InlineData(10f, -1f, -1f)]
    [InlineData(-10f, 0.5f, 0.5f)]
    [InlineData(0f, 2f, 2f)]
    public void SlipRatioDeterminesWheelVelocity(float velocity, float slipRatio, float expected)
    {
        Wheel wheel = MakeOver(Vector3.Up).Chassis.FrontLeftWheel;
        wheel.LongitudinalVelocity = velocity;
        wheel.SetSlipRatio(slipRatio, isAngularVelocityControlled: true);
        Assert.Equal(expected, wheel.SlipRatio, 1e-4f);
        float before = wheel.AngularVelocity;
        // SetSlipRatio has put the angular velocity under control, so a plain assignment has no
        // effect.
        wheel.AngularVelocity = 123f;
        Assert.Equal(before, wheel.AngularVelocity);
    }

    [Fact]
    public void WheelAngleStaysWithinOneTurn()
    {
        Wheel wheel = MakeOver(Vector3.Up).Chassis.FrontLeftWheel;
        wheel.DeltaAngle = 3f;
        wheel.DeltaAngle = 0.5f;
        // The two steps add up to 3.5, more than half a turn, so a full turn is subtracted: 3.5 -
        // 6.283 = -2.783.
        Assert.Equal((0.5f, 3.5f - Constants._2Pi), (wheel.DeltaAngle, wheel.Angle));
    }

    // The load allows impulses of 2 N s sideways and 4 N s lengthwise. With a combination above 0, the two directions also limit each other.
    [Theory]
    [InlineData(0f, 3f, 1f, 0.5f, 2f, 1f)]
    [InlineData(1f, 3f, 0.05f, 0.5f, 2f, 0.05f)]
    [InlineData(1f, -9f, 9f, 3f, -1.788854f, 1.788854f)]
    [InlineData(0.5f, -9f, 9f, 3f, -5.394427f, 5.394427f)]
    public void TyreFrictionIsLimitedByLoad(
        float combination,
        float lateral,
        float longitudinal,
        float sliding,
        float givenLateral,
        float givenLongitudinal
    )
    {
        Wheel wheel = MakeOver(Vector3.Up).Chassis.FrontLeftWheel;
        // Over one step of 1/60 s, 1200 N make a load impulse of 20 N s. Frictions of 0.1 and 0.2
        // then give the limits of 2 and 4.
        wheel.SpringForceAtRest = 1200f;
        wheel.TrySimulate(Step);
        wheel.FrictionImpulsesCombination = combination;
        wheel.LateralFriction = 0.1f;
        wheel.LongitudinalFriction = 0.2f;
        // The contact slides twice as fast sideways, with half the friction. The combined limit is therefore the same in both directions.
        wheel.SetAngularVelocity(0f, true);
        wheel.LongitudinalVelocity = sliding;
        wheel.LateralVelocity = sliding * 2f;
        wheel.LateralFrictionImpulse = lateral;
        wheel.LongitudinalFrictionImpulse = longitudinal;
        // With a combination of 1, equal impulses x lie on the ellipse (x / 2)² + (x / 4)² = 1, so
        // x = 1.788854. A combination of 0.5 ends halfway between this and the requested 9:
        // 0.894427 + 4.5 = 5.394427.
        Assert.Equal(givenLateral, wheel.CombinedLateralFrictionImpulse, 0.001f);
        Assert.Equal(givenLongitudinal, wheel.CombinedLongitudinalFrictionImpulse, 0.001f);
        // This applies to the first row: 3 is requested and 2 is given, so the excess of 1 is half
        // the limit.
        if (combination != 1f && lateral > 0f)
            Assert.Equal(0.5f, wheel.LateralSlippingCoefficient, 1e-4f);
    }

    [Fact]
    public void HandBrakeSlowsWheelButNeverReversesIt()
    {
        Buggy buggy = MakeOver(Vector3.Up);
        Wheel wheel = buggy.Chassis.RearLeftWheel;
        wheel.LongitudinalVelocity = 20f;
        wheel.SetSlipRatio(0f, false);
        buggy.BrakingControl.HandBrakeSlipRatio = -0.5f;
        wheel.SimulateHandBrake();
        Assert.Equal(-0.5f, wheel.SlipRatio, 1e-5f);
        // A wheel that turns backwards is left alone at a ratio of -0.5. A ratio of -1 locks it:
        // it stops at 0 and stays controlled.
        wheel.SetAngularVelocity(-5f, false);
        wheel.SimulateHandBrake();
        Assert.Equal((-5f, false), (wheel.AngularVelocity, wheel.IsAngularVelocityControlled));
        buggy.BrakingControl.HandBrakeSlipRatio = -1f;
        wheel.SimulateHandBrake();
        Assert.Equal((0f, true), (wheel.AngularVelocity, wheel.IsAngularVelocityControlled));
    }

    [Theory]
    [InlineData(0f, -1f)]
    [InlineData(7.5f, -0.6f)]
    [InlineData(15f, -0.2f)]
    [InlineData(200f, -0.1f)]
    public void BrakingSlipRatioDependsOnSpeed(float kmph, float slipRatio)
    {
        Axle axle = Buggy.MakeUnplaced().Chassis.FrontAxle;
        // The curve starts at 15 km/h. Below that, the ratio runs from -1 at standstill to the
        // curve's -0.2, so 7.5 km/h gives -0.6.
        axle._brakingSlipRatioCurve = AnimationCurve.Linear((15f, -0.2f), (200f, -0.1f));
        Assert.Equal(slipRatio, axle.GetBrakingSlipRatioFromCurve(kmph), 1e-5f);
        axle._startBrakingSlipRatioScale = 2f;
        axle._endBrakingSlipRatioScale = 3f;
        // A level below 0 uses the start scale of 2. At 7.5 km/h, 2 * -0.6 = -1.2 is cut to -1,
        // since a wheel can't brake harder than locked.
        axle.BrakingSlipRatioScaleLevel = -0.5f;
        axle.SetBrakingSlipRatioFromCurve(kmph);
        Assert.Equal(MathF.Max(-1f, 2f * slipRatio), axle.LeftWheel.BrakingSlipRatio, 1e-5f);
    }
}
