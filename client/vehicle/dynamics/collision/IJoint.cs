namespace Zorvik.Vehicle;

/// <summary>Holds a light body to something.</summary>
public interface IJoint
{
    IDynamics? SecondDynamics { get; }

    /// <summary>Where the joint holds the second body, in its axes, or a point of the world when there is none.</summary>
    Vector3 SecondLocalAnchor { get; }

    void Destroy();
    void Clear();
    void Initialize();
    bool TryApplyImpulse(float deltaTime);
}
