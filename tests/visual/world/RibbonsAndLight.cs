/*
 * Shows three ways of drawing on a landscape: curved roads between towns, a trail that grows
 * through the air, and a sign projected onto the ground. Build sets up the ground, towns and
 * projector, while AddRoads and AddWay place their drawings by the positions in _towns. The
 * projector and the ground share one material object, which is how the sign reaches the ground.
 */
using Zorvik.Assets;
using Zorvik.Assets.Effects;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;

namespace Zorvik.Visual.World;

/// <summary>Drawings on a landscape: roads, a growing path, and a projected image.</summary>
public sealed class RibbonsAndLight : VisualScene
{
    /// <summary>
    /// The roads join these in a ring, and the trail goes from the first to the last. Road bends
    /// outwards only while the ring runs in this order.
    /// </summary>
    private static readonly Vector3[] _towns = [new(-60f, 0f, -20f), new(10f, 0f, 45f), new(70f, 0f, -15f)];

    public override string Shows =>
        "three towns with roads, one of them highlighted, a growing path from one to the next, and a sign projected onto the ground";
    /// <summary>
    /// The trail takes 3 seconds to grow, so the picture catches it about halfway.
    /// </summary>
    public override float ScreenshotTime => 1.6f;

    public override void Build()
    {
        Daylight.Create(120f, 700f);
        AddCamera(new Vector3(0f, 70f, -95f), new Vector3(5f, 0f, 5f)).SceneObject.AddComponent<ZorvikCamera>();
        Material land = Paint(Palette.Grass, 0.1f, 0.05f);
        Material light = new(Shader.Find(GameShaders.Projected)!) { MainTexture = DrawSign(), Color = Palette.Sun };
        SceneObject ground = Add("Ground", Shapes.Plane(900f, 900f), land, default);
        // The second material draws the ground again with the sign on top. It must be the instance
        // that the projector gets below; with a copy, the projector's settings wouldn't arrive
        // here.
        ground.GetComponent<MeshRenderer>()!.SharedMaterials = [land, light];
        foreach (Vector3 town in _towns)
            Add("Town", Shapes.Box(7f, 9f, 7f), Paint(Palette.Clay), town + Vector3.Up * 4.5f);
        AddRoads();
        AddWay();

        var lamp = new SceneObject("Lamp").AddComponent<Projector>();
        lamp.Transform.Position = new Vector3(20f, 60f, -60f);
        lamp.Material = light;
        lamp.Target = new SceneObject("Place").Transform;
        lamp.FoV = 34f;
        lamp.Target.Position = new Vector3(15f, 0f, -20f);
    }

    private static void AddRoads()
    {
        var roads = new SceneObject("Roads").AddComponent<BezierGraphsRenderer>();
        roads.Material = new Material(Shader.Find(GameShaders.BezierGraph)!);
        roads.Material.SetColor("_Color", Palette.Asphalt.WithAlpha(0.85f));
        roads.Material.SetColor("_HighlightColor", Palette.Signal);
        // The remainder closes the ring: roads run 0 to 1, 1 to 2 and 2 to 0.
        var graph = new BezierGraph([.. Enumerable.Range(0, 3).Select(static i => Road(_towns[i], _towns[(i + 1) % 3]))]);
        // Picks out the first 60 percent of road 0 and the last 30 percent of road 1, by curve
        // number and range.
        graph.SplitBeziers(new BezierGraph.BezierSubCurve(0, 0f, 0.6f, true), new BezierGraph.BezierSubCurve(1, 0.7f, 1f, true));
        roads.BezierGraphs.Add(graph);
    }

    private static Bezier Road(Vector3 from, Vector3 to)
    {
        // A level vector at right angles to the road, a quarter of its length. Both control points
        // move by it, so the middle of the curve lies 0.75 * 0.25 = 19 percent of the distance to
        // the side. Swapping the ends would bend the road the other way.
        Vector3 aside = Vector3.Cross(to - from, Vector3.Up) * 0.25f;
        return new Bezier(from, from + aside + (to - from) * 0.3f, to + aside - (to - from) * 0.3f, to);
    }

    private static void AddWay()
    {
        var holder = new SceneObject("Way");
        holder.Transform.Position = _towns[0] + Vector3.Up * 9f;
        var way = holder.AddComponent<Trail>();
        // The end is relative to the holder, which stands at the first town: (130, 0, 5).
        way.PositionEnd = _towns[2] - _towns[0];
        way.TangentStart = Vector3.Up * 45f;
        way.TangentEnd = Vector3.Up * 45f;
        way.Material = new Material(Shader.Find(GameShaders.Trail)!);
        way.Color = Palette.Sea;
        way.TrailWidth = 1.6f;
        ParticleSystem sparks = ParticleRecipes.Sparks("Tip", Palette.Sun);
        sparks._startSize = new(0.3f, 0.7f);
        sparks._stretch = 0.1f;
        // The sparks take their place in the holder's space, the same space as the trail's points.
        sparks.Transform.SetParent(holder.Transform, keepWorldPlace: false);
        var animator = new SceneObject("Growth").AddComponent<TrailAnimator>();
        animator._trail = way;
        animator._particule1 = sparks;
        animator._moveCurve = AnimationCurve.Smooth((0f, 0f), (1f, 1f));
        animator.Duration = 3f;
    }

    private static Texture DrawSign() => Picture.Compute("Sign", 128, 128, static (x, y) =>
        {
            // Scaled so that 1 is the middle of an edge; the corners reach 1.41 and stay clear.
            float away = new Vector2(x - 0.5f, y - 0.5f).Length * 2f;
            float turn = MathF.Atan2(y - 0.5f, x - 0.5f);
            // A ring, and inside it a star: the sine has five peaks per turn, and the threshold
            // rises from -0.3 in the centre to 0.48 at 0.65, so the five arms get narrower
            // outwards.
            bool isLit = away is > 0.75f and < 0.9f || (away < 0.65f && MathF.Sin(turn * 5f) > away * 1.2f - 0.3f);
            return Color.White.WithAlpha(isLit ? 0.9f : 0f);
        });
}
