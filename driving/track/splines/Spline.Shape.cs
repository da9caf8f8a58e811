/*
 * Evens out the slopes of a spline and finds its sharp turns, in both cases walking the segments
 * in order through GetBezier. SmoothSlope treats height as a function of horizontal distance, gets
 * inner control values from SmoothComputeControlPoints and writes them back as vertex tangents.
 * GetTurns only reads the spline and groups neighbouring samples that bend to the same side.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.TrackCommon;

// Properties of the whole spline: its heights and its turns.
public partial class Spline
{
    private const int HeightChords = 100;

    /// <summary>Returns the length of a segment seen from above.</summary>
    public static float ComputeLengthYAxis(in Bezier bezier, int iterationCount) =>
        ((CubicBezier)bezier).ComputeLengthYAxis(iterationCount);

    /// <summary>Computes the inner control values of smooth curves through the given values.</summary>
    public static void SmoothComputeControlPoints(float[] K, out float[] p1, out float[] p2) =>
        SmoothPath.SmoothComputeControlPoints(K, out p1, out p2);

    /// <summary>Smooths the slopes between the vertices. Vertices keep their positions and headings.</summary>
    public void SmoothSlope()
    {
        if (VertexCount < 2)
            return;
        float[] ways = new float[VertexCount];
        float[] heights = new float[VertexCount];
        for (int i = 0; i < VertexCount; i++)
        {
            // Horizontal distance from the first vertex: segments of 30 and 50 give 0, 30 and 80.
            if (i > 0)
                ways[i] = ways[i - 1] + ComputeLengthYAxis(GetBezier(i - 1), HeightChords);
            heights[i] = GetVertex(i).Position.Y;
        }
        // Distances and heights are smoothed separately but share indices, so ways1[i] and
        // heights1[i] together form one control point. Everything is measured before the loop
        // below changes any tangent.
        SmoothComputeControlPoints(ways, out float[] ways1, out float[] ways2);
        SmoothComputeControlPoints(heights, out float[] heights1, out float[] heights2);
        for (int i = 0; i < LastVertexIndex; i++)
        {
            // A lock at index 3 skips segments 3 and 4, the two that meet at vertex 4, whose
            // angles are locked.
            if (RelativeRotationLocked(i) || (i > 0 && RelativeRotationLocked(i - 1)))
                continue;
            SplineVertex start = GetVertex(i);
            SplineVertex end = GetVertex(i + 1);
            // Handles are offsets from their own vertex. With ways 0 and 30 and inner values 10
            // and 20, they run 10 forwards from the start and -10, so backwards, from the end.
            Vector3 tangentIn = Handle(start, ways1[i] - ways[i], heights1[i] - heights[i]);
            Vector3 tangentOut = Handle(end, ways2[i] - ways[i + 1], heights2[i] - heights[i + 1]);
            if (start.TangentIn != tangentIn)
                start.SetTangentIn(tangentIn, isNextVertexFixed: true);
            if (end.TangentOut != tangentOut)
                end.SetTangentOut(tangentOut, isNextVertexFixed: true);
        }

        static Vector3 Handle(SplineVertex vertex, float along, float up) =>
            (vertex.Forward with { Y = 0f }).Normalized * along + Vector3.Up * up;
    }

    /// <param name="maxCurvatureRadius">Points with a smaller radius belong to a turn.</param>
    /// <param name="iterationCount">The number of samples on each segment.</param>
    public List<SplineTurn> GetTurns(float maxCurvatureRadius, int iterationCount)
    {
        List<SplineTurn> turns = [];
        SplineTurn? open = null;
        Vector3 previous = VertexCount > 0 ? FirstVertex.Position : default;
        for (int index = 0; index < LastVertexIndex; index++)
        {
            Bezier piece = GetBezier(index);
            // Starts at 1 because t = 0 is the previous segment's end. A count of 5 samples t =
            // 0.25, 0.5, 0.75 and 1; a count below 2 samples nothing.
            for (int i = 1; i < iterationCount; i++)
            {
                float t = i / (iterationCount - 1f);
                float radius = piece.GetCurvatureRadiusXZ(t);
                Vector3 place = piece.GetPosition(t);
                if (MathF.Abs(radius) < maxCurvatureRadius)
                {
                    float distance = Vector3.Distance(previous, place);
                    // Arc length divided by radius is the angle in radians, and the radius gives
                    // its sign. A step of 2 at radius 40 is 0.05 rad, about 2.9 degrees.
                    float angle = distance / radius * Constants.RadToDeg;
                    bool wasPositive = open is { AverageAngle: >= 0f };
                    bool isPositive = angle >= 0f;
                    if (open is null || wasPositive != isPositive)
                    {
                        open = new SplineTurn { FirstIndex = index };
                        turns.Add(open);
                    }
                    else
                        open.Length += distance;
                    open.AverageAngle += angle;
                    open.LastIndex = index;
                    open.v1.Add(place);
                    open.v2.Add(place + Vector3.Cross(piece.GetTangent(t), Vector3.Up) * radius);
                }
                else
                {
                    // A gentle sample ends the turn, so a later bend to the same side starts a new
                    // one.
                    open = null;
                }
                previous = place;
            }
        }
        return turns;
    }
}
