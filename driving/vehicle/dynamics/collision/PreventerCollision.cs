namespace Zorvik.Vehicle;

/// <summary>The objects that disable a vehicle's collisions with one opponent.</summary>
public sealed class PreventerCollision
{
    private readonly Preventer<object> _preventer = new();

    /// <summary>Whether the collisions still have to be disabled in the physics.</summary>
    public bool MustInactiveCollision { get; private set; }

    /// <summary>Seconds for which no object has disabled the collisions.</summary>
    public float DurationEmpty { get; private set; }

    public void AddPreventer(object preventerObject)
    {
        if (_preventer.IsEmpty())
            MustInactiveCollision = true;
        _preventer.Add(preventerObject);
        DurationEmpty = 0f;
    }

    public void RemovePreventer(object preventerObject) => _preventer.Remove(preventerObject);

    public bool Contains(object preventerObject) => _preventer.Contains(preventerObject);

    public bool IsEmpty() => _preventer.IsEmpty();

    public void CollisionInactivated() => MustInactiveCollision = false;

    public void Update(float deltaTime)
    {
        if (_preventer.IsEmpty())
            DurationEmpty += deltaTime;
    }

    /// <summary>Removes all objects, so that the instance can be reused.</summary>
    public void Clear()
    {
        _preventer.Delete();
        MustInactiveCollision = false;
    }
}
