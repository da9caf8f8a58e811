using Zorvik.Ai;
using Zorvik.Kivo.Ai;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Ai;

/// <summary>Races whose cars each hold a different speed.</summary>
public sealed class AiManagerTests : GameTest
{
    private readonly LineRoad _road = LineRoad.Straight();

    private sealed class Manager : KivoAiManager
    {
        protected override void FetchAiBehaviours(List<IStatesAiBehaviour> aiBehaviours)
        {
            foreach (Dynamics car in DynamicsManager.Instance.DynamicsList)
            {
                aiBehaviours.Add(new Cruiser(car, 10f + 5f * aiBehaviours.Count));
                AddAiBehaviour(aiBehaviours[^1], car);
            }
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AiManagerUpdatesCarsAndDriversInEachStep(bool isMultiThreaded)
    {
        DynamicsManager vehicles = DynamicsManager.Instance;
        vehicles.IsMultiThreaded = isMultiThreaded;
        CarDynamics[] cars = [.. Enumerable.Range(0, 5).Select(i => _road.Add(new Vector3(4f * i - 8f, 0f, 0f)))];
        foreach (CarDynamics car in cars)
            car.IsAutomatic = true;
        var manager = new Manager();
        manager.Initialize();
        manager.RaiseEvent((int)IAiManager.EventType.RaceInit, null);
        Cruiser[] drivers = [.. manager.AiBehaviours.Cast<Cruiser>()];
        // Each driver is updated once immediately, because the cars were already placed.
        Assert.Equal([1, 1, 1, 1, 1], drivers.Select(driver => driver.Thoughts));

        Race(manager, 360);
        Assert.All(cars.Zip(drivers), pair => Assert.Equal(pair.Second.Velocity, pair.First.LongitudinalVelocity, 1f));
        Assert.All(drivers, driver => Assert.Equal(361, driver.Thoughts));

        manager.RaiseEvent((int)IAiManager.EventType.RaceRetryIntent, null);
        cars[1].Restart();
        cars[1].TryLockMotion(false);
        Race(manager, 60);
        Assert.InRange(cars[1].Position.Z, 0f, 5f);

        // The race continues without the first car. After the manager is deleted, each car simulates itself.
        EngineObject.DestroyNow(cars[0].SceneObject);
        Race(manager, 10);
        manager.Delete();
        Assert.Null(IAiManager.Instance);
        Assert.Null(cars[2].AiBehaviour);
        float before = cars[2].Position.Z;
        StepFrames(10);
        Assert.True(cars[2].Position.Z > before + 1f);
        vehicles.IsMultiThreaded = false;
    }

    [Fact]
    public void TimeBetweenAiUpdateSetsHowOftenDriversAreUpdated()
    {
        CarDynamics car = _road.Add(Vector3.Zero);
        var manager = new Manager { TimeBetweenAiUpdate = 0.05f };
        manager.Initialize();
        manager.RaiseEvent((int)IAiManager.EventType.RaceInit, null);
        Race(manager, 60);
        // The drivers are updated in every third step.
        Assert.InRange(((Cruiser)car.AiBehaviour!).Thoughts, 19, 21);

        var second = new Manager();
        ExpectError("There should not be multiple IAI Manager instances");
        second.Initialize();
        ExpectError("There is already an existing loops manager");
        second.Delete();
        Assert.Same(manager, IAiManager.Instance);
        Race(manager, 1);
        manager.Delete();
    }

    /// <summary>Steps the managers as a race does.</summary>
    private static void Race(IAiManager manager, int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            DynamicsManager.Instance.FixedUpdate();
            manager.FixedUpdate();
            StepFrames(1);
            manager.LateUpdate();
        }
    }
}
