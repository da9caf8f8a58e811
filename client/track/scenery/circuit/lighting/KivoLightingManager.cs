using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.Circuits;

/// <summary>Merges what belongs together on a circuit, and lays its baked light over it.</summary>
public abstract class KivoLightingManager : TrackPartComponent
{
    protected const string LocatorsName = "MergedLocators";

    /// <summary>Parts of a trunk. Each has its quarter of the second texture coordinates.</summary>
    protected const int LocalBlockCount = 4;

    public new KivoTrack? Track => base.Track as KivoTrack;

    /// <summary>Things that stand in many places.</summary>
    public abstract void CreateLocators();
    public abstract void MergeTrunks();
    public abstract void UpdateLightmapTileOffsets();
    public abstract void ApplyLightmaps();

    /// <summary>Few renderers are left in each trunk: one for each material. What has a material of its own already stays as it is.</summary>
    /// <param name="compressed">Costs time and saves memory.</param>
    public void MergeZone(KivoTrackZone zone, bool compressed)
    {
        var trunks = new KivoTrackTrunks(Track!);
        ISubmeshCombineDataExtractor extractor = compressed ? new MemoryOptimizedSubmeshCombineDataExtractor() : new SubmeshCombineDataExtractor();
        for (int i = 0; i < trunks.Count; i++)
        {
            SceneObject? root = trunks.GetRoot(i, zone);
            MeshRenderer[] renderers = KivoTrackTrunks.GetRenderers(root);
            if (renderers.SelectMany(static renderer => renderer.SharedMaterials).Distinct().Count() >= renderers.Length) continue;
            var merging = new MergeMeshesOperation<Track>(extractor) { RootObject = root!, DestroyChildren = false };
            merging.AddMeshesToMerge([root!]);
            merging.Merge();
            foreach (MeshRenderer renderer in renderers) EngineObject.DestroyNow(renderer.SceneObject);
        }
    }

    /// <summary>The object to which the merged things of a trunk come; it is never stored.</summary>
    protected static Transform GetEmptyLocators(KivoTrackTrunks trunks, int trunkIndex)
    {
        SceneObject? locators = trunks.GetRoot(trunkIndex, KivoTrackZone.Locators);
        if (locators is null)
        {
            locators = new SceneObject(LocatorsName);
            locators.Transform.SetParent(trunks[trunkIndex]!.Transform, keepWorldPlace: false);
        }
        for (int i = locators.Transform.ChildCount - 1; i >= 0; i--) EngineObject.DestroyNow(locators.Transform.GetChild(i).SceneObject);
        locators.Tag = DontSave.TagName;
        return locators.Transform;
    }
}
