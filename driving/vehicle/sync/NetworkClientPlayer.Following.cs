/*
 * Moves a remotely controlled vehicle along the motions that its controlling device sends. Update
 * calls Follow, which asks the MotionDamper for an estimate at the current race time, fits it to
 * the ground and gives it to the vehicle. The message handlers fill the damper, the steering angle
 * and the next collision ID beforehand, so both sides meet in these shared fields. While estimates
 * fail, the vehicle counts as out of remote control, and an error is posted once this has lasted
 * too long.
 */
namespace Zorvik.Vehicle;

// Moves a remote vehicle according to the received messages.
public sealed partial class NetworkClientPlayer
{
    /// <summary>Fraction of the difference to the received steering angle that is applied in each step.</summary>
    private const float SteeringBlendRatio = 0.3f;

    private const int NoMotionError = 2;
    private const int NoExtrapolationError = 3;
    /// <summary>
    /// Sentinel for "no vehicle". FindDynamics turns it into null without a lookup, so callers need
    /// no check of their own.
    /// </summary>
    internal const sbyte NoPlayer = -1;

    private MotionDamper? _motionDamper;
    /// <summary>
    /// Sum of the time steps since the last successful extrapolation. One success resets it to 0.
    /// </summary>
    private float _motionExtrapolationDeactivationTime;

    /// <summary>Whether the error about outdated motions has already been logged.</summary>
    private bool _isWaitingForFreshMotion;
    private float _motionDamperPositionLerpCoefficient = 0.8f;
    private float _motionDamperRotationLerpCoefficient = 0.2f;
    private float _motionDamperCorrectionDeltaTime = 1f;
    /// <summary>
    /// Angle from the last accepted message. Follow moves the shown angle below towards it, so that
    /// the wheel doesn't jump with each message.
    /// </summary>
    private float _steeringControlVisualAngle;
    private float _shownSteeringControlVisualAngle;
    /// <summary>
    /// The pair of IDs separates the exclusion in force from the one last requested. On the
    /// controlling device, the property writes the first ID and TrySendMotion sends it. On the
    /// receiving devices, HandleMotion writes the second one and UpdateIgnoredCollision makes it
    /// the first.
    /// </summary>
    private sbyte _dynamicsIdIgnoreCollision = NoPlayer;
    private sbyte _nextDynamicsIdIgnoreCollision = NoPlayer;

    // These two debug settings have no effect. The vehicle always gets the whole estimated motion.

    public float MotionDamperPositionLerpCoefficient
    {
        get => _motionDamperPositionLerpCoefficient;
        set => _motionDamperPositionLerpCoefficient = Maths.Clamp01(value);
    }

    public float MotionDamperRotationLerpCoefficient
    {
        get => _motionDamperRotationLerpCoefficient;
        set => _motionDamperRotationLerpCoefficient = Maths.Clamp01(value);
    }

    /// <summary>Time in which the vehicle is moved to its estimated position, in seconds.</summary>
    public float MotionDamperCorrectionDeltaTime
    {
        get => _motionDamperCorrectionDeltaTime;
        set => _motionDamperCorrectionDeltaTime = MathF.Max(0f, value);
    }

    private void Follow(Dynamics dynamics)
    {
        if (_motionDamper is not { } damper || (DynamicsManager.Instance.OnlySynchronizeVillainRemotely && !dynamics.IsVillain))
            return;
        // SynchronizeTimeline measures the other players against this same clock, so motion times
        // and the current time are comparable.
        float time = ClockOwner._dynamics!.Time;
        if (!damper.IsValid)
        {
            // The race time itself serves as the waiting time here, so a missing motion is
            // tolerated during the first moments of the race. The -1 says that there is no average
            // age to report.
            if (time > _dynamicsMultiplayerSettings.MaxTimeMotionExtrapolationFailureBeforeError)
                NetworkErrorDispatcher(NoMotionError, dataInMilliseconds: -1);
        }
        else if (TryExtrapolate(dynamics, damper, time, out float averageDeltaTime))
        {
            _motionExtrapolationDeactivationTime = 0f;
        }
        else
        {
            // Short gaps just add up here. Once the sum passes the limit, the error is posted in
            // each further step until an extrapolation succeeds.
            _motionExtrapolationDeactivationTime += dynamics.TimeStep;
            if (_motionExtrapolationDeactivationTime > _dynamicsMultiplayerSettings.MaxTimeMotionExtrapolationFailureBeforeError)
                NetworkErrorDispatcher(NoExtrapolationError, (int)(averageDeltaTime * 1000f));
        }
        // Runs after a failed extrapolation too. With a target of 10 and a shown angle of 0, three
        // steps give 3, 5.1 and 6.57. The speed of the approach depends on the number of steps,
        // not on time.
        _shownSteeringControlVisualAngle += (_steeringControlVisualAngle - _shownSteeringControlVisualAngle) * SteeringBlendRatio;
        dynamics.SteeringControl.VisualAngle = _shownSteeringControlVisualAngle;
    }

    private bool TryExtrapolate(Dynamics dynamics, MotionDamper damper, float time, out float averageDeltaTime)
    {
        LiteMotion motion = dynamics.LiteMotion;
        // Position and direction must be read before the damper writes its estimate into the
        // motion. ApplyCorrection needs the old values to find the difference.
        Vector3 position = motion.Position;
        Vector3 forward = motion.ForwardVector;
        float maxDeltaTime = _dynamicsMultiplayerSettings.MaxDeltaTimeBeforeStoppingMotionExtrapolation;
        bool isExtrapolated = damper.TryExtrapolateMotion(
            motion,
            time,
            maxDeltaTime,
            out averageDeltaTime,
            positionLerpCoefficient: 1f,
            rotationLerpCoefficient: 1f
        );
        if (!isExtrapolated)
        {
            // The flag still has its old value here, so the error is logged when control is lost
            // and not in each step that follows.
            if (!dynamics.IsRemoteControlLost)
            {
                Logger.LogError(
                    nameof(NetworkClientPlayer),
                    $"TryExtrapolateMotion failed for player: {Id}, AverageDeltaTime: {averageDeltaTime}"
                );
            }
            dynamics.IsRemoteControlLost = true;
            _isWaitingForFreshMotion = false;
            return false;
        }
        // Regaining control has its own limit: the average time difference must be within
        // MaxDeltaTimeToRestartMotionExtrapolation, in either direction. An estimate that succeeds
        // but is still too old leaves the vehicle out of remote control.
        if (dynamics.IsRemoteControlLost)
        {
            if (MathF.Abs(averageDeltaTime) > _dynamicsMultiplayerSettings.MaxDeltaTimeToRestartMotionExtrapolation)
            {
                if (!_isWaitingForFreshMotion)
                    Logger.LogError(nameof(NetworkClientPlayer), $"IsRemoteControlLost for player: {Id}");
                _isWaitingForFreshMotion = true;
                // Replace the estimated motion with the vehicle's own, because the vehicle is still simulated locally.
                dynamics.SaveLiteMotion();
                return false;
            }
            dynamics.IsRemoteControlLost = false;
        }
        // The ground must be updated first, because its normal is used for the rotation below and
        // again in ApplyCorrection.
        dynamics.UpdateGround(dynamics.TimeStep);
        Vector3 up = dynamics.Ground.Normal;
        motion.Position = dynamics.GetPositionOnGround(motion.Position);
        // Keeps the estimated heading but tilts the vehicle to the ground. On level ground with up
        // (0, 1, 0), a forward vector of (0, 0.6, 0.8) is projected to (0, 0, 0.8) and normalized
        // to (0, 0, 1).
        motion.Rotation = Quaternion.LookRotation(motion.ForwardVector.ProjectOnPlane(up).Normalized, up);
        ApplyCorrection(dynamics, motion, position, forward);
        dynamics.SetLiteMotion(motion);
        return true;
    }

    /// <summary>Adds a velocity that corrects the vehicle's position and direction.</summary>
    private void ApplyCorrection(Dynamics dynamics, LiteMotion motion, Vector3 position, Vector3 forward)
    {
        Vector3 up = dynamics.Ground.Normal;
        Vector3 correction = Vector3.Zero;
        Vector3 turnCorrection = Vector3.Zero;
        // A time of 0 turns the correction off and avoids a division by zero. The property setter
        // keeps negative values out.
        if (_motionDamperCorrectionDeltaTime > 0f)
        {
            // Velocity that would cover the difference in the correction time: an offset of 0.5
            // with a time of 0.25 s gives 2 per second. The projection then removes the part along
            // the ground normal, so the correction neither lifts the vehicle nor presses it down.
            correction = (motion.Position - position) / _motionDamperCorrectionDeltaTime;
            correction = correction.ProjectOnPlane(up);
            if (forward.TryGetAngle(motion.ForwardVector, up, out float angle))
                turnCorrection = up * (angle / _motionDamperCorrectionDeltaTime);
        }
        motion.Velocity += correction;
        motion.AngularVelocity += turnCorrection;
        // Written in each call, zeros included, so that no correction from an earlier step
        // remains.
        dynamics.VelocityCorrection = correction;
        dynamics.AngularVelocityCorrection = turnCorrection;
    }

    /// <summary>Disables collisions with the vehicle that the last message specifies.</summary>
    private void UpdateIgnoredCollision(Dynamics dynamics)
    {
        if (_nextDynamicsIdIgnoreCollision == _dynamicsIdIgnoreCollision)
            return;
        // The old exclusion must be lifted while its ID is still known. The last line of the
        // method overwrites it.
        if (FindDynamics(_dynamicsIdIgnoreCollision) is { } before)
            dynamics.EnableCollisionWith(before, this);
        if (FindDynamics(_nextDynamicsIdIgnoreCollision) is { } next)
            dynamics.DisableCollisionWith(next, this);
        _dynamicsIdIgnoreCollision = _nextDynamicsIdIgnoreCollision;
    }

    /// <summary>
    /// Clears both IDs. If the requested one stayed, the next UpdateIgnoredCollision would turn the
    /// exclusion on again.
    /// </summary>
    private void StopIgnoringCollision(Dynamics dynamics)
    {
        if (FindDynamics(_dynamicsIdIgnoreCollision) is { } other)
            dynamics.EnableCollisionWith(other, this);
        _dynamicsIdIgnoreCollision = _nextDynamicsIdIgnoreCollision = NoPlayer;
    }

    private static Dynamics? FindDynamics(sbyte id) => id == NoPlayer ? null : DynamicsManager.Instance.TryGetClientPlayer(id)?.Dynamics;

    /// <summary>Raises the error after the vehicle's step, because listeners may end the race.</summary>
    private void NetworkErrorDispatcher(int causeId, int dataInMilliseconds) =>
        MainThread.Post(() =>
        {
            // The posted action runs later, and Dispose may have cleared the vehicle by then.
            if (_dynamics is not null)
                NetworkError(causeId, dataInMilliseconds);
        });
}
