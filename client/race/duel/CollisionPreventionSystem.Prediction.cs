using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

// Predicts whether two cars will collide, and how hard.
public sealed partial class CollisionPreventionSystem
{
    /// <summary>Seconds to look ahead.</summary>
    private const float _extrapolationTime = 0.2f;

    /// <summary>
    /// Factor that lowers the allowed speed difference while collisions between two cars are disabled. Otherwise, small changes of speed could switch
    /// the collisions on and off repeatedly.
    /// </summary>
    private const float GhostScale = 0.8f;

    /// <summary>Squared speed below which a car counts as standing still.</summary>
    private const float StandstillSquareSpeed = 1e-5f;

    private LiteMotion _firstTempLiteMotion = new();
    private LiteMotion _secondTempLiteMotion = new();
    private LiteMotion _nextTempLiteMotion = new();

    /// <summary>Returns a scale that enlarges a collider by the distance that the car travels within the extrapolation time.</summary>
    public static Vector3 ComputeColliderLocalScaleFromSpeed(LiteMotion? liteMotion, Bounds bounds, float extrapolationTime)
    {
        if (liteMotion is null || extrapolationTime <= 0f || liteMotion.Velocity.SquareLength <= StandstillSquareSpeed)
            return Vector3.One;
        Vector3 way = liteMotion.GetLocalVelocity() * extrapolationTime;
        Vector3 size = bounds.Size;
        return Vector3.One + new Vector3(MathF.Abs(way.X) / size.X, MathF.Abs(way.Y) / size.Y, MathF.Abs(way.Z) / size.Z);
    }

    private bool HasToPrevent(Dynamics first, Dynamics second, ContinuousCollisionDetection? contacts)
    {
        if (_durationForceDeactivateCollision > 0f)
            return true;
        if (contacts?.HasContinuousCollisionWith(second) == true)
            return true;
        float step = DynamicsManager.Instance.FixedDeltaTime;
        if (step <= 0f)
            return false;
        bool isGhosted = first.Collider.IsIgnoringDynamicsCollider(second, this);
        (float longitudinal, float lateral) = FindLimits(first, second, isGhosted ? GhostScale : 1f);

        _firstTempLiteMotion.Set(first.LiteMotion);
        _secondTempLiteMotion.Set(second.LiteMotion);
        // The last motion received from a remote car is older than the position at which the car is drawn.
        if (second.IsControlledRemotely)
        {
            _secondTempLiteMotion.Position = second.Position;
            _secondTempLiteMotion.Rotation = second.Rotation;
        }
        for (float time = 0f; time < _extrapolationTime; time += step)
        {
            bool staysGhosted = time == 0f && isGhosted;
            if (AreOverlapping(first, second) && (staysGhosted || IsTooHard(longitudinal, lateral)))
                return true;
            Extrapolate(ref _firstTempLiteMotion, first, step);
            Extrapolate(ref _secondTempLiteMotion, second, step);
        }
        return false;
    }

    private (float Longitudinal, float Lateral) FindLimits(Dynamics first, Dynamics second, float scale)
    {
        float longitudinal = _diffLongitudinalVelocityToRemoveCollisions * scale;
        float lateral = _diffLateralVelocityToRemoveCollisions * scale;
        if (!_minCurvatureRadiusScale.IsSet || !_maxCurvatureRadiusScale.IsSet)
            return (longitudinal, lateral);
        float radius = MathF.Min(GetCurvatureRadius(first), GetCurvatureRadius(second));
        return (
            longitudinal
                * InTurn(
                    _minCurvatureRadiusScale.ScaleToVelocityDiffLongitudinal,
                    _maxCurvatureRadiusScale.ScaleToVelocityDiffLongitudinal
                ),
            lateral * InTurn(_minCurvatureRadiusScale.ScaleToVelocityDiffLateral, _maxCurvatureRadiusScale.ScaleToVelocityDiffLateral)
        );

        float InTurn(float tight, float wide) =>
            Utils.ClampedIntervalLerp(
                radius,
                _minCurvatureRadiusScale.CurvatureRadius,
                _maxCurvatureRadiusScale.CurvatureRadius,
                tight,
                wide
            );
    }

    private static float GetCurvatureRadius(Dynamics car) => MathF.Abs(car.RacingLineAnalyzer?.CurvatureRadius ?? float.MaxValue);

    private bool AreOverlapping(Dynamics first, Dynamics second) =>
        first.Collider.IsOverlapping(
            _firstTempLiteMotion.LocalToWorld,
            Vector3.One,
            _secondTempLiteMotion.LocalToWorld,
            second.Collider,
            Vector3.One,
            out _,
            out _
        );

    private bool IsTooHard(float longitudinal, float lateral)
    {
        Vector3 velocity = _firstTempLiteMotion.GetLocalVector(_secondTempLiteMotion.Velocity);
        return (longitudinal >= 0f && MathF.Abs(velocity.Z - _firstTempLiteMotion.LongitudinalVelocity) >= longitudinal)
            || (lateral >= 0f && MathF.Abs(velocity.X - _firstTempLiteMotion.LateralVelocity) >= lateral);
    }

    private void Extrapolate(ref LiteMotion motion, Dynamics car, float step)
    {
        motion.ExtrapolateMotion(
            _nextTempLiteMotion,
            step,
            car.GetVector(car.LocalAccelerationAverage),
            car.GetVector(car.LocalAngularAccelerationAverage),
            accelerationCoefficient: 1f
        );
        (motion, _nextTempLiteMotion) = (_nextTempLiteMotion, motion);
    }
}
