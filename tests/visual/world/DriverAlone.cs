/*
 * Hands the car of a single race to the AI and draws the path it plans. TakeControl switches the
 * car to automatic and adds an object with a Watcher, which rebuilds the path's mesh and places
 * the camera in each late frame.
 */
using Vehicle;
using Zorvik.Assets;
using Zorvik.Kivo.Race.AI;
using Zorvik.Vehicle;

namespace Zorvik.Visual.World;

/// <summary>An AI driver and its planned path.</summary>
public sealed class DriverAlone : SingleRace
{
    public override string Shows => "a car that laps Larkmoor automatically, with its planned path: red is the target, green the apex";
    public override float ScreenshotTime => 22f;
    public override string Variables => "SINGLE_RACE and the other variables of single-race";
    protected override string DefaultScript => "alone/Larkmoor";

    protected override void TakeControl(CarDynamics car)
    {
        car.GetComponent<Actor>()!.IsAutomatic = true;
        // The object starts with an empty mesh, which the Watcher replaces. It is raised by 0.3 so
        // that the path doesn't sink into the road.
        Add("Plans", new Mesh(), new Material(BuiltInShaders.Unlit), Vector3.Up * 0.3f).AddComponent<Watcher>()._car = car;
    }

    /// <summary>Draws the planned path, and moves the camera above the car. Runs after the race's own cameras.</summary>
    [FrameOrder(200)]
    private sealed class Watcher : Component
    {
        internal CarDynamics _car = null!;

        protected override void OnLateFrame()
        {
            // Without a valid path or a main camera, the last drawing and the last view stay as
            // they are.
            if (_car.AiBehaviour is not KivoAiBehaviour { Pathfinder: { IsPathInvalid: false } finder } || Camera.Main is not { } camera)
                return;
            var sketch = new PathSketch();
            sketch.Draw(finder.Path, finder.PathTarget, Palette.Sun);
            var shown = GetComponent<MeshFilter>()!;
            // A new mesh is built each frame, so the previous one must be destroyed or they would
            // pile up in memory.
            Destroy(shown.SharedMesh!);
            shown.SharedMesh = sketch.Build();

            Vector3 car = _car.Position;
            Vector3 forward = _car.ForwardVector;
            camera.Transform.Position = car - forward * 12f + Vector3.Up * 9f;
            camera.Transform.LookAt(car + forward * 14f);
        }
    }
}
