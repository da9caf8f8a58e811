/*
 * Keeps, for each part of the track, one array of renderers worth reflecting and one of their
 * materials. OnTrackPreDeform empties the tables and creates the pools. OnBlockInstalled then
 * fills a part: it collects the renderers, filters them, gathers their materials and passes those
 * to listeners. On a streamed track the block events drive this, and OnBlockUninstall gives the
 * arrays back; otherwise OnTrackPostDeform installs the parts in one loop. CleanReferences
 * detaches the block events and drops the pools.
 */
using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.Racing.Rendering;

// The renderers and materials of each part of the track. Streamed tracks load and unload parts, so the arrays are pooled.
public sealed partial class TrackReflectionManager
{
    public const int MaxEstimatedRendererByBlock = 100;
    public const int MaxEstimatedMaterialsByBlock = 100;
    public const string SkyboxLayer = "Skybox";

    private const int NoElement = int.MaxValue;

    private readonly Dictionary<int, Renderer?[]> _blocksRenderers = [];
    /// <summary>
    /// Working lists, kept per part so that a reinstalled block refills its list instead of
    /// allocating another.
    /// </summary>
    private readonly Dictionary<int, List<Renderer>> _blocksRenderersComponents = [];
    private Dictionary<int, Material?[]> _blocksMaterials = [];
    private ArrayPool<Renderer?>? _rendererArrayPool;
    private ArrayPool<Material?>? _materialArrayPool;

    public Dictionary<int, Material?[]> BlocksMaterials
    {
        get => _blocksMaterials;
        set => _blocksMaterials = value;
    }

    public static void SetLayerToRenderer(IEnumerable<Renderer?> renderers, int layer)
    {
        foreach (Renderer? renderer in renderers)
            if (renderer != null)
                renderer.SceneObject.Layer = layer;
    }

    public static bool NeedLayerModification() => false;

    /// <summary>
    /// Returns null for a part that isn't installed. The array goes back to the pool on uninstall,
    /// so callers shouldn't keep it.
    /// </summary>
    public Renderer?[]? GetBlockRenderers(int block) => _blocksRenderers.GetValueOrDefault(block);

    public Material?[]? GetBlockMaterials(int block) => _blocksMaterials.GetValueOrDefault(block);

    private void OnTrackPreDeform()
    {
        if (!GameLoop.IsRunning)
            return;
        // Stops OnLateFrame from drawing until OnTrackPostDeform has filled the tables again.
        _trackDeformed = false;
        _blocksRenderers.Clear();
        _blocksMaterials.Clear();
        _blocksRenderersComponents.Clear();
        int count = TrackGraphicsHelper.TrackElementCount;
        for (int i = 0; i < count; i++)
            if (TrackGraphicsHelper.GetTrackElementUID(i) is not NoElement and var block)
                _blocksRenderersComponents.TryAdd(block, new List<Renderer>(MaxEstimatedRendererByBlock));
        // Tracks that aren't streamed get their parts from the loop in OnTrackPostDeform, so
        // listening here as well could process a block twice.
        if (TrackGraphicsHelper.IsStreaming)
        {
            CurrentTrack.BlockPreUninstallEvent += OnBlockUninstall;
            CurrentTrack.BlockPostDeformEvent += OnBlockInstalled;
        }
        CreatePools(count);
    }

    private void OnTrackPostDeform()
    {
        if (!GameLoop.IsRunning)
            return;
        if (!TrackGraphicsHelper.IsStreaming)
            for (int i = 0; i < TrackGraphicsHelper.TrackElementCount; i++)
                if (TrackGraphicsHelper.GetTrackElementUID(i) is not NoElement and var block)
                    OnBlockInstalled(block);
        _trackDeformed = true;
    }

    private void OnBlockInstalled(int block)
    {
        if (!GameLoop.IsRunning)
            return;
        if (!_blocksRenderersComponents.TryGetValue(block, out List<Renderer>? all))
        {
            all = new List<Renderer>(MaxEstimatedRendererByBlock);
            _blocksRenderersComponents[block] = all;
        }
        all.Clear();
        TrackGraphicsHelper.GetCurrentTrackRenderer(block, allowInactive: true, all);
        Renderer?[] renderers = FilterMinorMaterials(all);
        _blocksRenderers[block] = renderers;
        Material?[] materials = GetMaterials(renderers);
        _blocksMaterials[block] = materials;
        if (Utils.IsActionValid(ref _onPostInstallBlock))
            _onPostInstallBlock(materials);
    }

    private void OnBlockUninstall(int block)
    {
        if (!GameLoop.IsRunning)
            return;
        // The entry leaves the table before its array enters the pool, so GetBlockRenderers can't
        // hand out an array that another part may be reusing.
        if (_blocksRenderers.Remove(block, out Renderer?[]? renderers))
            _rendererArrayPool?.Store(renderers);
        if (_blocksMaterials.Remove(block, out Material?[]? materials))
            _materialArrayPool?.Store(materials);
    }

    /// <summary>Returns the renderers, except those that have only <see cref="MinorMaterials"/>. The array ends with null.</summary>
    private Renderer?[] FilterMinorMaterials(List<Renderer> renderers)
    {
        if (_rendererArrayPool is null)
            CreatePools(TrackGraphicsHelper.TrackElementCount);
        Renderer?[] found = _rendererArrayPool!.New(MaxEstimatedRendererByBlock);
        MinorMaterials? minor = CurrentTrack.GetMinorMaterials();
        int count = 0;
        foreach (Renderer renderer in renderers)
        {
            // One material that is present and not minor keeps the renderer: [null, minor] is
            // dropped, [minor, other] stays. Without a MinorMaterials object, any present material
            // is enough.
            if (!Array.Exists(renderer.SharedMaterials, material => material != null && minor?.IsMinor(material) != true))
                continue;
            // The last slot stays unwritten for the closing null: an array of 100 takes 99
            // renderers.
            if (count < found.Length - 1)
            {
                found[count++] = renderer;
                continue;
            }
            Logger.LogError(GetType().Name, $"Not enough space to add renderer {renderer.Name} in reflection");
            // A renderer without a slot moves to a layer outside ReflectionCameraCullingMask, so
            // cameras with that mask leave it out.
            renderer.SceneObject.Layer = Layers.Find(IgnoreReflectionLayer);
        }
        return found;
    }

    /// <summary>Returns the materials of the renderers. Shared materials occur several times.</summary>
    private Material?[] GetMaterials(Renderer?[] renderers)
    {
        if (_materialArrayPool is null)
            CreatePools(TrackGraphicsHelper.TrackElementCount);
        Material?[] found = _materialArrayPool!.New(MaxEstimatedMaterialsByBlock);
        int count = 0;
        foreach (Renderer? renderer in renderers)
        {
            if (renderer == null)
                continue;
            // A kept renderer contributes its minor materials too. Materials beyond the array's
            // capacity are logged and left out, so listeners don't receive them.
            foreach (Material? material in renderer.SharedMaterials)
            {
                if (material == null)
                    continue;
                if (count < found.Length - 1)
                    found[count++] = material;
                else
                    Logger.LogError(GetType().Name, $"Not enough space to get material {material.Name} in reflection");
            }
        }
        return found;
    }

    /// <summary>
    /// Both pools are set together, so the null check in GetMaterials doesn't replace a pool that
    /// FilterMinorMaterials has just filled.
    /// </summary>
    private void CreatePools(int count)
    {
        _rendererArrayPool = new ArrayPool<Renderer?>();
        _materialArrayPool = new ArrayPool<Material?>();
        _rendererArrayPool.Store(MaxEstimatedRendererByBlock, count);
        _materialArrayPool.Store(MaxEstimatedMaterialsByBlock, count);
    }

    /// <summary>
    /// Can run twice, from OnDisable and again from OnDestroy: removing an absent handler does
    /// nothing, and the pools are null-checked.
    /// </summary>
    private void CleanReferences()
    {
        CurrentTrack.BlockPreUninstallEvent -= OnBlockUninstall;
        CurrentTrack.BlockPostDeformEvent -= OnBlockInstalled;
        _blocksRenderers.Clear();
        _blocksMaterials.Clear();
        _rendererArrayPool?.Clear();
        _materialArrayPool?.Clear();
        _rendererArrayPool = null;
        _materialArrayPool = null;
    }
}
