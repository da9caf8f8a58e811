/*
 * Destroys scene objects of a track by renderer name once the track is in place, block by block
 * while it streams or in one pass after the full deform. StaticConstructor subscribes to both
 * events, and both paths end in OnPostInstallBlockByIndex.
 */
using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.Racing.Rendering;

/// <summary>Removes objects that were needed only to cast shadows into a track's lightmaps.</summary>
public sealed class ShadowCasterRemover : GraphicsComponent
{
    private const string ShadowCaster = "shadowcaster";

    private static readonly List<Renderer> _renderers = [];

    public override GraphicParadigm GetParadigm() => GraphicParadigm.All;

    /// <summary>Called when a block was installed. Tracks that aren't streamed are handled later, as a whole.</summary>
    public static void OnPostInstallBlock(int blockIndex)
    {
        if (TrackGraphicsHelper.IsStreaming)
            OnPostInstallBlockByIndex(blockIndex);
    }

    public static void OnPostInstallBlockByIndex(int blockIndex)
    {
        if (!GameLoop.IsRunning)
            return;
        TrackGraphicsHelper.GetCurrentTrackRenderer(blockIndex, allowInactive: true, _renderers);
        // Matches any part of the name in any case, so "Wall_ShadowCaster_02" goes. The whole
        // object is destroyed, with its other components, not just the renderer.
        foreach (Renderer renderer in _renderers)
            if (renderer != null && renderer.Name.Contains(ShadowCaster, StringComparison.OrdinalIgnoreCase))
                DestroyNow(renderer.SceneObject);
        // The list is static, so entries left in it would keep the block's renderers referenced.
        _renderers.Clear();
    }

    public static void OnTrackPostDeformEvent()
    {
        if (!GameLoop.IsRunning || TrackGraphicsHelper.IsStreaming)
            return;
        for (int i = 0; i < TrackGraphicsHelper.TrackElementCount; i++)
            OnPostInstallBlockByIndex(TrackGraphicsHelper.GetTrackElementUID(i));
    }

    private static void StaticConstructor()
    {
        CurrentTrack.BlockPostDeformEvent += OnPostInstallBlock;
        CurrentTrack.StaticPostDeformEvent += OnTrackPostDeformEvent;
    }
}
