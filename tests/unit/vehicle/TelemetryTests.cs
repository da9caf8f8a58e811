/*
 * Tests the recorders that turn speed samples into times and distances, and the extractors that
 * drive a car to collect such samples. The first test feeds samples by hand. The second runs three
 * extractors in turn on one car, checks after each run that the car is back in its former state,
 * and then compares the results with a separate test bench. The last one checks how a measurement
 * ends that can't reach its goal.
 */
using Zorvik.Assets.Cars;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>The performance figures that the garage shows.</summary>
public sealed class TelemetryTests : EngineTest
{
    [Fact]
    public void TelemetryInterpolatesBetweenSamples()
    {
        var data = new TelemetryAccelerationData();
        // As long as a speed hasn't been crossed, its result is -1.
        Assert.Equal(-1f, data.TimeTo100Kmph);
        data.Add(3f, 0f, 99f, 1f, 0f);
        data.Add(3.05f, 0f, 101f, 1f, 10f);
        // 100 km/h lies halfway between 99 km/h at 3 s and 101 km/h at 3.05 s, which gives 3.025
        // s.
        Assert.Equal(3.025f, data.TimeTo100Kmph, 0.0051f);
        // This sample jumps past both 150 and 200 km/h. Only the time to 150 km/h is recorded.
        data.Add(4f, 0f, 205f, 1f, 20f);
        // The previous sample was already above 200 km/h, so there is no crossing left to record.
        data.Add(5f, 0f, 210f, 1f, 30f);
        Assert.Equal(-1f, data.TimeTo200Kmph);

        var braking = new TelemetryBrakingData();
        braking.Add(0f, 0f, 210f, 1f, 1f);
        braking.Add(1f, 0f, 190f, 1f, 51f);
        braking.Add(2f, 0f, 90f, 1f, 101f);
        braking.Add(3f, 0f, 0f, 1f, 121.126f);
        Assert.Equal(-1f, braking.DistanceFrom300Kmph);
        // 200 km/h is crossed halfway between 1 m and 51 m, at 26 m. The car stops at 121.126 m,
        // so 95.126 m remain, rounded to 95.13. For 100 km/h, 121.126 - 96 gives 25.13.
        Assert.Equal(95.13f, braking.DistanceFrom200Kmph);
        Assert.Equal(25.13f, braking.DistanceFrom100Kmph);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TelemetryMeasurementsAreAccurateAndRestoreTheCarState(bool isMultiThreaded)
    {
        CarDynamics car = RoadCar.Make(new Vector3(5f, 0f, 7f), track: RoadCar.MakePlain());
        car.StabilityAssistanceCoefficient = 0.5f;
        car.AutoBrakingCoefficient = 1f;
        StepFrames(5);
        Vector3 place = car.Position;
        var acceleration = new TelemetryAccelerationDataExtractor(car, isSimplified: true, isMultiThreaded);
        var braking = new TelemetryBrakingDataExtractor(car, isSimplified: true, isMultiThreaded);
        var maxVelocity = new TelemetryMaxVelocityDataExtractor(car, isMultiThreaded);
        foreach (BaseDataExtractor extractor in new BaseDataExtractor[] { acceleration, braking, maxVelocity })
        {
            extractor.IsStarted = true;
            Await(() => extractor.IsStopped, pause: 1);
            Assert.True(extractor.IsSuccess && !car.HasDataExtracted && car.HasCollision && !car.IsGroundForced && !car.IsMotionLocked);
            Assert.True(car.HasAutoControlEnabled && car.StabilityAssistanceCoefficient == 0.5f && !car.IsMultiThreadingDisabled);
            Assert.True(car.Position.IsEqualTo(place, 0.01f), $"{car.Position}");
        }
        // Measure the same car on the test bench, which is independent of these measurements.
        using var bench = new CarTestBench(RoadCar.Description, level: 0f);
        bench.Place();
        float time = 0f;
        // The time runs on into the next loop, so the top speed is read after 60 s of full
        // throttle in total.
        for (; bench.VelocityInKmph < 200f; time += bench.TimeStep)
            bench.Step(1f, 0f, 0f);
        Assert.Equal(time, acceleration.Data.TimeTo200Kmph, 0.4f);
        for (; time < 60f; time += bench.TimeStep)
            bench.Step(1f, 0f, 0f);
        Assert.Equal(bench.VelocityInKmph, maxVelocity.Data.MaxVelocityInKmph, 2f);
        bench.Place(100f);
        float start = bench.Car.Distance;
        // Braking is followed down to 2 m/s. The short rest of the way is covered by the tolerance
        // of 0.5 m.
        while (bench.Car.LongitudinalVelocity > 2f)
            bench.Step(0f, 1f, 0f);
        Assert.Equal(bench.Car.Distance - start, braking.Data.DistanceFrom100Kmph, 0.5f);
        acceleration.Destroy();
    }

    // The engine has no acceleration, so the measurement can't succeed.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ImpossibleTelemetryMeasurementEndsWithoutSuccess(bool isCancelled)
    {
        CarDynamics car = RoadCar.Make(Vector3.Zero, track: RoadCar.MakePlain());
        car.Engine._acceleration = 0f;
        var extractor = new TelemetryAccelerationDataExtractor(car, isSimplified: true, isMultiThreaded: true);
        if (!isCancelled)
            extractor.MaxMeasureTime = 20f;
        extractor.IsStarted = true;
        if (isCancelled)
            extractor.IsStopped = true;
        // The updates are called by hand, with pauses that leave time to the worker thread. The
        // limit of 5000 rounds lets a measurement that doesn't end fail at the assertion instead
        // of blocking the test run.
        for (int i = 0; i < 5000 && !extractor.IsStopped; i++)
        {
            Thread.Sleep(1);
            extractor.Update();
        }
        Assert.True(extractor.IsStopped && !extractor.IsSuccess && !car.HasDataExtracted && !car.IsMultiThreadingDisabled);
    }
}
