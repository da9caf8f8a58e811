using Zorvik.AI;
using Zorvik.Assets.Catalogs;
using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

public sealed class DriverStrengthTests : GameTest
{
    private DriversField? _field;

    public override void Dispose()
    {
        _field?.End();
        base.Dispose();
    }

    [Fact]
    public void BetterAiProfileLapsFasterInSameCar()
    {
        IEnumerable<AiProfile> profiles = RaceSettingsRecords
            .Build()
            .Description!.AiSettingsDescription.AiProfiles.OrderBy(static profile => profile.Ratio)
            .DistinctBy(static profile => profile.VelocityCautionCoefficient);
        float[] laps = [.. profiles.Select(Lap)];
        Assert.True(laps.Length > 3);
        Assert.All(laps.Zip(laps.Skip(1)), static pair => Assert.True(pair.Second < pair.First - 0.1f, $"{pair}"));
    }

    /// <returns>Lap time from the grid, in seconds.</returns>
    private float Lap(AiProfile profile)
    {
        RacingLine line = Lines.Oval(900f, 90f, width: 14f);
        for (int bend = 0; bend < 2; bend++)
            line.Item((int)((450f + bend * line.Length / 2f) / Lines.Spacing)).IsBrakingPoint = true;
        _field = new DriversField(line);
        CarDynamics car = _field.Add(0f);
        _field.Begin();
        OpponentController.Apply(new RuntimeAiProfile(profile), car);
        int steps = 0;
        for (; car.RacingLineAnalyzer!.MainDistance < line.Length && steps < 60 * 120; steps++)
            _field.Step();
        _field.End();
        _field = null;
        EngineObject.DestroyNow(car.SceneObject);
        return steps / 60f;
    }
}
