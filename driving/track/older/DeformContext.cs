/*
 * Adds a runtime lightmap option to the general build options, and derives from the options
 * whether blocks merge and how large lightmaps are.
 */
namespace Zorvik.OlderTrack;

/// <summary>The options for one build of an older track.</summary>
public sealed class DeformContext : TrackNetwork.DeformContext
{
    /// <summary>
    /// This instance is shared and its options can be set, so change a Clone instead.
    /// </summary>
    public static new readonly DeformContext Default = new();

    public bool CalculateRuntimeLightmaps { get; set; }

    /// <summary>
    /// Hides the base method, so a call through the base type doesn't run this one. A new option
    /// must be copied here too.
    /// </summary>
    public new DeformContext Clone() =>
        new()
        {
            CalculateLightmaps = CalculateLightmaps,
            CalculateRuntimeLightmaps = CalculateRuntimeLightmaps,
            RebuildLocator = RebuildLocator,
            SynchroneDeform = SynchroneDeform,
            DisableVersionning = DisableVersionning,
            Streaming = Streaming,
        };

    /// <summary>Returns whether adjacent blocks share their meshes.</summary>
    public bool MergeBlock(Track track) => Track.MergeBlocksEnabled || CalculateLightmaps || track.ForceBlockMerge;

    public override int GetLightmapSize() => CalculateLightmaps ? DefaultLightmapSize : base.GetLightmapSize();
}
