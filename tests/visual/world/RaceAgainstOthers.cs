using Zorvik.Driving;

namespace Zorvik.Visual.World;

/// <summary>The first bends of a race on the streets of Port Lanterne.</summary>
public sealed class RaceAgainstOthers : VisualScene
{
    private const int Rivals = 7;

    public override string Shows => "a race between the walls of a harbour town: eight cars that drive by themselves";
    public override bool NeedsContent => true;
    public override float PictureTime => 14f;

    public override void Build()
    {
        Scenes.Load("TestDrive", additive: true);
        var drive = Scenes.FindComponent<TestDrive>()!;
        (drive._circuit, drive._rivalCount) = ("PortLanterne", Rivals);
        new SceneObject("Driver").AddComponent<Passenger>();
    }

    /// <summary>Takes the wheel from the player.</summary>
    private sealed class Passenger : Component
    {
        private LineDriver? _driver;

        protected override void OnFrame()
        {
            if (Scenes.FindComponent<TestDrive>() is not { Car: { } car } drive) return;
            drive.Begin();
            car.Dynamics.Inputs = _driver ??= new LineDriver(car.Dynamics) { Courage = 0.92f };
            _driver.Think();
        }
    }
}
