using Zorvik.TrackNetwork.Generator;
using Item = Zorvik.TrackNetwork.PathItem<Zorvik.TrackNetwork.RoadNode, Zorvik.TrackNetwork.RoadArc>;

namespace Zorvik.TrackNetwork;

/// <summary>A position on the road, as seen in the direction of travel.</summary>
/// <param name="Edge">The right edge of the road.</param>
internal readonly record struct SignPosition(Vector3 Position, Vector3 Edge, Vector3 Forward, Vector3 Right);

// Displays the detected turns and the planned signs as simple shapes in tools. Lengths are in metres.
public sealed partial class RoadSignage
{
    private const int MarksAlongTurn = 10;
    private const float CubeSize = 2f;
    private const float RayLength = 5f;
    private const float LineLength = 10f;
    private const float StripeDistance = 4f;

    /// <summary>Whether to display the planned signs when a track from the `OlderTrack` namespace is built.</summary>
    public bool ShowGizmos { get; set; }

    public void DrawGizmos(Track track) =>
        Signage(track, DrawTurn, DrawStripe, static (_, sign, _, start) => DrawStraight(GetSignPosition(sign), start));

    /// <param name="side">1 if the Right vector points to the inside of the turn, otherwise -1.</param>
    /// <param name="alongTurn">Positions along the turn, starting at its beginning.</param>
    internal static void DrawTurn(int index, float side, bool isChained, SignPosition sign, IEnumerable<SignPosition> alongTurn)
    {
        Gizmos.Color = TurnsViewer.GetGizmoColor(index);
        Vector3 at = sign.Edge + Vector3.Up * CubeSize;
        Gizmos.DrawCube(at, CubeSize);
        Gizmos.DrawLine(at, at + sign.Right * (side * RayLength));
        if (isChained)
            Gizmos.DrawWireSphere(at + Vector3.Up * 0.5f, CubeSize);
        float size = 2f;
        foreach (SignPosition mark in alongTurn)
        {
            at = mark.Edge + Vector3.Up * size;
            Gizmos.DrawSphere(at, size);
            if (size > 1f)
                Gizmos.DrawLine(at, at + mark.Right * (side * RayLength));
            if (isChained)
                Gizmos.DrawWireSphere(at, size + 0.5f);
            size = 1f;
        }
    }

    internal static void DrawStripe(IEnumerable<SignPosition> signs)
    {
        Gizmos.Color = Color.White;
        foreach (SignPosition sign in signs)
            Gizmos.DrawCube(sign.Edge + (sign.Edge - sign.Position).Normalized * StripeDistance + Vector3.Up * CubeSize, CubeSize);
    }

    /// <summary>Draws green lines where a straight starts and red ones where it ends.</summary>
    internal static void DrawStraight(SignPosition sign, bool start)
    {
        Gizmos.Color = start ? Color.Green : Color.Red;
        for (int height = 1; height <= 3; height++)
        {
            Vector3 from = sign.Edge + Vector3.Up * height;
            Gizmos.DrawLine(from, from + sign.Forward.Normalized * LineLength);
        }
    }

    /// <summary>Draws a turn with its sign. Skips the signs of roundabouts, because they don't belong to a turn.</summary>
    private static void DrawTurn(SignageParameters parameters, Item sign, bool roundAbout)
    {
        SplineGraphTurn<RoadNode, RoadArc> turn = parameters.Turn;
        if (turn.FirstItem is { } first)
        {
            DrawTurn(
                parameters.Index,
                MathF.Sign(turn.AngleInDeg),
                MathF.Abs(turn.AngleInDeg) == float.MaxValue,
                GetSignPosition(sign),
                GetEvenPositions(first, turn.Length, MarksAlongTurn)
            );
        }
    }

    private void DrawStripe(SignageParameters parameters, Item first, Item last)
    {
        float length = first.ComputeDistance(last);
        DrawStripe(GetEvenPositions(first, length, (int)MathF.Ceiling(length * _stripeSignByMeter)));
    }

    private static IEnumerable<SignPosition> GetEvenPositions(Item first, float length, int count)
    {
        for (int i = 0; i < count; i++)
        {
            first.GetPositionRec(count > 1 ? length * i / (count - 1) : 0f, out Item place);
            yield return GetSignPosition(place);
        }
    }

    private static SignPosition GetSignPosition(Item item) =>
        new(
            item.Position,
            item.Reversed ? item.Arc.GetLeftPosition(item.BezierTime) : item.Arc.GetRightPosition(item.BezierTime),
            item.Forward,
            item.Right
        );
}
