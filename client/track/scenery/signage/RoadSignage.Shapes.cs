using Zorvik.TrackNetwork.Generator;
using Item = Zorvik.TrackNetwork.PathItem<Zorvik.TrackNetwork.RoadNode, Zorvik.TrackNetwork.RoadArc>;

namespace Zorvik.TrackNetwork;

// Plain shapes show whoever works on a track which turns were found, and where their signs will stand. Lengths are in metres.
public sealed partial class RoadSignage
{
    private const int MarksAlongTurn = 10;
    private const float CubeSize = 2f, RayLength = 5f, LineLength = 10f, LineWidth = 0.2f, StripeDistance = 4f;

    /// <summary>All in one object below the track.</summary>
    public SceneObject DrawGizmos(Track track)
    {
        var shapes = new MeshBuilder();
        Signage(track, (parameters, sign, _) => DrawTurn(shapes, parameters, sign), (_, first, last) => DrawStripe(shapes, first, last),
            (_, sign, _, start) => DrawStraight(shapes, sign, start));
        var drawn = new SceneObject("Signage", typeof(MeshFilter), typeof(MeshRenderer)) { Tag = DontSave.TagName };
        drawn.Transform.SetParent(track.SceneObject!.Transform);
        drawn.GetComponent<MeshFilter>()!.SharedMesh = shapes.Build("Signage");
        drawn.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(BuiltInShaders.Surface);
        return drawn;
    }

    private static void DrawTurn(MeshBuilder shapes, SignageParameters parameters, Item sign)
    {
        SplineGraphTurn<RoadNode, RoadArc> turn = parameters.Turn;
        if (turn.FirstItem is not { } first) return;
        shapes.Color = TurnsViewer.GetGizmoColor(parameters.Index);
        float side = MathF.Sign(turn.AngleInDeg);
        bool isChained = MathF.Abs(turn.AngleInDeg) == float.MaxValue;
        Vector3 at = EdgeAt(sign) + Vector3.Up * CubeSize;
        shapes.Add(Shapes.Box(CubeSize, CubeSize, CubeSize), Matrix4x4.Translate(at));
        AddLine(shapes, at, at + sign.Right * (side * RayLength));
        if (isChained) AddRings(shapes, at + Vector3.Up * 0.5f, CubeSize);
        for (int i = 0; i < MarksAlongTurn; i++)
        {
            first.GetPositionRec(turn.Length * i / (MarksAlongTurn - 1), out Item mark);
            float size = i == 0 ? 2f : 1f;
            at = EdgeAt(mark) + Vector3.Up * size;
            shapes.Add(Shapes.Sphere(size, 12, 6), Matrix4x4.Translate(at));
            if (i == 0) AddLine(shapes, at, at + mark.Right * (side * RayLength));
            if (isChained) AddRings(shapes, at, size + 0.5f);
        }
    }

    private void DrawStripe(MeshBuilder shapes, Item first, Item last)
    {
        float length = first.ComputeDistance(last);
        int count = (int)MathF.Ceiling(length * _stripeSignByMeter);
        shapes.Color = Color.White;
        for (int i = 0; i < count; i++)
        {
            first.GetPositionRec(count > 1 ? length * i / (count - 1) : 0f, out Item sign);
            Vector3 edge = EdgeAt(sign), outwards = (edge - sign.Position).Normalized;
            shapes.Add(Shapes.Box(CubeSize, CubeSize, CubeSize), Matrix4x4.Translate(edge + outwards * StripeDistance + Vector3.Up * CubeSize));
        }
    }

    /// <summary>Green where one may go fast, red where that ends.</summary>
    private static void DrawStraight(MeshBuilder shapes, Item sign, bool start)
    {
        shapes.Color = start ? new Color(0f, 1f, 0f) : new Color(1f, 0f, 0f);
        for (int height = 1; height <= 3; height++)
        {
            Vector3 from = EdgeAt(sign) + Vector3.Up * height;
            AddLine(shapes, from, from + sign.Forward.Normalized * LineLength);
        }
    }

    /// <summary>On the right of the direction of travel.</summary>
    private static Vector3 EdgeAt(Item item) => item.Reversed ? item.Arc.GetLeftPosition(item.BezierTime) : item.Arc.GetRightPosition(item.BezierTime);

    private static void AddLine(MeshBuilder shapes, Vector3 from, Vector3 to)
    {
        if (to == from) return;
        shapes.Add(Shapes.Box(LineWidth, LineWidth, (to - from).Length),
            Matrix4x4.Compose((from + to) * 0.5f, Quaternion.LookRotation(to - from, Vector3.Up), Vector3.One));
    }

    /// <summary>A ball of three rings.</summary>
    private static void AddRings(MeshBuilder shapes, Vector3 middle, float radius)
    {
        const int corners = 16;
        for (int axis = 0; axis < 3; axis++)
            for (int i = 0; i < corners; i++) AddLine(shapes, At(axis, i), At(axis, i + 1));

        Vector3 At(int axis, int corner)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * corner / corners);
            return middle + radius * axis switch { 0 => new Vector3(0f, sin, cos), 1 => new Vector3(sin, 0f, cos), _ => new Vector3(sin, cos, 0f) };
        }
    }
}
