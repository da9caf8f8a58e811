/*
 * Captures a car's settings and motion, puts the car in a neutral state for a measurement, and
 * writes the captured values back afterwards. The constructor is private, so an instance comes
 * from IsolateCar, which takes the snapshot first and changes the car second. The caller has to
 * keep the returned object and call Restore on it when the measurement ends, because it alone
 * holds the old values. Between the two calls the car belongs to the measurement.
 */
namespace Zorvik.Vehicle;

/// <summary>The settings that a car had before a measurement changed them.</summary>
internal sealed class MeasuredCarSettings
{
    private readonly Dynamics _dynamics;
    private readonly BaseMotion _initialMotion;
    /// <summary>
    /// IsolateCar leaves this limit alone. It is saved so that Restore can undo a change made
    /// during the measurement.
    /// </summary>
    private readonly float _savedMaxVelocityInKmph;
    private readonly bool _savedHasAutoControlEnabled;
    private readonly bool _savedIsAiBehaviourDisabled;
    private readonly float _savedStabilityAssistanceCoefficient;
    private readonly float _savedStabilityAssistanceMaxPenaltyCoefficient;
    private readonly bool _savedHasCollision;
    private readonly bool _savedIsStateLocked;
    private readonly bool _savedIsMotionLocked;
    private readonly bool _savedIsClutchAutomatic;
    private readonly bool _savedIsAutoReverseEnabled;
    private readonly GearBoxType _savedGearBoxType;
    private readonly BaseStartContext? _savedStartContext;

    private MeasuredCarSettings(Dynamics dynamics)
    {
        _dynamics = dynamics;
        _initialMotion = dynamics.SaveMotion();
        _savedMaxVelocityInKmph = dynamics.MaxVelocityInKmph;
        _savedHasAutoControlEnabled = dynamics.HasAutoControlEnabled;
        _savedIsAiBehaviourDisabled = dynamics.IsAiBehaviourDisabled;
        _savedStabilityAssistanceCoefficient = dynamics.StabilityAssistanceCoefficient;
        _savedStabilityAssistanceMaxPenaltyCoefficient = dynamics.StabilityAssistanceMaxPenaltyCoefficient;
        _savedHasCollision = dynamics.HasCollision;
        _savedIsStateLocked = dynamics.IsStateLocked;
        _savedIsMotionLocked = dynamics.IsMotionLocked;
        _savedIsClutchAutomatic = dynamics.Clutch.IsAutomatic;
        _savedGearBoxType = dynamics.GearBox.Type;
        _savedIsAutoReverseEnabled = dynamics.GearBox.IsAutoReverseEnabled;
        _savedStartContext = dynamics.StartContext;
    }

    /// <summary>Isolates the car for a measurement and places it on an even plane. Returns the car's original settings.</summary>
    public static MeasuredCarSettings IsolateCar(Dynamics dynamics)
    {
        dynamics.IsMotionAppliedToRigidBody = false;
        // The snapshot has to be taken before the assignments below. Otherwise Restore would write
        // the measurement's values back as if they were the car's own.
        var settings = new MeasuredCarSettings(dynamics);
        dynamics.HasAutoControlEnabled = false;
        dynamics.IsAiBehaviourDisabled = true;
        dynamics.StabilityAssistanceMaxPenaltyCoefficient = 0f;
        dynamics.StabilityAssistanceCoefficient = 0f;
        dynamics.HasCollision = false;
        dynamics.ForceGround(Vector3.Up, 0f);
        dynamics.IsGroundForced = true;
        // Both locks are lifted because a car that was locked before would otherwise stay locked
        // during the measurement.
        dynamics.IsStateLocked = false;
        dynamics.UnlockMotion();
        dynamics.Clutch.IsAutomatic = true;
        dynamics.GearBox.Type = GearBoxType.Automatic;
        dynamics.GearBox.IsAutoReverseEnabled = false;
        dynamics.StartContext = null;
        // Speed and position are reset so that results don't depend on where the car was or how
        // fast it moved.
        dynamics.ClearVelocity();
        dynamics.SetTransform(Vector3.Zero, Quaternion.Identity, Vector3.Zero);
        dynamics.UpdateRigidBodyMotion(false);
        return settings;
    }

    public void Restore()
    {
        _dynamics.Stop();
        _dynamics.HasAutoControlEnabled = _savedHasAutoControlEnabled;
        _dynamics.IsAiBehaviourDisabled = _savedIsAiBehaviourDisabled;
        _dynamics.StabilityAssistanceCoefficient = _savedStabilityAssistanceCoefficient;
        _dynamics.StabilityAssistanceMaxPenaltyCoefficient = _savedStabilityAssistanceMaxPenaltyCoefficient;
        _dynamics.HasCollision = _savedHasCollision;
        // Ends the forced plane from IsolateCar. There is no saved value for this flag, so it is
        // off afterwards whatever it was before.
        _dynamics.IsGroundForced = false;
        _dynamics.IsStateLocked = _savedIsStateLocked;
        // The saved lock is written as the state for the next update, so the call after it has to
        // follow this assignment.
        _dynamics.IsMotionLockedNextUpdate = _savedIsMotionLocked;
        _dynamics.UpdateMotionLockedState();
        _dynamics.Clutch.IsAutomatic = _savedIsClutchAutomatic;
        _dynamics.GearBox.Type = _savedGearBoxType;
        _dynamics.GearBox.IsAutoReverseEnabled = _savedIsAutoReverseEnabled;
        _dynamics.StartContext = _savedStartContext;
        _dynamics.MaxVelocityInKmph = _savedMaxVelocityInKmph;
        _dynamics.ApplyMotion(_initialMotion);
        // Comes after ApplyMotion on purpose: the car returns to its saved motion but without
        // speed, even if it was moving when it was isolated.
        _dynamics.ClearVelocity();
        _dynamics.UpdateRigidBodyMotion(false);
    }
}
