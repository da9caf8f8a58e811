namespace Zorvik.TrackCommon;

public delegate void SplineDelegate();

/// <summary>A curve through several vertices in world space. Time counts segments: 2.5 is halfway through the third segment.</summary>
public partial class Spline : Component
{
    [Authored]
    internal List<SplineVertex> _vertices = [];

    [Authored]
    internal bool _closed;

    private SplineSettings? _settings;
    private LinearSpline? _linearSpline;
    private bool _initialized;

    public List<SplineVertex> Vertices => _vertices;
    public SplineVertex FirstVertex => _vertices[0];

    /// <summary>The last vertex; on a closed spline it is a copy of the first one.</summary>
    public SplineVertex LastVertex => _vertices[^1];
    public int VertexCount => _vertices.Count;
    public int LastVertexIndex => VertexCount - 1;

    public bool IsClosed
    {
        get => _closed;
        set
        {
            if (_closed == value)
                return;
            _closed = value;
            OnClosedChanged();
        }
    }

    public SplineDelegate? ClosedChanged { get; set; }

    public SplineSettings Settings => _settings ??= GetComponent<SplineSettings>() ?? SceneObject.AddComponent<SplineSettings>();

    /// <summary>Converts distances along the spline to times. Created on first access.</summary>
    public LinearSpline LinearSpline
    {
        get
        {
            if (_linearSpline is not null)
                return _linearSpline;
            _linearSpline = new LinearSpline();
            _linearSpline.SetSpline(this);
            return _linearSpline;
        }
    }

    protected override void OnWake() => Initialize();

    protected override void OnDestroy()
    {
        _vertices = [];
        _linearSpline = null;
        _settings = null;
        ClosedChanged = null;
    }

    /// <summary>Sets the spline and index of each vertex. Only the first call has an effect.</summary>
    public void Initialize()
    {
        if (_initialized)
            return;
        _initialized = true;
        Renumber(0);
        SetValid();
        foreach (SplineVertex vertex in _vertices)
            vertex.Versionning();
    }

    public void SetValid()
    {
        foreach (SplineVertex vertex in _vertices)
            vertex.SetValid();
    }

    public void SetInvalid()
    {
        foreach (SplineVertex vertex in _vertices)
            vertex.SetInvalid();
    }

    public void CopyTo(Spline spline)
    {
        spline._vertices.Clear();
        spline._closed = _closed;
        foreach (SplineVertex vertex in _vertices)
        {
            var copy = new SplineVertex();
            copy._SetSpline(spline);
            copy._SetIndex(spline.VertexCount);
            spline._vertices.Add(copy);
            copy.Set(vertex);
        }
    }

    public SplineVertex GetVertex(int index) => _vertices[IsFirstVertex(index) ? 0 : index];

    public SplineVertex GetPreviousVertex(int index) => GetVertex(index - 1);

    public SplineVertex GetNextVertex(int index) => GetVertex(index + 1);

    public bool IsFirstVertex(int index) => index == 0 || (_closed && index == LastVertexIndex);

    public Bezier GetBezier(int index) => GetBezier(GetVertex(index), GetVertex(index + 1));

    public static Bezier GetBezier(SplineVertex vertex0, SplineVertex vertex1) =>
        new(vertex0.Position, vertex0.Position + vertex0.TangentIn, vertex1.Position + vertex1.TangentOut, vertex1.Position);

    /// <summary>Returns the smoothed curve between two vertices, for objects far from the road.</summary>
    public static Bezier GetSmoothBezier(SplineVertex vertex0, SplineVertex vertex1) =>
        new(vertex0.Position, vertex0.SmoothTangentIn, vertex1.SmoothTangentOut, vertex1.Position);

    public Vector3 GetPosition(int index, float t) => GetBezier(index).GetPosition(t);

    public Vector3 GetTangent(int index, float t) => GetBezier(index).GetTangent(t);

    // A spline with a single vertex returns the vertex's position and forward direction. An empty spline returns the origin and the world's forward
    // direction.

    public Vector3 GetPosition(float time)
    {
        if (VertexCount < 2)
            return VertexCount == 0 ? Vector3.Zero : FirstVertex.Position;
        return GetPosition(GetSegmentIndex(ref time), time);
    }

    public Vector3 GetTangent(float time)
    {
        if (VertexCount < 2)
            return VertexCount == 0 ? Vector3.Forward : FirstVertex.Forward;
        return GetTangent(GetSegmentIndex(ref time), time);
    }

    /// <param name="iterationCount">The number of chords for each segment.</param>
    public float ComputeLength(int iterationCount)
    {
        float length = 0f;
        for (int i = 0; i < LastVertexIndex; i++)
            length += GetBezier(i).ComputeLength(iterationCount);
        return length;
    }

    private int GetSegmentIndex(ref float time)
    {
        time = Maths.Clamp(time, 0f, LastVertexIndex);
        int piece = Math.Min((int)time, LastVertexIndex - 1);
        time -= piece;
        return piece;
    }

    private void Renumber(int from)
    {
        for (int i = from; i < VertexCount; i++)
        {
            _vertices[i]._SetSpline(this);
            _vertices[i]._SetIndex(i);
        }
    }
}
