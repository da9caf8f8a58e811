using System.Collections;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Selects the models of a track's blocks in the editor.</summary>
/// <param name="inspector">The user interface; null for tools that select models automatically.</param>
public sealed partial class SubBlockModelsEditor(Track track, InspectorUI? inspector) : SubBlockSelection<Block>
{
    private const string EnvironmentEnding = "-TrackNetwork";

    public Track Track => track;

    protected override string EnvironmentName => NameOf(track.Environment);
    protected override string SubEnvironmentName => NameOf(track.SubEnvironment);
    protected override TrackResolution Resolution => TrackHelpers.GetTrackResolution(track.Component!);

    /// <summary>Sets a model in the same slot of several blocks.</summary>
    public IEnumerator SetSceneObjects(IReadOnlyList<Block> selectedBlocks, int indexSubBlock, SceneObject? model)
    {
        foreach (Block block in selectedBlocks)
            yield return SetModel(block, indexSubBlock, model);
    }

    /// <summary>Sets one model for the whole of each block. With null, each block is assembled from several models instead.</summary>
    public static IEnumerator SetSpecialModel(IReadOnlyList<Block> blocks, SceneObject? model)
    {
        foreach (Block block in blocks)
        {
            block.RefModel.Versionning(model);
            yield return TrackAssetDatabase.Instance.Load(block);
            block.Create(editor: true);
            block.Invalidate();
        }
    }

    protected override IEnumerable<string> FindFiles(string path) =>
        TrackAssetDatabase.Instance.FindAssets("", TrackAssetDatabase.TemplateExtension, path);

    protected override SceneObject? GetAsset(string path, string name) => TrackAssetDatabase.Instance.GetAsset(path, name);

    protected override SceneObject? GetModel(Block block, int place) => block.SubBlockModels.GetSceneObject(place).Asset;

    protected override IEnumerator SetModel(Block block, int place, SceneObject? model)
    {
        if (GetModel(block, place) == model)
            yield break;
        block.SubBlockModels.GetSceneObject(place).Versionning(model);
        yield return TrackAssetDatabase.Instance.Load(block);
        block.Create(editor: true);
        block.Invalidate();
    }

    protected override bool IsSinglePiece(Block block) => block.Model != null;

    protected override Block? GetNextBlock(Block block) => block.GetNextBlock();

    protected override Block? GetPreviousBlock(Block block) => block.GetPreviousBlock();

    private static string NameOf(TrackEnvironment? environment)
    {
        string name = environment?.Name ?? "";
        int ending = name.LastIndexOf(EnvironmentEnding, StringComparison.Ordinal);
        return ending > 0 ? name[..ending] : name;
    }
}
