/*
 * Keeps the current value of each coefficient and hands every real change on to the objects that
 * use it. A setter limits its input to the valid range, stores it through TryChange, and stops
 * there if the stored value is already the same. Otherwise the mass and lerp values go to the
 * registered vehicles whose IsControlledRemotely matches the property, and the motion damper
 * values go to all registered network players. Setting an equal value again therefore sends
 * nothing, even to vehicles or players added since the last change.
 */
namespace Zorvik.Vehicle;

/// <summary>Parameters for collisions and for following remote players. Locally and remotely controlled vehicles can have different values.</summary>
public sealed partial class DynamicsManager
{
    /// <summary>
    /// These initial values are only stored. Nothing is sent to vehicles or players until a setter
    /// receives a different value.
    /// </summary>
    private float _opponentMassCoefficient = 1f;
    private float _controlledRemotelyOpponentMassCoefficient = 1f;
    private float _positionLerpCoefficient = 0.05f;
    private float _controlledRemotelyPositionLerpCoefficient = 0.05f;
    private float _rotationLerpCoefficient = 0.05f;
    private float _controlledRemotelyRotationLerpCoefficient = 0.1f;
    private float _motionDamperPositionLerpCoefficient = 0.8f;
    private float _motionDamperRotationLerpCoefficient = 0.2f;
    private float _motionDamperCorrectionDeltaTime = 1f;

    public float OpponentMassCoefficient
    {
        get => _opponentMassCoefficient;
        set => SetMass(ref _opponentMassCoefficient, value, isRemote: false);
    }

    public float ControlledRemotelyOpponentMassCoefficient
    {
        get => _controlledRemotelyOpponentMassCoefficient;
        set => SetMass(ref _controlledRemotelyOpponentMassCoefficient, value, isRemote: true);
    }

    public float PositionLerpCoefficient
    {
        get => _positionLerpCoefficient;
        set => SetPosition(ref _positionLerpCoefficient, value, isRemote: false);
    }

    public float ControlledRemotelyPositionLerpCoefficient
    {
        get => _controlledRemotelyPositionLerpCoefficient;
        set => SetPosition(ref _controlledRemotelyPositionLerpCoefficient, value, isRemote: true);
    }

    public float RotationLerpCoefficient
    {
        get => _rotationLerpCoefficient;
        set => SetRotation(ref _rotationLerpCoefficient, value, isRemote: false);
    }

    public float ControlledRemotelyRotationLerpCoefficient
    {
        get => _controlledRemotelyRotationLerpCoefficient;
        set => SetRotation(ref _controlledRemotelyRotationLerpCoefficient, value, isRemote: true);
    }

    public float MotionDamperPositionLerpCoefficient
    {
        get => _motionDamperPositionLerpCoefficient;
        set
        {
            // The comparison uses the clamped value: with 1 stored, setting 1.5 gives 1 again, so
            // no player is touched.
            if (!TryChange(ref _motionDamperPositionLerpCoefficient, Maths.Clamp01(value)))
                return;
            foreach (NetworkClientPlayer player in _networkClientPlayers)
                player.MotionDamperPositionLerpCoefficient = _motionDamperPositionLerpCoefficient;
        }
    }

    public float MotionDamperRotationLerpCoefficient
    {
        get => _motionDamperRotationLerpCoefficient;
        set
        {
            if (!TryChange(ref _motionDamperRotationLerpCoefficient, Maths.Clamp01(value)))
                return;
            foreach (NetworkClientPlayer player in _networkClientPlayers)
                player.MotionDamperRotationLerpCoefficient = _motionDamperRotationLerpCoefficient;
        }
    }

    /// <summary>Time in which a remote vehicle is moved to its estimated position, in seconds.</summary>
    public float MotionDamperCorrectionDeltaTime
    {
        get => _motionDamperCorrectionDeltaTime;
        set
        {
            // A duration, so only negative input is limited, to 0. Values above 1 are kept, unlike
            // those of the two lerp coefficients.
            if (!TryChange(ref _motionDamperCorrectionDeltaTime, MathF.Max(0f, value)))
                return;
            foreach (NetworkClientPlayer player in _networkClientPlayers)
                player.MotionDamperCorrectionDeltaTime = _motionDamperCorrectionDeltaTime;
        }
    }

    /// <summary>
    /// The ref parameter is the property's own field, so after TryChange it holds the limited
    /// value. The loop must send this and not the raw value: for an input of -2, the vehicles get
    /// 0. There is no upper limit.
    /// </summary>
    private void SetMass(ref float coefficient, float value, bool isRemote)
    {
        if (!TryChange(ref coefficient, MathF.Max(0f, value)))
            return;
        foreach (Dynamics dynamics in _dynamicsList)
            if (dynamics.IsControlledRemotely == isRemote)
                dynamics.OpponentMassCoefficient = coefficient;
    }

    private void SetPosition(ref float coefficient, float value, bool isRemote)
    {
        if (!TryChange(ref coefficient, Maths.Clamp01(value)))
            return;
        // Whether a vehicle is controlled remotely is checked at the moment of the change, so the
        // other group keeps its own coefficient.
        foreach (Dynamics dynamics in _dynamicsList)
            if (dynamics.IsControlledRemotely == isRemote)
                dynamics.PositionLerpCoefficient = coefficient;
    }

    private void SetRotation(ref float coefficient, float value, bool isRemote)
    {
        if (!TryChange(ref coefficient, Maths.Clamp01(value)))
            return;
        foreach (Dynamics dynamics in _dynamicsList)
            if (dynamics.IsControlledRemotely == isRemote)
                dynamics.RotationLerpCoefficient = coefficient;
    }

    /// <summary>
    /// Stores the value and returns true only if it differs. Callers must limit the value first,
    /// because it's stored as it is.
    /// </summary>
    private static bool TryChange(ref float stored, float value)
    {
        // An exact comparison, so even the smallest difference counts as a change and is sent on.
        if (stored == value)
            return false;
        stored = value;
        return true;
    }
}
