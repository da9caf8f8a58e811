using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>Watches how a vehicle is driven.</summary>
public abstract class BaseBehaviourAnalyzer
{
    public abstract void Start();
    public abstract void Restart();
    public abstract void Update(float deltaTime);
    public abstract void Destroy();

    public virtual void SerializeVariables(SerializationWriter writer)
    {
    }

    public virtual void DeserializeVariables(SerializationReader reader)
    {
    }

    public virtual void PostDeserializeVariables()
    {
    }
}
