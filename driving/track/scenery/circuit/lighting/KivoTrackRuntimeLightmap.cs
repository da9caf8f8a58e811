using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Light = Zorvik.TrackCommon.Lightmap;

namespace Zorvik.Kivo.Circuits;

/// <summary>
/// Computes the lighting of a circuit in tools. The circuit's scene is divided into sections, called trunks. Each trunk has four parts.
/// </summary>
public sealed class KivoTrackRuntimeLightmap(SceneObject parent) : RuntimeLightmappingInstance(parent)
{
    private const int LocalBlockCount = 4;

    /// <summary>The factor for the depth of the light's view. The deeper view includes distant stands and forests, which also cast shadows.</summary>
    private const float CircuitFarScale = 4f;

    private readonly List<List<Light?>> _lightmaps = [];

    /// <summary>The empty root object of the lightmaps. It exists only while they are computed.</summary>
    private SceneObject? _dummy;

    /// <summary>The lightmaps by zone and trunk. Null where nothing is lit.</summary>
    public IReadOnlyList<IReadOnlyList<Light?>> TrunkLightmaps => _lightmaps;

    /// <summary>Returns the scale and offset of a part's second texture coordinates. Each of the four parts fills one unit of a 2 x 2 grid.</summary>
    public static Vector4 GetTrunkLightmapTilingOffset(int part) => new(1f, 1f, part % 2, part / 2);

    /// <summary>Sets a small depth bias. The bias is a fraction of the depth of the light's view, which is large for circuits.</summary>
    public static void UpdateSettings(RuntimeLightmapSettings settings)
    {
        settings.ShadowsDepthBias = 0.0001f;
        settings.ShadowsNormalBias = 0f;
    }

    public override bool PreCompute()
    {
        if (TrackTools.IsPlaying || RootSceneObject?.GetComponent<KivoTrackComponent>()?.Instance is not { } track)
            return false;
        UpdateSettings(Settings);
        FarScale = CircuitFarScale;
        var trunks = new KivoTrackTrunks(track);
        track.UpdateLightmapTileOffsets();
        _lightmaps.Clear();
        _dummy = new SceneObject("Trunks in the light") { Tag = DontSave.TagName };
        if (track.NewLightmaps)
            _lightmaps.Add(NewAddLightmaps(trunks, _dummy));
        else if (KivoTrackRuntimeLighmapComponent.ShadowProbesCreating)
            _lightmaps.Add(AddLightmaps(trunks, KivoTrackZone.RoadAndSide, _dummy));
        else
        {
            foreach (KivoTrackZone zone in Enum.GetValues<KivoTrackZone>())
                _lightmaps.Add(AddLightmaps(trunks, zone, _dummy));
            AddBillboards(track.SceneObject);
        }
        return true;
    }

    public override void PostCompute()
    {
        EngineObject.DestroyNow(_dummy);
        _dummy = null;
    }

    /// <summary>
    /// Creates a lightmap for each part of each trunk in a zone. The lightmaps of a trunk are the colour channels of one texture, so only the trunk's
    /// last lightmap is returned. Each lightmap draws all parts, but shifts their texture coordinates so that only its own part lies within the
    /// texture.
    /// </summary>
    private List<Light?> AddLightmaps(KivoTrackTrunks trunks, KivoTrackZone zone, SceneObject dummy) =>
        Enumerable
            .Range(0, trunks.Count)
            .Select(trunk =>
            {
                Light? last = null;
                MeshRenderer[] renderers = KivoTrackTrunks.GetRenderers(trunks.GetRoot(trunk, zone));
                for (int part = 0; part < LocalBlockCount && renderers.Length > 0; part++)
                {
                    Bounds bounds =
                        zone == KivoTrackZone.Extra
                            ? KivoTrackTrunks.GetBounds(trunks.GetSub(trunk, part, zone))
                            : trunks.GetBoundingBox(trunk, part, zone);
                    if (!IsEmpty(bounds))
                        last = Add(dummy, renderers, bounds, part, isFirst: last is null);
                }
                return last;
            })
            .ToList();

    /// <summary>Creates the lightmaps of the road like <see cref="AddLightmaps"/>, but draws only one part for each lightmap.</summary>
    private List<Light?> NewAddLightmaps(KivoTrackTrunks trunks, SceneObject dummy) =>
        Enumerable
            .Range(0, trunks.Count)
            .Select(trunk =>
            {
                Light? last = null;
                for (int part = 0; part < LocalBlockCount; part++)
                {
                    SceneObject? root = trunks.GetSub(trunk, part, KivoTrackZone.RoadAndSide);
                    MeshRenderer[] renderers = KivoTrackTrunks.GetRenderers(root);
                    Bounds bounds = KivoTrackTrunks.GetBounds(root);
                    if (renderers.Length == 0 || IsEmpty(bounds))
                        continue;
                    foreach (MeshRenderer renderer in renderers)
                        renderer.LightmapScaleOffset = GetTrunkLightmapTilingOffset(part);
                    last = Add(dummy, renderers, bounds, part, isFirst: last is null);
                }
                return last;
            })
            .ToList();

    private Light Add(SceneObject dummy, MeshRenderer[] renderers, Bounds bounds, int part, bool isFirst)
    {
        Light lightmap = AddLightmap(dummy);
        lightmap.Renderers.AddRange(renderers);
        Vector4 place = GetTrunkLightmapTilingOffset(part);
        lightmap.TilingOffset = new Vector4(1f, 1f, -place.Z, -place.W);
        lightmap.worldBounds = bounds;
        lightmap.channel = part;
        lightmap.StartsNewTexture = isFirst;
        return lightmap;
    }

    private static bool IsEmpty(Bounds bounds) => bounds.Size.X < 0f || bounds.Size.Y < 0f || bounds.Size.Z < 0f;
}
