namespace Zorvik.OlderTrack;

/// <summary>The options of building an older track once.</summary>
public sealed class DeformContext : TrackNetwork.DeformContext
{
    public static new readonly DeformContext Default = new();

    public bool CalculateRuntimeLightmaps { get; set; }

    public new DeformContext Clone() => new()
    {
        CalculateLightmaps = CalculateLightmaps,
        CalculateRuntimeLightmaps = CalculateRuntimeLightmaps,
        RebuildLocator = RebuildLocator,
        SynchroneDeform = SynchroneDeform,
        DisableVersionning = DisableVersionning,
        Streaming = Streaming,
    };

    /// <summary>Neighbouring blocks share their meshes.</summary>
    public bool MergeBlock(Track track) => Track.MergeBlocksEnabled || CalculateLightmaps || track.ForceBlockMerge;

    public override int GetLightmapSize() => CalculateLightmaps ? DefaultLightmapSize : base.GetLightmapSize();
}
