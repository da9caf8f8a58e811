using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Answers queries about the road and the path around the car, for the driver's states. Distances are in metres.</summary>
public sealed partial class RacePathfinder
{
    /// <summary>Returns the distance from the car to the edge of the road, on the side to which the car steers.</summary>
    /// <param name="vehicleTargetToVehicleDistance">How far the car is to the right of its path.</param>
    /// <param name="steeringSign">-1 to the left, 1 to the right.</param>
    public float GetDistanceToInnerRoadSide(float vehicleTargetToVehicleDistance, float steeringSign) =>
        GetDistanceToRoadSide(vehicleTargetToVehicleDistance, isLeft: steeringSign < 0f);

    public float GetDistanceToOuterRoadSide(float vehicleTargetToVehicleDistance, float steeringSign) =>
        GetDistanceToRoadSide(vehicleTargetToVehicleDistance, isLeft: steeringSign >= 0f);

    /// <param name="pathDistanceOffset">How far ahead of the car the position is, along the path.</param>
    public void GetLateralDistanceToPath(Vector3 position, float pathDistanceOffset, out float lateralDistanceToPath)
    {
        GetPathData(pathDistanceOffset, out int index, out float lerpCoef);
        ref readonly RacePathNode from = ref _racePath.Nodes[index];
        Vector3 point = from._position;
        Vector3 right = from._racingLineItem!.Right;
        if (index + 1 < _racePath.NodesInPath)
        {
            ref readonly RacePathNode to = ref _racePath.Nodes[index + 1];
            point = Vector3.Lerp(point, to._position, lerpCoef);
            right = Vector3.Slerp(right, to._racingLineItem!.Right, lerpCoef);
        }
        lateralDistanceToPath = Vector3.Dot(position - point, right);
    }

    public void GetPathData(float distance, out int nodeIndex, out float lerpCoef) =>
        _racePath.GetPathData(distance, out nodeIndex, out lerpCoef);

    /// <summary>Returns the vector from the path's point beside the car to the path's point this distance ahead.</summary>
    public Vector3 GetPathOffset(float distance) => _racePath.GetPathPosition(distance) - _target.IdealVehicleTargetPosition;

    /// <summary>Limits a car's distance from the racing line, so that the car stays on the road.</summary>
    public float GetExtrapolatedLateralDeviationDistance(
        float lateralDeviationDistance,
        float vehicleHalfWidth,
        float wallsSafetyDistance,
        bool isOffRoad
    )
    {
        if (isOffRoad)
            return lateralDeviationDistance;
        _racePath.GetPathWidthData(out float left, out float right);
        return RacePathfinderHelper.GetSafeRacingLineDistancesFromWalls(
            left,
            right,
            lateralDeviationDistance,
            vehicleHalfWidth,
            wallsSafetyDistance
        );
    }

    public Vector3 GetExtrapolatedPosition(float racingLineDistance, float vehicleHalfWidth, float wallsSafetyDistance) =>
        _racePath.GetPathPositionFromRacingLineDistance(
            GetExtrapolatedLateralDeviationDistance(racingLineDistance, vehicleHalfWidth, wallsSafetyDistance, isOffRoad: false)
        );

    public bool IsVehicleAlignedWithPath(float alignmentCoef) =>
        _racePath.IsVehicleAlignedWithPath(_aiBehaviour.Dynamics.ForwardVector, alignmentCoef);

    /// <summary>Returns the side on which the car has more room: -1 for the left, 1 for the right.</summary>
    public float GetSteeringSideWithMoreSpace()
    {
        RacingLineItem item = _racingLineAnalyzer!.NearestItem!;
        float aside = RacePathfinderHelper.GetSignedDistanceFromLateralDeviationCoef(item, _racingLineAnalyzer.LateralDeviationCoefficient);
        return aside + item.EffectiveLeftWidth > item.EffectiveRightWidth - aside ? -1f : 1f;
    }

    /// <summary>Returns the centre of the circle on which the car drives.</summary>
    public Vector3 GetSteeringCurvatureRadiusCenter(float curvatureRadius)
    {
        const float slow = 5f;
        const float lift = 0.5f;
        Dynamics dynamics = _aiBehaviour.Dynamics;
        Vector3 side =
            _aiBehaviour.AiData!.LongitudinalVelocity < slow
                ? dynamics.RightVector
                : Vector3.Cross(dynamics.UpVector, dynamics.Velocity.Normalized);
        Vector3 toCenter = side * curvatureRadius;
        return dynamics.GetSteeringControlOrigin() + new Vector3(toCenter.X, lift, toCenter.Z);
    }

    /// <summary>Returns how far the path, up to the steering target, reaches inside a circle.</summary>
    public float GetMaxDistanceFromCurvatureCircle(Vector3 circleCenter, float curvatureRadius)
    {
        float most = float.MinValue;
        for (int i = _racePath.PreviousCrossedNodeIndex; i <= _target.SteeringTargetMaxNodeIndex; i++)
        {
            Vector3 offset = _racePath.Nodes[i]._position - circleCenter;
            most = MathF.Max(most, curvatureRadius - new Vector2(offset.X, offset.Z).Length);
        }
        return most;
    }

    /// <summary>Returns the angle from one direction to another as seen from above, in radians from -2π to 2π.</summary>
    public static float GetAngle2D(Vector3 from, Vector3 to) => MathF.Atan2(to.Z, to.X) - MathF.Atan2(from.Z, from.X);

    private float GetDistanceToRoadSide(float vehicleTargetToVehicleDistance, bool isLeft)
    {
        int crossed = _racePath.PreviousCrossedNodeIndex;
        ref readonly RacePathNode from = ref _racePath.Nodes[crossed];
        ref readonly RacePathNode to = ref _racePath.Nodes[crossed < _racePath.NodesInPath - 1 ? crossed + 1 : crossed];
        float at = _target.VehicleTargetPathNodesCoef;
        float aside = Maths.Lerp(from._signedDistanceToRacingLine, to._signedDistanceToRacingLine, at) + vehicleTargetToVehicleDistance;
        return isLeft
            ? aside + Maths.Lerp(from._lerpedTotalLeftWidth, to._lerpedTotalLeftWidth, at)
            : Maths.Lerp(from._lerpedTotalRightWidth, to._lerpedTotalRightWidth, at) - aside;
    }
}
