namespace Zorvik.TrackNetwork;

/// <summary>A position on a spline graph.</summary>
public struct SplineLocation
{
    private const int LengthSamples = 10;

    public int ArcIndex;

    /// <summary>The position on the arc, from 0 at its source to 1.</summary>
    public float BezierTime;

    /// <summary>The distance from the arc's source, in metres.</summary>
    public float BezierLength;
    public Vector3 Position;

    /// <summary>Whether the location has been determined.</summary>
    public bool Initialized;

    public static SplineLocation FromArcTime<TNode, TArc>(SplineArc<TNode, TArc> arc, float arcTime)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        CubicBezier curve = arc.GetBezier();
        return new SplineLocation
        {
            ArcIndex = arc.Index,
            BezierTime = arcTime,
            BezierLength = curve.ComputeTimeToLength(arcTime, LengthSamples),
            Position = curve.GetPosition(arcTime),
            Initialized = true,
        };
    }
}
