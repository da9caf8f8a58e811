/*
 * Takes a snapshot of a car's settings and motion, then puts the car into a neutral state for
 * measuring. Isolate is the only way to get an instance, and the snapshot it returns is what
 * Restore later writes back to the same car. BaseDataExtractor holds it for the length of a
 * measurement and calls Restore when that stops, unless the car is destroyed by then.
 */
namespace Zorvik.Vehicle;

/// <summary>What a measurement changes on a car, as it was before.</summary>
internal sealed class MeasuredCarSettings
{
    private readonly Dynamics _dynamics;
    private readonly BaseMotion _initialMotion;
    /// <summary>
    /// Isolate doesn't touch this limit; it is kept so that a change made during the measurement is
    /// undone as well.
    /// </summary>
    private readonly float _maxVelocityInKmph;
    private readonly bool _hasAutoControlEnabled, _isAiBehaviourDisabled;
    private readonly float _stabilityAssistanceCoefficient, _stabilityAssistanceMaxPenaltyCoefficient;
    private readonly bool _hasCollision, _isStateLocked, _isMotionLocked;
    private readonly bool _isClutchAutomatic, _isAutoReverseEnabled;
    private readonly GearBoxType _gearBoxType;
    private readonly BaseStartContext? _startContext;

    private MeasuredCarSettings(Dynamics dynamics)
    {
        _dynamics = dynamics;
        _initialMotion = dynamics.SaveMotion();
        _maxVelocityInKmph = dynamics.MaxVelocityInKmph;
        _hasAutoControlEnabled = dynamics.HasAutoControlEnabled;
        _isAiBehaviourDisabled = dynamics.IsAiBehaviourDisabled;
        _stabilityAssistanceCoefficient = dynamics.StabilityAssistanceCoefficient;
        _stabilityAssistanceMaxPenaltyCoefficient = dynamics.StabilityAssistanceMaxPenaltyCoefficient;
        _hasCollision = dynamics.HasCollision;
        _isStateLocked = dynamics.IsStateLocked;
        _isMotionLocked = dynamics.IsMotionLocked;
        _isClutchAutomatic = dynamics.Clutch.IsAutomatic;
        _gearBoxType = dynamics.GearBox.Type;
        _isAutoReverseEnabled = dynamics.GearBox.IsAutoReverseEnabled;
        _startContext = dynamics.StartContext;
    }

    /// <summary>Takes the car out of everything: it is alone on a level plain, with nobody's help.</summary>
    public static MeasuredCarSettings Isolate(Dynamics dynamics)
    {
        dynamics.IsMotionAppliedToRigidBody = false;
        // Must come before the assignments below: the constructor reads the live car, so a later
        // snapshot would keep the measurement's values instead of the car's own.
        var settings = new MeasuredCarSettings(dynamics);
        dynamics.HasAutoControlEnabled = false;
        dynamics.IsAiBehaviourDisabled = true;
        dynamics.StabilityAssistanceCoefficient = dynamics.StabilityAssistanceMaxPenaltyCoefficient = 0f;
        dynamics.HasCollision = false;
        // The plain is level at height 0, which matches the origin where the car is placed below.
        dynamics.ForceGround(Vector3.Up, 0f);
        dynamics.IsGroundForced = true;
        dynamics.IsStateLocked = false;
        dynamics.FreeMotion();
        dynamics.Clutch.IsAutomatic = true;
        dynamics.GearBox.Type = GearBoxType.Automatic;
        dynamics.GearBox.IsAutoReverseEnabled = false;
        // Without a start context no judged start can add torque or grip to the result. The
        // snapshot still refers to the same object, so Restore brings it back with its state.
        dynamics.StartContext = null;
        dynamics.ClearVelocity();
        dynamics.SetTransform(Vector3.Zero, Quaternion.Identity, Vector3.Zero);
        dynamics.UpdateRigidBodyMotion(false);
        return settings;
    }

    public void Restore()
    {
        _dynamics.Stop();
        _dynamics.HasAutoControlEnabled = _hasAutoControlEnabled;
        _dynamics.IsAiBehaviourDisabled = _isAiBehaviourDisabled;
        _dynamics.StabilityAssistanceCoefficient = _stabilityAssistanceCoefficient;
        _dynamics.StabilityAssistanceMaxPenaltyCoefficient = _stabilityAssistanceMaxPenaltyCoefficient;
        _dynamics.HasCollision = _hasCollision;
        _dynamics.IsGroundForced = false;
        _dynamics.IsStateLocked = _isStateLocked;
        // The lock is written as a request for the next update, and UpdateMotionLockedState
        // follows at once so that it needn't wait for a simulation step.
        _dynamics.IsMotionLockedNextUpdate = _isMotionLocked;
        _dynamics.UpdateMotionLockedState();
        _dynamics.Clutch.IsAutomatic = _isClutchAutomatic;
        _dynamics.GearBox.Type = _gearBoxType;
        _dynamics.GearBox.IsAutoReverseEnabled = _isAutoReverseEnabled;
        _dynamics.StartContext = _startContext;
        _dynamics.MaxVelocityInKmph = _maxVelocityInKmph;
        // Comes before ClearVelocity, so the car is back in its old place but stands still there.
        _dynamics.ApplyMotion(_initialMotion);
        _dynamics.ClearVelocity();
        _dynamics.UpdateRigidBodyMotion(false);
    }
}
