using System.Collections;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Chooses the models of the current older track's blocks while it is made.</summary>
public sealed class SubBlockModelsEditor : SubBlockSelection<Block>
{
    private const int PrefixLength = 3;

    private bool _hasChanged;

    protected override string EnvironmentName => Track.Current?.Environment?.Name ?? "";
    protected override string SubEnvironmentName => Track.Current?.SubEnvironment?.Name ?? "";
    protected override TrackResolution Resolution => Track.Current is { } track ? TrackHelpers.GetTrackResolution(track) : TrackResolution.High;

    /// <summary>What the names of the environment's models begin with.</summary>
    public string GetPrefixEnvironment() => EnvironmentName[..Math.Min(PrefixLength, EnvironmentName.Length)];

    public SceneObject? GetSceneObject(Block? block, int indexSubBlock) => block?.SubBlockModels.GetSceneObject(indexSubBlock);

    /// <summary>Gives a block another model. False when it has that one already. A rigid block gets its length from it.</summary>
    public bool SetSceneObject(Block block, int indexSubBlock, SceneObject? model)
    {
        if (GetSceneObject(block, indexSubBlock) == model || indexSubBlock < 0 || indexSubBlock >= BlockModels.Count) return false;
        SubBlockModels models = block.SubBlockModels;
        models.SetSceneObject(indexSubBlock, model);
        block.SubBlockModels = models;
        if (!block.Deformable) block.ResetTransformation();
        return true;
    }

    /// <summary>Gives some blocks a feature, all at once. Answers whether any of them has changed.</summary>
    public new bool SetPart(CombosDesc desc, string part, int partIndex, IReadOnlyList<Block> selectedBlocks) =>
        Run(base.SetPart(desc, part, partIndex, selectedBlocks));

    /// <summary>Lets a block end as the next one begins.</summary>
    public new bool UpdateBlock(CombosDesc desc, Block? block, string[] parts, int partIndex) => Run(base.UpdateBlock(desc, block, parts, partIndex));

    /// <summary>A game has nothing to choose from.</summary>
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
                if (steps.Current is IEnumerator inner) RunAll(inner);
        }
    }
}
