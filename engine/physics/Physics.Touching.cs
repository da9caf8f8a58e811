/*
 * Answers whether a sphere overlaps a collider on the given layers. CheckSphere calls Sync, then
 * queries the static scene's tree with the sphere's bounding box, and SphereSearch tests the
 * leaves found. Without a hit there, it goes through the bodies' colliders one by one. Squared
 * distances are compared with <=, so touching counts.
 */
namespace Engine;

public static partial class Physics
{
    private struct SphereSearch(StaticScene scene, Vector3 center, float radius, int layers) : BoxTree.IVisitor
    {
        public bool IsHit;

        public void Visit(int leaf, ref float nearest)
        {
            PlacedCollider item = scene.Items[scene.Tree.ItemOf(leaf)];
            // Once a hit is found, further leaves skip the exact test.
            if (!IsHit && (layers & (1 << item.Collider.SceneObject.Layer)) != 0)
                IsHit = Intersects(item, center, radius);
        }
    }

    /// <summary>Returns whether any collider intersects a sphere. Closed meshes are hollow.</summary>
    public static bool CheckSphere(Vector3 center, float radius, int layers = DefaultRayLayers)
    {
        Sync();
        Vector3 reach = new(radius, radius, radius);
        var search = new SphereSearch(_scene, center, radius, layers);
        _scene.Tree.Find(center - reach, center + reach, ref search);
        if (search.IsHit)
            return true;
        foreach (RigidBody body in _bodies)
        {
            // A body's Shape.Solid is relative to its centre of mass, so it is posed there, with
            // the exact rotation rather than the interpolated one.
            foreach (SolidCollider collider in body.Colliders)
                if (
                    (layers & (1 << collider.SceneObject.Layer)) != 0
                    && collider.Shape is { } shape
                    && Intersects(shape.Solid.WithPose(body.WorldCenterOfMass, body.Rotation), center, radius)
                )
                    return true;
        }
        return false;
    }

    private static bool Intersects(PlacedCollider item, Vector3 center, float radius)
    {
        if (item.Mesh is null)
            return Intersects(item.Solid, center, radius);
        Vector3 reach = new(radius, radius, radius);
        FindTriangles(item, center - reach, center + reach);
        foreach (int triangle in _triangles)
        {
            item.GetTriangle(triangle, out Vector3 a, out Vector3 b, out Vector3 c);
            if ((NearestOnTriangle(center, a, b, c) - center).SquareLength <= radius * radius)
                return true;
        }
        return false;
    }

    private static bool Intersects(in Solid solid, Vector3 center, float radius)
    {
        // In the solid's own axes, clamping to Half gives the nearest point of the box, and
        // solid.Radius rounds the box outwards. A centre inside has distance 0 and hits.
        Vector3 local = solid.Rotation.Inverse * (center - solid.Center);
        Vector3 nearest = Vector3.Min(Vector3.Max(local, -solid.Half), solid.Half);
        return (local - nearest).SquareLength <= (radius + solid.Radius) * (radius + solid.Radius);
    }

    private static Vector3 NearestOnTriangle(Vector3 point, Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a);
        float size = normal.SquareLength;
        if (size > 0f)
        {
            // Weights of c and b for the point's projection onto the plane. With a (0,0,0), b
            // (2,0,0), c (0,2,0) and point (0.5,0.5,3), both are 4 / 16 = 0.25, giving
            // (0.5,0.5,0).
            float ofC = Vector3.Dot(Vector3.Cross(b - a, point - a), normal) / size;
            float ofB = Vector3.Dot(Vector3.Cross(point - a, c - a), normal) / size;
            if (ofB >= 0f && ofC >= 0f && ofB + ofC <= 1f)
                return a + (b - a) * ofB + (c - a) * ofC;
        }
        // Beyond the face, or if the area is zero, the nearest point lies on an edge.
        Vector3 nearest = NearestOnEdge(a, b);
        ReadOnlySpan<Vector3> pointsOnOtherEdges = [NearestOnEdge(b, c), NearestOnEdge(c, a)];
        foreach (Vector3 other in pointsOnOtherEdges)
            if ((other - point).SquareLength < (nearest - point).SquareLength)
                nearest = other;
        return nearest;

        Vector3 NearestOnEdge(Vector3 from, Vector3 to)
        {
            Vector3 edge = to - from;
            float length = edge.SquareLength;
            return length > 0f ? from + edge * Maths.Clamp01(Vector3.Dot(point - from, edge) / length) : from;
        }
    }
}
