namespace Zorvik.TrackNetwork;

/// <summary>A place on a spline graph.</summary>
public struct SplineLocation
{
    private const int LengthSamples = 10;

    public int ArcIndex;

    /// <summary>On the arc, from 0 at its source to 1.</summary>
    public float BezierTime;

    /// <summary>In metres from the arc's source.</summary>
    public float BezierLength;
    public Vector3 Position;

    /// <summary>False while nothing was looked for yet.</summary>
    public bool Initialized;

    public static SplineLocation FromArcTime<TNode, TArc>(SplineArc<TNode, TArc> arc, float arcTime)
        where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc>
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
