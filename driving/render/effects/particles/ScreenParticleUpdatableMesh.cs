namespace Zorvik.Graphics;

/// <summary>Contains one quad per particle, in the plane of the x and z axes.</summary>
public sealed class ScreenParticleUpdatableMesh
{
    public Mesh? Mesh;
    public int[] Indices;
    public Vector3[] Vertices;
    public Color[] Colors;

    // `Uv1` has the texture coordinates. `Uv2` has the particle's age, from 0 to 1, and its speed.
    public Vector2[] Uv1;
    public Vector2[] Uv2;

    public ScreenParticleUpdatableMesh(int elementCount)
    {
        Mesh = new Mesh("Screen particles");
        Mesh.MarkDynamic();
        Indices = new int[6 * elementCount];
        Vertices = new Vector3[4 * elementCount];
        Colors = new Color[Vertices.Length];
        Uv1 = new Vector2[Vertices.Length];
        Uv2 = new Vector2[Vertices.Length];
        ReadOnlySpan<Vector2> corners = [new(1f, 1f), new(1f, 0f), new(0f, 1f), new(0f, 0f)];
        ReadOnlySpan<Color> colors = [new(0f, 1f, 0f), new(0f, 0f, 1f), new(1f, 0f, 0f), new(1f, 0.92156863f, 0.015686275f)];
        ReadOnlySpan<int> triangles = [0, 1, 2, 2, 1, 3];
        for (int i = 0; i < elementCount; i++)
        {
            corners.CopyTo(Uv1.AsSpan(4 * i));
            corners.CopyTo(Uv2.AsSpan(4 * i));
            colors.CopyTo(Colors.AsSpan(4 * i));
            for (int k = 0; k < triangles.Length; k++)
                Indices[6 * i + k] = 4 * i + triangles[k];
        }
    }

    public void CommitArraysToMesh()
    {
        if (Mesh is not { } mesh)
            return;
        mesh.SetVertices(Vertices);
        mesh.SetColors(Colors);
        mesh.SetUv(0, Uv1);
        mesh.SetUv(1, Uv2);
        // The indices never change, so set them only once. The bounds leave room for particles that move off the screen.
        if (mesh.SubMeshCount == 0)
        {
            mesh.SetTriangles(Indices, updateBounds: false);
            mesh.Bounds = new Bounds(new Vector3(0.5f, 0f, 0.5f), Vector3.One * 4f);
        }
        mesh.Upload();
    }

    public void Destroy()
    {
        EngineObject.DestroyNow(Mesh);
        Mesh = null;
        Indices = [];
        Vertices = [];
        Colors = [];
        Uv1 = [];
        Uv2 = [];
    }
}
