/*
 * Draws signs as cubes, spheres and lines. DrawGizmos hands three callbacks to Signage, one each
 * for turns, stripes of signs and the ends of straights, and each draws at once what it is given.
 * They all place their shapes by EdgeAt, which swaps left and right on arcs that are travelled in
 * reverse.
 */
using Zorvik.TrackNetwork.Generator;
using Item = Zorvik.TrackNetwork.PathItem<Zorvik.TrackNetwork.RoadNode, Zorvik.TrackNetwork.RoadArc>;

namespace Zorvik.TrackNetwork;

// Plain shapes show whoever works on a track which turns were found, and where their signs will stand. Lengths are in metres.
public sealed partial class RoadSignage
{
    private const int MarksAlongTurn = 10;
    private const float CubeSize = 2f, RayLength = 5f, LineLength = 10f, StripeDistance = 4f;

    /// <summary>Older tracks draw the places of signs when they are built.</summary>
    public bool ShowGizmos { get; set; }

    public void DrawGizmos(Track track) => DrawGizmos(track, track.RoadGraph);

    /// <param name="roads">The track's roads.</param>
    public void DrawGizmos(IDeformedTrack track, RoadGraph roads) => Signage(track, roads, static (parameters, sign, _) => DrawTurn(parameters, sign),
        (_, first, last) => DrawStripe(first, last), static (_, sign, _, start) => DrawStraight(sign, start));

    private static void DrawTurn(SignageParameters parameters, Item sign)
    {
        SplineGraphTurn<RoadNode, RoadArc> turn = parameters.Turn;
        if (turn.FirstItem is not { } first) return;
        Gizmos.Color = TurnsViewer.GetGizmoColor(parameters.Index);
        // A positive angle points the rays to the right, a negative one to the left.
        float side = MathF.Sign(turn.AngleInDeg);
        // An angle of float.MaxValue, of either sign, stands for a chained turn and isn't a real
        // angle. Its sign still gives the side.
        bool isChained = MathF.Abs(turn.AngleInDeg) == float.MaxValue;
        Vector3 at = EdgeAt(sign) + Vector3.Up * CubeSize;
        Gizmos.DrawCube(at, CubeSize);
        Gizmos.DrawLine(at, at + sign.Right * (side * RayLength));
        if (isChained) Gizmos.DrawWireSphere(at + Vector3.Up * 0.5f, CubeSize);
        for (int i = 0; i < MarksAlongTurn; i++)
        {
            // Dividing by one less than the number of marks puts the last one on the turn's end:
            // 90 metres give marks at 0, 10, 20 and so on up to 90.
            first.GetPositionRec(turn.Length * i / (MarksAlongTurn - 1), out Item mark);
            // The first mark is twice as large and has a ray, so the start of the turn can be told
            // from its end.
            float size = i == 0 ? 2f : 1f;
            at = EdgeAt(mark) + Vector3.Up * size;
            Gizmos.DrawSphere(at, size);
            if (i == 0) Gizmos.DrawLine(at, at + mark.Right * (side * RayLength));
            if (isChained) Gizmos.DrawWireSphere(at, size + 0.5f);
        }
    }

    private void DrawStripe(Item first, Item last)
    {
        float length = first.ComputeDistance(last);
        // Rounded up, so any length above zero gets a sign. 40 metres at 0.125 signs per metre
        // give 5, at 0, 10, 20, 30 and 40.
        int count = (int)MathF.Ceiling(length * _stripeSignByMeter);
        Gizmos.Color = Color.White;
        for (int i = 0; i < count; i++)
        {
            // A single sign stands at the start, since spacing it would divide by zero.
            first.GetPositionRec(count > 1 ? length * i / (count - 1) : 0f, out Item sign);
            // From the middle to the edge, so the cubes stand beyond the road whichever way it is
            // travelled.
            Vector3 edge = EdgeAt(sign), outwards = (edge - sign.Position).Normalized;
            Gizmos.DrawCube(edge + outwards * StripeDistance + Vector3.Up * CubeSize, CubeSize);
        }
    }

    /// <summary>Green where one may go fast, red where that ends.</summary>
    private static void DrawStraight(Item sign, bool start)
    {
        Gizmos.Color = start ? Color.Green : Color.Red;
        for (int height = 1; height <= 3; height++)
        {
            Vector3 from = EdgeAt(sign) + Vector3.Up * height;
            Gizmos.DrawLine(from, from + sign.Forward.Normalized * LineLength);
        }
    }

    /// <summary>The road's edge on the right of the direction of travel.</summary>
    private static Vector3 EdgeAt(Item item) => item.Reversed ? item.Arc.GetLeftPosition(item.BezierTime) : item.Arc.GetRightPosition(item.BezierTime);
}
