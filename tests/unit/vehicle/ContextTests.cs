/*
 * Checks how driving contexts move between disabled, activating, activated and deactivating, and
 * how their progress is saved and restored. The general rules are tested on a small context whose
 * wish to be active is a plain field, stepped by hand at 60 steps per second. The tests of jumps
 * and stored descriptions use the real air and normal contexts on a test vehicle. A context must
 * be started before it is stepped, and the coefficient then follows from the elapsed time.
 */
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class ContextTests : EngineTest
{
    [Fact]
    public void DrivingContextIsActivatedAndDeactivatedGradually()
    {
        Cart cart = Cart.Make();
        var context = new Situation(cart)
        {
            ActivationTime = 1f,
            DeactivationTime = 0.5f,
            IsWanted = true,
        };
        Assert.False(context.HasToBeSimulated() && context.IsActivating);
        context.Start();
        // 36 steps of 1/60 s are 0.6 s, which is 0.6 of the activation time of 1 s. The derivative
        // is 1 per second for the same reason.
        Simulate(context, 36);
        Assert.True(context.IsActivating);
        Assert.Equal(0.6f, context.ActivationCoefficient, 0.001f);
        Assert.Equal(1f, context.ActivationCoefficientDerivative, 0.01f);

        // During the deactivation, the coefficient is the remaining time divided by `DeactivationTime`. The activation has lasted 0.6 s, and the
        // deactivation takes equally long. So the coefficient starts at 0.6 / 0.5 = 1.2.
        context.IsWanted = false;
        Simulate(context, 2);
        Assert.Equal(1.2f, context.ActivationCoefficient, 0.05f);
        // Together with the two steps above, this makes 38 steps or 0.63 s, just more than the 0.6
        // s that the deactivation needs.
        Simulate(context, 36);
        Assert.True(context.IsDisabled && context.ActivationCoefficient == 0f);

        context.IsWanted = true;
        // The activation needs 60 steps; one more keeps rounding of the summed time from leaving
        // it unfinished.
        Simulate(context, 61);
        Assert.True(context.IsActivated && context.ActivationCoefficient == 1f);
        context.IsWanted = false;
        Simulate(context, 17);
        // A full deactivation takes 0.5 s or 30 steps, so the coefficient is near one half after
        // about 15. The tolerance equals one and a half steps.
        Assert.Equal(0.5f, context.ActivationCoefficient, 0.05f);
        // A context that is already deactivating refuses to enter that state again.
        Assert.False(context.TrySetState(ContextState.Deactivation));
    }

    // Rewinding restores how far a context was activated.
    [Theory]
    [InlineData(30, true, 0.5f)]
    [InlineData(80, true, 1f)]
    [InlineData(0, false, 0f)]
    public void RewindRestoresContextActivationCoefficient(int steps, bool isWanted, float coefficient)
    {
        var context = new Situation(Cart.Make())
        {
            ActivationTime = 1f,
            DeactivationTime = 0.5f,
            IsWanted = isWanted,
        };
        context.Start();
        Simulate(context, steps);
        var stream = new MemoryStream();
        context.SerializeVariables(new SerializationWriter(stream, false, 0));
        context.IsWanted = !isWanted;
        // 200 steps last longer than either transition, so the context reaches the opposite end
        // first. A correct coefficient afterwards can only come from the stream. For example, 30
        // steps give 0.5, this loop takes it to 0, and reading must return 0.5.
        Simulate(context, 200);
        stream.Position = 0;
        context.DeserializeVariables(new SerializationReader(stream, 0));
        Assert.Equal(coefficient, context.ActivationCoefficient, 0.01f);
    }

    [Fact]
    public void ContextWithoutActivationTimeActivatesImmediately()
    {
        var context = new Situation(Cart.Make()) { IsWanted = true };
        context.Start();
        Simulate(context, 1);
        // The count of 1 shows that the very step that activates the context also simulates it as
        // activated.
        Assert.True(context.IsActivated && context.ActivationCoefficient == 1f && context.SimulatedActivated == 1);
        context.IsWanted = false;
        Simulate(context, 2);
        Assert.True(context.IsDisabled);
    }

    /// <summary>
    /// The velocity opposes the roll. At 0.5 nothing is corrected. At 0.505 the velocity is -0.3,
    /// which in one step of 1/60 s removes just the 0.005 above 0.5, so the car doesn't swing past
    /// that angle.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0f)]
    [InlineData(0.6f, -0.851f)]
    [InlineData(-0.6f, 0.851f)]
    [InlineData(3f, -1.6f)]
    [InlineData(0.505f, -0.3f)]
    public void FlyingCarRollsBackTowardsItsWheels(float rollAngle, float rollVelocity)
    {
        var air = new AirContext(Cart.Make());
        Assert.Equal(rollVelocity, air.GetRestoringRollVelocity(rollAngle, 1f / 60f), 0.001f);
    }

    [Fact]
    public void GroundCollisionIsEnabledOnlyDuringJump()
    {
        Cart cart = Cart.Make();
        cart.IsFlying = false;
        cart.OnGround = true;
        cart.ForceState(DynamicsState.Activated, isStateLocked: true);
        StepFrames(3);
        Assert.True(cart.IsGroundCollisionIgnored && !cart.IsJumping && cart.NormalContext.IsActivated);
        cart.IsFlying = true;
        cart.OnGround = false;
        StepFrames(3);
        Assert.True(!cart.IsGroundCollisionIgnored && cart.IsJumping && cart.NormalContext.IsDisabled);
        cart.IsFlying = false;
        cart.OnGround = true;
        // Landing is a short state: it is visible one step after touching the ground and over two
        // steps later, so a longer wait here would miss it.
        StepFrames(1);
        Assert.True(cart.IsLanding && !cart.IsJumping);
        StepFrames(2);
        Assert.True(cart.IsGroundCollisionIgnored && !cart.IsLanding);
    }

    [Fact]
    public void StoredContextDescriptionsAreLoadedUnchanged()
    {
        Cart cart = Cart.Make();
        var written = new AirContext(cart)
        {
            ActivationTime = 0.3f,
            DeactivationTime = 0.4f,
            ExtraGravityCoefficientCurve = AnimationCurve.Constant(2f),
        };
        var stream = new MemoryStream();
        var writer = new SerializationWriter(stream, true, -1);
        written.SerializeDescription(writer);
        new NormalContext(cart).SerializeDescription(writer);
        writer.UpdateHeader();
        // The contexts are read in the order in which they were written. If one read more or fewer
        // bytes than it wrote, the next would start at the wrong place, and the remaining bytes
        // wouldn't come out as 0.
        var reader = new SerializationReader(new MemoryStream(stream.ToArray()), -1);
        var read = new AirContext(cart);
        read.DeserializeDescription(reader);
        new NormalContext(cart).DeserializeDescription(reader);
        Assert.Equal(0.3f, read.ActivationTime);
        Assert.Equal(0.4f, read.DeactivationTime);
        Assert.Equal(0, reader.BytesRemaining);
    }

    /// <summary>
    /// Steps in which the context doesn't ask to be simulated still count towards `steps` but
    /// change nothing here.
    /// </summary>
    private static void Simulate(BaseContext context, int steps)
    {
        for (int i = 0; i < steps; i++)
            if (context.HasToBeSimulated())
                context.Simulate(1f / 60f);
    }

    /// <summary>
    /// A context that a test switches through `IsWanted`. The conditions of the base class still
    /// apply, so the field can only hold a transition back, not force one.
    /// </summary>
    private sealed class Situation(Dynamics dynamics) : BaseContext(dynamics)
    {
        public bool IsWanted;
        public int SimulatedActivated;

        public override bool IsActivatable() => base.IsActivatable() && IsWanted;

        public override bool IsDeactivatable() => base.IsDeactivatable() && !IsWanted;

        public override void ClearVelocity() { }

        protected override void SimulateActivationState(float deltaTime) { }

        protected override void SimulateActivatedState(float deltaTime) => SimulatedActivated++;

        protected override void SimulateDeactivationState(float deltaTime) { }
    }
}
