using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>
/// Defines how a car that is beside its path changes its steering, through the length of the chord from which the steering angle is computed. The
/// change grows with the distance to the path, and is larger if the edge of the road is near. Distances are in metres.
/// </summary>
public sealed class CordLengthModifierSettings
{
    // For a car that steers away from its path. The inner side is the edge of the road towards which it steers.
    [DtdSerializeField] internal float _dangerDistanceToInnerRoadSide = 2f;
    [DtdSerializeField] internal Vector2 _innerRoadSideDangerDistanceRange = new(0.3f, 2f);
    [DtdSerializeField] internal Vector2 _innerRoadSideDangerCordLengthCoefRange = new(1f, 0.2f);
    [DtdSerializeField] internal Vector2 _innerRoadSideDistanceRange = new(0.5f, 2f);
    [DtdSerializeField] internal Vector2 _innerRoadSideCordLengthCoefRange = new(1f, 0.4f);

    // For a car that steers back towards its path. The outer side is the edge of the road from which it steers away.
    [DtdSerializeField] internal float _dangerDistanceToOuterRoadSide = 2f;
    [DtdSerializeField] internal Vector2 _outerRoadSideDangerDistanceRange = new(0.3f, 2f);
    [DtdSerializeField] internal Vector2 _outerRoadSideDangerCordLengthCoefRange = new(1f, 5f);
    [DtdSerializeField] internal Vector2 _outerRoadSideDistanceRange = new(0.5f, 2f);
    [DtdSerializeField] internal Vector2 _outerRoadSideCordLengthCoefRange = new(1f, 2f);

    public float DangerDistanceToInnerRoadSide => _dangerDistanceToInnerRoadSide;
    public Vector2 InnerRoadSideDangerDistanceRange => _innerRoadSideDangerDistanceRange;
    public Vector2 InnerRoadSideDangerCordLengthCoefRange => _innerRoadSideDangerCordLengthCoefRange;
    public Vector2 InnerRoadSideDistanceRange => _innerRoadSideDistanceRange;
    public Vector2 InnerRoadSideCordLengthCoefRange => _innerRoadSideCordLengthCoefRange;
    public float DangerDistanceToOuterRoadSide => _dangerDistanceToOuterRoadSide;
    public Vector2 OuterRoadSideDangerDistanceRange => _outerRoadSideDangerDistanceRange;
    public Vector2 OuterRoadSideDangerCordLengthCoefRange => _outerRoadSideDangerCordLengthCoefRange;
    public Vector2 OuterRoadSideDistanceRange => _outerRoadSideDistanceRange;
    public Vector2 OuterRoadSideCordLengthCoefRange => _outerRoadSideCordLengthCoefRange;
}
