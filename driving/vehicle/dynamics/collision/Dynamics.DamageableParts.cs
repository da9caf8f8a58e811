namespace Zorvik.Vehicle;

/// <summary>Body parts that can break off. A broken-off part moves separately until a rewind or the next start restores it.</summary>
public abstract partial class Dynamics
{
    private readonly List<LiteDynamics> _brokenParts = [];
    private Dictionary<Collider, LiteDynamics>? _damageablePartDynamicsByColliders;

    public bool HasDamageablePart => _damageablePartDynamicsByColliders is { Count: > 0 };
    public bool HasBrokenPart => _brokenParts.Count > 0;
    public Dictionary<Collider, LiteDynamics>? DamageablePartDynamicsByColliders => _damageablePartDynamicsByColliders;

    private IReadOnlyCollection<Collider>? DamageablePartColliders => _damageablePartDynamicsByColliders?.Keys;

    /// <summary>Finds the first part whose name contains the text.</summary>
    public bool TryGetDamageablePartDynamicsByName(string damageablePartName, out LiteDynamics? damageablePartDynamics)
    {
        damageablePartDynamics = null;
        if (_damageablePartDynamicsByColliders is null)
            return false;
        foreach (LiteDynamics part in _damageablePartDynamicsByColliders.Values)
        {
            if (!part.Name.Contains(damageablePartName, StringComparison.Ordinal))
                continue;
            damageablePartDynamics = part;
            return true;
        }
        return false;
    }

    public bool TryGetDamageablePartColliderByDynamics(LiteDynamics damageablePartDynamics, out Collider? damageablePartCollider)
    {
        damageablePartCollider = null;
        if (_damageablePartDynamicsByColliders is null)
            return false;
        foreach ((Collider collider, LiteDynamics part) in _damageablePartDynamicsByColliders)
        {
            if (!ReferenceEquals(part, damageablePartDynamics))
                continue;
            damageablePartCollider = collider;
            return true;
        }
        return false;
    }

    public bool TryBreakDamageablePart(string damageablePartName, out LiteDynamics? damageablePartDynamics) =>
        TryGetDamageablePartDynamicsByName(damageablePartName, out damageablePartDynamics)
        && TryBreakDamageablePart(damageablePartDynamics!);

    /// <summary>Breaks off a body part or a wheel. Disables the collider of a body part; a wheel has none.</summary>
    public bool TryBreakDamageablePart(LiteDynamics damageablePartDynamics)
    {
        if (
            DynamicsManager.Instance.IsPartBreakingDisabled
            || IsPartBreakingDisabled
            || !ReferenceEquals(damageablePartDynamics.Dynamics, this)
            || _brokenParts.Contains(damageablePartDynamics)
        )
            return false;
        if (TryGetDamageablePartColliderByDynamics(damageablePartDynamics, out Collider? collider))
            collider!.Enabled = false;
        Vector3 position = (damageablePartDynamics.Transform.Parent ?? _transform!).Position;
        damageablePartDynamics.Initialize(GetVelocityAtPosition(position), AngularVelocity, position, Rotation);
        damageablePartDynamics.ReleaseTime = _totalElapsedTime;
        _brokenParts.Add(damageablePartDynamics);
        TryRaiseEvent(EventType.BrokenPart, true);
        return true;
    }

    public void SimulateBrokenParts(float timeStep)
    {
        for (int i = _brokenParts.Count - 1; i >= 0; i--)
            _brokenParts[i].TrySimulate(timeStep);
    }

    /// <summary>Restores all body parts.</summary>
    public void ClearDamageablePart()
    {
        if (_damageablePartDynamicsByColliders is not null)
        {
            foreach ((Collider collider, LiteDynamics part) in _damageablePartDynamicsByColliders)
            {
                collider.Enabled = true;
                part.Clear();
            }
        }
        _brokenParts.Clear();
    }

    /// <summary>
    /// Moves broken-off wheels to the vehicle's new position. They are still attached to the vehicle by springs, which would otherwise pull it back.
    /// </summary>
    private void MoveHangingParts()
    {
        foreach (LiteDynamics part in _brokenParts)
            part.FollowVehicle();
    }

    /// <summary>Restores parts that broke off after the time to which a rewind has gone back.</summary>
    private void RestoreLaterBrokenParts()
    {
        int broken = _brokenParts.Count;
        for (int i = broken - 1; i >= 0; i--)
        {
            LiteDynamics part = _brokenParts[i];
            if (!BreaksLater(part))
                continue;
            _brokenParts.RemoveAt(i);
            if (TryGetDamageablePartColliderByDynamics(part, out Collider? collider))
                collider!.Enabled = true;
            part.Clear();
        }
        if (_brokenParts.Count < broken)
        {
            RestoreWheels();
            // The vehicle was stopped because a part had broken off in a collision.
            if (!HasBrokenPart)
                IsBrakingControlForced = false;
        }
        MoveHangingParts();
    }

    /// <summary>Returns whether a rewind has gone back to before the part broke off.</summary>
    private bool BreaksLater(LiteDynamics part) => part.ReleaseTime > _totalElapsedTime;

    /// <summary>Restores wheels that are no longer among the broken parts.</summary>
    protected virtual void RestoreWheels() { }

    internal bool IsBroken(LiteDynamics part) => _brokenParts.Contains(part);

    /// <summary>Creates a <see cref="LiteDynamics"/> for each part that has a collider. The parts are named like the model's nodes.</summary>
    private Dictionary<Collider, LiteDynamics> CreateDamageableParts(string[] names, Dictionary<string, Collider>? colliders)
    {
        var parts = new Dictionary<Collider, LiteDynamics>();
        foreach (string name in names)
        {
            if (string.IsNullOrEmpty(name) || colliders is null || !colliders.TryGetValue(name, out Collider? collider))
                continue;
            if (_transform!.FindChildRecursively(name, allowIncompleteName: false) is not { } node)
                continue;
            if (!node.TryGetLocalBounds(node.FindComponentsRecursively<MeshRenderer>(), out Bounds bounds))
                continue;
            var part = new LiteDynamics(name, this, node, bounds.Center);
            _ = new BoxGeometry(part, bounds.Size);
            parts[collider] = part;
        }
        return parts;
    }

    private bool IsBroken(Collider collider) =>
        _damageablePartDynamicsByColliders is { } parts
        && parts.TryGetValue(collider, out LiteDynamics? part)
        && _brokenParts.Contains(part);

    private void DestroyDamageableParts()
    {
        foreach (LiteDynamics part in _damageablePartDynamicsByColliders?.Values ?? (IEnumerable<LiteDynamics>)[])
            part.Destroy();
        _damageablePartDynamicsByColliders = null;
        _brokenParts.Clear();
    }
}
