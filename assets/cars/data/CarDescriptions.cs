using Zorvik.Assets.Cars;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Assets;

/// <summary>The simulation data of the game's cars.</summary>
internal static class CarDescriptions
{
    public static readonly CarNumbers[] Cars =
    [
        // Balanced.
        new("signal"),
        // Fast on the straights, but demanding in fast corners.
        new("sea")
        {
            Drag = (65.7f, 56f),
            Downforce = (157f, 181f),
            Power = (1005f, 1360f),
            TopGearVelocity = (352f, 374f),
            FrontDownforce = 0.46f,
        },
        // Has the most downforce, but is slow on the straights.
        new("plum")
        {
            Mass = (794.5f, 708f),
            Drag = (71.7f, 61f),
            Downforce = (177f, 203f),
            Power = (985f, 1330f),
            FrontWeight = 0.465f,
            TopGearVelocity = (338f, 363f),
            TurboLag = 0.2f,
        },
    ];

    private static readonly Dictionary<CarNumbers, (byte[] Description, byte[] Tuning)> _made = [];

    /// <summary>Returns a car's simulation data and tuning range. Cached, because measuring the acceleration and braking takes some time.</summary>
    public static (byte[] Description, byte[] Tuning) Make(CarNumbers numbers)
    {
        if (!_made.TryGetValue(numbers, out (byte[], byte[]) car))
            _made.Add(numbers, car = Measure(numbers));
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
