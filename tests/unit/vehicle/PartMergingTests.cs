/*
 * Checks how a car's part renderers are combined into shared meshes, and how object names are read
 * for this. The first test builds a car of 17 boxes, merges it and inspects the vertices, part
 * numbers and bounds of the result. The second covers the name helpers for levels of detail and
 * suffixes.
 */
using Vehicle;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Racing.Rendering.VehiclePartsMerger;
using Zorvik.Rendering;

namespace Zorvik.Tests.Vehicle;

/// <summary>Tests the merging of a car's moving parts into few meshes.</summary>
public sealed class PartMergingTests : EngineTest
{
    private static readonly Shader _shader = Shader.Find(GameShaders.CarOpaque)!;

    [Fact]
    public void UpToSixteenPartsAreMergedIntoOneMesh()
    {
        var car = new SceneObject("Car");
        var nodes = new Dictionary<Transform, List<Renderer>>();
        var renderers = new List<Renderer>();
        var material = new Material(_shader) { Name = "Metal" };
        // One part more than a mesh can take, so that a second mesh must be created.
        for (int i = 0; i < 17; i++)
        {
            var part = new SceneObject($"Part{i}");
            part.Transform.SetParent(car.Transform, keepWorldPlace: false);
            part.Transform.LocalPosition = new Vector3(i, 0f, 0f);
            // A hidden part has a scale of 0, but is merged in its normal size.
            if (i == 3)
                part.Transform.LocalScale = Vector3.Zero;
            var piece = new SceneObject("Piece", typeof(MeshFilter), typeof(MeshRenderer));
            piece.Transform.SetParent(part.Transform, keepWorldPlace: false);
            // The piece sits 5 m above its part. The merged vertices must keep this offset, which
            // a part scaled to 0 would lose.
            piece.Transform.LocalPosition = new Vector3(0f, 5f, 0f);
            piece.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box(1f, 1f, 1f);
            MeshRenderer renderer = piece.GetComponent<MeshRenderer>()!;
            renderer.SharedMaterial = material;
            renderers.Add(renderer);
            nodes.Add(part.Transform, [renderer]);
        }
        var merged = new Dictionary<Renderer, List<Transform>>();
        var created = new List<Renderer>();
        var bounds = new Bounds(Vector3.Zero, Vector3.One * 40f);
        VehiclePartsShaderMerger.Merge(car, _shader.Name, renderers, nodes, merged, created, bounds);

        // The merger fills the dictionary with the transforms behind each created renderer, in the
        // order of the parts.
        Assert.Equal([16, 1], created.Select(made => merged[made].Count));
        Mesh first = created[0].GetComponent<MeshFilter>()!.SharedMesh!;
        int corners = Shapes.Box(1f, 1f, 1f).VertexCount;
        // The fourth texture coordinate tells which part a vertex belongs to, as index / 15.
        // Vertex 3 * corners is the first one of part 3, so it holds 3 / 15 = 0.2, and part 15
        // holds 1.
        Assert.Equal([0f, 3f / 15f, 1f], ((int[])[0, 3 * corners, 15 * corners]).Select(vertex => first.Uv4[vertex].X));
        // A box of 1 m reaches 0.5 m above and below its centre, so heights lie between 4.5 and
        // 5.5. Hidden part 3 is included.
        Assert.All(first.Vertices, static vertex => Assert.Equal(5f, vertex.Y, 0.51f));
        Assert.Equal(bounds, first.Bounds);
        // The source renderers are destroyed, and a destroyed engine object compares equal to
        // null.
        Assert.All(renderers, static renderer => Assert.True(renderer == null));
    }

    [Fact]
    public void LevelOfDetailIsReadFromTheObjectName()
    {
        SceneObject[] things =
        [
            .. new[] { "Wing_RES2", "Wing_RES", "Wing_RESx", "Wing_RES12", "Wing" }.Select(static name => new SceneObject(
                name,
                typeof(MeshRenderer)
            )),
        ];
        // The level is the single digit after "_RES", so "_RES12" gives 1. A missing digit or a
        // letter gives -1.
        Assert.Equal([2, -1, -1, 1, -1], things.Select(static thing => LODHelper.ComputeLod(thing.GetComponent<MeshRenderer>()!)));
        Dictionary<int, List<SceneObject>> levels = LODHelper.SplitLODs([.. things, new SceneObject("Nothing to see_RES0")]);
        // The object named "_RES0" has no renderer, so no level 0 appears.
        Assert.Equal([-1, 1, 2], levels.Keys.Order());
        string suffix = "";
        ObjectMerger.FindSuffix("Part_Front(Clone)", ref suffix);
        // The suffix runs from the underscore to the bracket that a cloned object's name carries.
        Assert.Equal("Front", suffix);
    }
}
