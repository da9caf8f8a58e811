namespace Zorvik.Driving;

internal static class TopView
{
    /// <summary>Adds second texture coordinates for lightmaps, projected from above.</summary>
    public static Mesh SpreadOut(this Mesh mesh)
    {
        Bounds bounds = mesh.Bounds;
        Vector3 size = Vector3.Max(bounds.Size, Vector3.One * 0.01f);
        mesh.Uv2 = [.. mesh.Vertices.Select(place => new Vector2((place.X - bounds.Min.X) / size.X, (place.Z - bounds.Min.Z) / size.Z))];
        return mesh;
    }
}
