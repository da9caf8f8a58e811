using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>
/// Settings that make AI cars steer more towards their path and less away from it. They scale the chord from which the steering angle is computed:
/// the longer the chord, the more a car steers. Each `DistanceRange` contains two distances from the path. The `CoefRange` below it contains the
/// factors for these distances. The danger ranges apply if the side of the road is closer than the danger distance. Distances are in metres.
/// </summary>
public sealed class CordLengthModifierSettings
{
    // For a car that steers away from its path. The inner side of the road is the side towards which the car steers.
    [DtdSerializeField]
    internal float _dangerDistanceToInnerRoadSide = 2f;

    [DtdSerializeField]
    internal Vector2 _innerRoadSideDangerDistanceRange = new(0.3f, 2f);

    [DtdSerializeField]
    internal Vector2 _innerRoadSideDangerCordLengthCoefRange = new(1f, 0.2f);

    [DtdSerializeField]
    internal Vector2 _innerRoadSideDistanceRange = new(0.5f, 2f);

    [DtdSerializeField]
    internal Vector2 _innerRoadSideCordLengthCoefRange = new(1f, 0.4f);

    // For a car that steers back towards its path. The outer side of the road is the side from which the car steers away.
    [DtdSerializeField]
    internal float _dangerDistanceToOuterRoadSide = 2f;

    [DtdSerializeField]
    internal Vector2 _outerRoadSideDangerDistanceRange = new(0.3f, 2f);

    [DtdSerializeField]
    internal Vector2 _outerRoadSideDangerCordLengthCoefRange = new(1f, 5f);

    [DtdSerializeField]
    internal Vector2 _outerRoadSideDistanceRange = new(0.5f, 2f);

    [DtdSerializeField]
    internal Vector2 _outerRoadSideCordLengthCoefRange = new(1f, 2f);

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
