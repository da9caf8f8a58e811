namespace Zorvik.Tests.Engine;

public class FarShapeTests : EngineTest
{
    /// <summary>
    /// From afar, a wall keeps its shape and a pebble disappears. Ground isn't simplified, because gaps would open between its pieces.
    /// </summary>
    [Fact]
    public void DistantMeshDropsSmallParts()
    {
        int[] wall = Shapes.Box(40f, 3f, 4f).Triangles;
        Mesh scenery = new MeshBuilder()
            .Add(Shapes.Box(40f, 3f, 4f), Matrix4x4.Translate(new Vector3(0.6f, 0f, 0.6f)))
            .Add(Shapes.Box(0.05f, 0.05f, 0.05f), Matrix4x4.Translate(new Vector3(0.6f, 0.08f, 9f)))
            .Build("Scenery");
        int[] triangles = scenery.Triangles;
        int[] left = new int[triangles.Length];
        Assert.True(DistantMesh.CanSimplify(scenery, triangles.Length));
        Assert.Equal(wall.Length, DistantMesh.Find(scenery, 0, triangles, left));
        Assert.All(left[..wall.Length], corner => Assert.True(scenery.Vertices[corner].Z < 5f));

        Mesh hill = Shapes.Sphere(50f, 24, 12);
        Assert.False(DistantMesh.CanSimplify(hill, hill.Triangles.Length));
    }

    /// <summary>A distant road keeps every third row of its vertices and the last row.</summary>
    [Fact]
    public void DistantRoadKeepsEveryThirdRow()
    {
        const int columns = 2;
        const int rows = 7;
        const int width = columns + 1;
        var road = new List<int>();
        for (int a = 0; a < rows * width; a++)
            if (a % width < columns)
                road.AddRange([a, a + width + 1, a + 1, a, a + width, a + width + 1]);
        int[] triangles = [.. road.SkipLast(3)];
        int[] left = new int[triangles.Length];
        int count = DistantSurface.Find((rows + 1) * width, 0, triangles, left);
        Assert.Equal([0, 3, 6, 7], left[..count].Select(static corner => corner / width).Distinct().Order());
        // The result has two merged rows and the last one, which lacks a triangle.
        Assert.Equal(2 * columns * 6 + 6 + 3, count);
    }

    [Theory]
    [InlineData(100f, -1)]
    [InlineData(300f, 0)]
    [InlineData(900f, 1)]
    public void DistantMeshIsCoarserAtLargerDistances(float distance, int step) =>
        Assert.Equal(step, DistantMesh.StepAt(distance * distance));
}
