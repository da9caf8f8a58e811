using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>
/// A rotating part of a vehicle. The parts form a tree with the engine as its root and the hubs as its leaves. Operations ending in Rec also run on
/// everything below.
/// </summary>
public abstract class BaseMechanism(Dynamics dynamics)
{
    /// <summary>First mask for flags of subclasses.</summary>
    protected const int FirstOwnFlag = 4;

    protected Dynamics _dynamics = dynamics;
    protected BitArray _flags = new();

    public Dynamics Dynamics => _dynamics;

    /// <summary>Whether the description was read, so that the parameters can be used.</summary>
    public bool IsValid
    {
        get => _flags.GetBit(1);
        internal set => _flags.SetBit(1, value);
    }

    /// <summary>Whether the inertia or ratio has changed, so that the shafts must be updated.</summary>
    public bool HasSettingsOutdated
    {
        get => _flags.GetBit(2);
        internal set => _flags.SetBit(2, value);
    }

    public bool IsDriveTrainValidRec() => _dynamics.IsDriveTrainValidRec();

    public abstract void SerializeDescriptionRec(SerializationWriter writer);
    public abstract void DeserializeDescriptionRec(SerializationReader reader);
    public abstract void DeserializeOutdatedDescriptionRec(SerializationReader reader);
    public abstract void PostDeserializeDescriptionRec();
    public abstract void WriteDescriptionFileRec(TextWriter fileWriter);

    /// <summary>Clears the references of the mechanism. May be called twice, because an axle belongs to the drivetrain and to the chassis.</summary>
    public virtual void DestroyRec()
    {
        _dynamics = null!;
        _flags = null!;
    }

    /// <summary>Connects the mechanism to its neighbours, once all mechanisms exist.</summary>
    public abstract void Connect();

    public abstract bool IsValidRec();
    public abstract void StartRec();
    public abstract void UpdateDataRec();

    /// <summary>Updates everything that isn't part of the simulation, for example the events. Called once per frame.</summary>
    public abstract void UpdateRec(float deltaTime);

    /// <summary>Prepares the mechanism on the main thread, before a simulation update.</summary>
    public virtual void PreSimulationUpdate() { }

    public abstract void PreSimulate(float deltaTime);
    public abstract void Simulate(float deltaTime);
    public abstract void PreReadKeyframeReplay(float deltaTime);

    public virtual void SerializeVariablesRec(SerializationWriter writer) => _flags.Serialize(writer);

    public virtual void DeserializeVariablesRec(SerializationReader reader) => _flags.Deserialize(reader);

    public abstract void PostDeserializeVariablesRec();

    public abstract void SetInputShaft(Shaft? shaft);
    public abstract float GetHubRadiusRec();
    public abstract void ClearVelocityRec();

    /// <summary>Transfers velocities from the hubs up to the engine.</summary>
    public abstract void UpdateInputVelocityRec();

    /// <summary>Transfers velocities from the engine down to the hubs.</summary>
    public abstract void UpdateOutputVelocityRec();

    public abstract void PostSetMotionRec();
    public abstract void PostSetLiteMotionRec(float deltaTime);
}
