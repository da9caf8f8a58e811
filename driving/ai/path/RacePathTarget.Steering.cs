/*
 * Turns a chosen place on the path into the point to steer at, corrected for the car's lateral
 * error. SetSteeringTargetData picks two nodes and a share between them, ComputeSteeringTargetData
 * makes a position and the permitted sideways range from these, and ComputeFinalSteeringTarget
 * shifts the position by the offset from ComputeSteeringTargetOffset. The steps share their
 * results through fields, so they must run before the final one. The far target has its own nodes
 * and gets no sideways correction here.
 */
using Zorvik.Ai.Settings;
using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>Computes the point to which the car steers.</summary>
public sealed partial class RacePathTarget
{
    /// <summary>The exponent for a centripetal Catmull-Rom curve, which has no loops.</summary>
    private const float Centripetal = 0.5f;

    public void ComputeSteeringTargetOffset(float vehicleVelocity, float deltaTime, PathfollowingSettings pathFollowingSettings)
    {
        // Written as a negation so that a NaN speed also gives no correction. With a zero time
        // step, the previous offset stays in force.
        if (!(vehicleVelocity > MinCorrectedSpeed))
            _steeringTargetOffset = 0f;
        else if (deltaTime != 0f)
        {
            float most = pathFollowingSettings.PidMaxValue;
            float mostIntegral = pathFollowingSettings.PidIntegralMaxValue;
            _steeringTargetOffset = _steeringPidController!.Compute(
                _vehicleTargetToVehicleDistance,
                deltaTime,
                -most,
                most,
                -mostIntegral,
                mostIntegral
            );
        }
    }

    public void ResetSteeringTargetOffset() => _steeringTargetOffset = 0f;

    /// <summary>
    /// Also drops the integral error, so that what built up in the old corridor doesn't push the
    /// car aside in the new one. ResetSteeringTargetOffset leaves the controller's state alone.
    /// </summary>
    public void OnCorridorChanged()
    {
        _steeringPidController!.ResetIntegralError();
        _steeringTargetOffset = 0f;
    }

    public void SetSteeringTargetData(int fromIndex, int toIndex, float t, float minAbsCurvatureRadius)
    {
        _steeringTargetData.Init(fromIndex, toIndex, t);
        _steeringMinAbsCurvatureRadius = minAbsCurvatureRadius;
    }

    /// <summary>
    /// With equal indices, the target is the node itself, and its sideways direction comes from the
    /// racing line item.
    /// </summary>
    public void SetSteeringTargetData(int index, float minAbsCurvatureRadius) =>
        SetSteeringTargetData(index, index, 1f, minAbsCurvatureRadius);

    public void SetFarSteeringTargetData(int fromIndex, int toIndex, float t, float minAbsCurvatureRadius)
    {
        _farSteeringTargetData.Init(fromIndex, toIndex, t);
        _farSteeringMinAbsCurvatureRadius = minAbsCurvatureRadius;
    }

    public void SetFarSteeringTargetData(int index, float minAbsCurvatureRadius) =>
        SetFarSteeringTargetData(index, index, 1f, minAbsCurvatureRadius);

    /// <param name="isApproximateSteeringTarget">Whether to skip computing how far the target can move to either side.</param>
    public void ComputeSteeringTargetData(
        RacePathNode[] nodes,
        int nodesInPath,
        bool smoothTarget,
        bool isApproximateSteeringTarget,
        float pidWallDistance
    )
    {
        int from = _steeringTargetData._fromNodeIndex;
        int to = _steeringTargetData._toNodeIndex;
        // A smooth curve needs a node on either side of the pair, so the first and last stretches
        // of the path are straight.
        _steeringTargetPosition = GetPoint(nodes, nodesInPath, from, to, _steeringTargetData._t, smoothTarget);
        // When skipped, the range from an earlier call remains and still limits the final target.
        if (!isApproximateSteeringTarget)
            ComputeSteeringTargetOffsetRange(nodes, from, to, pidWallDistance);
    }

    public void ComputeFarSteeringTargetData(RacePathNode[] nodes, int nodesInPath, bool smoothTarget) =>
        _farSteeringTargetPosition = GetPoint(
            nodes,
            nodesInPath,
            _farSteeringTargetData._fromNodeIndex,
            _farSteeringTargetData._toNodeIndex,
            _farSteeringTargetData._t,
            smoothTarget
        );

    /// <summary>Computes how far the target can move to either side without coming too close to the edge of the road.</summary>
    public void ComputeSteeringTargetOffsetRange(RacePathNode[] nodes, int fromIndex, int toIndex, float pidWallDistance)
    {
        ref readonly RacePathNode from = ref nodes[fromIndex];
        ref readonly RacePathNode to = ref nodes[toIndex];
        // The share comes from the stored target, so the indices passed in must belong to that
        // target too.
        float t = _steeringTargetData._t;
        float aside = Maths.Lerp(from._signedDistanceToRacingLine, to._signedDistanceToRacingLine, t);
        RacingLineItem fromItem = from._racingLineItem!;
        RacingLineItem toItem = to._racingLineItem!;
        float left = Maths.Lerp(RacePathfinderHelper.GetTotalLeftWidth(fromItem), RacePathfinderHelper.GetTotalLeftWidth(toItem), t);
        float right = Maths.Lerp(RacePathfinderHelper.GetTotalRightWidth(fromItem), RacePathfinderHelper.GetTotalRightWidth(toItem), t);
        // Offsets count from the target, not from the racing line. With widths of 5 left and 7
        // right, a target 2 to the right and a wall distance of 1, the range is -6 to 4.
        float most = right - aside - pidWallDistance;
        float least = -left - aside + pidWallDistance;
        // On a narrow road the two limits can cross, and Math.Clamp throws if the minimum exceeds
        // the maximum.
        _steeringTargetOffsetRange = new Vector2(MathF.Min(least, most), MathF.Max(least, most));
    }

    /// <summary>Moves the target to the left if the car is on the right of its path, and vice versa.</summary>
    /// <param name="steeringOffsetMultiplier">Limited to the range from 1 to 2.</param>
    public void ComputeFinalSteeringTarget(RacePathNode[] nodes, float steeringOffsetMultiplier)
    {
        _steeringTargetRight = GetPathRight(nodes, _steeringTargetData._fromNodeIndex, _steeringTargetData._toNodeIndex);
        // A correction of 0.5 with a multiplier of 3 gives -2 * 0.5, so 1 m to the left. If the
        // target is already too near an edge, the range excludes 0 and the clamp moves it inwards
        // even without a correction.
        float offset = Math.Clamp(
            -Math.Clamp(steeringOffsetMultiplier, 1f, 2f) * _steeringTargetOffset,
            _steeringTargetOffsetRange.X,
            _steeringTargetOffsetRange.Y
        );
        _finalSteeringTarget = _steeringTargetPosition + _steeringTargetRight * offset;
    }

    /// <summary>
    /// A single node gives no direction to derive the right side from, hence the racing line's own.
    /// </summary>
    public static Vector3 GetPathRight(RacePathNode[] nodes, int fromIndex, int toIndex) =>
        fromIndex == toIndex
            ? nodes[fromIndex]._racingLineItem!.Right
            : Vector3.Cross(Vector3.Up, (nodes[toIndex]._position - nodes[fromIndex]._position).Normalized);

    /// <summary>Returns a point between p1 and p2, on a smooth curve through all four points.</summary>
    public static Vector3 GetCatmullRomPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t, float alpha)
    {
        // The knots grow with the spacing of the points: gaps of 4, 9 and 16 m with an alpha of
        // 0.5 give 2, 5 and 9.
        float t1 = GetCatmullT(0f, p0, p1, alpha);
        float t2 = GetCatmullT(t1, p1, p2, alpha);
        float t3 = GetCatmullT(t2, p2, p3, alpha);
        // Two points at the same position define no curve.
        if (t1 <= 0f || t2 <= t1 || t3 <= t2)
            return Vector3.Lerp(p1, p2, t);
        float at = Maths.Lerp(t1, t2, t);
        // Here `at` lies between t1 and t2, thus beyond p1 for the first pair and before p2 for
        // the last. Both are extrapolated, which is why Between must not clamp. The check above
        // keeps its divisors above zero.
        Vector3 a1 = Between(p0, p1, 0f, t1);
        Vector3 a2 = Between(p1, p2, t1, t2);
        Vector3 a3 = Between(p2, p3, t2, t3);
        return Between(Between(a1, a2, 0f, t2), Between(a2, a3, t1, t3), t1, t2);

        Vector3 Between(Vector3 from, Vector3 to, float start, float end) => Vector3.LerpUnclamped(from, to, (at - start) / (end - start));
    }

    /// <summary>
    /// Only the horizontal distance counts, so points directly above each other give equal knots
    /// and a straight line.
    /// </summary>
    public static float GetCatmullT(float t, Vector3 p0, Vector3 p1, float alpha) =>
        t + MathF.Pow(new Vector2(p1.X - p0.X, p1.Z - p0.Z).Length, alpha);

    /// <summary>Returns a point between two nodes: on a smooth curve if requested and possible, otherwise on a straight line.</summary>
    private static Vector3 GetPoint(RacePathNode[] nodes, int nodesInPath, int from, int to, float t, bool isSmooth) =>
        isSmooth && from >= 1 && to < nodesInPath - 1 && from != to
            ? GetCatmullRomPoint(
                nodes[from - 1]._position,
                nodes[from]._position,
                nodes[to]._position,
                nodes[to + 1]._position,
                t,
                Centripetal
            )
            : Vector3.Lerp(nodes[from]._position, nodes[to]._position, t);
}
