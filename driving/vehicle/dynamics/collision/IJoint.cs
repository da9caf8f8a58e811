namespace Zorvik.Vehicle;

/// <summary>Attaches a body to another body or to a point in the world.</summary>
public interface IJoint
{
    IDynamics? SecondDynamics { get; }

    /// <summary>Attachment point in the local space of the second body, or in world space without a second body.</summary>
    Vector3 SecondLocalAnchor { get; }

    void Destroy();
    void Clear();
    void Initialize();
    bool TryApplyImpulse(float deltaTime);
}
