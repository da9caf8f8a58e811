using Zorvik.Serialization;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.Circuits;

/// <summary>Stores the baked textures that light a circuit. Each section of the circuit, called a trunk, has its own textures.</summary>
public sealed class KivoTrackRuntimeLighmapComponent : TrackRuntimeLighmapComponent
{
    private static readonly PropertyId _lightmap = Engine.Lightmaps.TextureName;
    private static readonly PropertyId _scaleOffset = Engine.Lightmaps.ScaleOffsetName;

    /// <summary>The lightmaps by zone and trunk. Missing ones count as fully lit.</summary>
    [DtdSerializeField]
    private readonly List<List<Texture?>> _lightmaps = [];

    /// <summary>Whether only the lighting of the road and its sides is computed, for shadow probes. Nothing sets it.</summary>
    public static bool ShadowProbesCreating { get; set; }

    public List<List<Texture?>> Lightmaps => _lightmaps;
    public new KivoTrack? Track => base.Track as KivoTrack;

    /// <summary>Returns whether the lighting is computed. Only tools do this, never the game.</summary>
    public override bool IsActive(DeformContext context) => !TrackTools.IsPlaying;

    public override RuntimeLightmappingInstance CreateNewInstance(SceneObject parent) => new KivoTrackRuntimeLightmap(parent);

    /// <summary>Assigns the lightmaps to the circuit's renderers. This enables lightmaps for all materials until the circuit is unloaded.</summary>
    public void ApplyLightmaps()
    {
        if (_lightmaps.Count == 0)
            return;
        RuntimeLightmapTools.EnableRuntimeLightmaps(true);
        var trunks = new KivoTrackTrunks(Track!);
        var block = new PropertyBlock();
        for (int i = 0; i < trunks.Count; i++)
        {
            foreach (KivoTrackZone zone in Enum.GetValues<KivoTrackZone>())
            {
                if (Find(zone, i) is not { } light)
                    continue;
                foreach (MeshRenderer renderer in KivoTrackTrunks.GetRenderers(trunks.GetRoot(i, zone)))
                {
                    renderer.GetPropertyBlock(block);
                    block.SetTexture(_lightmap, light);
                    block.SetVector(_scaleOffset, renderer.LightmapScaleOffset);
                    renderer.SetPropertyBlock(block);
                }
            }
        }
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        if (_lightmaps.Count > 0)
            RuntimeLightmapTools.EnableRuntimeLightmaps(false);
    }

    private Texture? Find(KivoTrackZone zone, int trunk)
    {
        if ((int)zone >= _lightmaps.Count || trunk >= _lightmaps[(int)zone].Count)
            return null;
        Texture? light = _lightmaps[(int)zone][trunk];
        return light.Alive;
    }
}
