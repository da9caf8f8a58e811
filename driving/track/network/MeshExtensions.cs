namespace Zorvik.TrackNetwork;

/// <summary>Compares positions in the world with a mesh that is placed by a transform.</summary>
public static class MeshExtensions
{
    /// <summary>Returns the vertex nearest to a position, in world space. Returns the position itself for an empty mesh.</summary>
    public static Vector3 FindClosestVertice(this Mesh mesh, Transform relativeTransform, Vector3 position) =>
        FindClosest(mesh, relativeTransform, position) is >= 0 and int found
            ? relativeTransform.TransformPoint(mesh.Vertices[found])
            : position;

    public static Vector3 FindClosestVerticeNormal(this Mesh mesh, Transform relativeTransform, Vector3 position) =>
        FindClosest(mesh, relativeTransform, position) is >= 0 and int found
            ? relativeTransform.TransformDirection(mesh.Normals[found])
            : Vector3.Up;

    /// <summary>Returns whether a position is above or below one of the mesh's triangles.</summary>
    public static bool IsPositionInsideMesh(this Mesh mesh, Transform relativeTransform, Vector3 position)
    {
        Vector3 local = relativeTransform.InverseTransformPoint(position);
        Vector3[] vertices = mesh.Vertices;
        int[] triangles = mesh.Triangles;
        for (int i = 0; i + 2 < triangles.Length; i += 3)
            if (IsPointInsideTriangle(vertices[triangles[i]], vertices[triangles[i + 1]], vertices[triangles[i + 2]], local))
                return true;
        return false;
    }

    /// <summary>Returns whether the projection of a point onto the triangle's plane lies inside the triangle.</summary>
    public static bool IsPointInsideTriangle(Vector3 a, Vector3 b, Vector3 c, Vector3 point)
    {
        Vector3 toC = c - a;
        Vector3 toB = b - a;
        Vector3 way = point - a;
        float cc = Vector3.Dot(toC, toC);
        float cb = Vector3.Dot(toC, toB);
        float cw = Vector3.Dot(toC, way);
        float bb = Vector3.Dot(toB, toB);
        float bw = Vector3.Dot(toB, way);
        float scale = 1f / (cc * bb - cb * cb);
        float u = (bb * cw - cb * bw) * scale;
        float v = (cc * bw - cb * cw) * scale;
        return u >= 0f && v >= 0f && u + v < 1f;
    }

    private static int FindClosest(Mesh mesh, Transform transform, Vector3 position)
    {
        Vector3 local = transform.InverseTransformPoint(position);
        int found = -1;
        float nearest = float.PositiveInfinity;
        Vector3[] vertices = mesh.Vertices;
        for (int i = 0; i < vertices.Length; i++)
        {
            float distance = (vertices[i] - local).SquareLength;
            if (distance < nearest)
            {
                found = i;
                nearest = distance;
            }
        }
        return found;
    }
}
