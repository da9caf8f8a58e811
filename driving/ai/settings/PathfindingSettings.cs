using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for how far ahead drivers plan their path, and how often they check it. In metres and seconds.</summary>
public sealed class PathfindingSettings(int uniqueID) : IUniqueAiSettings
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>The name that authors see.</summary>
    [DtdSerializeField]
    internal string _workName = "";

    /// <summary>The capacity of a path, in nodes. The last entry is never used.</summary>
    [DtdSerializeField]
    internal int _pathMaxSize = 10;

    [DtdSerializeField]
    internal float _pathValidityCheckPeriod = 0.1f;

    [DtdSerializeField]
    internal float _lateralDeviationUpdateTime = 0.05f;

    /// <summary>A path is renewed when this fraction of it is behind the car.</summary>
    [DtdSerializeField]
    internal float _invalidationPathRatio = 0.7f;

    /// <summary>The path is renewed if the car is farther than this from the last node that it crossed.</summary>
    [DtdSerializeField]
    internal float _pathInvalidationDistance = 100f;

    [DtdSerializeField]
    internal float _maxDistanceBetweenNodes = 10f;

    /// <summary>
    /// Nodes are closer together in tight bends. The first range contains radii, the second range the matching factors for the distance between
    /// nodes.
    /// </summary>
    [DtdSerializeField]
    internal Vector2 _additionalNodesCurvatureRadiusRange = new(20f, 50f);

    [DtdSerializeField]
    internal Vector2 _additionalNodesCurveDistanceCoefRange = new(0.25f, 0.5f);

    /// <summary>The start of the path, in metres ahead of the car; negative behind it.</summary>
    [DtdSerializeField]
    internal float _pathStartDistanceOffset = -5f;

    [DtdSerializeField]
    internal float _pathDistance = 100f;

    [DtdSerializeField]
    internal float _wallsSafetyDistance = 0.1f;

    public string WorkName => _workName;
    public int PathMaxSize => _pathMaxSize;
    public float PathValidityCheckPeriod => _pathValidityCheckPeriod;
    public float LateralDeviationUpdateTime => _lateralDeviationUpdateTime;
    public float InvalidationPathRatio => _invalidationPathRatio;
    public float PathInvalidationDistance => _pathInvalidationDistance;
    public float MaxDistanceBetweenNodes => _maxDistanceBetweenNodes;
    public Vector2 AdditionalNodesCurvatureRadiusRange => _additionalNodesCurvatureRadiusRange;
    public Vector2 AdditionalNodesCurveDistanceCoefRange => _additionalNodesCurveDistanceCoefRange;
    public float PathStartDistanceOffset => _pathStartDistanceOffset;
    public float PathDistance => _pathDistance;
    public float WallsSafetyDistance => _wallsSafetyDistance;

    public int UniqueID => _uniqueID;
}
