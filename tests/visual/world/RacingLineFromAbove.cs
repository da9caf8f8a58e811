/*
 * Draws a circuit's racing line as flat coloured meshes and views them from straight above: the
 * whole lap on the left, the three tightest bends stacked on the right. Build computes the line
 * and its turns, calls Draw once per line width, and adds the cameras with AddMap. The two meshes
 * lie in the same place on different layers, and each camera hides the layer that isn't meant for
 * it.
 */
using Zorvik.Assets;
using Zorvik.Assets.Circuits;
using Zorvik.TrackNetwork;

namespace Zorvik.Visual.World;

/// <summary>The racing line of a circuit: the whole lap, and the three tightest bends.</summary>
public sealed class RacingLineFromAbove : VisualScene
{
    /// <summary>Share of the image's width for the map of the whole lap.</summary>
    private const float MapShare = 0.56f;

    /// <summary>Height of the drawn racing line above the road, in metres.</summary>
    private const float Lift = 1.5f;

    // Separate layers, because the map needs wider lines than the bends.
    private const int MapLayer = 20;
    private const int BendLayer = 21;

    public override string Shows =>
        "the racing line from above: green for acceleration, red for braking, a violet bar at the start of a bend, a yellow apex";
    public override bool NeedsContent => true;
    public override float ScreenshotTime => 0.05f;

    public override void Build()
    {
        Scenes.Load("Larkmoor", additive: true);
        var light = Scenes.FindComponent<Zorvik.Rendering.RenderSettings>()!;
        // The cameras hang 400 metres up, so the fog has to begin far beyond that or it would
        // cover the picture.
        light.FogStartDistance = 5000f;
        light.FogEndDistance = 9000f;

        RacingLineComponent track = Track.Current!.SceneObject!.GetComponent<RacingLineComponent>()!;
        track.InitializeOrComputeRacingLine();
        RacingLine line = track.RacingLine!;
        List<RacingLineTurn>? turns = null;
        List<RacingLineItem>? items = null;
        line.TryGetTurns(20f, 30f, 150f, ref turns, ref items);
        Draw(line, turns!, MapLayer, width: 6f);
        Draw(line, turns!, BendLayer, width: 1.4f);

        // Starts at a point of the line; an empty box at the origin would stretch the map to
        // include the origin.
        var bounds = new Bounds(line.FirstItem!.Position, Vector3.Zero);
        foreach (RacingLineItem item in line.Items)
            bounds.Encapsulate(item.Position);
        // The size is half the visible height, and 0.53 instead of 0.5 leaves a small margin. The
        // width is converted with the map's aspect ratio, 0.56 * 16 / 9 = 0.996, for a 16:9 image.
        // A lap of 1000 by 600 metres gives max(600, 1004) * 0.53 = 532.
        AddMap(
            new Rect(0f, 0f, MapShare, 1f),
            bounds.Center,
            MathF.Max(bounds.Size.Z, bounds.Size.X / (MapShare * 16f / 9f)) * 0.53f,
            MapLayer
        );
        // Picks by radius, then sorts again by position on the lap, so the pictures follow the
        // driving order from top to bottom.
        RacingLineTurn[] bends =
        [
            .. turns!.OrderBy(static turn => turn.MinAbsCurvatureRadius).Take(3).OrderBy(static turn => turn.FirstItem!.Index),
        ];
        for (int i = 0; i < bends.Length; i++)
        {
            AddMap(
                new Rect(MapShare, 1f - (i + 1f) / bends.Length, 1f - MapShare, 1f / bends.Length),
                bends[i].ApexItem!.Position,
                62f,
                BendLayer
            );
        }
    }

    private static void AddMap(Rect part, Vector3 center, float halfHeight, int layer)
    {
        var camera = new SceneObject("Map") { Tag = Camera.MainTag }.AddComponent<Camera>();
        // With forward as the up direction, positive Z points to the top of the image.
        camera.Transform.SetPositionAndRotation(center + Vector3.Up * 400f, Quaternion.LookRotation(Vector3.Down, Vector3.Forward));
        camera.IsOrthographic = true;
        camera.OrthographicSize = halfHeight;
        camera.FarPlane = 800f;
        camera.Rect = part;
        // The sum minus the wanted layer is the other one: 20 + 21 - 20 = 21, so the map's camera
        // leaves out layer 21.
        camera.CullingMask = ~(1 << (MapLayer + BendLayer - layer));
    }

    private static void Draw(RacingLine line, List<RacingLineTurn> turns, int layer, float width)
    {
        IReadOnlyList<float> velocities = new LapSimulation(line, CarDescriptions.Cars[0]).Velocities;
        var mesh = new MeshBuilder();
        for (int i = 0; i < line.ItemCount; i++)
        {
            RacingLineItem item = line.Item(i);
            RacingLineItem next = item.NextItem!;
            // Uses next.Index because i + 1 would run past the last item. A change within 0.3
            // either way counts as steady speed and stays yellow.
            float change = velocities[next.Index] - velocities[i];
            mesh.Color =
                change < -0.3f ? Palette.Signal
                : change > 0.3f ? Color.FromHex(0x35D07F)
                : Palette.Sun;
            Bar(mesh, item.Position, next.Position, item.Right * width, next.Right * width);
            if (!item.IsBrakingPoint)
                continue;
            mesh.Color = Color.FromHex(0x7A2BD6);
            Vector3 reach = item.Right * 11f;
            Vector3 thickness = item.Forward * (width * 0.7f);
            // Runs from right to left, so that Forward lies on the right of its direction, as
            // Right does for the racing line. The quad then faces upwards too.
            Bar(mesh, item.Position + reach, item.Position - reach, thickness, thickness);
        }
        mesh.Color = Palette.Sun;
        foreach (RacingLineTurn turn in turns)
        {
            Vector3 apex = turn.ApexItem!.Position;
            Vector3 along = turn.ApexItem.Forward * width * 1.5f;
            // Three line widths long and three wide: a square of 18 metres on the map, 4.2 on the
            // bends.
            Bar(mesh, apex - along, apex + along, turn.ApexItem.Right * width * 3f, turn.ApexItem.Right * width * 3f);
        }
        Add("Racing line", mesh.Build("Racing line"), new Material(BuiltInShaders.Unlit), Vector3.Up * Lift).Layer = layer;
    }

    /// <summary>
    /// The across vectors give the full width at each end. Neighbouring segments use the same
    /// vector at their common item, so the line has no gaps in bends.
    /// </summary>
    private static void Bar(MeshBuilder mesh, Vector3 from, Vector3 to, Vector3 acrossFrom, Vector3 acrossTo)
    {
        Vector3 a = from - acrossFrom * 0.5f;
        Vector3 b = from + acrossFrom * 0.5f;
        Vector3 c = to + acrossTo * 0.5f;
        Vector3 d = to - acrossTo * 0.5f;
        mesh.Quad(a, d, c, b);
    }
}
