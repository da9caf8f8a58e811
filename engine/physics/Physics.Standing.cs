using Jitter2.Dynamics;

namespace Engine;

public static partial class Physics
{
    private static readonly List<StaticCollider> _staticColliders = [];

    private static volatile StaticScene _scene = StaticScene.None;
    private static bool _isSceneStale;

    /// <summary>A collider with its last known position. Immutable, so any thread may read it.</summary>
    private sealed class PlacedCollider
    {
        public readonly Collider Collider;
        public readonly CollisionMesh? Mesh;
        public readonly Solid Solid;
        public readonly Bounds Bounds;
        public readonly Matrix4x4 ToWorld;
        public readonly Matrix4x4 ToLocal;

        /// <summary>Whether the mesh's vertices are already in world space.</summary>
        public readonly bool IsInWorldSpace;

        /// <summary>The first of the ids that the physics library uses for this mesh's triangles.</summary>
        public readonly ulong FirstId;

        public PlacedCollider(Collider collider)
        {
            Collider = collider;
            if (collider is SolidCollider solid)
            {
                Solid = solid.OwnSolid.RelativeTo(solid.Transform, null);
                Bounds = Solid.Bounds;
                return;
            }
            Mesh = ((MeshCollider)collider).Triangles ?? CollisionMesh.Empty;
            FirstId = Jitter2.World.RequestId(Math.Max(1, Mesh.IndexedTriangles)).min;
            ToWorld = collider.Transform.LocalToWorld;
            ToLocal = ToWorld.Inverse;
            IsInWorldSpace = ToWorld.Equals(Matrix4x4.Identity);
            Bounds = collider.Bounds;
        }

        public TreeRay ToMesh(in TreeRay ray) => new(ToLocal.MultiplyPoint3x4(ray.Origin), ToLocal.MultiplyVector(ray.Direction));

        public Vector3 NormalOf(int triangle)
        {
            Vector3 normal = Mesh!.NormalOf(triangle);
            return IsInWorldSpace ? normal : ToLocal.Transposed.MultiplyVector(normal).Normalized;
        }

        /// <summary>
        /// Returns a triangle's corners in world space. Use <see cref="NormalOf"/> to find the solid side, because a mirrored mesh reverses the order
        /// of the corners.
        /// </summary>
        public void GetTriangle(int triangle, out Vector3 a, out Vector3 b, out Vector3 c)
        {
            Mesh!.GetTriangle(triangle, out a, out b, out c);
            if (IsInWorldSpace)
                return;
            a = ToWorld.MultiplyPoint3x4(a);
            b = ToWorld.MultiplyPoint3x4(b);
            c = ToWorld.MultiplyPoint3x4(c);
        }
    }

    /// <summary>A collider that doesn't belong to a <see cref="RigidBody"/>.</summary>
    private sealed class StaticCollider(Collider collider)
    {
        public readonly Collider Collider = collider;
        public readonly Transform Transform = collider.Transform;
        public PlacedCollider? Item;
        public int Version = -1;

        /// <summary>The library's body for a static solid; null for meshes.</summary>
        public Jitter2.Dynamics.RigidBody? SolverBody;

        public void UpdatePose()
        {
            Version = Transform.Version;
            Item = new PlacedCollider(Collider);
            if (Collider is not SolidCollider solid)
                return;
            SolverBody ??= CreateSolverBody(solid);
            solid.Shape!.Place(new Solid(Vector3.Zero, Quaternion.Identity, Item.Solid.Half, Item.Solid.Radius));
            SolverBody.Data.Orientation = Item.Solid.Rotation.ToJitter();
            SolverBody.Position = Item.Solid.Center.ToJitter();
        }

        public void Remove()
        {
            ClearTriangleContacts(this);
            if (SolverBody is null)
                return;
            foreach (Arbiter contact in SolverBody.Contacts)
                contact.Body1.SetActivationState(true);
            foreach (Arbiter contact in SolverBody.Contacts)
                contact.Body2.SetActivationState(true);
            World.Remove(SolverBody);
            ((SolidCollider)Collider).Shape = null;
        }

        private static Jitter2.Dynamics.RigidBody CreateSolverBody(SolidCollider collider)
        {
            Jitter2.Dynamics.RigidBody twin = World.CreateRigidBody();
            twin.MotionType = MotionType.Static;
            collider.Shape = new ColliderShape(collider);
            twin.AddShape(collider.Shape, MassInertiaUpdateMode.Preserve);
            return twin;
        }
    }

    /// <summary>An immutable snapshot of all static colliders, sorted for rays.</summary>
    private sealed class StaticScene
    {
        public static readonly StaticScene None = new([]);

        public readonly PlacedCollider[] Items;
        public readonly BoxTree Tree;

        public StaticScene(List<StaticCollider> all)
        {
            Items = new PlacedCollider[all.Count];
            var boxes = new Bounds[Items.Length];
            for (int i = 0; i < boxes.Length; i++)
            {
                Items[i] = all[i].Item!;
                boxes[i] = Items[i].Bounds;
            }
            Tree = new BoxTree(boxes, 1);
        }
    }

    /// <summary>Updates the static colliders that have moved. Only needed if a ray must find them before the next step or frame.</summary>
    public static void Sync()
    {
        for (int i = 0; i < _staticColliders.Count; i++)
        {
            StaticCollider standing = _staticColliders[i];
            if (standing.Version == standing.Transform.Version)
                continue;
            ClearTriangleContacts(standing);
            standing.UpdatePose();
            _isSceneStale = true;
        }
        _bodyLayers = 0;
        foreach (RigidBody body in _bodies)
        {
            foreach (SolidCollider collider in body.Colliders)
                NoteLayer(collider);
        }
        if (!_isSceneStale)
            return;
        _isSceneStale = false;
        _scene = new StaticScene(_staticColliders);
    }

    internal static void AddStatic(Collider collider)
    {
        collider.Slot = _staticColliders.Count;
        _staticColliders.Add(new StaticCollider(collider));
        _isSceneStale = true;
    }

    internal static void RemoveStatic(Collider collider)
    {
        if (collider.Slot < 0)
            return;
        _staticColliders[collider.Slot].Remove();
        StaticCollider last = _staticColliders[^1];
        _staticColliders[collider.Slot] = last;
        last.Collider.Slot = collider.Slot;
        _staticColliders.RemoveAt(_staticColliders.Count - 1);
        collider.Slot = -1;
        _isSceneStale = true;
    }

    internal static void MarkReshaped(Collider collider)
    {
        if (collider.Slot < 0)
            return;
        _staticColliders[collider.Slot].Version = -1;
        _isSceneStale = true;
    }

    private static void ClearStaticContacts(Collider collider)
    {
        if (collider.Slot < 0)
            return;
        StaticCollider standing = _staticColliders[collider.Slot];
        ClearTriangleContacts(standing);
        standing.SolverBody?.ClearContactCache();
    }

    /// <summary>Removes the contacts with a mesh, and wakes the bodies that were resting on it.</summary>
    private static void ClearTriangleContacts(StaticCollider standing)
    {
        if (standing.Item?.Mesh is not { } mesh || _ground is null)
            return;
        ulong first = standing.Item.FirstId;
        ulong last = first + (ulong)mesh.IndexedTriangles;
        _leaving.Clear();
        foreach (Arbiter contact in _ground.Contacts)
            if (contact.Handle.Data.Key.Key2 >= first && contact.Handle.Data.Key.Key2 < last)
                _leaving.Add(contact);
        foreach (Arbiter contact in _leaving)
        {
            contact.Body1.SetActivationState(true);
            World.Remove(contact);
        }
        _leaving.Clear();
    }
}
