/*
 * Checks the switch between full simulation and the cheaper movement along the racing line. The
 * tests place a car on a LineRoad, give it a Chauffeur that supplies a target speed, let it settle
 * for some frames and then set IsFakeSimulationEnabled. From then on they compare its place and
 * speed with the line, and FakeSimulationContext tells which state was really reached.
 */
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>Distant cars are moved along the racing line instead of being simulated. They are simulated again when the player is near.</summary>
public sealed class FakeSimulationTests : EngineTest
{
    private const float Velocity = 40f;

    /// <summary>
    /// Hills up to 15 m high that repeat about every 565 m, with a slope of at most 15/90, or one
    /// in six.
    /// </summary>
    private static float Height(float x, float z) => 15f * MathF.Sin(z / 90f);

    /// <summary>
    /// Points lie 5 m apart from z = -850 to 845. Line and ground use the same Height function, so
    /// a car that follows the line exactly also stays on the ground.
    /// </summary>
    private static LineRoad MakeHills() =>
        new(
            Lines.Along(
                [.. Enumerable.Range(-170, 340).Select(i => new Vector3(0f, Height(0f, i * 5f), i * 5f))],
                isClosed: false,
                roadSideWidth: 5f
            ),
            Height
        );

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FakeSimulationFollowsHillsAndReturnsToGround(bool isMultiThreaded)
    {
        DynamicsManager.Instance.IsMultiThreaded = isMultiThreaded;
        CarDynamics car = MakeHills().Add(new Vector3(3f, Height(0f, -700f) + 0.1f, -700f));
        car.AiBehaviour = new Chauffeur(Velocity);
        car.LongitudinalVelocity = Velocity;
        // Half a second lets the car settle on its wheels before its position is taken as the
        // reference.
        StepFrames(30);
        float side = car.Position.X;
        float start = car.Position.Z;
        float time = car.FrameCount;

        car.IsFakeSimulationEnabled = true;
        for (int second = 1; second <= 12; second++)
        {
            StepFrames(60);
            Assert.True(car.FakeSimulationContext.IsActivated);
            // The sideways distance from the line fades evenly to 0 within 3 s. A car that starts
            // 3 m aside is expected at 2, 1 and then 0 m.
            Assert.Equal(side * MathF.Max(0f, 1f - second / 3f), car.Position.X, 0.15f);
            Assert.Equal(Height(0f, car.Position.Z), car.Position.Y, 0.15f);
            Assert.Equal(Velocity, car.Velocity.Length, 2f);
        }
        // Twelve seconds at 40 m/s make 480 m.
        Assert.InRange(car.Position.Z - start, 440f, 500f);
        Assert.Equal(720f, car.FrameCount - time, 1.5f);

        car.IsFakeSimulationEnabled = false;
        for (int i = 0; i < 90; i++)
        {
            StepFrames(1);
            Assert.Equal(Height(0f, car.Position.Z), car.Position.Y, 0.3f);
            // The driver presses no pedal, so the car may lose some speed once it is fully
            // simulated again.
            Assert.InRange(car.Velocity.Length, Velocity * 0.7f, Velocity * 1.1f);
        }
        Assert.True(car.FakeSimulationContext.IsDisabled && !car.IsGroundForced && car.GetWheelOnGroundCount() == 4);
        // The manager is shared, so the setting is put back for whatever runs next.
        DynamicsManager.Instance.IsMultiThreaded = false;
    }

    /// <summary>A car may be skidding or in the air when the fake simulation begins. Its maximum speed in curves must stay the same.</summary>
    [Theory]
    [InlineData(8f, 0f)]
    [InlineData(0f, 1.5f)]
    public void FakeSimulationKeepsMaximumCurveSpeedAfterSlideOrJump(float aside, float up)
    {
        var road = new LineRoad(Lines.Straight(-800f, 800f));
        CarDynamics car = road.Add(new Vector3(0f, 0f, -700f));
        car.AiBehaviour = new Chauffeur(Velocity);
        car.LongitudinalVelocity = Velocity;
        StepFrames(30);
        // Makes up for speed lost while rolling, so that the limit is measured at the same speed
        // as in the fake simulation.
        car.LongitudinalVelocity = Velocity;
        StepFrames(1);
        float before = car.GetCurveMaxVelocity(100f, Vector3.Right, useSteeringControlAngle: false);
        // At 40 m/s forward, 8 m/s sideways is a slide of about 11 degrees.
        car.Velocity += new Vector3(aside, 0f, 0f);
        if (up > 0f)
            car.SetTransform(car.Position + Vector3.Up * up, car.Rotation, Vector3.Zero);
        StepFrames(2);
        car.IsFakeSimulationEnabled = true;
        StepFrames(60);
        Assert.True(car.FakeSimulationContext.IsActivated);
        // The slide must not be frozen into the car's state, as it would keep lowering the limit
        // measured below.
        Assert.Equal(0f, car.Oversteering);
        Assert.Equal(before, car.GetCurveMaxVelocity(100f, Vector3.Right, useSteeringControlAngle: false), before * 0.1f);
    }

    /// <summary>The line winds across the road, so the nearest point of the line isn't directly beside the car.</summary>
    [Theory]
    [InlineData(4f)]
    [InlineData(-4f)]
    public void FakeSimulationKeepsSpeedBesideWindingLine(float aside)
    {
        RacingLine line = Lines.Straight(-800f, 800f, width: 30f);
        // The line swings 6 m to both sides about every 94 m, so a car 4 m from the middle is
        // sometimes left and sometimes right of it.
        foreach (RacingLineItem item in line.Items)
            item.SetPosition(item.Position + Vector3.Right * (6f * MathF.Sin(item.Position.Z / 15f)));
        CarDynamics car = new LineRoad(line).Add(new Vector3(aside, 0.1f, 0f));
        car.AiBehaviour = new Chauffeur(Velocity);
        car.LongitudinalVelocity = Velocity;
        StepFrames(10);
        car.IsFakeSimulationEnabled = true;
        StepFrames(2);
        // Eighteen times 10 frames are 3 s, the time in which the car is drawn towards the line.
        // Ten frames are a sixth of a second, so the distance times 6 is the speed in m/s.
        for (int i = 0; i < 18; i++)
        {
            float before = car.Position.Z;
            StepFrames(10);
            Assert.InRange((car.Position.Z - before) * 6f, Velocity * 0.8f, Velocity * 1.2f);
        }
        Assert.True(car.FakeSimulationContext.IsActivated);
    }

    // A car can't slide along the line without an AI. Once this has failed, the car stays fully simulated, even with a new AI.
    [Fact]
    public void CarWithoutAiLeavesFakeSimulation()
    {
        CarDynamics car = MakeHills().Add(new Vector3(0f, Height(0f, 700f) + 0.1f, 700f));
        car.AiBehaviour = new Chauffeur(Velocity);
        car.IsFakeSimulationEnabled = true;
        StepFrames(5);
        Assert.True(car.FakeSimulationContext.IsActivated);
        car.AiBehaviour = null;
        StepFrames(30);
        car.AiBehaviour = new Chauffeur(Velocity);
        StepFrames(5);
        // IsFakeSimulationEnabled is still true here, so the context must have left the fake
        // simulation by itself.
        Assert.True(car.FakeSimulationContext.IsDisabled);
    }

    /// <summary>A driver that always wants the same speed.</summary>
    private sealed class Chauffeur(float velocity) : IAiBehaviour
    {
        public float EnginePedalPosition => 0f;
        public float HandBrakePosition => 0f;
        public float BrakingControlPedalPosition => 0f;
        public float SteeringControlPosition => 0f;

        /// <summary>
        /// The one value this driver supplies. The pedals and steering stay at 0 and
        /// TryUpdateControls returns false.
        /// </summary>
        public float ComputeAnticipatedMaxVelocity(float deltaTime) => velocity;

        public bool TryUpdateControls(float lateralDeviationPreservationCoefficient, bool hasRandomLateralDeviation, float deltaTime) =>
            false;

        public void UpdateTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage) { }

        public void OnReceiveTargetCommandMessage(NetworkClientPlayerTargetCommandMessage targetCommandMessage) { }

        public void Destroy() { }
    }
}
