namespace Engine;

/// <summary>A point at which two colliders touch.</summary>
public readonly struct ContactPoint(Vector3 position, Vector3 normal, float distance, Collider own, Collider other)
{
    public readonly Vector3 Position = position;

    /// <summary>Direction from the other collider towards the own one.</summary>
    public readonly Vector3 Normal = normal;

    /// <summary>Distance between the colliders. Negative when they overlap, positive when a fast body is about to hit.</summary>
    public readonly float Distance = distance;

    public readonly Collider OwnCollider = own;
    public readonly Collider OtherCollider = other;
}

/// <summary>A body's contact with another body or a static collider. The points are replaced in every step.</summary>
public sealed class ContactReport
{
    private ContactPoint[] _points = new ContactPoint[8];
    private int _count;

    /// <summary>The other side's body; null if it is static.</summary>
    public RigidBody? Body { get; private set; }

    /// <summary>The other side's collider. If there are several, the one of the first point.</summary>
    public Collider Collider { get; private set; } = null!;

    public ReadOnlySpan<ContactPoint> Points => _points.AsSpan(0, _count);

    internal RigidBody Listener { get; set; } = null!;
    internal int Step { get; private set; } = int.MinValue;
    internal bool IsStart { get; private set; }

    internal void Begin(Collider other, int step)
    {
        IsStart = Step != step - 1;
        Step = step;
        Collider = other;
        Body = other.Body;
        _count = 0;
    }

    /// <summary>Clears all references, so that the report can be reused for another pair.</summary>
    internal void Clear()
    {
        Array.Clear(_points);
        _count = 0;
        Step = int.MinValue;
        Body = null;
        Collider = null!;
        Listener = null!;
    }

    internal void Add(in ContactPoint point)
    {
        if (_count == _points.Length)
            Array.Resize(ref _points, _count * 2);
        _points[_count++] = point;
    }
}
