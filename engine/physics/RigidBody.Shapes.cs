/*
 * Attaches colliders to the body as library shapes and derives the centre of mass and inertia from
 * them. Shapes are stored relative to the centre of mass, because the library takes that as the
 * body's position. Changes only set flags; BeforeStep then calls FollowColliders to re-place
 * shapes and UpdateMass to recompute the mass distribution, which the mass getters also trigger.
 */
using Jitter2.Dynamics;

namespace Engine;

/// <summary>The body's colliders, and the mass distribution that follows from them.</summary>
public sealed partial class RigidBody
{
    private readonly List<SolidCollider> _colliders = [];

    /// <summary>
    /// Makes FollowColliders check the colliders on the body's own object too, which can't move
    /// relative to it and are otherwise skipped.
    /// </summary>
    private bool _isReshaped;
    private bool _isMassStale;
    private int _layer;

    internal List<SolidCollider> Colliders => _colliders;

    /// <summary>Radius of a sphere around the centre of mass that contains all shapes.</summary>
    internal float Reach { get; private set; }

    /// <summary>
    /// The body must be live. Preserve keeps the library from computing mass itself, as UpdateMass
    /// does that later.
    /// </summary>
    internal void Add(SolidCollider collider)
    {
        collider.Shape = new ColliderShape(collider);
        collider.Shape.Place(GetLocalSolid(collider));
        _colliders.Add(collider);
        _jitter!.AddShape(collider.Shape, MassInertiaUpdateMode.Preserve);
        Physics.NoteLayer(collider);
        _isMassStale = true;
        WakeUp();
    }

    internal void Remove(SolidCollider collider)
    {
        if (!_colliders.Remove(collider))
            return;
        _jitter!.RemoveShape(collider.Shape!, MassInertiaUpdateMode.Preserve);
        collider.Shape = null;
        _isMassStale = true;
        WakeUp();
    }

    internal void MarkReshaped()
    {
        _isReshaped = true;
        _isMassStale = true;
        WakeUp();
    }

    private void FollowColliders()
    {
        for (int i = 0; i < _colliders.Count; i++)
        {
            SolidCollider collider = _colliders[i];
            if (!_isReshaped && ReferenceEquals(collider.SceneObject, SceneObject))
                continue;
            Solid place = GetLocalSolid(collider);
            if (place.Equals(collider.Shape!.Solid))
                continue;
            collider.Shape.Place(place);
            // The shape moved within the body, so the library's tree needs its new bounds.
            Physics.World.DynamicTree.Update(collider.Shape);
        }
        _isReshaped = false;
        if (_layer == SceneObject.Layer)
            return;
        // Collision rules depend on the layer, so contacts made under the old one are dropped.
        _layer = SceneObject.Layer;
        ClearContacts();
    }

    private Solid GetLocalSolid(SolidCollider collider)
    {
        Solid solid = collider.OwnSolid.RelativeTo(collider.Transform, Transform);
        return new Solid(solid.Center - _centerOfMass, solid.Rotation, solid.Half, solid.Radius);
    }

    /// <summary>Computes the centre of mass and the inertia from the shapes, except for values that the game has set.</summary>
    private void UpdateMass()
    {
        if (!_isMassStale || _jitter is null)
            return;
        _isMassStale = false;
        Reach = 0f;
        foreach (SolidCollider collider in _colliders)
        {
            Solid solid = collider.OwnSolid.RelativeTo(collider.Transform, Transform);
            Reach = MathF.Max(Reach, (solid.Center - _centerOfMass).Length + solid.Half.Length + solid.Radius);
        }
        if (_colliders.Count == 0 || (_hasOwnCenter && _hasOwnInertia))
            return;

        // Assumes uniform density, so volume is the weight. Volumes 1 at x = 0 and 3 at x = 4 give
        // a centre at x = 3; a mass of 8 is shared as 2 and 6.
        float volume = 0f;
        Vector3 center = default;
        foreach (SolidCollider collider in _colliders)
        {
            Solid solid = collider.OwnSolid.RelativeTo(collider.Transform, Transform);
            volume += solid.Volume;
            center += solid.Center * solid.Volume;
        }
        if (volume <= 0f)
            return;
        // Must come before the inertia, which is taken about _centerOfMass.
        if (!_hasOwnCenter)
            MoveCenter(center / volume);
        if (_hasOwnInertia)
            return;
        _inertia = default;
        foreach (SolidCollider collider in _colliders)
        {
            Solid solid = collider.OwnSolid.RelativeTo(collider.Transform, Transform);
            _inertia += solid.InertiaAbout(_centerOfMass) * (_mass * solid.Volume / volume);
        }
        PushMass();
    }

    private void MoveCenter(Vector3 center)
    {
        if (_centerOfMass.Equals(center))
            return;
        _centerOfMass = center;
        if (_jitter is null)
            return;
        foreach (SolidCollider collider in _colliders)
            collider.Shape!.Place(GetLocalSolid(collider));
        // The library position stands for the centre of mass, so it is set again to keep the
        // object itself in place.
        Place(_position, _rotation);
    }
}
