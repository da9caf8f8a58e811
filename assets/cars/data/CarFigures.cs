/*
 * Turns a car's simulation data into the figures shown for it. Speed, acceleration and braking are
 * read from the two straight-line tables that the description already contains, one for level 0
 * and one for level 1, so nothing is driven here. Agility is calculated from the car's numbers
 * instead.
 */
using Vehicle;
using Zorvik.Assets.Catalogs;
using Zorvik.Vehicle;

namespace Zorvik.Assets.Cars;

/// <summary>Determines a car's minimum and maximum performance. The minimum is without research, the maximum at the highest tuning level.</summary>
internal static class CarFigures
{
    /// <summary>The table's index for 100 km/h.</summary>
    private const int At100 = 10;

    public static GameplayDescription Describe(int id, CarNumbers numbers, byte[] description)
    {
        // The bench only decodes the description. Both tables are read whatever the level is.
        using var bench = new CarTestBench(description, level: 0f);
        LinearMotionData[] slow = bench.Car.StartStraightLineMotionDataArray!;
        LinearMotionData[] fast = bench.Car.EndStraightLineMotionDataArray!;
        // Agility needs no interpolation, because Bare already is the value without research: with
        // the default numbers, 1.554 * (1 + 4 * 166 / 796.5) is about 2.85.
        return new GameplayDescription(id)
        {
            Name = numbers.Name,
            HasRearEngine = true,
            RacingCameraSettingsUID = 0,
            MinSpeed = WithoutResearch(TopSpeed),
            MaxSpeed = TopSpeed(fast),
            MinAcceleration = WithoutResearch(TimeTo100),
            MaxAcceleration = TimeTo100(fast),
            MinBrake = WithoutResearch(BrakingDistance),
            MaxBrake = BrakingDistance(fast),
            MinAgility = Agility(numbers.FrontGrip.Bare, numbers.Downforce.Bare, numbers.Mass.Bare),
            MaxAgility = Agility(numbers.FrontGrip.End, numbers.Downforce.End, numbers.Mass.End),
        };

        // Level 0 lies below a car without research, so its figures are interpolated at the base
        // level.
        float WithoutResearch(Func<LinearMotionData[], float> read) => Maths.Lerp(read(slow), read(fast), ResearchRecords.BaseLevel);
    }

    /// <summary>Returns the lateral acceleration in a corner at 200 km/h, in g.</summary>
    private static float Agility(float grip, float downforceAt100, float mass) => grip * (1f + 4f * downforceAt100 / mass);

    /// <summary>
    /// The table ends at the top speed, whatever its length.
    /// </summary>
    private static float TopSpeed(LinearMotionData[] table) => table[^1].LongitudinalVelocity * Constants.MpsToKmph;

    /// <summary>
    /// Entries 0 to 9 each hold the time to the next speed, so their sum runs from standstill to
    /// 100 km/h. A table with fewer entries throws.
    /// </summary>
    private static float TimeTo100(LinearMotionData[] table) => table[..At100].Sum(static entry => entry.LoadedEngineMeasure.ElapsedTime);

    /// <summary>
    /// Each braking measure runs down to entry 0, so this one entry holds the whole distance.
    /// </summary>
    private static float BrakingDistance(LinearMotionData[] table) => table[At100].MaxBrakingMeasure.Distance;
}
