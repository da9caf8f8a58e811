/*
 * Destroys the scene objects of track renderers whose names contain a marker word. The static
 * constructor hooks two track events: one names a single block, the other leads to a sweep over
 * all elements, and both end in OnPostInstallBlockByIndex. No state is kept between calls.
 */
using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.Racing.Rendering;

/// <summary>Takes away what only threw shade while light was drawn into a track's textures.</summary>
public sealed class ShadowCasterRemover : GraphicsComponent
{
    private const string ShadowCaster = "shadowcaster";

    /// <summary>
    /// Runs once for the type, so however many components exist, each event is hooked a single
    /// time.
    /// </summary>
    static ShadowCasterRemover()
    {
        CurrentTrack.BlockPostDeformEvent += OnPostInstallBlock;
        CurrentTrack.StaticPostDeformEvent += OnTrackPostDeformEvent;
    }

    public override GraphicParadigm GetParadigm() => GraphicParadigm.All;

    public static void OnPostInstallBlock(int blockIndex) => OnPostInstallBlockByIndex(blockIndex);

    public static void OnPostInstallBlockByIndex(int blockIndex)
    {
        if (!GameLoop.IsRunning || TrackGraphicsHelper.GetCurrentTrackRenderer(blockIndex, allowInactive: true) is not { } renderers) return;
        // The name may hold the word anywhere and in any case: "Wall_ShadowCaster01" goes too.
        foreach (Renderer renderer in renderers)
            if (renderer != null && renderer.Name.Contains(ShadowCaster, StringComparison.OrdinalIgnoreCase)) DestroyNow(renderer.SceneObject);
    }

    public static void OnTrackPostDeformEvent()
    {
        // During streaming the sweep is left out, and removal rests on the event for single
        // blocks.
        if (!GameLoop.IsRunning || TrackGraphicsHelper.IsStreaming) return;
        for (int i = 0; i < TrackGraphicsHelper.TrackElementCount; i++) OnPostInstallBlockByIndex(TrackGraphicsHelper.GetTrackElementUID(i));
    }
}
