/*
 * Checks how the game loop drives a cart: stage order, step frequency, motion lock, pause, worker
 * threads and destruction. Tests set a state such as Push, run frames of 1/60 s with StepFrames,
 * and compare the cart's counters and motion with values worked out by hand. Some call
 * UpdateSimulation or GameLoop.Step directly to control the number of updates or the frame time.
 * Time scale, multithreading and the vehicle list belong to the shared DynamicsManager.Instance.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class VehicleLoopTests : EngineTest
{
    [Fact]
    public void PhysicsStepRunsVehicleStagesInOrder()
    {
        Cart cart = Cart.Make();
        cart.Stages.Clear();
        StepFrames(60);
        Assert.Equal(60, cart.StepCount);
        // Sixty steps leave a single round of stage names, so the list does not grow with each
        // step.
        Assert.Equal(["PreSimulate", "PreSimulateStep", "SimulateStep", "PostSimulateStep", "PostSimulate"], cart.Stages);
        // The time step of 17 ms is 1000 / 60, rounded.
        Assert.Equal((60f, 17), (MathF.Round(cart.Frequency, 3), cart.TimeStepInMilliseconds));
        Assert.Equal(60f, cart.FrameCount, 0.001f);
        Assert.Equal(1f, cart.Time, 0.001f);
    }

    /// <summary>
    /// The frequency is 60 Hz divided by the time scale, but at least 10 Hz, as 60 / 10 would give
    /// 6. The 600 updates stand for 10 s of real time, so scale 2 gives 20 s at 30 Hz, or 600
    /// steps, and scale 10 gives 100 s at 10 Hz, or 1000 steps.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 120f, 600)]
    [InlineData(2f, 30f, 600)]
    [InlineData(10f, 10f, 1000)]
    public void VehicleStepFrequencyFallsWithTimeScaleDownToTenHertz(float timeScale, float frequency, int steps)
    {
        Cart cart = Cart.Make();
        DynamicsManager.Instance.TimeScale = timeScale;
        Assert.Equal(frequency, cart.Frequency, 0.01f);
        for (int i = 0; i < 600; i++)
            cart.UpdateSimulation();
        Assert.InRange(cart.StepCount, steps - 1, steps + 2);
        // The scale belongs to the shared manager and not to the cart, so it is put back.
        DynamicsManager.Instance.TimeScale = 1f;
    }

    [Fact]
    public void LockedVehicleIsSteppedWithoutAdvancingTime()
    {
        Cart cart = Cart.Make();
        StepFrames(10);
        cart.IsMotionLockedNextUpdate = true;
        StepFrames(10);
        Assert.True(cart.IsMotionLocked && cart.IsDeactivated);
        // Steps still run under the lock, 20 in all, but the frame count stays at the 10 from
        // before it.
        Assert.Equal((20, 10f), (cart.StepCount, MathF.Round(cart.FrameCount, 2)));

        cart.IsMotionLockedNextUpdate = false;
        cart.IsLockMotionDisabled = true;
        StepFrames(1);
        cart.FrameCount = 30f;
        Assert.Equal(0.5f, cart.Time, 0.0001f);
        // With IsLockMotionDisabled set, the request is dropped within a frame and does not stay
        // pending.
        cart.IsMotionLockedNextUpdate = true;
        StepFrames(1);
        Assert.False(cart.IsMotionLocked || cart.IsMotionLockedNextUpdate);
    }

    [Fact]
    public void RigidBodyFollowsSimulatedVelocity()
    {
        Cart cart = Cart.Make();
        cart.Push = new Vector3(6f, 0f, 0f);
        StepFrames(60);
        Assert.Equal(6f, cart.Velocity.X, 0.01f);
        Assert.Equal(6f, cart.Rigidbody!.Velocity.X, 0.01f);
        // Half of 6 m/s² over 1 s is 3 m. Adding up 60 single steps gives 3.05 m, which the
        // tolerance allows.
        Assert.Equal(3f, cart.Rigidbody.Position.X, 0.15f);
        Assert.Equal(cart.Rigidbody.Position.X, cart.Position.X, 0.001f);

        cart.ForceState(DynamicsState.Deactivated, isStateLocked: true);
        float stop = cart.Position.X;
        StepFrames(10);
        Assert.Equal(0f, cart.Velocity.X);
        // At 6 m/s, ten free frames would cover 1 m, so the limit of 0.25 shows that the body
        // stops almost at once.
        Assert.Equal(stop, cart.Position.X, 0.25f);
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    public void InvalidMotionIsDiscardedWithOneWarning(float wild)
    {
        Cart cart = Cart.Make();
        int warnings = 0;
        void Count(string message, string stack, LogLevel level) => warnings += message.Contains("its motion was NaN") ? 1 : 0;
        Log.Written += Count;
        cart.Velocity = new Vector3(6f, 0f, 0f);
        StepFrames(30);
        cart.Push = new Vector3(wild, 0f, 0f);
        StepFrames(3);
        cart.Push = Vector3.Zero;
        StepFrames(30);
        Log.Written -= Count;
        Assert.Equal(1, warnings);
        Assert.True(cart.IsMotionValid && cart.Rigidbody!.Position.IsFinite());
        Assert.Equal(6f, cart.Velocity.X, 0.01f);
        // All 63 frames at 6 m/s would give 6.3 m. The lower limit leaves room for the three
        // frames with invalid motion.
        Assert.InRange(cart.Position.X, 5f, 6.4f);
    }

    [Fact]
    public void RemoteVehicleKeepsPositionWithoutGround()
    {
        Cart cart = Cart.Make();
        cart.IsControlledRemotely = true;
        // The value float.MaxValue means that no ground is in reach, so the cart must stay where
        // it is. With 1, a single frame moves it down by 0.95.
        cart.ForceGround(Vector3.Up, float.MaxValue);
        StepFrames(5);
        Assert.Equal(0f, cart.Rigidbody!.Position.Length, 0.01f);
        cart.ForceGround(Vector3.Up, 1f);
        StepFrames(1);
        Assert.Equal(-0.95f, cart.Position.Y, 0.01f);
    }

    // At 144 frames per second, many frames have no simulation step. At 25, some frames have several.
    [Theory]
    [InlineData(144)]
    [InlineData(60)]
    [InlineData(25)]
    public void AccelerationIsIndependentOfFrameRate(int framesPerSecond)
    {
        Cart cart = Cart.Make();
        cart.Push = new Vector3(6f, 0f, 0f);
        // The frames add up to 1 s at each rate, so the result must not depend on how the steps
        // are spread over them.
        for (int i = 0; i < framesPerSecond; i++)
            GameLoop.Step(1.0 / framesPerSecond);
        Assert.Equal(6f, cart.Acceleration.X, 0.01f);
        Assert.Equal(6f, cart.MaxLateralAcceleration, 0.01f);
        // A frame of zero length must keep the last value, as dividing by its duration would give
        // no usable number.
        GameLoop.Step(0.0);
        Assert.Equal(6f, cart.Acceleration.X, 0.01f);
    }

    [Fact]
    public void OnlyOpponentsAreSimulatedOnWorkers()
    {
        DynamicsManager.Instance.IsMultiThreaded = true;
        Cart hero = Cart.Make(isHero: true);
        Cart opponent = Cart.Make();
        Cart shy = Cart.Make();
        shy.IsMultiThreadingDisabled = true;
        // Other work between the step and the vehicles' OnLateFrame gives the workers time.
        new SceneObject("Busy").AddComponent<BusyFrame>();
        int mainThreadEvents = 0;
        int workerEvents = 0;
        opponent.EventHandler += (_, eventType) =>
        {
            if (eventType != EventType.SimulationUpdate)
                return;
            if (MainThread.IsCurrent)
                mainThreadEvents++;
            else
                Interlocked.Increment(ref workerEvents);
        };
        // Whether a worker takes a step depends on thread timing, so the loop waits for five such
        // steps and gives up after 2000 frames.
        for (int i = 0; i < 2000 && opponent.StepsOnWorkers < 5; i++)
            StepFrames(1);
        // One more frame delivers events that may still be pending from the last worker step.
        StepFrames(1);
        Assert.Equal((0, 0), (hero.StepsOnWorkers, shy.StepsOnWorkers));
        Assert.Equal(hero.StepCount, opponent.StepCount);
        Assert.True(
            opponent.StepsOnWorkers >= 5 && mainThreadEvents >= 5 && workerEvents == 0,
            $"{opponent.StepsOnWorkers} {mainThreadEvents} {workerEvents}"
        );
    }

    [Fact]
    public void DestroyedVehicleIgnoresQueuedStep()
    {
        DynamicsManager.Instance.IsMultiThreaded = true;
        // Whether a step is still queued when the cart is destroyed depends on timing, so the case
        // is repeated.
        for (int i = 0; i < 20; i++)
        {
            Cart cart = Cart.Make();
            StepFrames(1);
            EngineObject.DestroyNow(cart.SceneObject);
            int steps = cart.StepCount;
            cart.UpdateSimulation();
            cart.DynamicsLateUpdate();
            Assert.True(cart.IsDestroyed);
            Assert.Equal(steps, cart.StepCount);
        }
        Assert.Empty(DynamicsManager.Instance.DynamicsList);
    }

    [Fact]
    public void PausedVehicleStaysInPlaceAndKeepsVelocity()
    {
        Cart cart = Cart.Make();
        cart.Push = new Vector3(6f, 0f, 0f);
        StepFrames(30);
        PauseManager.Instance.PauseGame();
        float x = cart.Position.X;
        float speed = cart.Velocity.X;
        StepFrames(30);
        Assert.True(cart.Rigidbody!.IsKinematic);
        Assert.Equal(x, cart.Position.X);
        Assert.Equal(x, cart.Rigidbody.Position.X);
        Assert.Equal(speed, cart.Velocity.X);
        PauseManager.Instance.ResumeGame();
        StepFrames(30);
        Assert.Equal(6f, cart.Velocity.X, 0.1f);
        // The 30 frames before the pause and the 30 after it each add a step, and the paused ones
        // add none.
        Assert.Equal(60, cart.StepCount);
    }

    private sealed class BusyFrame : Component
    {
        protected override void OnFrame() => Thread.Sleep(1);
    }
}
