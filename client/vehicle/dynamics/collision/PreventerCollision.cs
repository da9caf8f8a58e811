namespace Zorvik.Vehicle;

/// <summary>Who wants a vehicle to pass through one opponent.</summary>
public sealed class PreventerCollision
{
    private readonly Preventer<object> _preventer = new();

    /// <summary>The bodies still have to be told.</summary>
    public bool MustInactiveCollision { get; private set; }

    /// <summary>Seconds since nobody wants it any more.</summary>
    public float DurationEmpty { get; private set; }

    public void AddPreventer(object preventerObject)
    {
        if (_preventer.IsEmpty()) MustInactiveCollision = true;
        _preventer.Add(preventerObject);
        DurationEmpty = 0f;
    }

    public void RemovePreventer(object preventerObject) => _preventer.Remove(preventerObject);
    public bool Contains(object preventerObject) => _preventer.Contains(preventerObject);
    public bool IsEmpty() => _preventer.IsEmpty();
    public void CollisionInactivated() => MustInactiveCollision = false;

    public void Update(float deltaTime)
    {
        if (_preventer.IsEmpty()) DurationEmpty += deltaTime;
    }

    /// <summary>Forgets everyone, for the next use.</summary>
    public void Clear()
    {
        _preventer.Delete();
        MustInactiveCollision = false;
    }
}
