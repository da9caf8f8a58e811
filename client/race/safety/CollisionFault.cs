using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>Decides which car is at fault in a collision.</summary>
internal static class CollisionFault
{
    private const float MaxTilt = 15f;

    /// <summary>Returns whether the car that reports the collision is at fault.</summary>
    public static bool IsAtFault(CollisionEventArgs collision, KivoSafetyRatingSettingsDescription settings)
    {
        Dynamics own = collision.Dynamics;
        Dynamics other = collision.OpponentDynamics!;
        bool isOwnInTrajectory = IsInTrajectory(own, settings);
        if (isOwnInTrajectory != IsInTrajectory(other, settings))
            return !isOwnInTrajectory;
        float hardestBraking = settings.MinLongitudinalAccelerationAllowedOnCollision;
        if (collision.IsFrontCollision)
            return IsInTurn(other, settings) || other.MinLongitudinalAcceleration >= hardestBraking;
        if (collision.IsRearCollision)
            return !IsInTurn(own, settings) && own.MinLongitudinalAcceleration < hardestBraking;
        if (!collision.IsLateralCollision)
            return false;
        bool hasSwerved = own.MaxLateralAcceleration > settings.MaxLateralAccelerationAllowedOnCollision;
        bool hasOtherSwerved = other.MaxLateralAcceleration > settings.MaxLateralAccelerationAllowedOnCollision;
        // In a turn the car that doesn't steer is at fault, elsewhere the car that swerves.
        return IsInTurn(own, settings) ? !hasSwerved && hasOtherSwerved : hasSwerved && !hasOtherSwerved;
    }

    private static bool IsInTrajectory(Dynamics car, KivoSafetyRatingSettingsDescription settings)
    {
        if (car.RacingLineAnalyzer?.NearestItem is not { } place)
            return false;
        float most = IsInTurn(place, settings)
            ? settings.MaxDeltaAngleInTurnFromRacingLineToBeIntrajectory
            : settings.MaxDeltaAngleFromRacingLineToBeIntrajectory;
        return Vector3.Angle(car.UpVector, place.Up) <= MaxTilt && Vector3.Angle(car.ForwardVector, place.Forward) <= most;
    }

    private static bool IsInTurn(Dynamics car, KivoSafetyRatingSettingsDescription settings) =>
        car.RacingLineAnalyzer?.NearestItem is { } place && IsInTurn(place, settings);

    private static bool IsInTurn(RacingLineItem place, KivoSafetyRatingSettingsDescription settings) =>
        MathF.Abs(place.CurvatureRadius) < settings.MaxCurvatureToTurn;
}
