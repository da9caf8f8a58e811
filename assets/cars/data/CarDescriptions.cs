using Zorvik.Assets.Cars;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Assets;

/// <summary>The cars of the series as the simulation reads them.</summary>
internal static class CarDescriptions
{
    public static readonly CarNumbers[] Cars =
    [
        // Good at everything.
        new("signal"),

        // Quick on the straights, and wants a gentle foot in fast corners.
        new("sea")
        {
            Drag = (66f, 62.5f), Downforce = (156f, 168f), Power = (1000f, 1055f), TopGearVelocity = 352f, FrontDownforce = 0.46f,
        },

        // Grips and turns in like no other, and is passed on the straights.
        new("plum")
        {
            Mass = (796f, 776f), Drag = (72f, 68.5f), Downforce = (176f, 190f), Power = (980f, 1035f), FrontWeight = 0.465f,
            TopGearVelocity = 338f, TurboLag = 0.2f,
        },
    ];

    private static readonly Dictionary<CarNumbers, (byte[] Description, byte[] Tuning)> _made = [];

    /// <summary>What a simulated car reads, and the record of what tuning can make of it. Measuring takes a moment, so it is done once.</summary>
    public static (byte[] Description, byte[] Tuning) Make(CarNumbers numbers)
    {
        if (!_made.TryGetValue(numbers, out (byte[], byte[]) car)) _made.Add(numbers, car = Measure(numbers));
        return car;
    }

    private static (byte[] Description, byte[] Tuning) Measure(CarNumbers numbers)
    {
        using var bench = new CarTestBench();
        CarDescriber.Describe(bench.Car, numbers);
        byte[] untested = bench.Car.GetDescriptionContent();
        bench.Car.StartStraightLineMotionDataArray = Measure(untested, level: 0f);
        bench.Car.EndStraightLineMotionDataArray = Measure(untested, level: 1f);
        return (bench.Car.GetDescriptionContent(), Write(bench.Car.GetLevelingDataRange()));
    }

    private static LinearMotionData[] Measure(byte[] description, float level)
    {
        using var bench = new CarTestBench(description, level);
        return StraightLineTable.Measure(bench);
    }

    private static byte[] Write(LevelingDataRange range)
    {
        using var stream = new MemoryStream();
        using var writer = new SerializationWriter(stream, allowUpdateHeader: false, length: -1);
        range.Serialize(writer);
        return stream.ToArray();
    }
}
