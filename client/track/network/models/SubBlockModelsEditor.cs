/*
 * Binds the shared selection logic to the blocks of one track: the overrides supply names, files,
 * models and neighbours, and SetModel carries out a change. A change records the model on the
 * block, loads the block's assets, then rebuilds and invalidates it. The changing methods are
 * iterators, so nothing happens until a caller steps through them, and that caller must also run
 * what they yield.
 */
using System.Collections;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Chooses the models of a track's blocks while it is made.</summary>
/// <param name="inspector">Where a person chooses; none for tools that choose themselves.</param>
public sealed partial class SubBlockModelsEditor(Track track, InspectorUI? inspector) : SubBlockSelection<Block>
{
    private const string EnvironmentEnding = "-TrackNetwork";

    public Track Track => track;

    protected override string EnvironmentName => NameOf(track.Environment);
    protected override string SubEnvironmentName => NameOf(track.SubEnvironment);
    protected override TrackResolution Resolution => TrackHelpers.GetTrackResolution(track.Component!);

    /// <summary>Puts a model into the same place of several blocks.</summary>
    public IEnumerator SetSceneObjects(IReadOnlyList<Block> selectedBlocks, int indexSubBlock, SceneObject? model)
    {
        // Yields one nested iterator per block, so a driver that skips nested ones changes
        // nothing.
        foreach (Block block in selectedBlocks) yield return SetModel(block, indexSubBlock, model);
    }

    /// <summary>Makes blocks in one piece, or of parts again without a model.</summary>
    public static IEnumerator SetSpecialModel(IReadOnlyList<Block> blocks, SceneObject? model)
    {
        foreach (Block block in blocks)
        {
            // Unlike SetModel, this has no check for an unchanged model, so each block given is
            // loaded and rebuilt.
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
        // An unchanged model ends here, which spares the block a load and a rebuild.
        if (GetModel(block, place) == model) yield break;
        block.SubBlockModels.GetSceneObject(place).Versionning(model);
        // Create runs only once the caller resumes, so the load has to be finished by then.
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
        // "Alpine-TrackNetwork" gives "Alpine". A name without the ending yields -1 and one that
        // is nothing but the ending yields 0; both stay whole.
        return ending > 0 ? name[..ending] : name;
    }
}
