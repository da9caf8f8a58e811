using Zorvik.Driving;
using Zorvik.Vehicle;

namespace Zorvik.Visual.World;

/// <summary>The test drive as the game starts it, with a driver who follows the road.</summary>
public class Driving : VisualScene
{
    public override string Shows => "the test drive: a car that leaves the grid and laps the circuit by itself";
    public override bool NeedsContent => true;
    public override float PictureTime => 3f;

    public override void Build()
    {
        CatalogGarage.Open();
        Scenes.Load("TestDrive", additive: true);
        new SceneObject("Driver").AddComponent<Passenger>()._scene = this;
    }

    /// <summary>Each frame in which there is a car.</summary>
    protected virtual void Watch(CarDynamics car)
    {
    }

    /// <summary>Begins as soon as there is a car, and takes the wheel from the player.</summary>
    private sealed class Passenger : Component
    {
        internal Driving _scene = null!;
        private LineDriver? _pilot;

        protected override void OnFrame()
        {
            if (Scenes.FindComponent<TestDrive>() is not { Car: { } car } drive) return;
            drive.Begin();
            _pilot ??= new LineDriver(car.Dynamics);
            car.Dynamics.Inputs = _pilot;
            _pilot.Think();
            _scene.Watch(car.Dynamics);
        }
    }
}
