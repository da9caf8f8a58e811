namespace Engine;

public static partial class Physics
{
    /// <summary>All layers except the one that rays ignore by default.</summary>
    public const int DefaultRayLayers = ~(1 << Layers.IgnoreRays);

    private struct Search(StaticScene scene, in TreeRay ray, int layers) : BoxTree.IVisitor
    {
        public Collider? Collider;
        public Vector3 Normal;
        public int Triangle = -1;

        private readonly TreeRay _ray = ray;

        public void Visit(int leaf, ref float nearest)
        {
            PlacedCollider item = scene.Items[scene.Tree.ItemOf(leaf)];
            if ((layers & (1 << item.Collider.SceneObject.Layer)) != 0)
                Test(item, ref nearest);
        }

        public void Test(PlacedCollider item, ref float nearest)
        {
            if (item.Mesh is null)
            {
                if (item.Solid.Cast(in _ray, ref nearest, out Vector3 normal))
                {
                    Collider = item.Collider;
                    Normal = normal;
                    Triangle = -1;
                }
                return;
            }
            int triangle = item.Mesh.Cast(item.IsInWorldSpace ? _ray : item.ToMesh(in _ray), ref nearest);
            if (triangle >= 0)
                SetHit(item, triangle);
        }

        public void SetHit(PlacedCollider mesh, int triangle)
        {
            Collider = mesh.Collider;
            Normal = mesh.NormalOf(triangle);
            Triangle = triangle;
        }

        /// <summary>Tests the moving bodies. Most rays exclude the layers of all bodies, so this usually returns early.</summary>
        public void TestBodies(ref float nearest)
        {
            if ((_bodyLayers & layers) == 0 || !MainThread.IsCurrent)
                return;
            for (int i = 0; i < _bodies.Count; i++)
                Test(_bodies[i], ref nearest);
        }

        public void Test(RigidBody body, ref float nearest)
        {
            Vector3 center = body.WorldCenterOfMass;
            Vector3 way = center - _ray.Origin;
            float along = Vector3.Dot(way, _ray.Direction);
            if (along < -body.Reach || along > nearest + body.Reach || way.SquareLength - along * along > body.Reach * body.Reach)
                return;
            foreach (SolidCollider collider in body.Colliders)
            {
                if ((layers & (1 << collider.SceneObject.Layer)) == 0 || collider.Shape is not { } shape)
                    continue;
                if (shape.Solid.WithPose(center, body.Rotation).Cast(in _ray, ref nearest, out Vector3 normal))
                {
                    Collider = collider;
                    Normal = normal;
                    Triangle = -1;
                }
            }
        }

        public readonly bool TryGetHit(float nearest, out RayHit hit)
        {
            hit = default;
            if (Collider is null)
                return false;
            hit.Collider = Collider;
            hit.Distance = nearest;
            hit.Point = _ray.Origin + _ray.Direction * nearest;
            hit.Normal = Normal;
            hit.Triangle = Triangle;
            return true;
        }
    }

    // The layers on which bodies have colliders.
    private static int _bodyLayers;

    /// <summary>Finds the nearest collider on a ray. Outside the main thread, only finds static colliders.</summary>
    public static bool RayCast(Vector3 origin, Vector3 direction, float length, out RayHit hit, int layers = DefaultRayLayers)
    {
        hit = default;
        if (_isSceneStale && MainThread.IsCurrent)
            Sync();
        direction = direction.Normalized;
        if (direction.SquareLength == 0f || !(length >= 0f))
            return false;
        StaticScene scene = _scene;
        var ray = new TreeRay(origin, direction);
        var search = new Search(scene, in ray, layers);
        scene.Tree.Cast(in ray, ref length, ref search);
        search.TestBodies(ref length);
        return search.TryGetHit(length, out hit);
    }

    public static bool RayCast(Ray ray, float length, out RayHit hit, int layers = DefaultRayLayers) =>
        RayCast(ray.Origin, ray.Direction, length, out hit, layers);

    internal static void NoteLayer(SolidCollider collider) => _bodyLayers |= 1 << collider.SceneObject.Layer;

    internal static bool RayCast(Collider collider, Ray ray, float length, out RayHit hit)
    {
        Sync();
        var treeRay = new TreeRay(ray.Origin, ray.Direction);
        var search = new Search(_scene, in treeRay, -1);
        if (collider.Slot >= 0)
            search.Test(_staticColliders[collider.Slot].Item!, ref length);
        else if (collider.Body is not null)
            search.Test(collider.Body, ref length);
        return search.TryGetHit(length, out hit);
    }
}
