using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Assets;

/// <summary>Drives all cars from <see cref="CarDescriptions"/> on a flat road.</summary>
public sealed class CarNumbersTests : EngineTest
{
    private const float Tolerance = 0.1f;

    public static TheoryData<string, float> CarsAndLevels()
    {
        var data = new TheoryData<string, float>();
        foreach (CarNumbers car in CarDescriptions.Cars)
        {
            foreach (float level in new[] { 0f, 1f })
                data.Add(car.Name, level);
        }
        return data;
    }

    [Theory]
    [MemberData(nameof(CarsAndLevels))]
    public void CarsAccelerateBrakeAndCornerLikeRealRacingCars(string name, float level)
    {
        using CarTestBench bench = Make(name, level);
        bench.Place();
        float time = 0f;
        float timeTo200 = 0f;
        for (; time < 60f; time += bench.TimeStep)
        {
            bench.Step(1f, 0f, 0f);
            if (timeTo200 == 0f && bench.VelocityInKmph >= 200f)
                timeTo200 = time;
        }
        // Without research, the cars perform like real racing cars. The best parts make them faster.
        bool isBest = level == 1f;
        AssertNear(isBest ? 4f : 5f, timeTo200, "s to 200 km/h");
        AssertNear(isBest ? 350f : 330f, bench.VelocityInKmph, "km/h at the top");

        bench.Place(200f);
        float start = bench.Car.Position.Z;
        while (bench.Car.LongitudinalVelocity > 0.1f)
            bench.Step(0f, 1f, 0f);
        AssertNear(isBest ? 55f : 65f, bench.Car.Position.Z - start, "m from 200 km/h to a standstill");
        Assert.InRange(GetSidewaysAcceleration(bench, 250f), 3f, 5f);
        Assert.InRange(GetSidewaysAcceleration(bench, 80f), 1.5f, 2f);
    }

    [Theory]
    [MemberData(nameof(CarsAndLevels))]
    public void StraightLineMotionTablesMatchTheCarsMeasuredBraking(string name, float level)
    {
        using CarTestBench bench = Make(name, level);
        var data = new LinearMotionData();
        Assert.True(bench.Car.TryGetStraightLineMotionData(data, 200f / 3.6f, level));
        bench.Place(200f);
        float start = bench.Car.Position.Z;
        while (bench.Car.LongitudinalVelocity > 0.1f)
            bench.Step(0f, 1f, 0f);
        Assert.Equal(bench.Car.Position.Z - start, data.MaxBrakingMeasure.Distance, 2f);
        Assert.InRange(data.LoadedEngineMeasure.LongitudinalAcceleration, 5f, level == 0f ? 11f : 18f);
        Assert.InRange(data.UnloadedEngineDeceleration, -7f, -2f);

        LinearMotionData[] table = level == 0f ? bench.Car.StartStraightLineMotionDataArray! : bench.Car.EndStraightLineMotionDataArray!;
        Assert.Equal(0f, table[^1].LoadedEngineMeasure.LongitudinalAcceleration);
        Assert.All(table.Zip(table.Skip(1)), static pair =>
        {
            Assert.True(pair.First.LongitudinalVelocity < pair.Second.LongitudinalVelocity);
            Assert.True(pair.First.MaxBrakingMeasure.Distance < pair.Second.MaxBrakingMeasure.Distance);
        });
    }

    // A key steers fully or not at all. The car may slide a little, but must recover when the key is released.
    [Theory]
    [InlineData(60f, 1f, 0f)]
    [InlineData(150f, 1f, 0f)]
    [InlineData(250f, 1f, 0f)]
    [InlineData(200f, 0f, 1f)]
    public void KeyboardSteeringDoesntSpinACar(float velocityInKmph, float throttle, float brake)
    {
        foreach (CarNumbers car in CarDescriptions.Cars)
        {
            using CarTestBench bench = Make(car.Name, 0f);
            bench.Place(velocityInKmph);
            bench.Car.HasDataExtracted = false;
            float steering = 0f;
            float widest = 0f;
            for (int i = 0; i < 180; i++)
            {
                steering = i < 90 ? MathF.Min(steering + 0.06f, 1f) : MathF.Max(steering - 0.1f, 0f);
                bench.Step(throttle, brake, steering);
                widest = MathF.Max(widest, MathF.Abs(bench.Car.SlipAngleInDeg));
            }
            Assert.True(widest is > 1f and < 25f, $"{car.Name} slides with {widest} degrees");
            Assert.True(MathF.Abs(bench.Car.SlipAngleInDeg) < 3f, $"{car.Name} still slides with {bench.Car.SlipAngleInDeg} degrees");
        }
    }

    // The player steers fully at full throttle, without traction control. Only the assistance keeps the car from spinning.
    [Theory]
    [InlineData(60f)]
    [InlineData(120f)]
    public void StabilityAssistanceKeepsTheCarFromSpinning(float velocityInKmph)
    {
        Assert.True(GetWidestSlide(assistance: 0f) > 60f);
        Assert.InRange(GetWidestSlide(assistance: 1f), 3f, 25f);

        float GetWidestSlide(float assistance)
        {
            using CarTestBench bench = Make(CarDescriptions.Cars[0].Name, 0f);
            bench.Place(velocityInKmph);
            bench.Car.HasDataExtracted = false;
            bench.Car.BrakingControl.IsTractionControlEnabled = false;
            bench.Car.StabilityAssistanceCoefficient = assistance;
            float widest = 0f;
            for (int i = 0; i < 90; i++)
            {
                bench.Step(1f, 0f, MathF.Min(i * 0.06f, 1f));
                widest = MathF.Max(widest, MathF.Abs(bench.Car.SlipAngleInDeg));
            }
            return widest;
        }
    }

    // Countersteering or releasing the steering stops a slide. Steering farther into the turn doesn't.
    [Fact]
    public void CountersteeringStopsASlide()
    {
        float caught = Slide(steering: -0.5f);
        float letGo = Slide(steering: 0f);
        float steeredIn = Slide(steering: 1f);
        Assert.True(caught < 5f && letGo < 10f, $"{caught} {letGo}");
        Assert.True(steeredIn > 2f * letGo + 5f, $"{steeredIn} {letGo}");

        static float Slide(float steering)
        {
            using CarTestBench bench = Make(CarDescriptions.Cars[0].Name, 0f);
            bench.Place(120f);
            bench.Car.HasDataExtracted = false;
            bench.Car.SetRotation(Quaternion.AngleAxis(18f, Vector3.Up));
            bench.Car.YawVelocity = 1f;
            for (int i = 0; i < 45; i++)
                bench.Step(0.5f, 0f, steering);
            return MathF.Abs(bench.Car.SlipAngleInDeg);
        }
    }

    private static CarTestBench Make(string name, float level) =>
        new(RoadCar.Describe(CarDescriptions.Cars.Single(car => car.Name == name)), level);

    private static void AssertNear(float expected, float value, string what) =>
        Assert.True(MathF.Abs(value / expected - 1f) <= Tolerance, $"{value} {what} instead of {expected}");

    /// <summary>Returns the highest lateral acceleration in a steady curve, in g.</summary>
    private static float GetSidewaysAcceleration(CarTestBench bench, float velocityInKmph)
    {
        float most = 0f;
        for (float steering = 0.4f; steering <= 1f; steering += 0.1f)
        {
            bench.Place(velocityInKmph);
            float sum = 0f;
            for (int i = 0; i < 180; i++)
            {
                bench.Step(Math.Clamp((velocityInKmph - bench.VelocityInKmph) * 0.3f + 0.3f, 0f, 1f), 0f, steering);
                if (i >= 120)
                    sum += MathF.Abs(bench.Car.YawVelocity) * bench.Car.Velocity.Length / 60f;
            }
            if (bench.VelocityInKmph > velocityInKmph * 0.95f)
                most = MathF.Max(most, sum / 9.81f);
        }
        return most;
    }
}
