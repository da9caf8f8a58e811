/*
 * Walks the block's locator models in step with the cursor of its BlockLocators. For each one it
 * adds the currently selected model to the dynamic sub-blocks and records it at the same matrix.
 * Outside the editor, or while lightmaps are calculated, it does nothing.
 */
namespace Zorvik.TrackNetwork;

/// <summary>In tools, places and records the decor selected for a block. The game uses only the recorded decor.</summary>
public sealed class LocatorDeformer : BlockDeformer
{
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel) => addModel = model.IsLocator;

    public override void Deform()
    {
        if (Models.Count == 0 || !TrackTools.EditorMode || Context.CalculateLightmaps)
            return;
        BlockLocators locators = ((Block)Block).Locators;
        foreach (BlockModel model in Models)
        {
            if (locators.GetCurrentModel() is { } chosen)
            {
                model.LocatorIndex = locators.CurrentLocator;
                Matrix4x4 place = model.LocalToWorldMatrix * locators.GetCurrentMatrix();
                Block.DynamicSubBlocks!.AddModels(chosen.Asset!, model, place, model, null);
                locators.AddModel(chosen, model, place);
            }
            // Advances even when nothing was chosen, so that each locator model uses up exactly
            // one selection.
            locators.Next();
        }
    }
}
