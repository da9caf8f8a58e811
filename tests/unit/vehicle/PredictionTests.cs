/*
 * Checks what a computer driver predicts: acceleration and braking distance from tables of
 * recorded motion, the position of opponents relative to the car, and the expected race time. The
 * table tests fill a start and an end table through Record and query them at speeds inside and
 * outside the recorded range. The opponent test places four cars on a simple line and compares
 * them pair by pair.
 */
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class PredictionTests : EngineTest
{
    /// <summary>
    /// Speeds below the first record or above the last one take that record's values: 5 gives the
    /// record for 10, and 99 the one for 20. At 15, halfway, the results are (10 + 6) / 2 = 8 and
    /// (12 + 24) / 2 = 18.
    /// </summary>
    [Theory]
    [InlineData(5f, 10f, 12f)]
    [InlineData(10f, 10f, 12f)]
    [InlineData(15f, 8f, 18f)]
    [InlineData(99f, 6f, 24f)]
    public void AccelerationAndBrakingAreInterpolatedFromMotionTables(float velocity, float acceleration, float brakingDistance)
    {
        Cart cart = Cart.Make();
        var data = new LinearMotionData();
        // Without tables both queries must report failure.
        Assert.False(cart.TryGetStraightLineMotionData(data, velocity, 0f));
        Assert.False(cart.TryGetEngineLongitudinalAcceleration(velocity, 0f, out _));
        cart.StartStraightLineMotionDataArray = [Record(10f, 10f, 12f), Record(20f, 6f, 24f)];
        cart.EndStraightLineMotionDataArray = [Record(10f, 20f, 10f), Record(20f, 16f, 20f), Record(30f, 8f, 40f)];
        Assert.True(cart.TryGetStraightLineMotionData(data, velocity, 0f));
        Assert.Equal(acceleration, data.LoadedEngineMeasure.LongitudinalAcceleration);
        Assert.Equal(brakingDistance, data.MaxBrakingMeasure.Distance);
        // The last input value blends the tables, from 0 for the start table. At 15 m/s the start
        // gives 8 and the end (20 + 16) / 2 = 18, so 0.5 gives 13.
        Assert.True(cart.TryGetEngineLongitudinalAcceleration(velocity, 0.5f, out float half));
        cart.TryGetEndStraightLineEngineAcceleration(velocity, out float end);
        Assert.Equal((acceleration + end) / 2f, half, 0.001f);
    }

    [Fact]
    public void BrakingDistanceIsExtrapolatedAboveTableSpeed()
    {
        Cart cart = Cart.Make();
        cart.StartStraightLineMotionDataArray = [Record(10f, 10f, 12f), Record(20f, 6f, 24f)];
        cart.EndStraightLineMotionDataArray = [Record(10f, 20f, 10f), Record(20f, 16f, 20f), Record(30f, 8f, 40f)];
        var data = new LinearMotionData();
        cart.TryGetStraightLineMotionData(data, 30f, 0f);
        // The start table ends at 20 m/s, and a small margin above this still counts as covered.
        Assert.False(cart.IsStartStraightLineMotionVelocityObsolete(20.5f));
        Assert.True(cart.IsStartStraightLineMotionVelocityObsolete(20.6f));
        Assert.True(cart.TryExtrapolateBrakingDistance(30f, data, 0f, out float low));
        Assert.True(cart.TryExtrapolateBrakingDistance(30f, data, 2f, out float high));
        // With 0, the start table's 24 m grows like the end table does from 20 to 30 m/s: 24 * 40
        // / 20 = 48. With 2, the result is the end table's own 40 m.
        Assert.Equal((48f, 40f), (low, high));
    }

    [Fact]
    public void CarStaysMarkedAsOverlappingWhileOtherOpponentsAreChecked()
    {
        Cart car = VehicleModel.MakeCart(new Vector3(0f, 0f, 995f));
        Cart inside = VehicleModel.MakeCart(new Vector3(0.5f, 0f, 996f));
        Cart ahead = VehicleModel.MakeCart(new Vector3(1f, 0f, 1005f));
        Cart behind = VehicleModel.MakeCart(new Vector3(0f, 0f, 985f));
        foreach (Cart each in new[] { car, inside, ahead, behind })
            each.Analyzer.RacingLineAnalyzer = new FakeRacingLine(each);
        car.Analyzer.OpponentCount = 3;
        OpponentRaceData[] data = car.Analyzer.OpponentRaceDataArray;
        data[0].Dynamics = inside;
        data[1].Dynamics = ahead;
        data[2].Dynamics = behind;
        // Iterating by reference writes the results into the array that the checks below read.
        foreach (ref OpponentRaceData each in data.AsSpan())
            Assert.True(car.TryComputeRelativeRaceData(ref each));
        // The overlapping car is checked first, so the two later ones must not clear the mark.
        Assert.True(car.IsOverlappingOpponent);
        // The centres are 10 m apart. The offset is the gap between the bumpers of cars 4.6 m
        // long: 10 - 4.6 = 5.4.
        Assert.Equal(5.4f, MathF.Round(data[1].RacingLineLapDistanceOffset, 3));
        Assert.Equal(-5.4f, MathF.Round(data[2].RacingLineLapDistanceOffset, 3));
        Assert.Equal(1f, data[1].RacingLineLateralDeviation);
        inside.SetPosition(new Vector3(50f, 0f, 0f));
        foreach (ref OpponentRaceData each in data.AsSpan())
            car.TryComputeRelativeRaceData(ref each);
        Assert.False(car.IsOverlappingOpponent);

        // A destroyed opponent no longer overlaps the car.
        inside.SetPosition(car.Position);
        car.TryComputeRelativeRaceData(ref data[0]);
        Assert.True(car.IsOverlappingOpponent && data[0].IsValid);
        EngineObject.DestroyNow(inside.SceneObject);
        // The call stands first because it clears the mark and the validity, which are read after
        // it.
        Assert.False(car.TryComputeRelativeRaceData(ref data[0]) || car.IsOverlappingOpponent || data[0].IsValid);
        car.FrameCount = 600f;
        Assert.True(car.TryGetExpectedRaceTime(0f, out float time));
        // 600 frames are 10 s, and the car has covered 995 of 1000 m, so the whole race should
        // take 10 / 0.995 s.
        Assert.Equal(10f / 0.995f, time, 0.01f);
    }

    private static LinearMotionData Record(float velocity, float acceleration, float brakingDistance)
    {
        var data = new LinearMotionData { LongitudinalVelocity = velocity };
        // The tests read LongitudinalAcceleration, which follows from the forward part of this
        // vector.
        data.LoadedEngineMeasure.LocalAcceleration = new Vector3(0f, 0f, acceleration);
        data.MaxBrakingMeasure.Distance = brakingDistance;
        return data;
    }
}
