namespace Zorvik.TrackNetwork;

/// <summary>Looks for places on a mesh that lies somewhere in the world.</summary>
public static class MeshExtensions
{
    /// <summary>The vertex nearest to a position, in the world; the position itself for an empty mesh.</summary>
    public static Vector3 FindClosestVertice(this Mesh mesh, Transform relativeTransform, Vector3 position) =>
        FindClosest(mesh, relativeTransform, position) is >= 0 and int found ? relativeTransform.TransformPoint(mesh.Vertices[found]) : position;

    public static Vector3 FindClosestVerticeNormal(this Mesh mesh, Transform relativeTransform, Vector3 position) =>
        FindClosest(mesh, relativeTransform, position) is >= 0 and int found ? relativeTransform.TransformDirection(mesh.Normals[found]) : Vector3.Up;

    private static int FindClosest(Mesh mesh, Transform transform, Vector3 position)
    {
        Vector3 local = transform.InverseTransformPoint(position);
        (int found, float nearest) = (-1, float.PositiveInfinity);
        Vector3[] vertices = mesh.Vertices;
        for (int i = 0; i < vertices.Length; i++)
        {
            float distance = (vertices[i] - local).SquareLength;
            if (distance < nearest) (found, nearest) = (i, distance);
        }
        return found;
    }
}
