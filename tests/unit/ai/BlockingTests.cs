/*
 * Checks that a blocking AI driver moves sideways in front of a faster car behind it, and stays in
 * its lane if that car doesn't approach. The slow car starts 60 m ahead, and after Begin its state
 * machine gets an extra blocking state. A scripted driver steers the fast car parallel to the road
 * until it is close. Positions are compared along the world's Z axis, the direction of the
 * straight.
 */
using Zorvik.Ai;
using Zorvik.Kivo.Catalogs.AiSettings;
using Zorvik.Kivo.Race.AI;
using Zorvik.Tests.Tracks;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>A slow car whose driver blocks, and a fast one that approaches from behind.</summary>
public sealed class BlockingTests : GameTest
{
    /// <summary>
    /// Must differ from the ids of the states that the driver's machine already has.
    /// </summary>
    private const int BlockerId = 20;

    private readonly RacingLine _line = Lines.Oval(1500f, 200f, width: 16f);
    private readonly DriversField _field;

    public BlockingTests() => _field = new DriversField(_line);

    private sealed class Blocker(KivoAiBehaviour driver, KivoBlockingStateSettings settings)
        : KivoBlockingState(driver, settings, BlockerId)
    {
        /// <summary>
        /// Returns the default blocking priority, so the distance and the time to contact set in
        /// AddBlocker decide whether the state becomes active.
        /// </summary>
        public override float UpdatePriorityCoef(bool isActive, bool forceUpdate) =>
            GetDefaultBlockingPriorityCoef(AiBehaviour.DynamicsTime, isActive);
    }

    public override void Dispose()
    {
        _field.End();
        base.Dispose();
    }

    /// <param name="aside">Metres by which the fast car is to the right of the slow car.</param>
    /// <param name="isComing">Whether the fast car approaches.</param>
    [Theory]
    [InlineData(3f, true)]
    [InlineData(-3f, true)]
    [InlineData(3f, false)]
    public void BlockingDriverMovesInFrontOfFasterCar(float aside, bool isComing)
    {
        CarDynamics slow = _field.Add(60f);
        CarDynamics fast = _field.Add(0f, aside);
        _field.Begin();
        AddBlocker(DriversField.DriverOf(slow));
        fast.IsAutomatic = false;
        var person = new Driver { Throttle = 1f };
        fast.Inputs = person;
        // Stops 5 m before the fast car draws level, or after 12 s, which is how the case without
        // approach ends.
        for (int step = 0; step < 12 * 60 && fast.Position.Z < slow.Position.Z - 5f; step++)
        {
            slow.ExtraDampingCoefficient = 250f;
            // A car that isn't coming uses the throttle only while it is slower than the car
            // ahead, so it doesn't close in.
            person.Throttle = isComing || fast.LongitudinalVelocity < slow.LongitudinalVelocity ? 1f : 0f;
            person.Steering = fast.GetSteeringControlPositionFromTarget(new Vector3(aside, 0f, fast.Position.Z + 30f));
            _field.Step();
        }
        // The sign makes one check serve both sides: with the fast car at -3 m, a slow car at -1.5
        // m gives 1.5 and has moved over.
        Assert.Equal(isComing, slow.Position.X * MathF.Sign(aside) > 1f);
    }

    /// <summary>Adds a blocking state that can become active, unlike the driver's own one.</summary>
    private static void AddBlocker(KivoAiBehaviour driver)
    {
        FiniteStateMachine machine = driver.FSM!;
        machine.TryGetFirstStateId<KivoBlockingState>(out int ownId);
        machine.TryGetFirstStateId<KivoDrivingState>(out int drivingId);
        // Takes the settings object of the driver's own blocking state, so the changes below apply
        // to that state too.
        KivoBlockingStateSettings settings = ((KivoBlockingState)machine.TryGetState(ownId)!).StateSettings;
        settings._maxDistanceToStartBlocking = 30f;
        settings._ttcPriorityCoef = 100f;
        var blocker = new Blocker(driver, settings);
        machine.AddState(BlockerId, blocker, 1);
        // Links the new state with driving in both directions, so the driver can start blocking
        // and also stop.
        machine.AddTransition(BlockerId, drivingId, 0);
        machine.AddTransition(drivingId, blocker, 0);
        blocker.Init();
    }
}
