/*
 * Runs whole cars in a CarTestBench and compares their axles, steering and speed with formulas or
 * with a second car. Each bench is placed before it is stepped, and the steps produce the wheel
 * speeds and friction impulses that the checks read. The steering test needs no steps, since it
 * calls the geometry methods directly. The last test uses no bench: it removes a wheel node and
 * initializes the car again.
 */
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>A car's driven axles, steering geometry and simplified simulation.</summary>
public sealed class CarTests : EngineTest
{
    [Theory]
    [InlineData(DriveMode.FrontWheels, 1f, 0f)]
    [InlineData(DriveMode.RearWheels, 0f, 1f)]
    [InlineData(DriveMode.FourWheels, 0.5f, 0.5f)]
    public void DriveModeSelectsDrivenAxles(DriveMode mode, float front, float rear)
    {
        using var bench = new CarTestBench(RoadCar.Description, level: 0f);
        CarDynamics car = bench.Car;
        car.SetDriveMode(mode);
        car.FourWheelElement.FrontAxle.IsTractionControlEnabled = true;
        bench.Place();
        for (int i = 0; i < 180; i++)
            bench.Step(1f, 0f, 0f);
        Assert.True(bench.VelocityInKmph > 50f);
        foreach ((Axle axle, float share) in new[] { (car.FourWheelElement.FrontAxle, front), (car.FourWheelElement.RearAxle, rear) })
        {
            Assert.Equal(share, axle.DrivenCoefficient);
            // Each wheel takes half the share of its axle, so with four driven wheels it is 0.25.
            Assert.Equal(share * 0.5f, axle.LeftWheel.DrivenCoefficient);
            Assert.Equal((share > 0f, share > 0f), (axle.IsSimulated, axle.IsDriven));
            // The speed of the tread must stay within 15% of the car's speed, so a driven axle may
            // not spin freely and an undriven one must still turn.
            Assert.Equal(car.LongitudinalVelocity, axle.AngularVelocity * axle.Radius, car.LongitudinalVelocity * 0.15f);
        }
    }

    [Fact]
    public void SteeringAngleMatchesCurvatureRadius()
    {
        using var bench = new CarTestBench(RoadCar.Description, level: 0f);
        CarDynamics car = bench.Car;
        bench.Place();
        float wheelBase = car.FourWheelElement.WheelBase;
        // The radius is the wheel base divided by tan(angle). An angle of 0 therefore gives an
        // endless radius, expressed as float.MaxValue, and a radius of 0 gives a right angle.
        Assert.Equal(float.MaxValue, car.GetCurvatureRadiusFromSteeringAngle(0f));
        Assert.Equal(MathF.PI / 2f, car.GetSteeringAngleFromCurvatureRadius(0f), 0.0001f);
        Assert.Equal(wheelBase / MathF.Tan(0.1f), car.GetCurvatureRadiusFromSteeringAngle(0.1f), 0.01f);
        foreach (float radius in new[] { 10f, -10f, 300f })
            Assert.Equal(radius, car.GetCurvatureRadiusFromSteeringAngle(car.GetSteeringAngleFromCurvatureRadius(radius)), 0.01f);

        Vector3 ahead = car.GetSteeringControlOrigin() + Vector3.Forward * 20f;
        Assert.Equal(0f, car.GetSteeringControlPositionFromTarget(ahead), 0.001f);
        Assert.InRange(car.GetSteeringControlPositionFromTarget(ahead + Vector3.Right), 0.05f, 0.3f);
        // When the car rolls backwards, the same target on the right needs the opposite steering.
        car.LongitudinalVelocity = -3f;
        Assert.InRange(car.GetSteeringControlPositionFromTarget(ahead + Vector3.Right), -0.3f, -0.05f);

        Assert.False(car.TryUpdateSteeringAnglesFromRacingLine(1f, 1f));
        car.Analyzer.RacingLineAnalyzer = new FakeRacingLine(car) { Radius = 50f };
        Assert.True(car.TryUpdateSteeringAnglesFromRacingLine(0.5f, 1f));
        // The first argument scales the angle that a radius of 50 m needs, so 0.5 gives half of
        // it.
        Assert.Equal(MathF.Atan2(wheelBase, 50f) * 0.5f, car.SteeringControl.Angle, 0.0001f);
        Assert.InRange(car.FourWheelElement.FrontLeftWheelSteeringAngle, 0.02f, 0.05f);
    }

    [Fact]
    public void CurveMaxVelocityFollowsFromTyreGrip()
    {
        using var bench = new CarTestBench(RoadCar.Description, level: 0f);
        CarDynamics car = bench.Car;
        bench.Place(150f);
        for (int i = 0; i < 5; i++)
            bench.Step(0.3f, 0f, 0f);
        Axle front = car.FourWheelElement.FrontAxle;
        Axle rear = car.FourWheelElement.RearAxle;
        // Impulse per time step is force, and force per mass is acceleration. With 25 m/s² and a
        // radius of 100 m, the highest speed would be sqrt(2500) = 50 m/s.
        float grip = (front.MaxLateralFrictionImpulse + rear.MaxLateralFrictionImpulse) / car.TimeStep / car.Mass;
        Assert.InRange(grip, 20f, 30f);
        Assert.Equal(MathF.Sqrt(grip * 100f), car.GetCurveMaxVelocity(100f, Vector3.Right, false), 0.01f);
        Assert.True(car.GetCurveMaxVelocity(20f, Vector3.Right, true) < car.GetCurveMaxVelocity(20f, Vector3.Right, false));
        // Even 20 m/s² would allow 2000 m/s here, so the car's own top speed is the limit.
        Assert.Equal(car.MaxVelocity, car.GetCurveMaxVelocity(200000f, Vector3.Right, false));
        // A road that leans into the curve allows a higher speed.
        Assert.True(
            car.GetCurveMaxVelocity(100f, new Vector3(1f, 0.2f, 0f).Normalized, false) > car.GetCurveMaxVelocity(100f, Vector3.Right, false)
        );
    }

    [Fact]
    public void SimplifiedSimulationMatchesFullSimulation()
    {
        using var full = new CarTestBench(RoadCar.Description, level: 0f);
        using var simple = new CarTestBench(RoadCar.Description, level: 0f);
        simple.Place(100f);
        full.Place(100f);
        simple.Car.SimulationMode = DynamicsSimulationMode.Simplified;
        foreach (CarTestBench bench in new[] { full, simple })
        {
            for (int i = 0; i < 180; i++)
                bench.Step(1f, 0f, 0f);
        }
        Assert.InRange(simple.VelocityInKmph, full.VelocityInKmph * 0.93f, full.VelocityInKmph * 1.07f);
        // Forced braking beats the input of 1, which has accelerated the car until now, and stops
        // it within one step.
        simple.Car.IsBrakingControlForced = true;
        simple.Step(1f, 0f, 0f);
        Assert.Equal(0f, simple.Car.LongitudinalVelocity, 0.001f);
    }

    [Fact]
    public void CarWithoutWheelNodeIsNotInitialized()
    {
        CarDynamics car = RoadCar.MakeUnplaced();
        Assert.True(car.IsInitialized);
        EngineObject.DestroyNow(car.Transform.FindChildRecursively("H_WheelRL", false)!.SceneObject);
        // The first initialization succeeded, so a failure now comes from the missing node.
        // DestroyNow removes it at once, before Initialize searches again.
        car.Initialize(false, null);
        Assert.False(car.IsInitialized);
        ExpectError("H_WheelRL");
    }
}
