namespace Engine;

/// <summary>A box in the world that detects the bodies within it without stopping them.</summary>
public class Volume : Component
{
    [Authored]
    internal Vector3 _center;

    [Authored]
    internal Vector3 _size = Vector3.One;

    private readonly List<RigidBody> _inside = [];

    public Vector3 Size
    {
        get => _size;
        set => _size = value;
    }

    /// <summary>The bodies inside, in the order in which they entered.</summary>
    public IReadOnlyList<RigidBody> Inside => _inside;

    /// <summary>Called when a part of the body has entered the volume.</summary>
    protected virtual void OnBodyEnter(RigidBody body) { }

    /// <summary>
    /// Called when no part of the body is inside any more. Not called for bodies that were disabled or no longer detect collisions.
    /// </summary>
    protected virtual void OnBodyLeave(RigidBody body) { }

    protected override void OnEnable() => Physics.Add(this);

    protected override void OnDisable()
    {
        Physics.Remove(this);
        _inside.Clear();
    }

    /// <summary>Updates the list of bodies inside, and calls the hooks for each change.</summary>
    /// <param name="reaches">Bounding boxes of the bodies.</param>
    internal void UpdateBodies(List<RigidBody> bodies, List<Bounds> reaches)
    {
        Solid own = new Solid(_center, Quaternion.Identity, Vector3.Scale(_size, Transform.LossyScale) * 0.5f, 0f).RelativeTo(
            Transform,
            null
        );
        Bounds around = own.Bounds;
        for (int i = _inside.Count - 1; i >= 0; i--)
        {
            RigidBody body = _inside[i];
            bool isThere = body.IsLive && body.DetectsCollisions;
            if (isThere && Overlaps(body, in own))
                continue;
            _inside.RemoveAt(i);
            if (isThere)
                Notify(body, hasEntered: false);
        }
        // Listeners may disable bodies, which shortens the list.
        for (int i = 0; i < bodies.Count && i < reaches.Count; i++)
        {
            if (!reaches[i].Intersects(around))
                continue;
            RigidBody body = bodies[i];
            if (!body.DetectsCollisions || _inside.Contains(body) || !Overlaps(body, in own))
                continue;
            _inside.Add(body);
            Notify(body, hasEntered: true);
        }
    }

    private static bool Overlaps(RigidBody body, in Solid own)
    {
        foreach (SolidCollider collider in body.Colliders)
        {
            Solid part = collider.Shape!.Solid.WithPose(body.WorldCenterOfMass, body.Rotation);
            Quaternion back = own.Rotation.Inverse;
            Vector3 way = back * (part.Center - own.Center);
            Vector3 reach = new Solid(way, back * part.Rotation, part.Half, part.Radius).Reach + own.Half;
            if (MathF.Abs(way.X) <= reach.X && MathF.Abs(way.Y) <= reach.Y && MathF.Abs(way.Z) <= reach.Z)
                return true;
        }
        return false;
    }

    private void Notify(RigidBody body, bool hasEntered)
    {
        try
        {
            if (hasEntered)
                OnBodyEnter(body);
            else
                OnBodyLeave(body);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}
