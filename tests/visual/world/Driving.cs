using Zorvik.Driving;

namespace Zorvik.Visual.World;

/// <summary>The test drive as the game starts it, with a driver who follows the road.</summary>
public sealed class Driving : VisualScene
{
    public override string Shows => "the test drive: a car that leaves the grid and laps the circuit by itself";
    public override bool NeedsContent => true;
    public override float PictureTime => 3f;

    public override void Build()
    {
        Scenes.Load("TestDrive", additive: true);
        new SceneObject("Driver").AddComponent<Passenger>();
    }

    /// <summary>Begins as soon as there is a car, and takes the wheel from the player.</summary>
    private sealed class Passenger : Component
    {
        private LineDriver? _pilot;

        protected override void OnFrame()
        {
            if (Scenes.FindComponent<TestDrive>() is not { Car: { } car } drive) return;
            drive.Begin();
            _pilot ??= new LineDriver(car.Dynamics);
            car.Dynamics.Inputs = _pilot;
            _pilot.Think();
        }
    }
}
