namespace Zorvik.Tests.Engine;

public class MeshTests : EngineTest
{
    public static TheoryData<string, Mesh> Solids =>
        new()
        {
            { "box", Shapes.Box(1f, 2f, 3f) },
            { "bevelled box", Shapes.Box(1f, 2f, 3f, 0.1f) },
            { "sphere", Shapes.Sphere() },
            { "cylinder", Shapes.Cylinder() },
            { "flat cone", Shapes.Cylinder(1f, 2f, 6, 0f, smooth: false) },
        };

    /// <summary>A face with the wrong winding order is a hole in the image.</summary>
    [Theory, MemberData(nameof(Solids))]
    public void EveryFaceOfASolidLooksOutwards(string name, Mesh solid)
    {
        Vector3[] vertices = solid.Vertices;
        Vector3[] normals = solid.Normals;
        int[] triangles = solid.Triangles;
        Assert.NotEmpty(triangles);
        for (int i = 0; i < triangles.Length; i += 3)
        {
            Vector3 a = vertices[triangles[i]];
            Vector3 b = vertices[triangles[i + 1]];
            Vector3 c = vertices[triangles[i + 2]];
            Vector3 face = Vector3.Cross(b - a, c - a);
            if (face.Length < 1e-6f)
                continue;
            Assert.True(Vector3.Dot(face, a + b + c) > 0f, $"{name}: triangle {i / 3} looks inwards");
            Assert.True(Vector3.Dot(face, normals[triangles[i]]) > 0f, $"{name}: the normal of triangle {i / 3} is turned round");
        }
    }

    [Fact]
    public void NormalsOfATinyBevelledBoxHaveUnitLength() =>
        Assert.All(Shapes.Box(0.02f, 0.02f, 0.02f, bevel: 0.001f).Normals, static normal => Assert.Equal(1f, normal.Length, 3));

    [Fact]
    public void MeshBoundsIgnoreUnusedPooledVertices()
    {
        var mesh = new Mesh("pooled") { Vertices = [default, Vector3.Up, Vector3.Right, new Vector3(900f, 900f, 900f)] };
        mesh.Triangles = [0, 1, 2, 0, 0, 0, 3, 3, 3];
        Assert.Equal(new Vector3(1f, 1f, 0f), mesh.Bounds.Size);
    }

    [Fact]
    public void MeshAndItsCopyChangeIndependently()
    {
        Mesh original = Shapes.Box();
        Mesh copy = original.Copy();
        Vector3[] moved = [.. copy.Vertices.Select(vertex => vertex + Vector3.Up)];
        copy.Vertices = moved;
        copy.SetTriangles([0, 1, 2]);
        Assert.Equal(0.5f, original.Bounds.Max.Y);
        Assert.Equal(-0.5f, original.Vertices.Min(vertex => vertex.Y));
        Assert.Equal(36, original.Triangles.Length);
        original.SetNormals(moved);
        Assert.NotEqual(moved, copy.Normals);
    }

    [Fact]
    public void InvalidMeshDataIsRejectedAndNamesTheMesh()
    {
        var mesh = new Mesh("wheel") { Vertices = [default, Vector3.Up, Vector3.Right] };
        mesh.Normals = [Vector3.Up];
        ExpectError("wheel has 3 vertices, but 1 values");
        mesh.Triangles = [0, 1, 3];
        ExpectError("wheel has 3 vertices, but an index says 3");
        Assert.Empty(mesh.Normals);

        mesh.Upload(dropMemoryCopy: true);
        Assert.Empty(mesh.Vertices);
        ExpectError("wheel no longer has its data");
    }

    [Fact]
    public void QuadsBecomeTwoTrianglesWithTheSameFacing()
    {
        var mesh = new Mesh { Vertices = [default, Vector3.Up, new Vector3(1f, 1f, 0f), Vector3.Right] };
        mesh.SetIndices([0, 1, 2, 3], MeshTopology.Quads);
        mesh.RecalculateNormals();
        Assert.Equal([0, 1, 2, 0, 2, 3], mesh.GetTriangles(0));
        Assert.All(mesh.Normals, normal => Assert.Equal(Vector3.Back, normal));
    }
}
