using System.Collections;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Selects the models of an older track's blocks in the editor. Uses the environment of the current track.</summary>
public sealed class SubBlockModelsEditor : SubBlockSelection<Block>
{
    private const int PrefixLength = 3;

    private bool _hasChanged;

    protected override string EnvironmentName => Track.Current?.Environment?.Name ?? "";
    protected override string SubEnvironmentName => Track.Current?.SubEnvironment?.Name ?? "";
    protected override TrackResolution Resolution =>
        Track.Current is { } track ? TrackHelpers.GetTrackResolution(track) : TrackResolution.High;

    /// <summary>Returns the prefix of the environment's model names.</summary>
    public string GetPrefixEnvironment() => EnvironmentName[..Math.Min(PrefixLength, EnvironmentName.Length)];

    public SceneObject? GetSceneObject(Block? block, int indexSubBlock) => block?.SubBlockModels.GetSceneObject(indexSubBlock);

    /// <summary>Sets a model of a block. Returns false if the block already has this model.</summary>
    public bool SetSceneObject(Block block, int indexSubBlock, SceneObject? model)
    {
        if (GetSceneObject(block, indexSubBlock) == model || indexSubBlock < 0 || indexSubBlock >= BlockModels.Count)
            return false;
        SubBlockModels models = block.SubBlockModels;
        models.SetSceneObject(indexSubBlock, model);
        block.SubBlockModels = models;
        if (!block.Deformable)
            block.ResetTransformation();
        return true;
    }

    /// <summary>
    /// Gives each block a model whose name contains the given part and is otherwise similar. Returns whether any model has changed.
    /// </summary>
    public new bool SetPart(CombosDesc desc, string part, int partIndex, IReadOnlyList<Block> selectedBlocks) =>
        Run(base.SetPart(desc, part, partIndex, selectedBlocks));

    /// <summary>Adapts the end of a block to the start of the next one.</summary>
    public new bool UpdateBlock(CombosDesc desc, Block? block, string[] parts, int partIndex) =>
        Run(base.UpdateBlock(desc, block, parts, partIndex));

    /// <summary>Returns nothing in a running game, which has no models to select.</summary>
    protected override IEnumerable<string> FindFiles(string path) =>
        TrackTools.EditorMode ? TrackAssetDatabase.Instance.FindAssets("", TrackAssetDatabase.TemplateExtension, path) : [];

    protected override SceneObject? GetAsset(string path, string name) => TrackAssetDatabase.Instance.GetAsset(path, name);

    protected override SceneObject? GetModel(Block block, int place) => GetSceneObject(block, place);

    protected override bool IsSinglePiece(Block block) => block.Model is not null;

    protected override Block? GetNextBlock(Block block) => block.GetNextBlock();

    protected override Block? GetPreviousBlock(Block block) => block.GetPreviousBlock();

    protected override IEnumerator SetModel(Block block, int place, SceneObject? model)
    {
        _hasChanged |= SetSceneObject(block, place, model);
        yield break;
    }

    private bool Run(IEnumerator steps)
    {
        _hasChanged = false;
        RunAll(steps);
        return _hasChanged;

        static void RunAll(IEnumerator steps)
        {
            while (steps.MoveNext())
                if (steps.Current is IEnumerator inner)
                    RunAll(inner);
        }
    }
}
