using Zorvik.TrackNetwork;

/// <summary>A closed outline around the camera's target that limits the camera's distance. Seen from above, its corners run clockwise.</summary>
public abstract class OrbitalCamLimits : Engine.Component
{
    public enum LimitMode
    {
        Intern = 0,
        Extern = 1,
        None = 2,
    }

    protected const int MinCorners = 3;
    private const int SearchSteps = 20;
    private const int DrawnSegments = 10;

    /// <summary>Scale of the tangents at a corner, relative to the length of the side.</summary>
    private const float TangentRatio = 0.25f;

    [Authored]
    internal List<OrbitalCamLimitsVertex> _vertexList = [];

    /// <summary>Whether all tangents are calculated. If false, only tangents of zero are replaced.</summary>
    [Authored]
    internal bool _autoBezierTangents = true;

    /// <summary>Name of the child object that the corners are relative to. If empty, they are relative to this object.</summary>
    [Authored]
    internal string _relativeTransformName = "";

    /// <summary>The curves of the sides, from each corner to the next.</summary>
    [Authored]
    internal List<SerializableBezier> _bezierList = [];

    /// <summary>Start of the lines that show the yaw limits while the shape is edited.</summary>
    [Authored]
    internal Vector3 _center;

    private Transform? _relativeTransform;

    public bool AutoBezierTangents
    {
        get => _autoBezierTangents;
        set => _autoBezierTangents = value;
    }

    public string RelativeTransformName
    {
        get => _relativeTransformName;
        set => _relativeTransformName = value;
    }

    public List<SerializableBezier> BezierList => _bezierList;
    public Vector3 Center
    {
        get => _center;
        set => _center = value;
    }

    public abstract LimitMode UsedLimitMode { get; }

    /// <summary>Finds the object that the corners are relative to. Must be called before the shape is used.</summary>
    public void Init() => UpdateRelativeTransform();

    public void UpdateRelativeTransform()
    {
        _relativeTransform =
            _relativeTransformName.Length == 0 ? null : Transform.FindChildRecursively(_relativeTransformName, allowIncompleteName: false);
        if (_relativeTransformName.Length > 0 && _relativeTransform is null)
            Log.Warning($"OrbitalcamLimit : can't find RelativeTransformName :{_relativeTransformName}");
    }

    /// <summary>Returns the centre of a box around the corners and the local origin.</summary>
    public Vector3 ComputeCenter()
    {
        var box = new Bounds(Vector3.Zero, Vector3.Zero);
        foreach (OrbitalCamLimitsVertex corner in _vertexList)
            box.Encapsulate(corner.Pos);
        return box.Center;
    }

    /// <summary>Returns the index of a corner, or -1 if it belongs to another shape.</summary>
    public int GetVertexIndex(OrbitalCamLimitsVertex vertex) => _vertexList.IndexOf(vertex);

    public Vector3 GetVertexPos(int index) => GetRelativeTransform().TransformPoint(At(index).Pos);

    /// <summary>Draws the shape while it is edited.</summary>
    public virtual void DrawLimits() { }

    public Transform GetRelativeTransform() => _relativeTransform.Alive ?? Transform;

    /// <summary>Returns the angle from one direction to the other, in radians.</summary>
    public static float SignedAngle(Vector2 a, Vector2 b) => MathF.Atan2(SegmentTool.Perp(a, b), Vector2.Dot(a, b));

    public static Vector2 Get2DVec(Vector3 v) => new(v.X, v.Z);

    public void ComputeBezierList(List<SerializableBezier> curves)
    {
        while (curves.Count < _vertexList.Count)
            curves.Add(new SerializableBezier());
        if (_vertexList.Count < MinCorners)
            return;
        for (int i = 0; i < _vertexList.Count; i++)
            curves[i] = ComputeBezier(i, UsedLimitMode == LimitMode.Intern);
    }

    /// <summary>Returns the curve of a side. Also stores the curve's tangents in the corners.</summary>
    public SerializableBezier ComputeBezier(int index, bool intern)
    {
        OrbitalCamLimitsVertex from = At(index);
        OrbitalCamLimitsVertex to = At(index + 1);
        Vector3 p0 = At(index - 1).Pos;
        Vector3 p1 = from.Pos;
        Vector3 p2 = to.Pos;
        Vector3 p3 = At(index + 2).Pos;
        float length = (p2 - p1).Length * TangentRatio;
        Vector3 first = ((p2 - p1).Normalized - (p0 - p1).Normalized) * length;
        Vector3 second = ((p1 - p2).Normalized - (p3 - p2).Normalized) * length;
        if (!_autoBezierTangents)
        {
            first = setVecIfNotNull(intern ? from.TangentIntFirst : from.TangentExtFirst, first);
            second = setVecIfNotNull(intern ? to.TangentIntSecond : to.TangentExtSecond, second);
        }
        if (intern)
        {
            from.TangentIntFirst = first;
            to.TangentIntSecond = second;
        }
        else
        {
            from.TangentExtFirst = first;
            to.TangentExtSecond = second;
        }
        return new SerializableBezier(p1, p1 + first, p2 + second, p2);
    }

    /// <summary>Returns the distance from the target to a curve, along the line towards a point.</summary>
    public static float GetBezierDistance(List<SerializableBezier> curves, Vector3 target, Vector3 point, int index, Transform frame)
    {
        Vector3 origin = frame.InverseTransformPoint(target) with { Y = 0f };
        Vector3 towards = frame.InverseTransformPoint(point) with { Y = 0f };
        return Vector3.Distance(
            origin,
            curves[index].GetPosition(curves[index].GetSegmentIntersectionTime(towards, origin, Vector3.Up, SearchSteps))
        );
    }

    protected override void OnWake()
    {
        if (_bezierList.Count > 0 || _vertexList.Count == 0)
            return;
        Log.Error($"{GetType().Name} ComputeBezier called : must create bezier in editor");
        ComputeBezierList(_bezierList);
    }

    /// <summary>Draws the sides, and the tangents at their ends.</summary>
    protected void DrawBezier(Color color)
    {
        if (_vertexList.Count < MinCorners)
            return;
        foreach (SerializableBezier curve in _bezierList)
        {
            DrawCurve(color, curve.GetPosition);
            Gizmos.Color = Color.Blue;
            Vector3 from = curve.GetPosition(0f);
            DrawLocalLine(from, curve.P2);
            Gizmos.Color = Color.White;
            Vector3 to = curve.GetPosition(1f);
            DrawLocalLine(to, curve.P3);
        }
    }

    /// <param name="getPosition">Returns the position at a time from 0 (start) to 1 (end).</param>
    protected void DrawCurve(Color color, Func<float, Vector3> getPosition)
    {
        Gizmos.Color = color;
        for (int i = 0; i < DrawnSegments; i++)
            DrawLocalLine(getPosition(i / (float)DrawnSegments), getPosition((i + 1f) / DrawnSegments));
    }

    protected void DrawLocalLine(Vector3 from, Vector3 to) =>
        Gizmos.DrawLine(GetRelativeTransform().TransformPoint(from), GetRelativeTransform().TransformPoint(to));

    /// <summary>
    /// Returns the distance from the target to the shape, in the direction of the end point. Returns null if the shape isn't between them.
    /// </summary>
    protected float? FindDistance(Vector3 target, Vector3 end)
    {
        Transform frame = GetRelativeTransform();
        Vector2 eye = Get2DVec(target);
        Vector2 far = Get2DVec(end);
        float? distance = null;
        for (int i = 0; i < _vertexList.Count; i++)
        {
            Vector2 from = Get2DVec(GetVertexPos(i));
            Vector2 to = Get2DVec(GetVertexPos(i + 1));
            SegmentTool.Seg2DIntersResultStruct crossing = SegmentTool.GetSegments2DIntersection(from, to, eye, far);
            if (crossing.result != SegmentTool.Seg2DIntersResult.Intersection)
                continue;
            var point = new Vector3(crossing.point.X, frame.Position.Y, crossing.point.Y);
            distance = GetBezierDistance(_bezierList, target, point, i, frame);
        }
        return distance;
    }

    private static Vector3 setVecIfNotNull(Vector3 vector, Vector3 otherwise) => vector == Vector3.Zero ? otherwise : vector;

    private OrbitalCamLimitsVertex At(int index) => _vertexList[(index + _vertexList.Count) % _vertexList.Count];
}
