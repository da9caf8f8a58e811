using System.Collections;
using Zorvik.TrackNetwork;

namespace Zorvik.Visual.World;

/// <summary>The visible range along a road.</summary>
public sealed class SightAlongTheRoad : VisualScene
{
    private const int Blocks = 5;

    public override string Shows => "a road behind a wall. The green blocks are visible from the blue ball; the view ends at the red one";
    public override float ScreenshotTime => 0.05f;

    public override void Build()
    {
        Track track = new SceneObject("Track").AddComponent<TrackComponent>().Instance!;
        track.Profile.HaveShadowProbes = false;
        track.BlockFactory.AddBlock(Blocks);
        Vector3 eye = new(0f, 2f, -20f);
        Vector3 wall = track.Blocks[3].SourceNode.Position;
        Add("Ground", Shapes.Plane(600f, 600f), Paint(Palette.Grass), new Vector3(0f, -0.2f, 160f));
        Add("Wall", Shapes.Box(60f, 12f, 2f), Paint(Palette.Stone), wall + new Vector3(0f, 6f, 20f));
        SceneObject probe = Add("Probe", Shapes.Box(3f, 4f, 3f), Paint(Palette.Plum), Vector3.Zero);

        var sight = new RoadVisibility { VisibilityIterationCount = 4, MinVisiblePixels = 20 };
        IEnumerator steps = sight.Compute(track.RoadGraph, eye, probe.GetComponent<MeshRenderer>()!);
        while (steps.MoveNext()) { }
        probe.SetActive(false);
        int end = sight.EndBlocksIndex.Count > 0 ? sight.EndBlocksIndex.Min() : Blocks;
        foreach (Block block in track.Blocks)
        {
            Vector3 from = block.SourceNode.Position;
            Vector3 to = block.TargetNode.Position;
            Color color =
                block.Index < end ? Palette.Leaf
                : block.Index == end ? Palette.Signal
                : Palette.Asphalt;
            Add("Road", Shapes.Plane(10f, (to - from).Length - 2f), Paint(color), (from + to) * 0.5f);
        }
        Daylight daylight = Daylight.Create(45f, 210f);
        daylight.FogStart = 400f;
        daylight.FogEnd = 2000f;
        daylight.Apply();
        Add("Eye", Shapes.Sphere(2.5f), Paint(Palette.Sea), eye);
        AddCamera(new Vector3(75f, 60f, -70f), new Vector3(0f, 0f, 110f));
    }
}
