/*
 * Checks where road signs are placed along a track and how they become part of it. Lay must come
 * first, since it adds the blocks, bends them and creates their roads. One test then records the
 * callbacks of Signage as text, while the others assign the signage to the track's environment and
 * look at the built meshes or the debug shapes. The constructor supplies that environment and
 * turns shadow probes off.
 */
using Zorvik.Driving;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class RoadSignageTests : GameTest
{
    private readonly RoadSignage _signs = new() { CheckBarriers = false };
    private readonly List<string> _calls = [];
    private readonly TrackNetwork.Track _track;

    public RoadSignageTests()
    {
        _track = new SceneObject("track").AddComponent<TrackComponent>().Instance!;
        _track.RefEnvironment.Versionning(DataAsset.Create<TrackEnvironment>());
        _track.Profile.HaveShadowProbes = false;
    }

    // Each number is the angle of a block in degrees; positive angles bend left. Blocks are 64 m long.
    [Theory]
    [InlineData(new[] { 0f, 0f, 0f, 45f, 45f, 0f }, "turn left at 2", "stripe 98 m", "120 at 0", "90 at 1")]
    [InlineData(new[] { 0f, 0f, 45f, -45f, 0f }, "turns left at 1")]
    [InlineData(new[] { 0f, 0f, 45f, 0f, 0f, 45f, 0f }, "turn left at 1", "turn left at 4")]
    [InlineData(new[] { 0f, 0f, 20f, 0f })]
    public void SignsStandBeforeTurnsAndAlongThem(float[] curvatures, params string[] expected)
    {
        Lay(curvatures);
        _signs.Signage(
            _track,
            (turn, sign, _) =>
                Add(
                    turn.RightLocation,
                    $"turn{(MathF.Abs(turn.Turn.AngleInDeg) == float.MaxValue ? "s" : "")} "
                        + $"{(turn.Turn.AngleInDeg > 0f ? "left" : "right")} at {sign.Arc.ParentBlock!.Index}"
                ),
            (turn, first, last) => Add(turn.RightLocation, $"stripe {first.ComputeDistance(last):0} m"),
            (_, sign, right, start) => Add(right, $"{(start ? 120 : 90)} at {sign.Arc.ParentBlock!.Index}")
        );
        // Both lists are sorted, so the order in which Signage makes its calls doesn't matter.
        Assert.Equal(expected.Order(), _calls.Order());

        // Ignores the signs for the opposite direction, which are on the left.
        void Add(bool isRight, string call)
        {
            if (isRight)
                _calls.Add(call);
        }
    }

    [Fact]
    public void RoadSignsAreBuiltWithTheirTrackBlocks()
    {
        _signs.TurnLeftModel = new SceneObject("Left_PIVOT", typeof(MeshFilter), typeof(MeshRenderer));
        _signs.TurnLeftModel.GetComponent<MeshFilter>()!.SharedMesh = Shapes.Box(1f, 2f, 0.1f).SpreadOut();
        _signs.TurnLeftModel.GetComponent<MeshRenderer>()!.SharedMaterial = new Material(BuiltInShaders.Surface) { Name = "sign" };
        _track.Environment!.RoadSignage = _signs;
        Lay(0f, 0f, 0f, 45f, 45f, 0f);
        foreach (Block block in _track.Blocks)
            block.UpdateBounds();
        StepFrames(1);
        Bounds sign = Assert.Single(_track.BlocksMerger.RootBlockMeshes.GetComponentsInChildren<MeshRenderer>()).Bounds;
        // The turn begins after three blocks of 64 m, at z = 192, and the sign stands 50 m
        // earlier, near 142. Just the left model is set, hence a single renderer.
        Assert.Equal(3f * 64f - 50f, sign.Center.Z, 6f);
        Assert.Null(_track.GetComponent<TrackRoadSignage>());
    }

    [Fact]
    public void GizmosShowWhereSignsWillStand()
    {
        Lay(0f, 0f, 0f, 45f, 45f, 0f);
        _track.Environment!.RoadSignage = _signs;
        // No frame has been stepped since Lay, so the component is still there; the test above
        // finds it gone after one frame.
        _track.GetComponent<TrackRoadSignage>()!.ShowGizmos = true;
        Bounds shapes = Gizmos
            .Show("Shapes", _track.SceneObject!.Transform, ((IComponent)_track).OnDrawDebug)
            .GetComponent<MeshRenderer>()!
            .Bounds;
        Vector3 start = _track.Blocks[0].GetBezier().GetPosition(0f);
        Vector3 bend = _track.Blocks[4].GetBezier().GetPosition(0f);
        Assert.True(shapes.Contains(bend) && !shapes.Contains(start), $"{shapes.Min} to {shapes.Max}");

        var way = _signs.GetTurns(_track.RoadGraph, 50f, 30f, 175f, reverse: false).Paths[0];
        Assert.Equal(
            [1, 4],
            new[] { 0, 5 }.Select(block =>
                RoadSignage.GetOtherBlock(PathItem<RoadNode, RoadArc>.GetBegin(way, block)).Arc.ParentBlock!.Index
            )
        );
    }

    private void Lay(params float[] curvatures)
    {
        _track.BlockFactory.AddBlock(curvatures.Length);
        // Bends all the splines before the first Create, so that no road is built on a spline
        // whose shape is still to be set.
        for (int i = 0; i < curvatures.Length; i++)
            SplineTransformer.SetLocalCurvature(_track.Blocks[i].SplineArc, curvatures[i]);
        foreach (Block block in _track.Blocks)
            block.Create(editor: true);
    }
}
