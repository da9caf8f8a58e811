namespace Engine;

/// <summary>A box in the world that notices the bodies within it and stops none of them.</summary>
public class Volume : Component
{
    [Authored] internal Vector3 _center;
    [Authored] internal Vector3 _size = Vector3.One;

    private readonly List<RigidBody> _inside = [];

    public Vector3 Size { get => _size; set => _size = value; }

    /// <summary>The bodies inside, in the order in which they came.</summary>
    public IReadOnlyList<RigidBody> Inside => _inside;

    /// <summary>A part of the body is within the volume.</summary>
    protected virtual void OnBodyEnter(RigidBody body)
    {
    }

    /// <summary>The body is out again with all its parts. One that was switched off just isn't there any more.</summary>
    protected virtual void OnBodyLeave(RigidBody body)
    {
    }

    protected override void OnEnable() => Physics.Add(this);

    protected override void OnDisable()
    {
        Physics.Remove(this);
        _inside.Clear();
    }

    /// <param name="reaches">Around each of the bodies.</param>
    internal void UpdateBodies(List<RigidBody> bodies, List<Bounds> reaches)
    {
        Solid own = new Solid(_center, Quaternion.Identity, Vector3.Scale(_size, Transform.LossyScale) * 0.5f, 0f).RelativeTo(Transform, null);
        Bounds around = own.Bounds;
        for (int i = _inside.Count - 1; i >= 0; i--)
        {
            RigidBody body = _inside[i];
            bool isThere = body.IsLive && body.DetectsCollisions;
            if (isThere && Contains(body, in own)) continue;
            _inside.RemoveAt(i);
            if (isThere) Notify(body, hasEntered: false);
        }
        // Listeners may switch bodies off.
        for (int i = 0; i < bodies.Count && i < reaches.Count; i++)
        {
            if (!reaches[i].Intersects(around)) continue;
            RigidBody body = bodies[i];
            if (!body.DetectsCollisions || _inside.Contains(body) || !Contains(body, in own)) continue;
            _inside.Add(body);
            Notify(body, hasEntered: true);
        }
    }

    private static bool Contains(RigidBody body, in Solid own)
    {
        foreach (SolidCollider collider in body.Colliders)
        {
            Solid part = collider.Shape!.Solid.WithPose(body.WorldCenterOfMass, body.Rotation);
            Quaternion back = own.Rotation.Inverse;
            Vector3 way = back * (part.Center - own.Center), reach = new Solid(way, back * part.Rotation, part.Half, part.Radius).Reach + own.Half;
            if (MathF.Abs(way.X) <= reach.X && MathF.Abs(way.Y) <= reach.Y && MathF.Abs(way.Z) <= reach.Z) return true;
        }
        return false;
    }

    private void Notify(RigidBody body, bool hasEntered)
    {
        try
        {
            if (hasEntered) OnBodyEnter(body);
            else OnBodyLeave(body);
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
        }
    }
}
