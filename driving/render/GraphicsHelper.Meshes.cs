namespace Zorvik.Graphics;

// Changes the vertices of meshes.
public abstract partial class GraphicsHelper
{
    /// <summary>Applies a transform to the vertices of a mesh.</summary>
    public static void FreezeTransform(Transform transform, Mesh mesh) => FreezeTransform(transform.LocalToWorld, mesh);

    public static void FreezeTransform(in Matrix4x4 matrix, Mesh mesh) => FreezeTransform(matrix, mesh, 0, mesh.VertexCount);

    /// <param name="end">Index after the last vertex to transform.</param>
    public static void FreezeTransform(in Matrix4x4 matrix, Mesh mesh, int start, int end)
    {
        Vector3[] vertices = mesh.Vertices;
        for (int i = start; i < end; i++)
            vertices[i] = matrix.MultiplyPoint(vertices[i]);
        mesh.Vertices = vertices;
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
    }
}
