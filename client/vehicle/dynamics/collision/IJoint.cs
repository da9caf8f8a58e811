namespace Zorvik.Vehicle;

/// <summary>Attaches a light body to something.</summary>
public interface IJoint
{
    IDynamics? SecondDynamics { get; }

    /// <summary>Attachment point on the second body, along its axes, or a point in the world without a second body.</summary>
    Vector3 SecondLocalAnchor { get; }

    void Destroy();
    void Clear();
    void Initialize();
    bool TryApplyImpulse(float deltaTime);
}
