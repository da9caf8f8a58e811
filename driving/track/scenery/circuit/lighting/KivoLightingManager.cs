using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.Kivo.Circuits;

/// <summary>Merges the objects of a circuit and applies their baked lighting.</summary>
public abstract class KivoLightingManager : TrackPartComponent
{
    protected const string LocatorsName = "MergedLocators";

    /// <summary>The number of parts in a trunk. A trunk is a section of the circuit's scene.</summary>
    protected const int LocalBlockCount = 4;

    public new KivoTrack? Track => base.Track as KivoTrack;

    /// <summary>Merges the repeated objects in each trunk. The merged objects are called locators.</summary>
    public abstract void CreateLocators();
    public abstract void MergeTrunks();
    public abstract void UpdateLightmapTileOffsets();
    public abstract void ApplyLightmaps();

    /// <summary>Merges a zone's renderers in each trunk by material. Skips trunks where this wouldn't save any renderers.</summary>
    /// <param name="compressed">Saves memory but takes longer.</param>
    public void MergeZone(KivoTrackZone zone, bool compressed)
    {
        var trunks = new KivoTrackTrunks(Track!);
        ISubmeshCombineDataExtractor extractor = compressed
            ? new MemoryOptimizedSubmeshCombineDataExtractor()
            : new SubmeshCombineDataExtractor();
        for (int i = 0; i < trunks.Count; i++)
        {
            SceneObject? root = trunks.GetRoot(i, zone);
            MeshRenderer[] renderers = KivoTrackTrunks.GetRenderers(root);
            if (renderers.SelectMany(static renderer => renderer.SharedMaterials).Distinct().Count() >= renderers.Length)
                continue;
            var merging = new MergeMeshesOperation<Track>(extractor) { RootObject = root!, DestroyChildren = false };
            merging.AddMeshesToMerge([root!]);
            merging.Merge();
            foreach (MeshRenderer renderer in renderers)
                EngineObject.DestroyNow(renderer.SceneObject);
        }
    }

    /// <summary>Returns the emptied parent for a trunk's merged objects. It isn't saved with the scene.</summary>
    protected static Transform GetEmptyLocators(KivoTrackTrunks trunks, int trunkIndex)
    {
        SceneObject? locators = trunks.GetRoot(trunkIndex, KivoTrackZone.Locators);
        if (locators is null)
        {
            locators = new SceneObject(LocatorsName);
            locators.Transform.SetParent(trunks[trunkIndex]!.Transform, keepWorldPlace: false);
        }
        for (int i = locators.Transform.ChildCount - 1; i >= 0; i--)
            EngineObject.DestroyNow(locators.Transform.GetChild(i).SceneObject);
        locators.Tag = DontSave.TagName;
        return locators.Transform;
    }
}
