/*
 * Switches a remote vehicle to local simulation when its data stops, and back when the data
 * returns. On the way back, TrySetState requests a relocation from the base class, which checks
 * IsFarEnough on the main thread and calls Relocate after a short delay. Clear cancels a
 * relocation that is still waiting.
 */
using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Active while no data of a remote vehicle is received. During that time, the vehicle is simulated locally.</summary>
public class RemoteControlLostContext(Dynamics dynamics) : RelocatingContext(dynamics)
{
    /// <summary>In seconds.</summary>
    private const float DefaultDeactivationTime = 3f;

    private float _minDistanceToTeleport = 10f;
    /// <summary>
    /// Square of the distance above, compared with a squared length to avoid a root. Change both
    /// only through the property.
    /// </summary>
    private float _minSqrDistanceToTeleport = 100f;

    /// <summary>Minimum distance, in metres, at which the vehicle jumps to its actual position instead of moving there gradually.</summary>
    public float MinDistanceToTeleport
    {
        get => _minDistanceToTeleport;
        set
        {
            // With 0, or a negative value limited to 0, any offset counts as far enough. A value
            // of 25 stores 625 as the square.
            _minDistanceToTeleport = MathF.Max(0f, value);
            _minSqrDistanceToTeleport = _minDistanceToTeleport.Square();
        }
    }

    /// <summary>
    /// Also becomes false when the vehicle is no longer controlled remotely, which then ends the
    /// context.
    /// </summary>
    private bool IsLost => _dynamics.IsControlledRemotely && _dynamics.IsRemoteControlLost;

    public override bool IsActivatable() => base.IsActivatable() && IsLost;

    public override bool IsDeactivatable() => base.IsDeactivatable() && (IsDeactivationForced || !IsLost);

    public override bool TrySetState(ContextState state)
    {
        if (!base.TrySetState(state))
            return false;
        switch (state)
        {
            case ContextState.Activation:
                _dynamics.IsSimulationDisabled = false;
                break;
            case ContextState.Deactivation:
                // Not simply true: a vehicle that has passed to local control must still be
                // simulated.
                _dynamics.IsSimulationDisabled = _dynamics.IsControlledRemotely;
                BeginRelocation();
                break;
            case ContextState.Disabled:
                // Resets IsRelocating, without which BeginRelocation would ignore the next loss
                // after a jump.
                Clear();
                break;
        }
        return true;
    }

    protected override void Release() => _dynamics.IsSimulationDisabled = _dynamics.IsControlledRemotely;

    /// <summary>Whether the visible body is far away from the vehicle's actual position.</summary>
    protected override bool IsFarEnough =>
        _dynamics.Rigidbody is not null && _dynamics.PositionOffsetWithRigidBody.SquareLength >= _minSqrDistanceToTeleport;

    protected override void Relocate()
    {
        LiteMotion motion = _dynamics.LiteMotion;
        // The jump replaces the gradual correction, so the motion takes the uncorrected velocity
        // and the correction is zeroed before teleporting.
        motion.Velocity = _dynamics.UncorrectedVelocity;
        _dynamics.VelocityCorrection = Vector3.Zero;
        _dynamics.Teleport(motion);
    }

    public override void SerializeDescription(SerializationWriter writer)
    {
        base.SerializeDescription(writer);
        writer.Write(_minDistanceToTeleport);
    }

    public override void DeserializeDescription(SerializationReader reader)
    {
        base.DeserializeDescription(reader);
        // Assigned through the property, so that the value is limited and the square is updated
        // too.
        MinDistanceToTeleport = reader.ReadFinite();
    }

    public override void PostDeserializeDescription()
    {
        base.PostDeserializeDescription();
        // Set after the base call, so this duration replaces one set there.
        DeactivationTime = DefaultDeactivationTime;
    }

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start RemoteControlLostContext -----");
        base.WriteDescriptionFile(fileWriter);
        Utils.Write(fileWriter, "MinDistanceToTeleport", _minDistanceToTeleport, "m");
        fileWriter.WriteLine("------ End RemoteControlLostContext ------");
    }
}
