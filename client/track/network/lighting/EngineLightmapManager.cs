using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>How something on a track gets its light.</summary>
public enum LightingMode
{
    None = 0,
    Lightmapped = 1,
    LightProbe = 2,
}

/// <summary>A baked picture of light that lies over many things.</summary>
public struct Lightmap
{
    [DtdSerializeField] private Texture? _lightmapColor, _lightmapDir, _shadowMask;

    public Texture? LightmapColor { readonly get => _lightmapColor; set => _lightmapColor = value; }
    public Texture? LightmapDir { readonly get => _lightmapDir; set => _lightmapDir = value; }
    public Texture? ShadowMask { readonly get => _shadowMask; set => _shadowMask = value; }
}

/// <summary>The part of a lightmap that one thing uses: its scale, then its place.</summary>
public struct LightmappedInstance
{
    [DtdSerializeField] private int _lightmapIndex;
    [DtdSerializeField] private Vector4 _tilingOffset;

    public int LightmapIndex { readonly get => _lightmapIndex; set => _lightmapIndex = value; }
    public Vector4 TilingOffset { readonly get => _tilingOffset; set => _tilingOffset = value; }
}

/// <summary>Keeps the baked light of a track and lays it over its blocks whenever they are built.</summary>
public sealed class EngineLightmapManager : LightingManager
{
    /// <summary>For each block its lightmapped instances, in their order.</summary>
    [DtdSerializeField] private readonly List<List<LightmappedInstance>> _lightmappedInstances = [];
    [DtdSerializeField] private readonly List<Lightmap> _lightmaps = [];

    /// <summary>For each block all its instances.</summary>
    [DtdSerializeField] private readonly List<List<LightingMode>> _instanceModes = [];
    [DtdSerializeField] private bool _logEnabled;

    public List<List<LightmappedInstance>> LightmappedInstances => _lightmappedInstances;
    public List<Lightmap> Lightmaps => _lightmaps;
    public List<List<LightingMode>> InstanceModes => _instanceModes;

    /// <summary>Tells when the baked light doesn't fit the blocks any more.</summary>
    public bool LogEnabled { get => _logEnabled; set => _logEnabled = value; }

    public void Clear()
    {
        _lightmappedInstances.Clear();
        _lightmaps.Clear();
        _instanceModes.Clear();
        Engine.Lightmaps.All = [];
    }

    /// <summary>Lightmaps cover what is drawn: nothing hidden, no mere shadow casters, nothing that is only touched.</summary>
    public static LightingMode ComputeLightingMode(BlockInstance instance)
    {
        BlockModel model = instance.Model!;
        if (model.LodGroup) return LightingMode.LightProbe;
        bool isLightmapped = model.Renderer != null && !instance.Hidden && !instance.DisabledLightmapping
            && instance.MeshRendererData is not null && !model.HasFlag(DeformFlags.AmbiantOccluder | DeformFlags.Collision);
        return isLightmapped ? LightingMode.Lightmapped : LightingMode.None;
    }

    /// <summary>While light is baked, notes who needs some; otherwise hands it out.</summary>
    public override void PackBlock(Block block, DeformContext context)
    {
        base.PackBlock(block, context);
        if (context.CalculateLightmaps)
        {
            foreach (BlockInstance instance in block.Instances) _instanceModes[block.Index].Add(ComputeLightingMode(instance));
        }
        else if (block.Index < Math.Min(_instanceModes.Count, _lightmappedInstances.Count))
            Assign(block.Instances, _instanceModes[block.Index], _lightmappedInstances[block.Index]);
        else if (_instanceModes.Count == 0) Report("Need to compute lighting");
    }

    protected override void OnTrackPreDeform(DeformContext context)
    {
        base.OnTrackPreDeform(context);
        if (!TrackTools.IsPlaying) return;
        Engine.Lightmaps.All = _lightmaps.ConvertAll(static map => new Engine.Lightmap(map.LightmapColor, map.LightmapDir, map.ShadowMask));
    }

    /// <summary>Whoever bakes does it elsewhere.</summary>
    public override void ComputeLighting(bool debugEnable)
    {
        base.ComputeLighting(debugEnable);
        RoutineManager.Start(Answer());

        static System.Collections.IEnumerator Answer()
        {
            Log.Info("Not implemented");
            yield break;
        }
    }

    private void Assign(List<BlockInstance> instances, List<LightingMode> modes, List<LightmappedInstance> lightmapped)
    {
        int used = 0;
        for (int i = 0; i < instances.Count; i++)
        {
            if (i >= modes.Count)
            {
                Report("Lighting instance index error");
                return;
            }
            if (modes[i] != LightingMode.Lightmapped) continue;
            if (instances[i].MeshRendererData is not { } data)
            {
                Log.Error("Missing MeshRendererData");
                continue;
            }
            if (used >= lightmapped.Count)
            {
                Report("Lightmap index error");
                return;
            }
            (data.LightmapIndex, data.LightmapTilingOffset) = (lightmapped[used].LightmapIndex, lightmapped[used].TilingOffset);
            used++;
        }
    }

    private void Report(string error)
    {
        if (_logEnabled) Log.Error(error);
    }
}
