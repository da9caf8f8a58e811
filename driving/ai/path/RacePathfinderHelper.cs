using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>
/// Geometry on the racing line, for the AI drivers. A position is an item and a coefficient: 0 at the item, 1 at the next item, -1 at the previous
/// one. Lateral distances and radii are positive to the right.
/// </summary>
public static partial class RacePathfinderHelper
{
    /// <summary>The radius that represents a straight, in metres.</summary>
    internal const float StraightRadius = 10000f;

    /// <summary>
    /// Returns the angle from one unit vector to another, in radians from -π to π. If the axis points up, angles to the right are positive.
    /// </summary>
    public static float GetSignedAngle(Vector3 from, Vector3 to, Vector3 axis) => GetSignedAngle(from, to, axis, out _, out _);

    /// <param name="signCoef">The sine of the angle, as seen along the axis.</param>
    /// <param name="curvatureAngle">The angle without its sign.</param>
    public static float GetSignedAngle(Vector3 from, Vector3 to, Vector3 axis, out float signCoef, out float curvatureAngle)
    {
        curvatureAngle = MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1f, 1f));
        signCoef = Vector3.Dot(axis, Vector3.Cross(from, to));
        return Maths.Sign(signCoef) * curvatureAngle;
    }

    public static float GetCurvatureRadius(Vector3 startPosition, Vector3 endPosition, Vector3 startTangent) =>
        GetCurvatureRadius(startPosition, endPosition, startTangent, Vector3.Up, out _, out _);

    /// <summary>Returns the radius of the curve between two positions. The curve starts in the direction of the tangent.</summary>
    public static float GetCurvatureRadius(
        Vector3 startPosition,
        Vector3 endPosition,
        Vector3 startTangent,
        Vector3 vehicleUp,
        out float signCoef,
        out float curvatureAngle
    )
    {
        const float least = 0.001f;
        Vector3 chord = endPosition - startPosition;
        float length = chord.Length;
        if (length < least)
        {
            signCoef = 0f;
            curvatureAngle = MathF.PI;
            return StraightRadius;
        }
        float sine = MathF.Sin(GetSignedAngle(startTangent, chord / length, vehicleUp, out signCoef, out curvatureAngle));
        return MathF.Abs(sine) > least ? length / (2f * sine) : StraightRadius;
    }

    // The directions of the racing line between two items.

    public static Vector3 GetRight(RacingLineItem item, float lerpCoef)
    {
        GetSegment(item, lerpCoef, out RacingLineItem from, out RacingLineItem to, out float share);
        return Vector3.Slerp(from.Right, to.Right, share).Normalized;
    }

    public static Vector3 GetForward(RacingLineItem item, float lerpCoef)
    {
        GetSegment(item, lerpCoef, out RacingLineItem from, out RacingLineItem to, out float share);
        return Vector3.Slerp(from.Forward, to.Forward, share).Normalized;
    }

    // The distance of a position from the racing line, positive to the right.

    public static float GetSignedDistanceToRacingLine(Vector3 position, RacingLineItem item) =>
        Vector3.Dot(position - item.Position, item.Right);

    public static float GetSignedDistanceToRacingLine(Vector3 position, RacingLineItem item, float lerpCoef)
    {
        GetSegment(item, lerpCoef, out RacingLineItem from, out RacingLineItem to, out float share);
        return Vector3.Dot(
            position - Vector3.Lerp(from.Position, to.Position, share),
            Vector3.Lerp(from.Right, to.Right, share).Normalized
        );
    }

    public static float GetLateralDeviationDistance(RacingLineItem item, Vector3 position) => GetSignedDistanceToRacingLine(position, item);

    public static float GetLateralDeviationDistance(RacingLineItem item, float lerpCoef, Vector3 position)
    {
        GetSegment(item, lerpCoef, out RacingLineItem from, out RacingLineItem to, out float share);
        return Vector3.Dot(position - Vector3.Lerp(from.Position, to.Position, share), Vector3.Slerp(from.Right, to.Right, share));
    }

    /// <summary>Returns the position at a distance from the racing line, even beyond the edges of the road.</summary>
    public static Vector3 GetUnclampedPositionFromLateralDeviationDistance(
        RacingLineItem item,
        float lerpCoefficient,
        float lateralDeviationDistance
    )
    {
        if (lerpCoefficient == 0f)
            return item.Position + item.Right * lateralDeviationDistance;
        GetSegment(item, lerpCoefficient, out RacingLineItem from, out RacingLineItem to, out float share);
        return Vector3.Lerp(
            from.Position + from.Right * lateralDeviationDistance,
            to.Position + to.Right * lateralDeviationDistance,
            share
        );
    }

    /// <param name="lateralDeviationCoef">-1 is the leftmost position of a car on the road, 1 is the rightmost.</param>
    public static float GetAbsDistanceFromLateralDeviationCoef(RacingLineItem item, float lateralDeviationCoef) =>
        MathF.Abs(GetSignedDistanceFromLateralDeviationCoef(item, lateralDeviationCoef));

    public static float GetSignedDistanceFromLateralDeviationCoef(RacingLineItem item, float lateralDeviationCoef) =>
        lateralDeviationCoef < 0f
            ? -item.EffectiveLeftWidth * MathF.Min(1f, -lateralDeviationCoef)
            : item.EffectiveRightWidth * MathF.Min(1f, lateralDeviationCoef);

    // The distance of a position along the lap.

    public static float GetRacingLineDistance(RacingLineItem item, float lerpCoef, float raceLapLength)
    {
        GetSegment(item, lerpCoef, out RacingLineItem from, out RacingLineItem to, out float share);
        return Maths.Lerp(from.Distance, to.Distance < from.Distance ? to.Distance + raceLapLength : to.Distance, share);
    }

    /// <summary>Converts a distance of almost a lap to the short distance in the other direction.</summary>
    public static float GetDeltaRacingLineDistanceInLapRange(float deltaRacingLineDistance, float raceLapLength)
    {
        const float almost = 0.8f;
        if (MathF.Abs(deltaRacingLineDistance) <= almost * raceLapLength)
            return deltaRacingLineDistance;
        float laps = MathF.Floor(MathF.Abs(deltaRacingLineDistance) / raceLapLength) + 1f;
        return deltaRacingLineDistance - Maths.Sign(deltaRacingLineDistance) * laps * raceLapLength;
    }

    /// <summary>Returns the two items between which a position lies. At the end of an open line they are the same.</summary>
    private static void GetSegment(RacingLineItem item, float lerpCoef, out RacingLineItem from, out RacingLineItem to, out float share)
    {
        bool isBefore = lerpCoef < 0f;
        from = isBefore ? item.PreviousItem ?? item : item;
        to = isBefore ? item : item.NextItem ?? item;
        share = isBefore ? lerpCoef + 1f : lerpCoef;
    }
}
