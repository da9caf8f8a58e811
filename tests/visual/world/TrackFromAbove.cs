/*
 * Loads a circuit beside the scene and turns its road arcs into one mesh that floats over the
 * road, coloured by block. Build measures the road nodes first, because the camera's height
 * depends on the extent of the track, and Draw adds the strips of one arc to the shared mesh
 * builder. Afterwards, a component on the camera turns a mouse click into a place on the road and
 * flies there.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Visual.World;

/// <summary>Draws the blocks of a circuit over its road.</summary>
public sealed class TrackFromAbove : VisualScene
{
    private const int Steps = 12;

    /// <summary>Height of the drawn blocks above the road, in metres.</summary>
    private const float Lift = 1.5f;

    public override string Shows =>
        "the blocks of a circuit from above, in three alternating colours, with the ground beside them. Click to fly there";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 0.05f;

    public override void Build()
    {
        Scenes.Load("Larkmoor", additive: true);
        var light = Scenes.FindComponent<Zorvik.Rendering.RenderSettings>()!;
        // The fog begins beyond the camera's far plane of 4000, which is set below, so it doesn't
        // veil the distant ground.
        light.FogStartDistance = 5000f;
        light.FogEndDistance = 9000f;

        Track track = Track.Current!;
        // The box starts at a node and without size, so that it doesn't also include the world's
        // origin.
        var bounds = new Bounds(track.RoadGraph.Nodes.First.Position, Vector3.Zero);
        foreach (RoadNode node in track.RoadGraph.Nodes)
            bounds.Encapsulate(node.Position);
        Color[] colors = [Palette.Signal, Palette.Sea, Palette.Sun];
        var mesh = new MeshBuilder();
        foreach (Block block in track.Blocks)
        {
            foreach (RoadArc arc in block.RoadArcs)
                Draw(mesh, arc, colors[block.Index % colors.Length]);
        }
        var material = new Material(BuiltInShaders.Unlit);
        Add("Blocks", mesh.Build("Blocks"), material, Vector3.Up * Lift);

        // The larger need wins, for a 16:9 picture: a track of 1600 by 800 m needs 900 for its
        // width and 800 for its depth, so the height is 855.
        float height = MathF.Max(bounds.Size.X / 16f * 9f, bounds.Size.Z) * 0.95f;
        // The small step back keeps the line of sight from being parallel to the up axis, which
        // would leave the camera's roll undefined.
        Camera camera = AddCamera(bounds.Center + Vector3.Up * height + Vector3.Back, bounds.Center);
        camera.FarPlane = 4000f;
        camera.FieldOfView = 60f;
        camera.SceneObject.AddComponent<FliesToClicks>();
    }

    private static void Draw(MeshBuilder mesh, RoadArc arc, Color color)
    {
        Func<float, Vector3>[] edges =
        [
            arc.GetRoadSideLeftPosition,
            arc.GetLeftPosition,
            arc.GetRightPosition,
            arc.GetRoadSideRightPosition,
        ];
        for (int i = 0; i < Steps; i++)
        {
            float from = i / (float)Steps;
            float to = (i + 1f) / Steps;
            for (int band = 0; band < 3; band++)
            {
                // Four edges enclose three bands. The middle one is the road in the block's full
                // colour, and the two beside it are 60% white.
                mesh.Color = band == 1 ? color : Color.Lerp(color, Color.White, 0.6f);
                mesh.Quad(edges[band](from), edges[band](to), edges[band + 1](to), edges[band + 1](from));
            }
        }
    }

    /// <summary>Moves the camera to the part of the road that is nearest to a mouse click.</summary>
    private sealed class FliesToClicks : Engine.Component
    {
        private static readonly Vector3 _eye = new(0f, 14f, -40f);
        private static readonly Vector3 _lookAt = new(0f, 0f, 15f);

        protected override void OnFrame()
        {
            if (!Mouse.WasPressed(Mouse.Left))
                return;
            RoadGraph roads = Track.Current!.RoadGraph;
            Ray ray = GetComponent<Camera>()!.ScreenPointToRay(new Vector3(Mouse.Position.X, Mouse.Position.Y, 0f));
            // A ray that is level or rises never meets the ground, and a level one would cause a
            // division by zero below.
            if (ray.Direction.Y >= 0f)
                return;
            Orbit orbit = GetComponent<Orbit>()!;
            // The click is projected onto a level plane at the height of the orbit's target. From
            // 900 m above it, with a direction of -0.9 in Y, the ray is followed for 1000 m.
            SplineLocation place = NearestSpline.GetNearest(roads, ray.GetPoint((orbit.Target.Y - ray.Origin.Y) / ray.Direction.Y));
            Matrix4x4 road = roads.Arcs[place.ArcIndex].GetBezier().GetTransform(place.BezierTime);
            Vector3 from = road.MultiplyPoint3x4(_eye);
            Vector3 to = road.MultiplyPoint3x4(_lookAt);
            orbit.Target = to;
            // An earlier flight must end first, or two routines would move the camera at once.
            StopAllRoutines();
            StartRoutine(TrackTools.LookAtRoutine(from, Quaternion.LookRotation((to - from).Normalized)));
        }
    }
}
