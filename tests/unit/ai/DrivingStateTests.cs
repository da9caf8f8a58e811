using Zorvik.Ai;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Kivo.Race.AI;
using Zorvik.Tests.Tracks;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

public sealed class DrivingStateTests : GameTest
{
    private readonly LineRoad _road = new(Lines.Oval(400f, 120f, width: 12f));
    private readonly KivoAiBehaviour _driver;
    private readonly CarDynamics _car;

    public DrivingStateTests()
    {
        // The first bend begins here.
        _road.Line.Item((int)(200f / Lines.Spacing)).IsBrakingPoint = true;
        Drivers.AddSettings();
        _car = _road.Add(new Vector3(0f, 0f, 50f));
        _driver = Drivers.AddDriver(_car);
        _car.IsAutomatic = true;
    }

    [Fact]
    public void AiUpdateAllocatesNothing()
    {
        // Warm up first, because some objects are only created when they are needed.
        StepFrames(1800);
        int allocating = 0;
        for (int i = 0; i < 1800; i++)
        {
            StepFrames(1);
            long before = GC.GetAllocatedBytesForCurrentThread();
            _driver.UpdateAI(1f / 60f, forceUpdate: true);
            if (GC.GetAllocatedBytesForCurrentThread() > before)
                allocating++;
        }
        // The runtime itself may allocate a little.
        Assert.InRange(allocating, 0, 2);
    }

    /// <summary>A car that was held up far from the player must gain speed again, even while its wheels are fully turned.</summary>
    [Theory]
    [InlineData(4.5f)]
    [InlineData(-5.5f)]
    public void CarFarFromThePlayerAcceleratesAgainAfterBeingHeldUp(float aside)
    {
        var field = new DriversField(Lines.Oval(900f, 90f, width: 26f));
        // Make the driver turn the wheels to their limit.
        Database
            .DatabaseManager.Instance.GetCatalog<AiSettingsCatalog>()!
            .Description!.GeneralAiSettings.DrivingSettings[0]
            ._steeringCordFromCurvatureRadiusCurve = AnimationCurve.Constant(6f);
        CarDynamics car = field.Add(0f, aside);
        field.Begin();
        field.Step(0.5f);
        car.IsFakeSimulationEnabled = true;
        for (int step = 0; step < 4 * 60; step++)
        {
            car.Velocity = car.ForwardVector * 2f;
            field.Step();
        }
        field.Step(10f);
        field.End();
        Assert.True(car.LongitudinalVelocity > 40f, $"{car.LongitudinalVelocity} m/s");
    }

    /// <summary>A car that is far from the player must cover about the same distance as a nearby car.</summary>
    [Fact]
    public void DistantCarCoversSameDistanceAsNearbyCar()
    {
        float[] ways =
        [
            .. new[] { false, true }.Select(static isFar =>
            {
                var field = new DriversField(Lines.Oval(400f, 90f, width: 26f));
                CarDynamics car = field.Add(0f);
                field.Begin();
                car.IsFakeSimulationEnabled = isFar;
                DriversField.DriverOf(car).UseFullAiInFakedPhysics = true;
                field.Step(60f);
                field.End();
                return car.Distance;
            }),
        ];
        Assert.Equal(ways[0], ways[1], ways[0] * 0.2f);
    }

    [Fact]
    public void DriverDrivesOnAfterAnInvalidPathAndARestart()
    {
        StepFrames(240);
        _driver.Pathfinder!.InvalidatePath(RacePathfinder.PathInvalidityType.Teleportation);
        StepFrames(1);
        Assert.False(_driver.Pathfinder.IsPathInvalid);
        _car.Restart();
        _car.TryLockMotion(false);
        StepFrames(240);
        Assert.True(_car.LongitudinalVelocity > 25f);
    }

    // Metres to the cars on the left and on the right. The third value is the steering direction: -1 for left, 1 for right.
    [Theory]
    [InlineData(2f, 2f, 0)]
    [InlineData(0.1f, 2f, 1)]
    [InlineData(2f, 0.1f, -1)]
    [InlineData(0.1f, 0.1f, 0)]
    public void DriverSteersAwayFromCarAlongside(float left, float right, int side)
    {
        StepFrames(120);
        _driver.AiAvoidanceData!.UpdateLateralDistance(new Vector2(left, right), _driver.DynamicsTime);
        Assert.Equal(side != 0, ((KivoDrivingState)_driver.CurrentFsmState!).ComputeAvoidanceSteering(0.1f, out float steering));
        Assert.Equal(side, side == 0 ? 0 : MathF.Sign(steering - 0.1f));
    }
}
