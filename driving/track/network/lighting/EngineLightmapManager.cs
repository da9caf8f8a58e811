using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>How an object on a track is lit.</summary>
public enum LightingMode
{
    None = 0,
    Lightmapped = 1,
    LightProbe = 2,
}

/// <summary>The textures of a baked lightmap. Many objects share one lightmap.</summary>
public struct Lightmap
{
    [DtdSerializeField]
    private Texture? _lightmapColor;

    [DtdSerializeField]
    private Texture? _lightmapDir;

    [DtdSerializeField]
    private Texture? _shadowMask;

    public Texture? LightmapColor
    {
        readonly get => _lightmapColor;
        set => _lightmapColor = value;
    }

    public Texture? LightmapDir
    {
        readonly get => _lightmapDir;
        set => _lightmapDir = value;
    }

    public Texture? ShadowMask
    {
        readonly get => _shadowMask;
        set => _shadowMask = value;
    }
}

/// <summary>
/// The lightmap that an object uses, and the object's area on it. X and Y of the tiling offset are the scale of the area, Z and W are its offset.
/// </summary>
public struct LightmappedInstance
{
    [DtdSerializeField]
    private int _lightmapIndex;

    [DtdSerializeField]
    private Vector4 _tilingOffset;

    public int LightmapIndex
    {
        readonly get => _lightmapIndex;
        set => _lightmapIndex = value;
    }

    public Vector4 TilingOffset
    {
        readonly get => _tilingOffset;
        set => _tilingOffset = value;
    }
}

/// <summary>Stores the baked lighting of a track and applies it to the blocks when they are built.</summary>
public sealed class EngineLightmapManager : LightingManager
{
    private const string RoadProbesName = "RoadProbes";

    /// <summary>The lightmapped instances of each block, in order.</summary>
    [DtdSerializeField]
    private readonly List<List<LightmappedInstance>> _lightmappedInstances = [];

    [DtdSerializeField]
    private readonly List<Lightmap> _lightmaps = [];

    /// <summary>The lighting mode of each instance in each block.</summary>
    [DtdSerializeField]
    private readonly List<List<LightingMode>> _instanceModes = [];

    [DtdSerializeField]
    private int _roadProbesGridWidth = 4;

    [DtdSerializeField]
    private int _roadProbesGridHeight = 8;

    [DtdSerializeField]
    private bool _logEnabled;

    public List<List<LightmappedInstance>> LightmappedInstances => _lightmappedInstances;
    public List<Lightmap> Lightmaps => _lightmaps;
    public List<List<LightingMode>> InstanceModes => _instanceModes;

    /// <summary>Width: the number of light probes across the road. Height: the number of probes along each arc of the road.</summary>
    public int RoadProbesGridWidth
    {
        get => _roadProbesGridWidth;
        set => _roadProbesGridWidth = value;
    }

    public int RoadProbesGridHeight
    {
        get => _roadProbesGridHeight;
        set => _roadProbesGridHeight = value;
    }

    /// <summary>Whether an error is logged if the baked lighting is missing or no longer matches the blocks.</summary>
    public bool LogEnabled
    {
        get => _logEnabled;
        set => _logEnabled = value;
    }

    public void Clear()
    {
        _lightmappedInstances.Clear();
        _lightmaps.Clear();
        _instanceModes.Clear();
        Engine.Lightmaps.All = [];
    }

    /// <summary>Returns how an instance is lit. Objects with levels of detail use light probes.</summary>
    public static LightingMode ComputeLightingMode(BlockInstance instance)
    {
        BlockModel model = instance.Model!;
        if (model.LodGroup)
            return LightingMode.LightProbe;
        bool isLightmapped =
            model.Renderer != null
            && !instance.Hidden
            && !instance.DisabledLightmapping
            && instance.MeshRendererData is not null
            && !model.HasFlag(DeformFlags.AmbiantOccluder | DeformFlags.Collision);
        return isLightmapped ? LightingMode.Lightmapped : LightingMode.None;
    }

    /// <summary>Applies the baked lighting to a block. While lighting is being baked, stores the lighting mode of each instance instead.</summary>
    public override void PackBlock(Block block, DeformContext context)
    {
        base.PackBlock(block, context);
        if (context.CalculateLightmaps)
        {
            foreach (BlockInstance instance in block.Instances)
                _instanceModes[block.Index].Add(ComputeLightingMode(instance));
        }
        else if (block.Index < Math.Min(_instanceModes.Count, _lightmappedInstances.Count))
            Assign(block.Instances, _instanceModes[block.Index], _lightmappedInstances[block.Index]);
        else if (_instanceModes.Count == 0)
            Report("Need to compute lighting");
    }

    protected override void OnTrackPreDeform(DeformContext context)
    {
        base.OnTrackPreDeform(context);
        if (!TrackTools.IsPlaying)
            return;
        Engine.Lightmaps.All = _lightmaps.ConvertAll(static map => new Engine.Lightmap(map.LightmapColor, map.LightmapDir, map.ShadowMask));
    }

    /// <summary>Not implemented: lighting is baked by other tools.</summary>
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

    /// <summary>Creates two layers of light probes along all roads: one on the road and one above it.</summary>
    public void CreateRoadLightProbes()
    {
        SceneObject track = Track!.SceneObject!;
        LightProbeGroup group = track.GetComponent<LightProbeGroup>() is { } found ? found : track.AddComponent<LightProbeGroup>();
        group.ProbePositions = [.. Track.RoadGraph.Arcs.SelectMany(arc => PlaceProbes(arc, isRaised: true))];
    }

    /// <summary>Creates light probes on the road, in a separate group for each block. Replaces the groups from an earlier call.</summary>
    public void CreateRoadLightProbesPerBlock()
    {
        if (Track!.Transform!.Find(RoadProbesName) is { } old)
            EngineObject.DestroyNow(old.SceneObject);
        var holder = new SceneObject(RoadProbesName);
        holder.Transform.SetParent(Track.Transform, keepWorldPlace: false);
        foreach (Block block in Track.Blocks)
        {
            var probes = new SceneObject(block.Name);
            probes.Transform.SetParent(holder.Transform, keepWorldPlace: false);
            probes.AddComponent<LightProbeGroup>().ProbePositions = block
                .RoadArcs.SelectMany(arc => PlaceProbes(arc, isRaised: false))
                .ToArray();
        }
    }

    private IEnumerable<Vector3> PlaceProbes(RoadArc arc, bool isRaised)
    {
        for (int i = 0; i < _roadProbesGridHeight; i++)
        {
            float t = i / MathF.Max(1f, _roadProbesGridHeight - 1);
            float left = arc.GetLeftRoadSideAbsoluteWidth(t) + arc.GetLeftRoadAbsoluteWidth(t);
            float right = arc.GetRightRoadSideAbsoluteWidth(t) + arc.GetRightRoadAbsoluteWidth(t);
            for (int j = 0; j < _roadProbesGridWidth; j++)
            {
                Vector3 probe = arc.GetLateralPosition(t, Maths.Lerp(-left, right, j / MathF.Max(1f, _roadProbesGridWidth - 1)));
                yield return probe;
                if (isRaised)
                    yield return probe + Vector3.Up * ((left + right) * 0.5f);
            }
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
            if (modes[i] != LightingMode.Lightmapped)
                continue;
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
            data.LightmapIndex = lightmapped[used].LightmapIndex;
            data.LightmapTilingOffset = lightmapped[used].TilingOffset;
            used++;
        }
    }

    private void Report(string error)
    {
        if (_logEnabled)
            Log.Error(error);
    }
}
