/*
 * Walks the locator models in step with the block's own locator cursor, and places the currently
 * chosen decor at each one. Sounds are only collected during this walk; afterwards a single
 * AudioDeformer, set up with the same block, context and part, builds them together. Initialize
 * does all the work, and Deform merely repeats it in the tools.
 */
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Adds the selected decor and its sound at each locator of a block.</summary>
public sealed class LocatorDeformer : BlockDeformer
{
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel) => addModel = model.IsLocator;

    /// <summary>Adds the decor in the track tools. In the game, <see cref="Initialize"/> already adds it when the block is created.</summary>
    public override void Deform()
    {
        if (TrackTools.EditorMode)
            Initialize();
    }

    public override void Initialize()
    {
        if (Models.Count == 0)
            return;
        BlockLocators locators = ((Block)Block).Locators;
        var sounds = new List<BlockModel>();
        foreach (BlockModel model in Models)
        {
            if (locators.GetCurrentModel() is { } chosen)
            {
                // Record the cursor before Next moves it, so that the model keeps the index its
                // decor was chosen with.
                model.LocatorIndex = locators.CurrentLocator;
                Matrix4x4 place = model.LocalToWorldMatrix * locators.GetCurrentMatrix();
                Block.DynamicSubBlocks!.AddModels(chosen, model, place, model, null);
                if (FindSound(model) is { } sound)
                    sounds.Add(CreateSound(sound, place));
            }
            // Advance even when no decor is chosen, or the later models would get the choices of
            // earlier locators.
            locators.Next();
        }
        if (sounds.Count > 0)
        {
            new AudioDeformer
            {
                Deformers = Deformers,
                Models = sounds,
                Block = Block,
                Context = Context,
                Part = Part,
                Location = Location,
            }.Deform();
        }
    }

    /// <summary>
    /// Returns null outside play mode or with the woosh option off, so decor is then placed without
    /// sound.
    /// </summary>
    private SceneObject? FindSound(BlockModel model) =>
        TrackTools.IsPlaying && TrackPlugin.Proxy.WooshEnabled ? AudioDeformer.GetAudioModel(model, Block.Track) : null;

    /// <summary>
    /// Wraps the sound in a block model with the decor's matrix, so both share one place.
    /// </summary>
    private BlockModel CreateSound(SceneObject sound, in Matrix4x4 place)
    {
        BlockModel model = FrameObjectPool<BlockModel, TrackNetwork.Track>.New(frame: true);
        model._SetSceneObject(sound);
        model.DeformPart = Part;
        model.DeformLocation = Location;
        model.LocalToWorldMatrix = place;
        return model;
    }
}
