/*
 * Draws the selection lists for block models and applies each choice to the blocks, while giving
 * the base class the track's names, asset lookups and neighbouring blocks. The GUI methods fill
 * their popups from the one block shown, but a change is recorded for undo and then applied by a
 * routine to the whole selection. Choosing a single part goes through the inherited SetPart, which
 * searches for a fitting model and calls back into SetModel; choosing a complete model skips that
 * search. The GUI methods need a non-null inspector, the routines don't.
 */
using System.Collections;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Selects the models of a track's blocks in the editor.</summary>
/// <param name="inspector">The user interface; null for tools that select models automatically.</param>
public sealed class SubBlockModelsEditor(Track track, InspectorUI? inspector) : SubBlockSelection<Block>
{
    private const string EnvironmentEnding = "-TrackNetwork";
    private const string SubBlocksCommand = "Inspector SubBlocks";
    private const string SpecialCommand = "Special model";

    public Track Track => track;

    protected override string EnvironmentName => NameOf(track.Environment);
    protected override string SubEnvironmentName => NameOf(track.SubEnvironment);
    protected override TrackResolution Resolution => TrackHelpers.GetTrackResolution(track.Component!);

    /// <summary>Displays the slots of the selected blocks. Each feature of a model has its own selection list.</summary>
    public void SubBlocksGUI(Block selectedBlock, IReadOnlyList<Block> selectedBlocks)
    {
        foreach (CombosDesc desc in ComputeDescs())
            Combo(desc, selectedBlock, selectedBlocks);
    }

    /// <summary>Displays the slots of the selected blocks. Each slot has a single list of complete models.</summary>
    public void ExplicitSubBlocksGUI(Block selectedBlock, IReadOnlyList<Block> selectedBlocks)
    {
        foreach (CombosDesc desc in ComputeDescs())
        {
            if (!ComboSceneObject(desc, GetModel(selectedBlock, desc.indexSubBlock), out SceneObject? model))
                continue;
            // Recorded before the routine starts, because the routine replaces the model
            // references that undo has to restore.
            track.UndoRecord(SubBlocksCommand);
            RoutineManager.Start(SetSceneObjects(selectedBlocks, desc.indexSubBlock, model));
        }
    }

    /// <summary>
    /// Displays a list of models that each form a whole block. With the option "None", the block is assembled from several models instead.
    /// </summary>
    public void SpecialComboSceneObject(string label, Block block, IReadOnlyList<Block> blocks)
    {
        // Index 0 refers to no real part here, as there are none: being non-negative is enough to
        // make GetItem append "None". The format can stay empty because models are looked up by
        // their full names.
        var desc = new CombosDesc(
            label,
            GetBlocksPath(),
            GetSubEnvPath(),
            "_(Special|INDEFORMABLE)_([a-zA-Z0-9]+)",
            "",
            0,
            0,
            [],
            [],
            [],
            0,
            null
        );
        if (!ComboSceneObject(desc, block.Model, out SceneObject? model))
            return;
        track.UndoRecord(SpecialCommand);
        RoutineManager.Start(SetSpecialModel(blocks, model));
    }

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
            // The reference is set first, so that Load and then Create work with the new model.
            // Unlike SetModel, this has no check for an equal model, so each block is rebuilt even
            // if nothing differs.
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
        // Ends before any loading or rebuilding if the slot already holds this model, including
        // null for a slot that is already empty.
        if (GetModel(block, place) == model)
            yield break;
        block.SubBlockModels.GetSceneObject(place).Versionning(model);
        yield return TrackAssetDatabase.Instance.Load(block);
        block.Create(editor: true);
        block.Invalidate();
    }

    /// <summary>
    /// UpdateBlock leaves such blocks alone, so changing a neighbour doesn't alter their slots.
    /// </summary>
    protected override bool IsSinglePiece(Block block) => block.Model != null;

    protected override Block? GetNextBlock(Block block) => block.GetNextBlock();

    protected override Block? GetPreviousBlock(Block block) => block.GetPreviousBlock();

    private static string NameOf(TrackEnvironment? environment)
    {
        string name = environment?.Name ?? "";
        int ending = name.LastIndexOf(EnvironmentEnding, StringComparison.Ordinal);
        // Cuts the name at the last occurrence of the ending: "HILLS_High-TrackNetwork" becomes
        // "HILLS_High". A name without the ending gives -1 and is returned whole, as is one that
        // starts with it.
        return ending > 0 ? name[..ending] : name;
    }

    private void Combo(CombosDesc desc, Block currentBlock, IReadOnlyList<Block> selectedBlocks)
    {
        string[] parts = GetParts(desc, currentBlock);
        string[][] items = GetComboItems(desc);
        inspector!.BeginHorizontal();
        inspector.PrefixLabel(desc.label);
        for (int i = 0; i < parts.Length; i++)
        {
            // Hidden parts get no popup. For the others, chosen indexes the same array that was
            // displayed.
            if (desc.hiddens.Contains(i) || !Choose(items[i], parts[i], out int chosen))
                continue;
            track.UndoRecord(SubBlocksCommand);
            RoutineManager.Start(SetPart(desc, items[i][chosen], i, selectedBlocks));
        }
        inspector.EndHorizontal();
    }

    private bool ComboSceneObject(CombosDesc desc, SceneObject? selected, out SceneObject? model)
    {
        string[] names = GetItem(desc);
        inspector!.PrefixLabel(desc.label);
        model = null;
        if (!Choose(names, selected?.Name ?? "", out int chosen))
            return false;
        // GetItem puts "None" last: with three models it has index 3 of 4 names. The model then
        // stays null and the method still returns true, so callers must read null as a request to
        // clear.
        bool isNone = desc.addNonePartIndex >= 0 && chosen == names.Length - 1;
        if (!isNone && !GetSceneObjectFromName(desc, names[chosen], out model))
            return false;
        Log.Info($"Block model changed: {model?.Name}", model);
        return true;
    }

    private bool Choose(string[] options, string selected, out int chosen)
    {
        inspector!.BeginChangeCheck();
        // A selected name that isn't among the options gives -1, which shows no selection. The
        // range check below keeps callers from indexing with -1 if the popup returns it.
        chosen = inspector.IntPopup(Array.IndexOf(options, selected), options, [.. Enumerable.Range(0, options.Length)]);
        return inspector.EndChangeCheck() && chosen >= 0 && chosen < options.Length;
    }
}
