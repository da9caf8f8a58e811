/*
 * Checks the editing tools for older tracks: exchanging roadside models, generating scenery, and
 * rebuilding only what a change affects. The tests run with the static editor flag set, which
 * Dispose clears again. Roadside models are found by name in the asset database, where the third
 * and fourth parts of a name say what the piece begins and ends with. Neighbouring blocks must
 * agree on these parts, so the tests register a model for each combination before they edit. Tests
 * of rebuilding change a vertex or block of a finished road and then let some frames pass.
 */
using Zorvik.OlderTrack;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.TrackNetwork.Generator;
using Block = Zorvik.OlderTrack.Block;
using BlockLandmark = Zorvik.OlderTrack.BlockLandmark;
using BlockLandmarkComponent = Zorvik.OlderTrack.BlockLandmarkComponent;
using SubBlockModelsEditor = Zorvik.OlderTrack.SubBlockModelsEditor;

namespace Zorvik.Tests.Tracks;

/// <summary>Tests the tools that edit tracks of the older type.</summary>
public sealed class OlderWorkshopTests : OlderRoad
{
    public OlderWorkshopTests() => TrackTools.IsEditor = true;

    /// <summary>
    /// The flag is static and would otherwise stay set for tests that run after this one.
    /// </summary>
    public override void Dispose()
    {
        TrackTools.IsEditor = false;
        base.Dispose();
    }

    [Fact]
    public void ChangingARoadsideModelAlsoChangesThePreviousBlock()
    {
        Track.Environment!.Name = "HILLS_High";
        var editor = new SubBlockModelsEditor();
        string folder = editor.GetBlocksPath();
        // The environment's name gives both the folder, without its "_High" ending, and the prefix
        // of the models, which is its first three letters.
        Assert.Equal("Assets/Decors/Environments/HILLS/Subsets", folder);
        Assert.Equal("HIL", editor.GetPrefixEnvironment());
        foreach (string from in new[] { "Plain", "Cliff" })
        {
            foreach (string to in new[] { "Plain", "Cliff" })
                TrackAssetDatabase.Instance.Add(folder, Strip($"HIL_Side_{from}_{to}_A_High", 0f, 5f));
        }
        SceneObject plain = TrackAssetDatabase.Instance.GetAsset(folder, "HIL_Side_Plain_Plain_A_High")!;
        Track.subBlocks = Track.subBlocks with { rightSide = plain };
        Lay(4);
        CombosDesc right = editor.GetSideDesc(left: false);
        Assert.True(editor.SetPart(right, "Cliff", 0, [Track.Blocks[2]]));
        // The same change a second time has nothing left to do and returns false.
        Assert.False(editor.SetPart(right, "Cliff", 0, [Track.Blocks[2]]));
        // Block 2 now begins with a cliff, so block 1 has to end with one. Block 2 still ends
        // plain, so block 3 stays as it was.
        Assert.Equal(
            ["Plain_Plain", "Plain_Cliff", "Cliff_Plain", "Plain_Plain"],
            Track.Blocks.Select(static block => string.Join('_', block.SubBlockModels.rightSide!.Name.Split('_')[2..4]))
        );
        Assert.True(editor.SetPart(right, SubBlockNames.None, 0, [Track.Blocks[2]]));
        Assert.Null(Track.Blocks[2].SubBlockModels.rightSide);
    }

    [Fact]
    public void RebuiltBlockDoesntDuplicateItsCables()
    {
        LayWithPoles(5);
        Build();
        int cables = CountCables();
        Assert.True(cables > 0);
        // Makes the track rebuild blocks beside this vertex, although nothing has moved.
        Track.GetVertex(2).SetInvalid();
        StepFrames(10);
        Assert.Equal(cables, CountCables());

        // Adds up vertices instead of counting renderers, so that a second set of cables is
        // noticed even if it lands in the same mesh.
        int CountCables() =>
            Track
                .GetComponentsInChildren<MeshRenderer>()
                .Where(static renderer => renderer.SharedMaterial?.Name == "wire")
                .Sum(static renderer => renderer.GetComponent<MeshFilter>()!.SharedMesh!.VertexCount);
    }

    /// <summary>A gap below the third block's scenery can be seen from the first block. A mountain at the second block hides the gap.</summary>
    [Fact]
    public void DecorGeneratorHidesAGapBehindAMountain()
    {
        Track.Environment!.Name = "HILLS_High";
        string folder = new SubBlockModelsEditor().GetBlocksPath();
        string[] kinds = ["Plain", "Cliff", "Mountain"];
        foreach (string from in kinds)
        {
            foreach (string to in kinds)
                TrackAssetDatabase.Instance.Add(folder, Strip($"HIL_Side_{from}_{to}_A_High", 0f, 5f));
        }
        SceneObject plain = TrackAssetDatabase.Instance.GetAsset(folder, "HIL_Side_Plain_Plain_A_High")!;
        Track.subBlocks = Track.subBlocks with { leftSide = plain, rightSide = plain };
        Lay(6);
        Build();
        // CountPixels replaces the real view. It reports 100 visible pixels only from block 0 to
        // block 2, and only while block 1 doesn't begin with a mountain. Sides is evaluated anew
        // on each call, so the answer follows the changes that the generator makes.
        var decor = new DecorTrackGenerator
        {
            CountPixels = (eye, target) =>
                (At(eye), At(target)) == (0, 2) && !Sides().ElementAt(1).StartsWith("Mountain", StringComparison.Ordinal) ? 100 : 0,
        };
        decor.StartGenerate(Track);
        // The limit makes a generator that never finishes fail the next check instead of hanging
        // the test.
        for (int i = 0; i < 200 && decor.IsRunning; i++)
            StepFrames(1);
        Assert.False(decor.IsRunning);
        // Block 1 got the mountain and block 2 the cliff. The ends of blocks 0 and 1 were adapted
        // to what follows them.
        Assert.Equal(["Plain_Mountain", "Mountain_Cliff", "Cliff_Plain", "Plain_Plain", "Plain_Plain", "Plain_Plain"], Sides());
        Assert.True(Track.Settings.ShowObjects);

        IEnumerable<string> Sides() =>
            Track.Blocks.Select(static block => string.Join('_', block.SubBlockModels.rightSide!.Name.Split('_')[2..4]));
        // The extra metre keeps a place slightly before a block's start in that block: z = 79.9
        // gives 80.9 / 40, hence block 2.
        static int At(Vector3 place) => (int)((place.Z + 1f) / Length);
    }

    [Fact]
    public void OnlyBlocksAroundAChangeAreRebuilt()
    {
        Track.Blocks.Clear();
        Lay(6);
        Track.Blocks[1].LandMarks.Add(new BlockLandmark { Model = Thing("Tower"), Position = new Vector3(20f, 0f, 10f) });
        for (int i = 0; i < 60 && !Track.Deformed; i++)
            StepFrames(1);
        StepFrames(5);
        Transform tower = Track.Blocks[1].GetComponentInChildren<BlockLandmarkComponent>()!.Transform;
        // Landmarks are placed relative to their block: 10 m into block 1 is z = 50 m.
        Roads.Near(new Vector3(20f, 0f, Length + 10f), tower.Position);
        var built = new List<int>();
        Block.PostDeformEvent += Note;
        Track.Vertices[4].SetPosition(new Vector3(8f, 0f, 4f * Length), isNextVertexFixed: true);
        StepFrames(6);
        Block.PostDeformEvent -= Note;
        // Vertex 4 lies between blocks 3 and 4. The two blocks on each side of it are rebuilt, and
        // blocks 0 and 1 are left alone. A block may be built more than once, hence Distinct.
        Assert.Equal([2, 3, 4, 5], built.Distinct().Order());
        Bounds road = Seen(Track.Blocks[3].Transform, "asphalt").MaxBy(static piece => piece.Max.X);
        // Block 3 ends at the moved vertex, so its right edge should be near 6 + 3 + 8 = 17 m. The
        // slant of the road shifts it a little, and 16 m to 19 m is accepted.
        Assert.InRange(road.Max.X, HalfRoad + Verge + 7f, HalfRoad + Verge + 10f);

        void Note(Block block, Zorvik.OlderTrack.DeformContext context) => built.Add(block.Index);
    }

    [Fact]
    public void BlockUsesTheSplineOfItsTemplate()
    {
        SceneObject fork = Strip("ROAD", -HalfRoad, HalfRoad);
        Spline way = fork.AddComponent<Spline>();
        way.AddVertex();
        way.AddVertex();
        // The template's own spline ends 3 m to the right of the block's end.
        way.Vertices[1].SetPosition(new Vector3(3f, 0f, Length), isNextVertexFixed: true);
        Track.subBlocks = new SubBlockModels { road = fork };
        Lay(2);
        Track.Vertices[2].SetPosition(new Vector3(20f, 0f, 2f * Length), isNextVertexFixed: true);
        for (int i = 0; i < 60 && !Track.Deformed; i++)
            StepFrames(1);
        Spline bent = Assert.Single(Track.Blocks[1].GetSubSplines());
        Roads.Near(new Vector3(0f, 0f, Length), bent.Vertices[0].Position, 0.01f);
        Track.Blocks[1].Invalidate();
        StepFrames(5);
        bent = Assert.Single(Track.Blocks[1].GetSubSplines());
        // The spline keeps its 3 m from the end of the block, even though that end was moved 20 m
        // aside. After the rebuild there must still be just one spline.
        Assert.Equal(3f, Vector3.Distance(bent.Vertices[1].Position, new Vector3(20f, 0f, 2f * Length)), 0.01f);

        // The return checkpoint lies in the middle of the last block. In a reversed race, it lies in the middle of the first block.
        var turn = new SceneObject("turn").AddComponent<RaceCheckpoint>();
        turn.SetAsReturnCheckpoint(ReturnCheckpoint.First, reverse: false);
        // With two blocks, the middle of the last one is 1.5 / 2 = 0.75, and the middle of the
        // first is 0.5 / 2 = 0.25.
        Assert.Equal((0.75f, true), (MathF.Round(turn.SplineTime, 2), turn.IsReturnCheckpoint));
        turn.SetAsReturnCheckpoint(ReturnCheckpoint.First, reverse: true);
        Assert.Equal(0.25f, turn.SplineTime, 0.01f);
    }
}
