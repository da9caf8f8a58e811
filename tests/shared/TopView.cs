namespace Zorvik.Driving;

internal static class TopView
{
    /// <summary>Gives a mesh second texture coordinates, so that it can be lit: as one sees it from above.</summary>
    public static Mesh SpreadOut(this Mesh mesh)
    {
        Bounds bounds = mesh.Bounds;
        Vector3 size = Vector3.Max(bounds.Size, Vector3.One * 0.01f);
        mesh.Uv2 = [.. mesh.Vertices.Select(place => new Vector2((place.X - bounds.Min.X) / size.X, (place.Z - bounds.Min.Z) / size.Z))];
        return mesh;
    }
}
