/*
 * Tests how tuning levels from 0 to 1 select values between the start and end values of a car.
 * DynamicSettings holds one level per type, a vehicle applies them to its mass, inertia and
 * aerodynamics, and LevelingBrakingModel reduces them to a single level for the brakes. The last
 * test compares the start and end values in stored tuning data with those of a loaded car.
 */
using Zorvik.Assets;
using Zorvik.Assets.Cars;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

public sealed class TuningTests : EngineTest
{
    [Fact]
    public void TuningLevelsInterpolateBetweenStartAndEndValues()
    {
        Cart cart = Cart.Make(isReady: false);
        cart.StartMass = 800f;
        cart.EndMass = 700f;
        cart.StartInertiaTensorSize = new Vector3(2f, 1f, 4f);
        cart.EndInertiaTensorSize = new Vector3(2f, 1f, 3f);
        cart.StartMaxVelocityInKmph = 300f;
        cart.EndMaxVelocityInKmph = 400f;
        cart.DynamicSettings = new DynamicSettings(0.5f);
        // New levels aren't applied automatically before the vehicle is initialised.
        Assert.Equal((800f, 0.5f), (cart.Mass, cart.CurrentDynamicSettings.MassLevel));

        cart.ApplyDynamicSettings(cart.CurrentDynamicSettings);
        // A level of 0.5 lies halfway: 800 and 700 give 750, and 4 and 3 give 3.5.
        Assert.Equal((750f, 3.5f, 0.5f), (cart.Mass, cart.InertiaTensorSize.Z, cart.LevelCoefficient), Closely);
        // No setting changes the maximum speed directly, because it results from power and drag.
        Assert.Equal((300f, 0f), (cart.MaxVelocityInKmph, cart.MaxVelocityLevel));

        // The additional level is added to the car's own, and the sum is limited: 0.5 + 0.75 gives
        // 1. The car's own settings stay at 0.5.
        cart.AdditionalDynamicSettingsLevel = 0.75f;
        Assert.Equal((1f, 0.5f), (cart.CurrentDynamicSettings.Level, cart.DynamicSettings.Level));
        // The start mass is kept above zero.
        cart.StartMass = 0f;
        Assert.Equal(Constants.Epsilon, cart.StartMass);
    }

    [Fact]
    public void AeroEventContainsTuningLevelsAfterStart()
    {
        CarDynamics car = RoadCar.MakeUnplaced();
        car.DynamicSettings = new DynamicSettings(0.5f) { AeroLoadLevel = 0.25f };
        car.TryStart();
        Assert.Equal((0.5f, 0.25f), (car.AeroEventArgs.DampingLevel, car.AeroEventArgs.LoadLevel));
    }

    [Fact]
    public void DynamicSettingsAreComparedAndAveragedByTheirLevels()
    {
        // Levels are limited to the range from 0 to 1, so 2 becomes 1 and -1 becomes 0.
        var settings = new DynamicSettings(0.25f) { MassLevel = 2f, KersLevel = -1f };
        Assert.Equal(1f, settings[DynamicSettingsLevelType.Mass]);
        Assert.Equal(0f, settings[DynamicSettingsLevelType.Kers]);
        // The overall level is the mean of 18 levels: 16 at 0.25, one at 1 and one at 0, which is
        // about 0.278.
        Assert.Equal((16f * 0.25f + 1f) / 18f, settings.Level, 0.0001f);
        var copy = new DynamicSettings(0f);
        copy.Set(settings);
        Assert.True(copy.Equals(settings) && copy.GetHashCode() == settings.GetHashCode());
        copy.BrakingLevel = 0.3f;
        Assert.False(copy.Equals(settings));

        // An empty list gives 0 instead of a division by zero.
        Assert.Equal(0f, settings.GetLevel([]));
        Assert.Equal(0.5f, settings.GetLevel([DynamicSettingsLevelType.Mass, DynamicSettingsLevelType.Kers]));
        // The levels are weighted: (3 * 1 + 1 * 0) / 4 is 0.75. If the weights add up to 0, the
        // result is 0.
        Assert.Equal(
            0.75f,
            settings.GetLevelWithLevelTypeRatio([new(DynamicSettingsLevelType.Mass, 3f), new(DynamicSettingsLevelType.Kers, 1f)])
        );
        Assert.Equal(0f, settings.GetLevelWithLevelTypeRatio([new(DynamicSettingsLevelType.Mass, 0f)]));
    }

    [Fact]
    public void BrakingLevelingModelIgnoresOtherTuningLevels()
    {
        var braking = new LevelingBrakingModel();
        Assert.False(braking.TrySetInput(DynamicSettingsLevelType.LateralFriction, 1f));
        Assert.True(braking.TrySetInput(DynamicSettingsLevelType.Braking, 7f));
        Assert.Equal(1f / 7f, braking.Level, 0.0001f);
        // If the lateral friction of 1 counted, the result would be above 0.5.
        braking.SetLevels(new DynamicSettings(0.5f) { LateralFrictionLevel = 1f });
        Assert.Equal(0.5f, braking.Level, 0.0001f);
    }

    [Fact]
    public void LevelingDataRangeMatchesStoredTuning()
    {
        (byte[] description, byte[] tuning) = CarDescriptions.Make(CarDescriptions.Cars[0]);
        var range = new LevelingDataRange(new SerializationReader(new MemoryStream(tuning), -1));
        using var bench = new CarTestBench(description, level: 0f);
        LevelingDataRange fresh = bench.Car.GetLevelingDataRange();
        // Reflection covers all public properties, so a property that is added later is compared
        // too.
        foreach (System.Reflection.PropertyInfo value in typeof(LevelingDataRange).GetProperties())
            Assert.Equal(value.GetValue(fresh), value.GetValue(range));
        // Two empty ranges would also be equal, so this makes sure that real values were read.
        Assert.True(range.StartMass > range.EndMass && range.EndAeroLoadInKgAt100Kmph > range.StartAeroLoadInKgAt100Kmph);

        // Data that ends after 40 bytes is rejected and reported as outdated.
        Assert.False(new LevelingDataRange().TryDeserialize(new SerializationReader(tuning[..40]), out bool isOutdated));
        Assert.True(isOutdated);
    }

    private static bool Closely((float, float, float) a, (float, float, float) b) =>
        MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) + MathF.Abs(a.Item3 - b.Item3) < 0.001f;
}
