/*
 * Checks the brake and steering controls on a cart without a drivetrain. Commands are written to
 * the controls, Update moves the actual positions toward them, and the tests read the results.
 * Curves that depend on speed are read in km/h while the cart's velocity is in m/s, so 10 m/s
 * falls on the curve point at 36.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class PedalAndSteeringTests : EngineTest
{
    [Fact]
    public void BrakingAidSlipRatiosFollowSpeedAndKeepTheirSign()
    {
        Cart cart = Cart.Make(hasBody: false);
        BrakingControl brakes = cart.BrakingControl;
        brakes.IsAbsControlEnabled = true;
        brakes.IsTractionControlEnabled = true;
        brakes._absControlVelocityActivation = 10f;
        brakes._absControlSlipRatioCurve = AnimationCurve.Linear((0f, 0.2f), (36f, -0.1f), (72f, -0.2f));
        brakes._startTractionControlSlipRatioCurve = AnimationCurve.Linear((0f, -0.1f), (36f, 0.1f));
        brakes._handBrakeSlipRatioCurve = AnimationCurve.Constant(-2f);

        brakes.Update(DriveTrain.TimeStep);
        // At rest the curves give 0.2 and -0.1, each with the wrong sign for its aid, and both
        // become 0. The hand brake's value is 0 as long as it is not applied.
        Assert.Equal(0f, brakes.AbsControlSlipRatio);
        Assert.Equal(0f, brakes.TractionControlSlipRatio);
        Assert.Equal(0f, brakes.HandBrakeSlipRatio);
        // Driving backwards at 10 m/s reads the curves at 36 km/h, as driving forwards would.
        cart.LongitudinalVelocity = -10f;
        brakes.HandBrakePositionCommand = 1f;
        brakes.Update(DriveTrain.TimeStep);
        Assert.Equal(-0.1f, brakes.AbsControlSlipRatio, 0.0001f);
        // The hand brake curve asks for -2, but the slip ratio stops at -1.
        Assert.Equal((0.1f, -1f), (brakes.TractionControlSlipRatio, brakes.HandBrakeSlipRatio));
        Assert.True(brakes.IsAbsControlActive());
        // The activation speed of 10 itself still counts as active, and 9.9 does not.
        cart.LongitudinalVelocity = 9.9f;
        Assert.False(brakes.IsAbsControlActive());
    }

    [Fact]
    public void HandBrakeIsAppliedGraduallyAndReleasedImmediately()
    {
        Cart cart = Cart.Make(hasBody: false);
        BrakingControl brakes = cart.BrakingControl;
        brakes._handBrakeDampingCoefficient = 60f;
        brakes.HandBrakePositionCommand = 1f;
        brakes.Update(DriveTrain.TimeStep);
        // Coefficient 60 times a step of 1/60 gives the exponent 1. The position is exp(-1) =
        // 0.368, not 1 - exp(-1).
        Assert.Equal(MathF.Exp(-1f), brakes.HandBrakePosition, 0.0001f);
        brakes.HandBrakePositionCommand = 0f;
        brakes.Update(DriveTrain.TimeStep);
        Assert.False(brakes.IsHandBrakeActive);
    }

    /// <summary>
    /// A speed of 2 per second allows 0.2 in 0.1 s away from the centre. Moving back from 0.8 to
    /// 0.3 is immediate, and a command across the centre stops at 0 for that update.
    /// </summary>
    [Theory]
    [InlineData(false, 0f, 0.7f, 0.7f)]
    [InlineData(true, 0f, 1f, 0.2f)]
    [InlineData(true, 0.8f, 0.3f, 0.3f)]
    [InlineData(true, 0.8f, -0.5f, 0f)]
    public void DampedSteeringIsSlowOnlyAwayFromCentre(bool isDamped, float position, float command, float newPosition)
    {
        SteeringControl steering = Cart.Make(hasBody: false).SteeringControl;
        steering._maxVelocityCurve = AnimationCurve.Constant(2f);
        steering.PositionCommand = position;
        // The starting position is reached before damping is set, since a damped wheel could not
        // get to 0.8 in one update.
        steering.Update(0.1f);
        steering.IsDamped = isDamped;
        steering.PositionCommand = command;
        steering.Update(0.1f);
        Assert.Equal(newPosition, steering.Position, 0.0001f);
        // Stopping at the centre clears the command too, so the other side has to be commanded
        // again.
        if (newPosition == 0f)
            Assert.Equal(0f, steering.PositionCommand);
    }

    /// <summary>
    /// The offset fades out toward the limits of 0.3. At position 0.5 half of it remains, 0.15 +
    /// 0.05 = 0.2, but at -0.5 only a quarter does, -0.15 + 0.025 = -0.125.
    /// </summary>
    [Theory]
    [InlineData(0f, 0.5f, 0.15f)]
    [InlineData(0f, -1f, -0.3f)]
    [InlineData(0.1f, 0f, 0.1f)]
    [InlineData(0.1f, 0.5f, 0.2f)]
    [InlineData(0.1f, -0.5f, -0.125f)]
    [InlineData(0.1f, -1f, -0.3f)]
    public void SteeringOffsetMovesCentreButNotLimits(float offset, float position, float angle)
    {
        SteeringControl steering = Cart.Make(hasBody: false).SteeringControl;
        steering._maxAngleInDegCurve = AnimationCurve.Constant(0.3f * Constants.RadToDeg);
        steering.AngleOffset = offset;
        steering.PositionCommand = position;
        steering.Update(0.1f);
        Assert.Equal(angle, steering.Angle, 0.0001f);
        // An angle beyond the limit gives the end position and no more.
        Assert.Equal(1f, steering.GetPositionFromAngle(0.6f));
    }

    [Fact]
    public void SteeringAgainstTheTurnIsDetectedAsCounterSteering()
    {
        Cart cart = Cart.Make(hasBody: false);
        cart.SteeringControl.PositionCommand = 0.2f;
        cart.SteeringControl.Update(0.1f);
        Assert.Equal(0f, cart.SteeringControl.GetPositionFromAngle(0.1f));
        Assert.False(cart.SteeringControl.IsCounterSteering);
        // Steering stays at 0.2, and the cart's rotation about the vertical axis alone turns this
        // into counter-steering.
        cart.AngularVelocity = new Vector3(0f, -0.1f, 0f);
        Assert.True(cart.SteeringControl.IsCounterSteering);
    }
}
