/*
 * Checks the meshes and materials of ribbons and the matrix of a projector. The graph test needs
 * no frames, because the graph changes its mesh directly when it is split, merged or cleared. The
 * trail and the projector do their work during frames, so those tests set the fields first, step
 * the game and then read the material.
 */
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;
using Zorvik.Rendering;
using static Zorvik.Rendering.BezierGraph;

namespace Zorvik.Tests.Render;

/// <summary>Tests the ribbons that show roads and paths, and a projector that follows its target.</summary>
public sealed class RibbonTests : EngineTest
{
    [Fact]
    public void BezierGraphHighlightsTheSelectedCurveSections()
    {
        var graph = new BezierGraph([Straight(0f), Straight(50f)]);
        Mesh mesh = graph.Mesh!;
        // Each curve has 10 quads with 4 vertices and 6 indices each, so two curves give 80
        // vertices and 120 indices. Neighbouring quads don't share vertices.
        Assert.Equal(80, mesh.VertexCount);
        Assert.Equal(120, mesh.Triangles.Length);
        Assert.Equal(20f, Vector3.Distance(mesh.Vertices[0], mesh.Vertices[1]));
        // Red holds the position along the curve: the first quad goes from 0 to 0.1, the next from
        // 0.1 to 0.2.
        Assert.Equal([0f, 0f, 0.1f, 0.1f, 0.1f, 0.1f, 0.2f], mesh.Colors.Take(7).Select(static color => MathF.Round(color.R, 2)));

        // The graph has only curves 0 and 1, so the entry for curve 7 must be ignored.
        graph.SplitBeziers(
            new BezierSubCurve(0, 0f, 0.4f, true),
            new BezierSubCurve(1, 0.6f, 1f, true),
            new BezierSubCurve(7, 0f, 1f, true)
        );
        // Green marks a split curve and blue holds the cut inside it. Alpha is 0 where the
        // selected part runs from the start to the cut, and 1 where it runs from the cut to the
        // end.
        Assert.All(mesh.Colors.Take(40), static color => Assert.Equal((1f, 0.4f, 0f), (color.G, MathF.Round(color.B, 2), color.A)));
        Assert.All(mesh.Colors.Skip(40), static color => Assert.Equal((1f, 0.6f, 1f), (color.G, MathF.Round(color.B, 2), color.A)));
        graph.MergeBeziers();
        Assert.True(!graph.IsGraphSplitted() && mesh.Colors.All(static color => color.G == 0f));
        graph.Clear();
        graph.SplitBeziers(new BezierSubCurve(0, 0f, 1f, true));
        ExpectError("Cannot split");

        static Bezier Straight(float z) => new(new(0f, 0f, z), new(33f, 0f, z), new(67f, 0f, z), new(100f, 0f, z));
    }

    [Fact]
    public void TrailAnimatorExtendsTheTrailAlongItsCurve()
    {
        var holder = new SceneObject("Way");
        var way = holder.AddComponent<Trail>();
        way.Material = new Material(Shader.Find(GameShaders.Trail)!);
        way.Completion = 0.3f;
        var sparks = new SceneObject("Sparks").AddComponent<ParticleSystem>();
        var animator = new SceneObject("Growth").AddComponent<TrailAnimator>();
        animator._trail = way;
        animator._particule1 = sparks;
        animator._moveCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        animator.Duration = 2f;
        // 61 frames are about one second, half of the duration, and the linear curve turns that
        // into 0.5. The completion of 0.3 set above is overwritten.
        StepFrames(61);
        Material material = holder.GetComponent<MeshRenderer>()!.SharedMaterial!;
        Assert.Equal(0.5f, material.GetFloat("_Completion"), 0.02f);
        Assert.Equal(way.GetBezierPosition(way.Completion), sparks.Transform.LocalPosition);
        // Creating the trail again must reuse its renderer instead of adding a second one.
        way.Create();
        Assert.Single(holder.GetComponents<MeshRenderer>());
        // Together with the first 61 frames this passes the two seconds, so the animator ends at
        // exactly 1 and switches off itself and its particles.
        StepFrames(70);
        Assert.Equal(1f, way.Completion);
        Assert.False(animator.SceneObject.ActiveSelf);
        Assert.False(sparks.SceneObject.ActiveSelf);
    }

    [Fact]
    public void ProjectorTurnsTowardsItsMovingTarget()
    {
        var lamp = new SceneObject("Lamp").AddComponent<Projector>();
        lamp.Transform.Position = new Vector3(0f, 10f, 0f);
        lamp.Target = new SceneObject("Place").Transform;
        StepFrames(1);
        // The target is straight below, but the projector doesn't turn while it has no material.
        Assert.Equal(Vector3.Forward, lamp.Transform.Forward);
        lamp.Material = new Material(Shader.Find(GameShaders.Projected)!);
        foreach (float x in new[] { 4f, -9f })
        {
            lamp.Target.Position = new Vector3(x, 0f, 3f);
            StepFrames(1);
            // After the division by W, 0.5 is the middle of the projected picture, so the target
            // must be in its centre wherever it moves.
            Vector4 seen = lamp.Material.GetMatrix("_ProjectorMatrix") * new Vector4(x, 0f, 3f, 1f);
            Assert.Equal(0.5f, seen.X / seen.W, 0.001f);
            Assert.Equal(0.5f, seen.Y / seen.W, 0.001f);
        }
    }
}
