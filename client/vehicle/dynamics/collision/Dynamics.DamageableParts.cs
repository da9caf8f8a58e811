namespace Zorvik.Vehicle;

/// <summary>Body parts that can break off.</summary>
public abstract partial class Dynamics
{
    private Dictionary<Collider, LiteDynamics>? _damageablePartDynamicsByColliders;
    private readonly List<LiteDynamics> _brokenParts = [];

    public bool HasDamageablePart => _damageablePartDynamicsByColliders is { Count: > 0 };
    public Dictionary<Collider, LiteDynamics>? DamageablePartDynamicsByColliders
    {
        get => _damageablePartDynamicsByColliders;
        private set => _damageablePartDynamicsByColliders = value;
    }

    public bool HasBrokenPart => _brokenParts.Count > 0;
    public void ClearDamageablePart() { }
    private void DestroyDamageableParts() { }
    public void SimulateBrokenParts(float timeStep) { }
}
