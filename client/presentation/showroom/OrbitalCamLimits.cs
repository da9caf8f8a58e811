using Zorvik.TrackNetwork;

/// <summary>
/// A closed line around what a camera looks at, seen from above: it says how far away the camera is in each direction. Its corners run
/// clockwise.
/// </summary>
public abstract class OrbitalCamLimits : Engine.Component
{
    public enum LimitMode
    {
        Intern = 0,
        Extern = 1,
        None = 2,
    }

    private const int FewestCorners = 3, SearchSteps = 20;

    /// <summary>Of a side, for the tangents at its ends.</summary>
    private const float TangentShare = 0.25f;

    [Authored] internal List<OrbitalCamLimitsVertex> _vertexList = [];

    /// <summary>Round corners, whatever the tangents say.</summary>
    [Authored] internal bool _autoBezierTangents = true;

    /// <summary>The object below this one in whose space the corners lie; empty for this one.</summary>
    [Authored] internal string _relativeTransformName = "";

    /// <summary>From each corner to the next.</summary>
    [Authored] internal List<SerializableBezier> _bezierList = [];

    private Transform? _relativeTransform;

    public bool AutoBezierTangents { get => _autoBezierTangents; set => _autoBezierTangents = value; }
    public string RelativeTransformName { get => _relativeTransformName; set => _relativeTransformName = value; }
    public List<SerializableBezier> BezierList => _bezierList;
    public abstract LimitMode UsedLimitMode { get; }

    /// <summary>Whoever takes the shape into use calls it.</summary>
    public void Init() => UpdateRelativeTransform();

    public void UpdateRelativeTransform()
    {
        _relativeTransform = _relativeTransformName.Length == 0 ? null : Transform.FindChildRecursively(_relativeTransformName, allowIncompleteName: false);
        if (_relativeTransformName.Length > 0 && _relativeTransform is null)
            Log.Warning($"OrbitalcamLimit : can't find RelativeTransformName :{_relativeTransformName}");
    }

    public Transform GetRelativeTransform() => _relativeTransform != null ? _relativeTransform! : Transform;

    /// <summary>From one bearing to the other, in radians.</summary>
    public static float SignedAngle(Vector2 a, Vector2 b) => MathF.Atan2(SegmentTool.Perp(a, b), Vector2.Dot(a, b));

    public static Vector2 Get2DVec(Vector3 v) => new(v.X, v.Z);

    public void ComputeBezierList(List<SerializableBezier> curves)
    {
        while (curves.Count < _vertexList.Count) curves.Add(new SerializableBezier());
        if (_vertexList.Count < FewestCorners) return;
        for (int i = 0; i < _vertexList.Count; i++) curves[i] = ComputeBezier(i, UsedLimitMode == LimitMode.Intern);
    }

    /// <summary>The corners keep the tangents that it took.</summary>
    public SerializableBezier ComputeBezier(int index, bool intern)
    {
        OrbitalCamLimitsVertex from = At(index), to = At(index + 1);
        Vector3 p0 = At(index - 1).Pos, p1 = from.Pos, p2 = to.Pos, p3 = At(index + 2).Pos;
        float length = (p2 - p1).Length * TangentShare;
        Vector3 first = ((p2 - p1).Normalized - (p0 - p1).Normalized) * length, second = ((p1 - p2).Normalized - (p3 - p2).Normalized) * length;
        if (!_autoBezierTangents)
        {
            first = setVecIfNotNull(intern ? from.TangentIntFirst : from.TangentExtFirst, first);
            second = setVecIfNotNull(intern ? to.TangentIntSecond : to.TangentExtSecond, second);
        }
        if (intern) (from.TangentIntFirst, to.TangentIntSecond) = (first, second);
        else (from.TangentExtFirst, to.TangentExtSecond) = (first, second);
        return new SerializableBezier(p1, p1 + first, p2 + second, p2);
    }

    /// <summary>From the target to a curve, along the line towards a point.</summary>
    public static float GetBezierDistance(List<SerializableBezier> curves, Vector3 target, Vector3 point, int index, Transform frame)
    {
        Vector3 origin = frame.InverseTransformPoint(target) with { Y = 0f }, towards = frame.InverseTransformPoint(point) with { Y = 0f };
        return Vector3.Distance(origin, curves[index].GetPosition(curves[index].GetSegmentIntersectionTime(towards, origin, Vector3.Up, SearchSteps)));
    }

    protected override void OnWake()
    {
        if (_bezierList.Count > 0 || _vertexList.Count == 0) return;
        Log.Error($"{GetType().Name} ComputeBezier called : must create bezier in editor");
        ComputeBezierList(_bezierList);
    }

    /// <summary>None when the line of sight doesn't reach the shape.</summary>
    protected float? FindDistance(Vector3 target, Vector3 end)
    {
        Transform frame = GetRelativeTransform();
        Vector2 eye = Get2DVec(target), far = Get2DVec(end);
        float? distance = null;
        for (int i = 0; i < _vertexList.Count; i++)
        {
            Vector2 from = Get2DVec(frame.TransformPoint(At(i).Pos)), to = Get2DVec(frame.TransformPoint(At(i + 1).Pos));
            if (SegmentTool.GetSegments2DIntersection(from, to, eye, far) is { result: SegmentTool.Seg2DIntersResult.Intersection, point: var crossing })
                distance = GetBezierDistance(_bezierList, target, new Vector3(crossing.X, frame.Position.Y, crossing.Y), i, frame);
        }
        return distance;
    }

    private static Vector3 setVecIfNotNull(Vector3 vector, Vector3 otherwise) => vector == Vector3.Zero ? otherwise : vector;
    private OrbitalCamLimitsVertex At(int index) => _vertexList[(index + _vertexList.Count) % _vertexList.Count];
}
