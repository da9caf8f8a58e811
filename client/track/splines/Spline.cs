namespace Zorvik.TrackCommon;

/// <summary>Where a spline passes, and how. Both handles lie along its forward axis, so that the curve never breaks.</summary>
[Storable]
public sealed class SplineVertex
{
    [Authored] internal Matrix4x4 _localToWorld = Matrix4x4.Identity;

    /// <summary>The handle back, less than 0.</summary>
    [Authored] internal float _tangentOutLength = -1f;
    [Authored] internal float _tangentInLength = 1f;

    public Matrix4x4 LocalToWorld { get => _localToWorld; set => _localToWorld = value; }
    public Vector3 Position => _localToWorld.Position;
    public Vector3 Forward => _localToWorld.GetForward();
    public float TangentOutLength { get => _tangentOutLength; set => _tangentOutLength = MathF.Min(value, 0f); }
    public float TangentInLength { get => _tangentInLength; set => _tangentInLength = MathF.Max(0f, value); }
    public Vector3 TangentIn => Forward * _tangentInLength;
    public Vector3 TangentOut => Forward * _tangentOutLength;
}

/// <summary>
/// A curve through some places, for things that travel along it. Its time counts the pieces: 2.5 lies half way through the third one.
/// </summary>
public class Spline : Component
{
    [Authored] internal List<SplineVertex> _vertices = [];

    private LinearSpline? _linearSpline;

    public List<SplineVertex> Vertices => _vertices;
    public int VertexCount => _vertices.Count;
    public int LastVertexIndex => VertexCount - 1;

    /// <summary>Measured when it is first asked for.</summary>
    public LinearSpline LinearSpline
    {
        get
        {
            if (_linearSpline is not null) return _linearSpline;
            _linearSpline = new LinearSpline();
            _linearSpline.SetSpline(this);
            return _linearSpline;
        }
    }

    public SplineVertex GetVertex(int index) => _vertices[index];
    public Bezier GetBezier(int index) => GetBezier(GetVertex(index), GetVertex(index + 1));

    public static Bezier GetBezier(SplineVertex vertex0, SplineVertex vertex1) =>
        new(vertex0.Position, vertex0.Position + vertex0.TangentIn, vertex1.Position + vertex1.TangentOut, vertex1.Position);

    public Vector3 GetPosition(float time) => GetBezier(PieceAt(ref time)).GetPosition(time);
    public Vector3 GetTangent(float time) => GetBezier(PieceAt(ref time)).GetTangent(time);

    private int PieceAt(ref float time)
    {
        time = Maths.Clamp(time, 0f, LastVertexIndex);
        int piece = Math.Min((int)time, LastVertexIndex - 1);
        time -= piece;
        return piece;
    }
}
