using Zorvik.Serialization;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.Circuits;

/// <summary>Keeps the baked light of a circuit: a picture for each zone of each trunk.</summary>
public sealed class KivoTrackRuntimeLighmapComponent : TrackRuntimeLighmapComponent
{
    private static readonly PropertyId _lightmap = Engine.Lightmaps.TextureName, _scaleOffset = Engine.Lightmaps.ScaleOffsetName;

    /// <summary>The pictures of light by zone, then by trunk. What is missing is as bright as can be.</summary>
    [DtdSerializeField] private readonly List<List<Texture?>> _lightmaps = [];

    /// <summary>Shade for cars is measured on the road alone.</summary>
    public static bool ShadowProbesCreating { get; set; }

    public List<List<Texture?>> Lightmaps => _lightmaps;
    public new KivoTrack? Track => base.Track as KivoTrack;

    /// <summary>A game never computes the light of circuits.</summary>
    public override bool IsActive(DeformContext context) => !TrackTools.IsPlaying;
    public override RuntimeLightmappingInstance CreateNewInstance(SceneObject parent) => new KivoTrackRuntimeLightmap(parent);

    /// <summary>Materials that know of baked light show it from now on, until the circuit goes.</summary>
    public void ApplyLightmaps()
    {
        if (_lightmaps.Count == 0) return;
        RuntimeLightmapTools.EnableRuntimeLightmaps(true);
        var trunks = new KivoTrackTrunks(Track!);
        var block = new PropertyBlock();
        for (int i = 0; i < trunks.Count; i++)
            foreach (KivoTrackZone zone in Enum.GetValues<KivoTrackZone>())
            {
                if (Find(zone, i) is not { } light) continue;
                foreach (MeshRenderer renderer in KivoTrackTrunks.GetRenderers(trunks.GetRoot(i, zone)))
                {
                    renderer.GetPropertyBlock(block);
                    block.SetTexture(_lightmap, light);
                    block.SetVector(_scaleOffset, renderer.LightmapScaleOffset);
                    renderer.SetPropertyBlock(block);
                }
            }
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        if (_lightmaps.Count > 0) RuntimeLightmapTools.EnableRuntimeLightmaps(false);
    }

    private Texture? Find(KivoTrackZone zone, int trunk) =>
        (int)zone < _lightmaps.Count && trunk < _lightmaps[(int)zone].Count && _lightmaps[(int)zone][trunk] is { } light && light != null ? light : null;
}
