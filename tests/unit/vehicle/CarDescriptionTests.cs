using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class CarDescriptionTests : EngineTest
{
    [Theory]
    [InlineData(DriveMode.RearWheels)]
    [InlineData(DriveMode.FourWheels)]
    public void StoredCarDescriptionIsLoadedUnchanged(DriveMode mode)
    {
        using var original = new CarTestBench(RoadCar.Description, level: 0f);
        original.Car.SetDriveMode(mode);
        byte[] description = original.Car.GetDescriptionContent();
        Assert.Equal(mode, original.Car.DriveMode);

        using var copy = new CarTestBench();
        Assert.True(copy.Car.TryDeserializeDescription("", description, out bool isOutdated));
        Assert.False(isOutdated);
        Assert.Equal(mode, copy.Car.DriveMode);
        Assert.Equal(DynamicsMode.Normal, copy.Car.Mode);
        Assert.True(copy.Car.IsDriveTrainValidRec());
        Assert.Equal(original.Car.Mass, copy.Car.Mass);
        Assert.Equal(Convert.ToHexString(description), Convert.ToHexString(copy.Car.GetDescriptionContent()));
        Assert.Equal(Text(original.Car), Text(copy.Car));
    }

    // The car accelerates, shifts, and then brakes into a curve.
    [Theory]
    [InlineData(DriveMode.FrontWheels)]
    [InlineData(DriveMode.RearWheels)]
    [InlineData(DriveMode.FourWheels)]
    public void GettingTheDescriptionOfAMovingCarDoesNotAffectIt(DriveMode mode)
    {
        Assert.Equal(Drive(isAsked: false), Drive(isAsked: true));

        string[] Drive(bool isAsked)
        {
            using var bench = new CarTestBench(RoadCar.Description, level: 0f);
            bench.Car.SetDriveMode(mode);
            bench.Place();
            var states = new string[20];
            for (int i = 0; i < states.Length; i++)
            {
                bool isBraking = i > 15;
                for (int step = 0; step < 13; step++)
                    bench.Step(isBraking ? 0f : 1f, isBraking ? 0.7f : 0f, isBraking ? 0.2f : 0f);
                if (isAsked)
                    bench.Car.GetDescriptionContent();
                using var stream = new MemoryStream();
                using var writer = new SerializationWriter(stream, false, -1);
                bench.Car.SerializeVariables(writer);
                states[i] = $"{bench.VelocityInKmph} km/h {Convert.ToHexString(stream.ToArray())}";
            }
            return states;
        }
    }

    // Descriptions are downloaded. A broken one must not leave a mixture of two cars.
    [Theory]
    [InlineData("cut")]
    [InlineData("with an endless mass")]
    [InlineData("with a mass of worlds")]
    [InlineData("with a gear that isn't there")]
    public void DamagedDescriptionLeavesCarUnchanged(string damage)
    {
        using var bench = new CarTestBench(RoadCar.Description, level: 0f);
        string before = Text(bench.Car);
        byte[] broken = Damage(damage);
        Assert.False(bench.Car._TryDeserializeDescription(broken, out bool isOutdated));
        Assert.True(isOutdated);
        Assert.Equal((before, DriveMode.RearWheels), (Text(bench.Car), bench.Car.DriveMode));
        Assert.False(bench.Car.TryDeserializeDescription("", Pack(broken, null), out _));
        Assert.Equal(before, Text(bench.Car));
        bench.Place();
        for (int i = 0; i < 120; i++)
            bench.Step(1f, 0f, 0f);
        Assert.True(bench.VelocityInKmph > 50f);
    }

    [Fact]
    public void DamagedOffRoadDescriptionIsReplacedByNormalOne()
    {
        using var bench = new CarTestBench(RoadCar.Description, level: 0f);
        byte[] normal = bench.Car._GetDescriptionContent();
        using var car = new CarTestBench();
        Assert.True(car.Car.TryDeserializeDescription("", Pack(normal, Damage("cut")), out bool isOutdated));
        Assert.True(isOutdated);
        Assert.Equal(Text(bench.Car), Text(car.Car));
        Assert.Equal(Pack(normal, normal), car.Car.GetDescriptionContent());
    }

    [Fact]
    public void CarKeepsItsDynamicSettingsWhenSwitchedToOffRoadMode()
    {
        using var bench = new CarTestBench(RoadCar.Description, level: 0f);
        byte[] normal = bench.Car._GetDescriptionContent();
        bench.Car.StartMass = 1000f;
        bench.Car.EndMass = 1000f;
        byte[] heavy = bench.Car._GetDescriptionContent();
        CarDynamics car = RoadCar.MakeUnplaced();
        Assert.True(car.TryDeserializeDescription("", Pack(normal, heavy), out _));
        car.DynamicSettings = new DynamicSettings(1f);
        float mass = car.Mass;
        Assert.True(car.TrySetMode(DynamicsMode.OffRoad));
        Assert.Equal(1000f, car.Mass);
        Assert.Equal(1f, car.LevelCoefficient);
        Assert.Equal(DynamicsMode.OffRoad, car.Mode);
        Assert.True(car.TrySetMode(DynamicsMode.Normal));
        Assert.Equal(mass, car.Mass);
        Assert.False(car.TrySetMode(DynamicsMode.Normal) || car.TrySetMode(DynamicsMode.Count));
    }

    [Fact]
    public void DescriptionFileIsReadableText()
    {
        using var bench = new CarTestBench(RoadCar.Description, level: 0f);
        bench.Car.WriteDescriptionFile("car.txt", Path.Combine(DataFolder, Dynamics.TextDefaultFolder));
        string[] lines = File.ReadAllLines(Path.Combine(DataFolder, "Description", "car.txt"));
        Assert.Equal(["----- Start CarDynamics -----", "----- Start Dynamics -----", "DescriptionVersion: 0"], lines[..3]);
        string[] expected =
        [
            "----- Start Engine -----",
            "----- Start Axle -----",
            $"StartMass: {bench.Car.StartMass} Kg",
            "DriveMode: RearWheels",
            "------ End CarDynamics ------",
        ];
        int[] places = [.. expected.Select(line => Array.IndexOf(lines, line))];
        Assert.True(places[0] > 0 && places.SequenceEqual(places.Order()), string.Join(' ', places));
    }

    /// <summary>Returns the car's description without the lines that depend on the gear.</summary>
    private static string Text(CarDynamics car)
    {
        using var text = new StringWriter();
        car.WriteDescriptionFile(text);
        return string.Join(
            '\n',
            text.ToString().Split('\n').Where(static line => !line.StartsWith("Inertia:") && !line.StartsWith("Ratio:"))
        );
    }

    private static byte[] Damage(string damage)
    {
        using var bench = new CarTestBench(RoadCar.Description, level: 0f);
        // This value differs from the car's own. So the test notices if a damaged description was partly applied.
        bench.Car.FourWheelElement._centerOfMassLocalOffsetY = 0.5f;
        if (damage.Contains("mass"))
            bench.Car.FourWheelElement.RearAxle.RightWheel.Mass = damage.Contains("endless") ? float.PositiveInfinity : 6.6e37f;
        if (damage.Contains("gear"))
            bench.Car.GearBox.MaxRatioId = (GearBoxRatio)200;
        byte[] content = bench.Car._GetDescriptionContent();
        return damage == "cut" ? content[..^50] : content;
    }

    private static byte[] Pack(byte[] normal, byte[]? offRoad)
    {
        using var stream = new MemoryStream();
        using var writer = new SerializationWriter(stream, true, -1);
        foreach (byte[]? content in new[] { normal, offRoad })
        {
            writer.Write(content is not null);
            if (content is not null)
                writer.Write(content);
        }
        writer.UpdateHeader();
        return stream.ToArray();
    }
}
