/*
 * Checks that an AI driver gets back to racing after being placed wrongly on an oval, and that the
 * roadside flag is cleared in the simplified simulation. The recovery test moves a car after its
 * driver exists, then steps frame by frame until IsRacing holds or 25 s have passed.
 */
using Zorvik.Kivo.Race.AI;
using Zorvik.Tests.Tracks;
using Zorvik.Tests.Vehicle;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

public sealed class RecoveryTests : GameTest
{
    private readonly LineRoad _road = new(Lines.Oval(600f, 100f, width: 12f, roadSideWidth: 8f));

    public RecoveryTests() => Drivers.AddSettings();

    // On a straight along z: offset to the right, heading, and velocity.
    [Theory]
    [InlineData(0f, 180f, 0f)]
    [InlineData(2f, 180f, -25f)]
    [InlineData(-3f, 90f, 20f)]
    [InlineData(-11f, -20f, 15f)]
    [InlineData(11f, 20f, 15f)]
    public void AiDriverRecoversFromWrongPositionOrDirection(float aside, float heading, float velocity)
    {
        // The car starts on the line, so the driver is set up in a normal position before the car
        // is moved.
        CarDynamics car = _road.Add(new Vector3(0f, 0f, 50f));
        KivoAiBehaviour driver = Drivers.AddDriver(car);
        car.IsAutomatic = true;
        car.SetMotion(
            new Vector3(aside, car.Position.Y, 60f),
            Quaternion.Euler(0f, heading, 0f),
            initializeTransform: false,
            isRestartTransform: false,
            Vector3.Zero,
            forceRigidBodyTransform: true,
            0f,
            0,
            -1
        );
        // The velocity is along the road, whatever the heading: at 180° and -25 m/s the car drives
        // forwards on the wrong way, and at 90° it slides sideways.
        car.Velocity = Vector3.Forward * velocity;
        bool hasRecovered = false;
        float time = 0f;
        for (; time < 25f && !IsRacing(car); time += 1f / 60f)
        {
            StepFrames(1);
            // Remembers the recovery state, which has usually ended when the car is racing again.
            hasRecovered |= driver.CurrentFsmState is KivoRecoveryState;
        }
        Assert.True(IsRacing(car) && hasRecovered, $"{hasRecovered} {time} s: {car.Position}, {car.LongitudinalVelocity} m/s");
    }

    [Fact]
    public void CarInSimplifiedSimulationIsNotOnTheRoadside()
    {
        MeshCollider grass = _road.Plain.GetComponentInChildren<MeshCollider>()!;
        _road.Plain.AddMeshCollider(
            grass,
            new TrackMaterialData
            {
                IsGround = true,
                MaterialCategory = TrackMaterialCategory.RoadSide,
                PhysicMaterial = DataAsset.Create<PhysicsMaterial>(),
            }
        );
        CarDynamics car = _road.Add(new Vector3(0f, 0f, 50f));
        StepFrames(5);
        // Shows that the flag was set before the mode changes, so that the later false has a
        // meaning.
        Assert.True(car.IsOnRoadSide);
        car.ForceSimulationMode(DynamicsSimulationMode.Simplified);
        StepFrames(5);
        Assert.False(car.IsOnRoadSide);
    }

    /// <summary>
    /// A car without an analyzer does not count as racing.
    /// </summary>
    private static bool IsRacing(CarDynamics car) =>
        car.LongitudinalVelocity > 25f && car.RacingLineAnalyzer is { IsOnWrongWay: false } line && MathF.Abs(line.LateralDeviation) < 2f;
}
