/*
 * Checks the life cycle of a cart: start, activation, idle detection, simulation mode, restart and
 * stop. The tests change a cart directly and then check its flags, its body or the shared
 * DynamicsManager.Instance. Time passes in three ways: StepFrames runs the game loop, SimulateStep
 * steps a cart that the manager does not list, and StepsUntil counts Simulate calls until a state
 * is reached.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class VehicleStateTests : EngineTest
{
    [Fact]
    public void ActivationAndDeactivationTakeConfiguredTime()
    {
        Cart cart = Cart.Make(isReady: false);
        Assert.True(cart.IsActive && !cart.IsActivated && !cart.IsDeactivated);
        Assert.True(cart.TryStart());
        Assert.False(cart.TryStart());
        Assert.True(cart.IsDeactivated);
        cart.ActivationTime = 0.1f;
        cart.DeactivationTime = 0.05f;
        // At 60 steps per second, 0.1 s takes 6 steps and 0.05 s takes 3.
        Assert.Equal(6, StepsUntil(cart, cart.TryActivate, DynamicsState.Activated));
        Assert.Equal(3, StepsUntil(cart, cart.TryDeactivate, DynamicsState.Deactivated));
        Assert.False(cart.TryDeactivate());
    }

    [Fact]
    public void LockedVehicleStateChangesOnlyWhenForced()
    {
        Cart cart = Cart.Make();
        cart.ForceState(DynamicsState.Deactivated, isStateLocked: true);
        // A locked state ignores a plain assignment without an exception. ForceState still gets
        // through and can lift the lock.
        cart.State = DynamicsState.Activated;
        Assert.True(cart.IsDeactivated);
        cart.ForceState(DynamicsState.Activated, isStateLocked: false);
        Assert.True(cart.IsActivated && !cart.IsStateLocked);
    }

    /// <summary>
    /// Words in the situation choose the settings. An empty one means Drive, slow, on the ground
    /// and no pedal pressed. A speed of 0.2 still counts as idle and 0.21 does not, but locked
    /// motion outweighs the speed, and the brake outweighs the throttle.
    /// </summary>
    [Theory]
    [InlineData("neutral", true)]
    [InlineData("neutral, fast", false)]
    [InlineData("neutral, in the air", false)]
    [InlineData("neutral, dipping", false)]
    [InlineData("neutral, simplified", false)]
    [InlineData("fast, locked", true)]
    [InlineData("throttle", false)]
    [InlineData("throttle, brake", true)]
    [InlineData("", true)]
    public void IdleVehicleCanBeDeactivated(string situation, bool isDeactivatable)
    {
        Cart cart = Cart.Make();
        cart.GearBox.State = situation.Contains("neutral") ? GearBoxState.Neutral : GearBoxState.Drive;
        cart.Velocity = new Vector3(situation.Contains("fast") ? 0.21f : 0.2f, 0f, 0f);
        cart.OnGround = !situation.Contains("air");
        // Only the X part decides: a size of 2 is still idle and -2.1 is not, while 9 along Y and
        // Z has no effect.
        cart.PitchImpulse = new Vector3(situation.Contains("dipping") ? -2.1f : 2f, 9f, 9f);
        if (situation.Contains("simplified"))
            cart.SimulationMode = DynamicsSimulationMode.Simplified;
        if (situation.Contains("throttle"))
            cart.Engine.PedalPosition = 1f;
        if (situation.Contains("brake"))
            cart.BrakingControl.PedalPosition = 1f;
        if (situation.Contains("locked"))
            cart.TryLockMotion(true);
        Assert.Equal(isDeactivatable, cart.IsDeactivatable());
    }

    [Fact]
    public void VehicleWithoutRigidBodyCanBeSimulated()
    {
        Cart cart = Cart.Make(hasBody: false);
        Assert.Empty(DynamicsManager.Instance.DynamicsList);
        cart.HasDataExtracted = true;
        cart.Push = new Vector3(6f, 0f, 0f);
        // The manager does not list a cart without a body, so the test runs the steps itself.
        for (int i = 0; i < 60; i++)
            cart.SimulateStep();
        Assert.Equal(6f, cart.Velocity.X, 0.001f);
        Assert.Equal(3f, cart.Position.X, 0.06f);
    }

    [Fact]
    public void PlayerVehicleIsAlwaysFullySimulated()
    {
        Cart hero = Cart.Make(isHero: true);
        Cart opponent = Cart.Make();
        Assert.Equal(hero, DynamicsManager.Instance.HeroDynamics);
        // The hero ignores this change, while the opponent accepts it.
        hero.SimulationMode = DynamicsSimulationMode.Simplified;
        opponent.SimulationMode = DynamicsSimulationMode.Simplified;
        Assert.True(hero.IsSimulationModeNormal && opponent.IsSimulationModeSimplified);
        Assert.Equal(CollisionDetection.Continuous, hero.Rigidbody!.Detection);
        Assert.Equal(CollisionDetection.Discrete, opponent.Rigidbody!.Detection);
        Assert.True(opponent.SteeringControl.IsDamped && !hero.SteeringControl.IsDamped);
        hero.Destroy();
        Assert.Null(DynamicsManager.Instance.HeroDynamics);
    }

    [Fact]
    public void RestartedVehicleReturnsToItsInitialPositionAndMotion()
    {
        Cart cart = Cart.Make();
        // With isRestartTransform set, this position becomes the one that Restart returns to.
        cart.SetMotion(
            new Vector3(5f, 1f, 2f),
            Quaternion.Identity,
            initializeTransform: false,
            isRestartTransform: true,
            Vector3.Zero,
            true,
            0f,
            0,
            0
        );
        cart.TryLockMotion(false);
        cart.Push = new Vector3(6f, 0f, 0f);
        StepFrames(30);
        // Half a second at 6 m/s² covers 0.75 m, so the cart should be near 5.75.
        Assert.True(cart.Position.X > 5.5f);
        cart.Restart();
        Assert.Equal(new Vector3(5f, 1f, 2f), cart.Position);
        Assert.Equal(0f, cart.FrameCount);
        Assert.Equal(0f, cart.Velocity.X);
        Assert.True(cart.IsMotionLocked);
        // Push is still set, so it is the motion lock that keeps the cart in place.
        StepFrames(5);
        Assert.Equal(5f, cart.Rigidbody!.Position.X);
        cart.Stop();
        int steps = cart.StepCount;
        // A locked cart still counts steps, but a stopped one must not.
        StepFrames(5);
        Assert.Equal(steps, cart.StepCount);
    }

    private static int StepsUntil(Cart cart, Func<bool> begin, DynamicsState state)
    {
        Assert.True(begin());
        int steps = 0;
        // The limit of 100 ends the loop if the state is never reached, and the wrong count then
        // fails the caller's assertion.
        for (; cart.State != state && steps < 100; steps++)
            cart.Simulate(cart.TimeStep);
        return steps;
    }
}
