using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>The state that replays and rewinding bring back exactly.</summary>
public abstract partial class Dynamics
{
    public virtual void SerializeVariables(SerializationWriter writer) { }
    public virtual void DeserializeVariables(SerializationReader reader) { }
    public virtual void PostDeserializeVariables(bool updateGround, float timeOffset) { }
}
