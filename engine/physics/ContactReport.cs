namespace Engine;

/// <summary>One place where two colliders touch.</summary>
public readonly struct ContactPoint(Vector3 position, Vector3 normal, float distance, Collider own, Collider other)
{
    public readonly Vector3 Position = position;

    /// <summary>The direction from the other collider towards the own one.</summary>
    public readonly Vector3 Normal = normal;

    /// <summary>The distance between the two: below zero when they overlap; above it when a fast body is about to hit.</summary>
    public readonly float Distance = distance;

    public readonly Collider OwnCollider = own;
    public readonly Collider OtherCollider = other;
}

/// <summary>Tells a body what it touches. As long as two keep touching, each side gets the same report with new points every step.</summary>
public sealed class ContactReport
{
    private ContactPoint[] _points = new ContactPoint[8];
    private int _count;

    /// <summary>The other side's body, or null when it stands still.</summary>
    public RigidBody? Body { get; private set; }

    /// <summary>The other side's collider; with several of them, the one of the first point.</summary>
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

    /// <summary>Lets go of everything, to be used for another pair.</summary>
    internal void Clear()
    {
        Array.Clear(_points);
        (_count, Step, Body, Collider, Listener) = (0, int.MinValue, null, null!, null!);
    }

    internal void Add(in ContactPoint point)
    {
        if (_count == _points.Length) Array.Resize(ref _points, _count * 2);
        _points[_count++] = point;
    }
}
