namespace Zorvik.TrackNetwork.Generator;

/// <summary>Settings for generating many roads in succession, each with random parameters.</summary>
[Storable]
public sealed class Batching
{
    [Authored]
    internal bool _enable;

    [Authored]
    internal int _count = 1;

    [Authored]
    internal int _minTurnsPatternCount = 4;

    [Authored]
    internal int _maxTurnsPatternCount = 50;

    [Authored]
    internal float _minDifficulty = -100f;

    [Authored]
    internal float _maxDifficulty = 100f;

    [Authored]
    internal float _minCollisionDistance = 60f;

    [Authored]
    internal float _maxCollisionDistance = 300f;

    public bool Enable
    {
        get => _enable;
        set => _enable = value;
    }

    public int Count
    {
        get => _count;
        set => _count = value;
    }

    public int MinTurnsPatternCount
    {
        get => _minTurnsPatternCount;
        set => _minTurnsPatternCount = value;
    }

    public int MaxTurnsPatternCount
    {
        get => _maxTurnsPatternCount;
        set => _maxTurnsPatternCount = value;
    }

    public float MinDifficulty
    {
        get => _minDifficulty;
        set => _minDifficulty = value;
    }

    public float MaxDifficulty
    {
        get => _maxDifficulty;
        set => _maxDifficulty = value;
    }

    public float MinCollisionDistance
    {
        get => _minCollisionDistance;
        set => _minCollisionDistance = value;
    }

    public float MaxCollisionDistance
    {
        get => _maxCollisionDistance;
        set => _maxCollisionDistance = value;
    }
}

/// <summary>A curve for the height of the road from its start to its end.</summary>
[Storable]
public sealed class CurveItem
{
    [Authored]
    internal AnimationCurve _curve = new();

    [Authored]
    internal bool _selected;

    public AnimationCurve Curve
    {
        get => _curve;
        set => _curve = value;
    }

    public bool Selected
    {
        get => _selected;
        set => _selected = value;
    }
}

[Storable]
public sealed class CurveContainer
{
    [Authored]
    internal List<CurveItem> _curves = [];

    [Authored]
    internal float _heightFactor = 1f;

    [Authored]
    internal bool _autoApply = true;

    [Authored]
    internal bool _randomize;

    public List<CurveItem> Curves => _curves;
    public float HeightFactor
    {
        get => _heightFactor;
        set => _heightFactor = value;
    }

    public bool AutoApply
    {
        get => _autoApply;
        set => _autoApply = value;
    }

    /// <summary>Whether to use a random curve instead of the selected one.</summary>
    public bool Randomize
    {
        get => _randomize;
        set => _randomize = value;
    }

    public AnimationCurve? SelectedCurve => _curves.Find(static item => item.Selected)?.Curve;

    public void ApplySlope(Track track)
    {
        List<BlockSplineNode> nodes = [.. track.BlockSplineGraph.Nodes];
        ApplySlope(track, nodes.Count, (i, height) => nodes[i].SetPosition(nodes[i].Position with { Y = height }, update: true));
    }

    /// <summary>Sets the heights of the track. Returns false if there is no curve.</summary>
    public bool ApplySlope(IGeneratedTrack track, int vertexCount, Action<int, float> setHeight)
    {
        AnimationCurve? curve =
            !_randomize ? SelectedCurve
            : _curves.Count > 0 ? _curves[SharedRandom.Range(0, _curves.Count)].Curve
            : null;
        if (curve is null || curve.Length == 0)
        {
            Log.Warning("You must select an slope");
            return false;
        }
        track.UndoRecord("Apply slope curve");
        float start = curve[0].Time;
        float length = curve[curve.Length - 1].Time - start;
        for (int i = 0; i < vertexCount; i++)
            setHeight(i, curve.Evaluate(start + length * i / Math.Max(1, vertexCount - 1)) * _heightFactor);
        return true;
    }
}

/// <summary>Makes the road sides wider on the outside of sharp bends and narrower on the inside.</summary>
[Storable]
public sealed class ScaleRoadSide
{
    [Authored]
    internal float _minCurvature = 30f;

    [Authored]
    internal float _maxCurvature = 170f;

    [Authored]
    internal float _minScale = 0.1f;

    [Authored]
    internal float _maxScale = 3f;

    [Authored]
    internal bool _autoApply = true;

    // Blocks that turn by up to `MinCurvature` degrees keep the width of their sides. From `MaxCurvature` degrees on, the outer side is scaled by
    // `MaxScale` and the inner side by `MinScale`.

    public float MinCurvature
    {
        get => _minCurvature;
        set => _minCurvature = value;
    }

    public float MaxCurvature
    {
        get => _maxCurvature;
        set => _maxCurvature = value;
    }

    public float MinScale
    {
        get => _minScale;
        set => _minScale = value;
    }

    public float MaxScale
    {
        get => _maxScale;
        set => _maxScale = value;
    }

    public bool AutoApply
    {
        get => _autoApply;
        set => _autoApply = value;
    }

    public void ApplyScaleRoadSide(Track track)
    {
        foreach (Block block in track.Blocks)
        {
            block.VertexIn.LeftRoadSideWidthRatio = ComputeScaleRoadSideFactor(block, -1f);
            block.VertexIn.RightRoadSideWidthRatio = ComputeScaleRoadSideFactor(block, 1f);
        }
    }

    /// <param name="sign">-1 for the left side, 1 for the right one.</param>
    public float ComputeScaleRoadSideFactor(Block block, float sign) =>
        ComputeScaleRoadSideFactor(TrackGenerator.GetLocalCurvature(block.SplineArc) * sign);

    /// <param name="curvature">Positive on the outside of a bend.</param>
    public float ComputeScaleRoadSideFactor(float curvature)
    {
        if (_maxCurvature == _minCurvature || curvature == 0f)
            return 1f;
        float share = (Maths.Clamp(MathF.Abs(curvature), _minCurvature, _maxCurvature) - _minCurvature) / (_maxCurvature - _minCurvature);
        return 1f + ((curvature < 0f ? _minScale : _maxScale) - 1f) * share;
    }
}
