namespace Zorvik.Tests.Engine;

public class FarShapeTests : EngineTest
{
    /// <summary>From afar a wall stays as it is, while a pebble before it goes; ground, whose corners fit the next piece, keeps all of them.</summary>
    [Fact]
    public void SmallThingsGoAndLargeOnesStay()
    {
        int[] wall = Shapes.Box(40f, 3f, 4f).Triangles;
        Mesh scenery = new MeshBuilder().Add(Shapes.Box(40f, 3f, 4f), Matrix4x4.Translate(new Vector3(0.6f, 0f, 0.6f)))
            .Add(Shapes.Box(0.05f, 0.05f, 0.05f), Matrix4x4.Translate(new Vector3(0.6f, 0.08f, 9f))).Build("Scenery");
        int[] triangles = scenery.Triangles, left = new int[triangles.Length];
        Assert.True(FarShape.IsFor(scenery, triangles.Length));
        Assert.Equal(wall.Length, FarShape.Find(scenery, 0, triangles, left));
        Assert.All(left[..wall.Length], corner => Assert.True(scenery.Vertices[corner].Z < 5f));

        Mesh hill = Shapes.Sphere(50f, 24, 12);
        Assert.False(FarShape.IsFor(hill, hill.Triangles.Length));
    }

    [Theory]
    [InlineData(100f, -1)]
    [InlineData(300f, 0)]
    [InlineData(900f, 1)]
    public void WhatIsFartherIsRougher(float distance, int step) => Assert.Equal(step, FarShape.StepAt(distance * distance));
}
