/*
 * Generates random roads from a seed and applies the generator's steps one at a time. The Generate
 * helper seeds the shared random source, adds an enabled generator and steps frames until it
 * stops, whereas the second test disables the component and calls its steps directly. Both work on
 * the Track of the base class, so each step sees the road left by the one before.
 */
using Zorvik.TrackNetwork;
using Zorvik.TrackNetwork.Generator;
using TrackGenerator = Zorvik.OlderTrack.TrackGenerator;

namespace Zorvik.Tests.Tracks;

/// <summary>Randomly generated tracks of the older kind.</summary>
public sealed class OlderGeneratorTests : OlderRoad
{
    public OlderGeneratorTests() => (TrackTools.IsEditor, Track._autoDeform) = (true, false);

    /// <summary>
    /// The flag is static and would outlive this test, so it is reset before the base class cleans
    /// up.
    /// </summary>
    public override void Dispose()
    {
        TrackTools.IsEditor = false;
        base.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void SameSeedGeneratesTheSameRoad(bool isRing)
    {
        Vector3[] first = Generate(seed: 3, isRing);
        Assert.Equal(isRing, Track.IsClosed);
        Assert.InRange(first.Length, 41, 51);
        Assert.All(first.Zip(first.Skip(1)), static piece => Assert.InRange(Vector3.Distance(piece.First, piece.Second), 30f, 75f));
        Assert.Equal(first, Generate(seed: 3, isRing));
        if (isRing)
            Assert.Equal(0f, Vector3.Distance(first[0], first[^1]), 0.01f);
        else
            Assert.NotEqual(first, Generate(seed: 4, isRing));
        for (int i = 0; i < first.Length; i++)
        {
            // Vertices at least four apart must keep 40 units of distance, so the road does not
            // cross itself. The last four are left out because in a ring they come back to the
            // start.
            for (int j = i + 4; j < first.Length - 4; j++)
                Assert.True(Vector3.Distance(first[i], first[j]) > 40f, $"{i} and {j}");
        }
    }

    [Fact]
    public void TrackGeneratorStepsCanBeAppliedSeparately()
    {
        Lay(11);
        for (int i = 0; i < 11; i++)
            ((IGeneratedTrack)Track).SetLocalCurvature(i, 36f);
        TrackGenerator generator = new SceneObject("tool").AddComponent<TrackGenerator>();
        // An enabled generator starts by itself when frames are stepped, which would overwrite the
        // road laid here.
        generator.Enabled = false;
        generator.Slopes.Curves.Add(
            new CurveItem { Selected = true, Curve = new AnimationCurve(new Keyframe(0f, 7f), new Keyframe(1f, 7f)) }
        );
        generator.ApplySlope();
        Assert.All(Track.Vertices, static vertex => Assert.Equal(7f, vertex.Position.Y, 0.01f));
        generator.ScaleRoadSide.MaxCurvature = 36f;
        generator.ApplyScaleRoadSide();
        // Vertex 5 bends by exactly MaxCurvature, so its verges take the extreme ratios, 0.1 on
        // the left and 3 on the right.
        Assert.Equal(0.1f, MathF.Round(Track.GetVertex(5).LeftSideWidthRatio, 2));
        Assert.Equal(3f, MathF.Round(Track.GetVertex(5).RightSideWidthRatio, 2));

        // Ten blocks make a full turn.
        TrackGenerator.SimpleCloseTrack(Track);
        Assert.Equal(10, Track.Blocks.Count);
        Assert.InRange(Vector3.Distance(Track.FirstVertex.Position, Track.LastVertex.Position), 0f, 5f);
        generator.SubBlockModels = Track.subBlocks with { leftRoadSide = null };
        generator.ApplySubBlocks();
        Build();
        Assert.All(Track.Blocks, static block => Assert.Null(block.SubBlockModels.leftRoadSide));
    }

    private Vector3[] Generate(int seed, bool isRing)
    {
        // Seeding must come before the generator draws any number, or equal seeds would not give
        // equal roads.
        SharedRandom.Seed(seed);
        TrackGenerator generator = new SceneObject("generator").AddComponent<TrackGenerator>();
        generator.CreateDefaultPatterns();
        generator.TryClose = isRing;
        generator.DisplayProgression = false;
        generator.SubBlocksAutoApply = false;
        // The first two frames are stepped regardless, since the generator may not report that it
        // is running yet. After 300 frames the loop gives up and the assertion below fails.
        for (int i = 0; i < 300 && (i < 2 || generator.IsRunning); i++)
            StepFrames(1);
        Assert.False(generator.IsRunning);
        // Destroyed at once so that the next call does not find two generators working on the same
        // track.
        EngineObject.DestroyNow(generator.SceneObject);
        return [.. Track.Vertices.Select(static vertex => vertex.Position)];
    }
}
