using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>What the world touches of a vehicle, and what it has touched.</summary>
public class BaseCollider
{
    public const int NB_PREVENTER_DEFAULT = 20;

    public BaseCollider(Dynamics dynamics, int nbPreventersInPool) => Dynamics = dynamics;

    public Dynamics Dynamics { get; private set; }
    public Bounds LocalBounds { get; protected set; }
    public bool IsCollidingGround => false;
    public bool IsCollidingWall => false;
    public bool IsCollidingOpponent => false;
    public bool IsColliding => IsCollidingGround || IsCollidingWall || IsCollidingOpponent;
    public Dynamics? OpponentDynamics => null;

    public bool TryInitialize(bool isSimplified, string[]? damageablePartNames, out Dictionary<string, Collider>? damageablePartColliderByNames)
    {
        damageablePartColliderByNames = null;
        return false;
    }

    public virtual void Clear() { }
    public virtual void SerializeDescription(SerializationWriter writer) { }
    public virtual void DeserializeDescription(SerializationReader reader) { }
    public virtual void DeserializeOutdatedDescription(SerializationReader reader) { }
    public virtual void PostDeserializeDescription() { }
    public virtual void WriteDescriptionFile(TextWriter fileWriter) { }
    public virtual void Destroy() => Dynamics = null!;
    public virtual void Start() { }

    /// <summary>Once a frame.</summary>
    public virtual void Update(float deltaTime) { }

    /// <summary>Once per simulation update.</summary>
    public virtual void Simulate(float deltaTime) { }

    public void OnContact(ContactReport collision) { }
    public void AddIgnoreDynamicsCollider(Dynamics opponentDynamics, object preventerObject) { }
    public void RemoveIgnoreDynamicsCollider(Dynamics opponentDynamics, object preventerObject) { }
    public void IgnoreCollider(Collider collider2, bool isColliderIgnored) { }
    public bool HasObstacle(Vector3 direction, float dotProductTolerance) => false;
}
