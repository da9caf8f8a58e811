using Zorvik.Tests.Tracks;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

public sealed class EqualRacesTests : GameTest
{
    private const int Cars = 20;
    private const float Seconds = 6f;

    // Worker threads update the drivers in any order. This order must not change the race.
    [Fact]
    public void RaceResultIsIndependentOfAiUpdateOrder()
    {
        RacingLine line = Lines.Oval(600f, 90f, 12f);
        Vector3[] places = Race(line, isLastFirst: false, isMultiThreaded: false);
        Assert.Equal(places, Race(line, isLastFirst: true, isMultiThreaded: false));
        Assert.Equal(places, Race(line, isLastFirst: false, isMultiThreaded: true));
        Assert.Equal(places, Race(line, isLastFirst: true, isMultiThreaded: true));
    }

    private static Vector3[] Race(RacingLine line, bool isLastFirst, bool isMultiThreaded)
    {
        DynamicsManager.Instance.IsMultiThreaded = isMultiThreaded;
        var field = new DriversField(line);
        // Cars further back are faster.
        for (int i = 0; i < Cars; i++)
            field.Add(-10f - 8f * i, i % 2 == 0 ? 2.5f : -2.5f).ExtraDampingCoefficient = Cars - i;
        field.Begin(isLastFirst);
        field.Step(Seconds);
        Vector3[] places = [.. field.Cars.Select(static car => car.Position)];
        field.End();
        foreach (CarDynamics car in field.Cars)
            EngineObject.DestroyNow(car.SceneObject);
        DynamicsManager.Instance.IsMultiThreaded = false;
        return places;
    }
}
