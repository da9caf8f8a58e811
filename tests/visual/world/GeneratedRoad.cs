/*
 * Generates a ring road from a seed and shows it from high above. Build gives a TrackGenerator its
 * road pieces, side pieces and hill curve, chooses which steps it runs by itself, and adds sea,
 * light and camera. Last it calls Begin, which a subclass can override to use the same road
 * differently. Here Begin opens the Workbench for editing and puts an Overview on the camera,
 * which adapts to the ring's size each frame.
 */
using Zorvik.Assets;
using Zorvik.Assets.Circuits;
using Zorvik.TrackNetwork;
using Zorvik.TrackNetwork.Generator;

namespace Zorvik.Visual.World;

/// <summary>A randomly generated ring road that can be edited with a few keys.</summary>
public class GeneratedRoad : VisualScene
{
    public override string Shows => "a randomly generated ring road from above. Keys edit it, undo and redo";
    public override string Variables =>
        "SEED=5: another road\nDECOR=1: closes the gaps in the scenery, which takes a minute or two\nOPEN=1: leaves the last steps to the keys";
    public override float ScreenshotTime => 3f;

    public override void Build()
    {
        // Seeded before the generator exists, so that the same SEED leads to the same road. Text
        // that is not a whole number makes Parse throw.
        SharedRandom.Seed(int.Parse(Environment.GetEnvironmentVariable("SEED") ?? "4"));
        Transform templates = new SceneObject("Templates").Transform;
        templates.SceneObject.SetActive(false);
        var materials = new CircuitMaterials();
        Track track = new SceneObject("Track").AddComponent<TrackComponent>().Instance!;
        track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        track.Profile.HaveShadowProbes = false;
        track.Deformer.DeformOnPlay = false;
        TrackGenerator generator = new SceneObject("Generator").AddComponent<TrackGenerator>();
        generator.CreateDefaultPatterns();
        generator.TryClose = true;
        generator.DisplayProgression = false;
        // Only the variable's presence counts: OPEN=0 also turns off the automatic closing and
        // slopes.
        bool isClosed = Environment.GetEnvironmentVariable("OPEN") is null;
        generator.AutoClose = isClosed;
        generator.Slopes.AutoApply = isClosed;
        generator.ScaleRoadSide.AutoApply = false;
        // Road and side pieces are made with the same block length, so that they match along the
        // road.
        generator.SubBlockModels.CopyFrom(new RoadPieces(materials, templates, TrackGenerator.BlockDefaultLength).Build(isDriven: true));
        var side = new AssetRef<SceneObject>(new SidePieces(materials.Land, templates, TrackGenerator.BlockDefaultLength).Offer(track));
        foreach (int place in new[] { 2, 5 })
            generator.SubBlockModels.SetSceneObject(place, side);
        generator.Slopes.Curves.Add(new CurveItem { Selected = true, Curve = Hills() });

        generator.Decor.AutoGenerate = Environment.GetEnvironmentVariable("DECOR") is not null;
        generator.Decor.FrontVisiblity = 2;
        generator.Decor.EnablePop = false;
        Add("Sea", Shapes.Box(9000f, 1f, 9000f), Paint(Palette.Sea), Vector3.Down * 62f);

        Daylight daylight = Daylight.Create(50f, 60f);
        daylight.FogStart = 2500f;
        daylight.FogEnd = 9000f;
        daylight.Apply();
        Camera camera = AddCamera(new Vector3(0f, 900f, -700f), Vector3.Zero);
        camera.NearPlane = 5f;
        camera.FarPlane = 6000f;
        Begin(track, camera);
    }

    private protected virtual void Begin(Track track, Camera camera)
    {
        // The mark waits at y = -100, under the sea's top at -61.5, and so is out of sight at
        // first.
        Workbench.Open(track, Add("Mark", Shapes.Box(6f, 6f, 6f), Paint(Palette.Signal), Vector3.Down * 100f));
        camera.SceneObject.AddComponent<Overview>().Track = track;
    }

    /// <summary>
    /// The curve climbs to 34 at 0.3 of the way and falls to -12 at 0.6. Both ends are 0 with flat
    /// tangents, so the ring meets itself without a step or a kink.
    /// </summary>
    private static AnimationCurve Hills() =>
        new(new Keyframe(0f, 0f, 0f, 0f), new Keyframe(0.3f, 34f, 0f, 0f), new Keyframe(0.6f, -12f, 0f, 0f), new Keyframe(1f, 0f, 0f, 0f));

    /// <summary>Keeps the whole ring in view.</summary>
    private sealed class Overview : Engine.Component
    {
        public Track Track { get; set; } = null!;

        protected override void OnFrame()
        {
            // Starts from a real node, because an empty box at the origin would pull that point
            // into view as well.
            var bounds = new Bounds(Track.BlockSplineGraph.Nodes.First.Position, Vector3.Zero);
            foreach (BlockSplineNode node in Track.BlockSplineGraph.Nodes)
                bounds.Encapsulate(node.Position);
            // A ring of 1000 by 800 puts the camera 600 above its centre and 650 behind it. This
            // is worked out again each frame, so an edited road stays in view.
            Transform.Position = bounds.Center + new Vector3(0f, 0.6f, -0.65f) * MathF.Max(bounds.Size.X, bounds.Size.Z);
            Transform.LookAt(bounds.Center);
        }
    }
}
