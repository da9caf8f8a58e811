using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>The options and mesh copies for one build of a track.</summary>
public class DeformContext
{
    public static readonly DeformContext Default = new();

    public const int DefaultLightmapSize = 1024;

    private readonly Dictionary<Mesh, MeshData> _meshToData = new(ReferenceEqualityComparer.Instance);

    public bool CalculateLightmaps { get; set; }
    public bool RebuildLocator { get; set; }
    public bool SynchroneDeform { get; set; }
    public bool DisableVersionning { get; set; }

    /// <summary>Whether blocks are loaded and unloaded during the race.</summary>
    public bool Streaming { get; set; }
    public bool LandmarkVisibility { get; set; }

    /// <summary>Copies the options, but not the meshes.</summary>
    public DeformContext Clone() =>
        new()
        {
            CalculateLightmaps = CalculateLightmaps,
            RebuildLocator = RebuildLocator,
            SynchroneDeform = SynchroneDeform,
            DisableVersionning = DisableVersionning,
            Streaming = Streaming,
            LandmarkVisibility = LandmarkVisibility,
        };

    /// <summary>Returns the copy of a mesh. Copies each mesh only once.</summary>
    public MeshData GetMeshData(Mesh mesh)
    {
        if (_meshToData.TryGetValue(mesh, out MeshData? data))
            return data;
        data = new MeshData();
        data.FromMesh(mesh, IgnoreTangents());
        _meshToData.Add(mesh, data);
        return data;
    }

    /// <summary>Returns the side length of a lightmap in texels.</summary>
    public virtual int GetLightmapSize() => TrackPlugin.Proxy.RuntimeLightmapSettings?.LightmapSize ?? DefaultLightmapSize;

    public static bool IgnoreTangents() => TrackPlugin.Proxy.IgnoreMeshTangents;

    /// <summary>Returns whether the meshes of adjacent blocks are merged.</summary>
    public bool MergeBlock(Track track) => track.BlocksMerger.MergeBlocksEnabled;

    /// <summary>All mesh copies created so far.</summary>
    public IReadOnlyCollection<MeshData> MeshesData => _meshToData.Values;

    public void ClearMeshData() => _meshToData.Clear();
}
