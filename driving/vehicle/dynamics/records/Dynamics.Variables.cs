using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The state that replays and rewinding restore exactly. It can only be restored in a vehicle with the same structure.</summary>
public abstract partial class Dynamics
{
    /// <summary>Flags for the role of a vehicle in this race. They aren't restored, because the state may come from another vehicle.</summary>
    private const ulong RoleFlags =
        (1UL << (int)Flag.IsHero) | (1UL << (int)Flag.IsVillain) | (1UL << (int)Flag.IsHidden) | (1UL << (int)Flag.IsControlledRemotely);

    public virtual void SerializeVariables(SerializationWriter writer)
    {
        writer.Write(_elapsedTime);
        _flags.Serialize(writer);
        writer.Write((byte)_state);
        writer.Write(_stateTimer);
        _engine.SerializeVariablesRec(writer);
        SerializeMotion(writer);
        _brakingControl.SerializeVariables(writer);
        _steeringControl.SerializeVariables(writer);
        writer.Write(ConvertedSteeringControlPosition);
        StartContext?.SerializeVariables(writer);
        foreach (BaseContext context in _activeStateContexts)
            context.SerializeVariables(writer);
        BackOnTrackContext.SerializeVariables(writer);
        FakeSimulationContext.SerializeVariables(writer);
        BehaviourAnalyzer?.SerializeVariables(writer);
    }

    public virtual void DeserializeVariables(SerializationReader reader)
    {
        _elapsedTime = reader.ReadSingle();
        ulong flags = reader.ReadUInt64();
        _flags.SetBit(flags & ~RoleFlags, true);
        _flags.SetBit(~flags & ~RoleFlags, false);
        _state = (DynamicsState)reader.ReadId((int)DynamicsState.Count);
        _stateTimer = reader.ReadSingle();
        long driveTrainPosition = reader.BaseStream.Position;
        _engine.DeserializeVariablesRec(reader);
        DeserializeMotion(reader);
        // Setting the motion closes the clutch and ends a shift, so the drivetrain must be restored again.
        long position = reader.BaseStream.Position;
        reader.BaseStream.Position = driveTrainPosition;
        _engine.DeserializeVariablesRec(reader);
        reader.BaseStream.Position = position;
        _brakingControl.DeserializeVariables(reader);
        _steeringControl.DeserializeVariables(reader);
        ConvertedSteeringControlPosition = reader.ReadInt32();
        StartContext?.DeserializeVariables(reader);
        foreach (BaseContext context in _activeStateContexts)
            context.DeserializeVariables(reader);
        BackOnTrackContext.DeserializeVariables(reader);
        FakeSimulationContext.DeserializeVariables(reader);
        BehaviourAnalyzer?.DeserializeVariables(reader);
    }

    /// <summary>Computes everything that isn't part of the variables.</summary>
    public virtual void PostDeserializeVariables(bool updateGround, float timeOffset)
    {
        if (updateGround)
            UpdateGround(timeOffset);
        UpdateTransform();
        ClearMotionChanges();
        _engine.PostDeserializeVariablesRec();
        StartContext?.PostDeserializeVariables();
        foreach (BaseContext context in _activeStateContexts)
            context.PostDeserializeVariables();
        BackOnTrackContext.PostDeserializeVariables();
        FakeSimulationContext.PostDeserializeVariables();
        BehaviourAnalyzer?.PostDeserializeVariables();
    }
}
