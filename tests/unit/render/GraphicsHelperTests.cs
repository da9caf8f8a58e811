/*
 * Checks the geometry helpers against small results that can be worked out by hand: vertex and
 * index counts, the winding of faces, camera distances, and planes of an identity matrix. The
 * tests call GraphicsHelper directly and need no frames.
 */
using Zorvik.Graphics;

namespace Zorvik.Tests.Render;

/// <summary>Tests the helpers that create meshes, cameras and frustum planes.</summary>
public sealed class GraphicsHelperTests : GameTest
{
    [Fact]
    public void QuadMeshIsSplitIntoCells()
    {
        Mesh one = GraphicsHelper.BuildQuadMesh(1, horizontal: false, createUv2: false);
        Assert.Equal([new(0.5f, 0.5f, 0f), new(0.5f, -0.5f, 0f), new(-0.5f, 0.5f, 0f), new(-0.5f, -0.5f, 0f)], one.Vertices);
        // Both triangles share the diagonal between vertices 1 and 2 and have the same winding.
        Assert.Equal([0, 1, 2, 2, 1, 3], one.Triangles);
        Assert.Empty(one.Uv2);
        Mesh four = GraphicsHelper.BuildQuadMesh(2, horizontal: true, createUv2: true);
        // Cells do not share vertices: 2 x 2 cells with 4 vertices and 6 indices each make 16 and
        // 24.
        Assert.Equal((16, 24), (four.VertexCount, four.Triangles.Length));
        Assert.All(four.Vertices, static place => Assert.Equal(0f, place.Y));
        Assert.Equal(four.Uv, four.Uv2);

        GraphicsHelper.DuplicateMeshArrays(one);
        // The copy's indices are shifted by the 4 vertices already there, so 0, 1, 2 becomes 4, 5,
        // 6.
        Assert.Equal([0, 1, 2, 2, 1, 3, 4, 5, 6, 6, 5, 7], one.Triangles);
        // The light mesh keeps the triangles and the requested fields, so its normals are empty.
        Mesh light = GraphicsHelper.CreateLightMesh(four, MeshFieldsData.UV0);
        Assert.Equal(four.Uv.Length, light.Uv.Length);
        Assert.Empty(light.Normals);
        Assert.Equal(24, light.Triangles.Length);
        // The four corners of a quad repeat, so the fifth and sixth vertices start over.
        Assert.Equal(
            [new(0f, 0f), new(1f, 0f), new(0f, 1f), new(1f, 1f), new(0f, 0f), new(1f, 0f)],
            GraphicsHelper.GenerateQuadUVs(new Vector3[6])!
        );
        Assert.Null(GraphicsHelper.GenerateQuadUVs(new Vector3[5]));
        ExpectError("wrong dimension : 5");
    }

    [Fact]
    public void GeoSpheresAndTrailsHaveCompleteMeshes()
    {
        // The sphere starts with 8 faces, and each cut splits a face into four: 3 cuts give 8 x 64
        // = 512 faces, or 1536 indices.
        foreach ((int cuts, int vertices, int indices) in new[] { (0, 13, 24), (1, 27, 96), (3, 279, 1536) })
        {
            Mesh ball = GraphicsHelper.BuildGeoSphere(cuts, 1f);
            Assert.Equal((vertices, indices), (ball.VertexCount, ball.Triangles.Length));
            int[] triangles = ball.Triangles;
            Vector3[] points = ball.Vertices;
            for (int i = 0; i < triangles.Length; i += 3)
            {
                // Every face points outwards and has an area.
                Vector3 a = points[triangles[i]];
                Vector3 b = points[triangles[i + 1]];
                Vector3 c = points[triangles[i + 2]];
                // The sum of the corners points from the sphere's centre through the face. A face
                // without area has a zero cross product, so the strict comparison rejects it as
                // well as one facing inwards.
                Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), a + b + c) > 0f, $"{cuts} cuts, face {i / 3}");
            }
        }
        var curve = new Bezier(default, Vector3.Forward, Vector3.Forward * 2f, Vector3.Forward * 3f);
        // One point along the curve is too few for a trail and gives an empty mesh, not an error.
        Assert.Equal(0, GraphicsHelper.GenerateTrailMesh(curve, 1).VertexCount);
        Mesh trail = GraphicsHelper.GenerateTrailMesh(curve, 2);
        Assert.Equal((9, 24), (trail.VertexCount, trail.Triangles.Length));
    }

    [Fact]
    public void CameraAroundBoundsSeesTheWholeBox()
    {
        CameraParameters eye = GraphicsHelper.ComputeCameraAroundBounds(
            Vector3.Forward,
            new Bounds(default, new Vector3(4f, 2f, 1f)),
            false
        );
        // The far plane is the longest side times the square root of two, 4 x 1.4142, and the
        // camera stands back by half of that.
        Assert.Equal(5.6568f, eye.zFar, 4);
        Assert.Equal(-2.8284f, eye.position.Z, 4);
        // Tiny bounds are treated as 0.1 in size, which gives 0.14142 and not 0.014142.
        Assert.Equal(
            0.14142f,
            GraphicsHelper.ComputeCameraAroundBounds(Vector3.Up, new Bounds(default, Vector3.One * 0.01f), false).zFar,
            5
        );

        var planes = new Plane[6];
        GraphicsHelper.ExtractFrustumPlanesOpenGL(Matrix4x4.Identity, planes);
        Assert.All(planes, static plane => Assert.Equal((1f, 1f), (plane.Normal.Length, plane.Distance)));
        // The box is 1 wide, so at 1.4 it begins at 0.9, inside the limit of 1, and at 1.6 it
        // begins at 1.1, outside.
        Assert.True(GraphicsHelper.TestPlanesAABB(planes, new Bounds(Vector3.Right * 1.4f, Vector3.One)));
        Assert.False(GraphicsHelper.TestPlanesAABB(planes, new Bounds(Vector3.Right * 1.6f, Vector3.One)));
        GraphicsHelper.ExtractFrustumPlanesD3D(Matrix4x4.Identity, planes);
        // Depth starts at 0 in Direct3D and not at -1 as in OpenGL, so the near plane passes
        // through the origin.
        Assert.Equal(0f, planes[4].Distance);

        // The point in the middle of the projector's volume maps to the centre of the texture.
        Matrix4x4 projector = default;
        GraphicsHelper.ComputeProjectorOrthoMatrix(
            ref projector,
            2f,
            0f,
            10f,
            Vector3.Up * 5f,
            Vector3.Down,
            Vector3.Forward,
            Vector3.Right
        );
        Assert.True((projector.MultiplyPoint(default) - Vector3.One * 0.5f).Length < 1e-5f);
        // The size of 2 is half the width, so a point 2 m to the right lands on the texture's
        // edge.
        Assert.Equal(1f, projector.MultiplyPoint(new Vector3(2f, 0f, 0f)).X, 5);
    }
}
