using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

/// <summary>Models are chosen for blocks by features that are part of the models' names.</summary>
public class BlockModelChoiceTests : GameTest
{
    private const string Folder = "Assets/Decors/Environments/HIL_Hills/Subsets";

    private readonly TrackNetwork.Track _track = new SceneObject("Hills").AddComponent<TrackComponent>().Instance!;
    private readonly SubBlockModelsEditor _editor;

    public BlockModelChoiceTests()
    {
        TrackEnvironment environment = DataAsset.Create<TrackEnvironment>();
        environment.Name = "HIL_Hills_High-TrackNetwork";
        _track.RefEnvironment.Versionning(environment);
        _editor = new SubBlockModelsEditor(_track, null);
        _track.Deformer.DeformOnPlay = false;
        _track.BlockFactory.AddBlock(4);
    }

    [Fact]
    public void ModelNamesAreParsedAndFormatted()
    {
        CombosDesc road = _editor.ComputeDescs()[0];
        string[] parts = SubBlockNames.Parse("Road_21_00A_11_High", road.regexPattern, road.partCount);
        Assert.Equal(["Default", "2", "1", "0", "0", "A", "1", "1"], parts);
        Assert.Equal("Road_21_00A_11", SubBlockNames.Format(parts, road.format));
        Assert.Equal(["", "", "", "", "", "", "", ""], SubBlockNames.Parse("Meadow", road.regexPattern, road.partCount));
        Assert.Equal(
            @"Road([\w]*)_2([0-9])_([0-9])([0-9])([a-zA-Z0-9])_([0-9])([0-9])",
            SubBlockNames.CreateRegexPattern(["", "2", "", "", "", "", "", ""], road.regexPattern)
        );
    }

    [Theory]
    [InlineData("0 0 A", "0 0 0")]
    [InlineData("1 0 0", "1 0 A")]
    [InlineData("0 2 B", "0 2 B")]
    public void RoadNameHasAMarkingOnlyIfTheRoadHasLanes(string before, string after)
    {
        string[] parts = ["", "", "", .. before.Split(' '), "", ""];
        SubBlockNames.RoadPartChanged(parts, 3);
        Assert.Equal(after, string.Join(' ', parts[3..6]));
    }

    [Fact]
    public void SideModelsOfNeighbouringBlocksAdaptToAChangedOne()
    {
        foreach (string from in new[] { "Plain", "Cliff" })
        {
            foreach (string to in new[] { "Plain", "Cliff" })
                AddModel($"HIL_Side_{from}_{to}_A_High");
        }
        AddModel("HIL_Side_Cliff_Cliff_A_Low");
        AddModel("HIL_Side_Cliff_Cliff_Locator_High");
        CombosDesc right = _editor.GetSideDesc(left: false);
        CombosDesc left = _editor.GetSideDesc(left: true);
        Assert.Equal(4, _editor.GetFileNames(right).Count);
        Assert.Equal(["Cliff", "Plain", SubBlockNames.None], _editor.GetComboItems(right)[0]);

        Run(right, "Plain", 0, [.. _track.Blocks]);
        Assert.Equal(["Plain_Plain", "Plain_Plain", "Plain_Plain", "Plain_Plain"], Sides(5));
        Run(right, "Cliff", 0, [_track.Blocks[2]]);
        Assert.Equal(["Plain_Plain", "Plain_Cliff", "Cliff_Plain", "Plain_Plain"], Sides(5));

        // Models on the left side are rotated, so the first part of their name describes the end of the block.
        Run(left, "Plain", 1, [.. _track.Blocks]);
        Run(left, "Cliff", 1, [_track.Blocks[2]]);
        Assert.Equal(["Plain_Plain", "Cliff_Plain", "Plain_Cliff", "Plain_Plain"], Sides(2));

        Run(right, SubBlockNames.None, 0, [_track.Blocks[2]]);
        Run(right, "Marsh", 0, [_track.Blocks[0]]);
        Assert.Equal(["Plain_Plain", "Plain_Cliff", "", "Plain_Plain"], Sides(5));
    }

    [Fact]
    public void ModelChoiceIsEmptyOutsideTheEditor()
    {
        Assert.Empty(_editor.GetFileNames(_editor.GetSideDesc(left: true)));
        ExpectError("FindAssets is implemented only in EditorMode");
    }

    private static void AddModel(string name) => TrackAssetDatabase.Instance.Add(Folder, new SceneObject(name));

    private void Run(CombosDesc desc, string part, int index, Block[] blocks)
    {
        RoutineManager.Start(_editor.SetPart(desc, part, index, blocks));
        StepFrames(2);
    }

    private IEnumerable<string> Sides(int place) =>
        _track.Blocks.Select(block =>
            block.SubBlockModels.GetSceneObject(place).Asset is { } model ? string.Join('_', model.Name.Split('_')[2..4]) : ""
        );
}
