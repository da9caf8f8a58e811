/*
 * Combines the separate objects of a car's parts into merged meshes, per level of detail and merge
 * chunk, and can switch back to the separate parts. MergeMeshesRoutine waits until nothing
 * prevents merging, merges level by level, marks the parts as merged and then rebuilds the level
 * of detail group. Merged objects are kept in _mergedObjects, so that ShowParts can hide them and
 * a later merge can replace them. CurrentMergeStatus records which form is shown and decides
 * whether unmerging does anything.
 */
using System.Collections;
using Zorvik.TrackCommon;

namespace Vehicle;

// Merges many meshes into a few, and updates the levels of detail.
public sealed partial class ActorPartAggregator
{
    /// <summary>
    /// Entries may refer to objects that the engine has destroyed, so readers compare each one with
    /// null first.
    /// </summary>
    private readonly Dictionary<(int LodIndex, ActorMergeSettings.ActorMergeChunk Chunk), List<SceneObject>> _mergedObjects = [];

    public IAsyncOperation AsyncMergeActor(ActorMergeDomain domain) => Enqueue(MergeActor(domain), $"Merge actor {_actor.Name}");

    /// <summary>
    /// Takes no merge domain, and waits for merge preventers to go, whereas MergeActor ends without
    /// a merge if there are any when it starts.
    /// </summary>
    public IAsyncOperation _AsyncMerge() => Enqueue(MergeMeshesRoutine(), "Merge vehicle meshes");

    /// <summary>Hides the merged meshes and shows the separate parts again. Destroyed parts are loaded first.</summary>
    public void _UnMerge()
    {
        if (CurrentMergeStatus != ActorMergeStatus.Merged)
            return;
        // With this flag the merge destroyed the separate objects, so they have to be loaded again
        // in a queued operation. Otherwise they still exist and can be shown at once.
        if (_destroyMergeableObjects)
            Enqueue(RestoreAndUnmerge(), "Load merged parts of a vehicle");
        else
            ShowParts();
    }

    private IEnumerator RestoreAndUnmerge()
    {
        if (IsActorDestroyed)
            yield break;
        yield return LoadParts();
        // The separate parts may not be needed any more.
        if (!IsActorDestroyed && CurrentMergeStatus == ActorMergeStatus.Merged && _actor.HasMergePreventers)
            ShowParts();
    }

    private void ShowParts()
    {
        foreach (ActorPart part in _actor.PartsByType.Values)
            part.SetMerged(false);
        foreach (SceneObject merged in _mergedObjects.Values.SelectMany(static merged => merged))
            if (merged != null)
                merged.SetActive(false);
        // With this status a second _UnMerge does nothing, and UpdateChangedParts doesn't merge
        // again. The merged objects are only hidden and stay in _mergedObjects for a later merge
        // to replace.
        CurrentMergeStatus = ActorMergeStatus.Merged_Prevented;
        UpdateLODGroup();
        _actor.UpdateChildrenGraphics();
    }

    private IEnumerator MergeActor(ActorMergeDomain domain)
    {
        if (IsActorDestroyed)
            yield break;
        if (domain == ActorMergeDomain.Nothing || _actor.HasMergePreventers)
            _actor.UpdateChildrenGraphics();
        else if (domain != ActorMergeDomain.External)
            yield return MergeMeshesRoutine();
        else if (_actor.GetComponent<IActorExternalMerger>() is { } merger)
        {
            // The group is updated before the external merger runs, and the yield break skips the
            // update at the end, so the levels remain as the merger leaves them.
            UpdateLODGroup();
            yield return merger.MergeActorRoutine(_actor);
            yield break;
        }
        else
        {
            Logger.LogError(
                nameof(ActorPartAggregator),
                "Cannot use external merge without an external merger added to the actor's game object."
            );
        }
        if (!IsActorDestroyed)
            UpdateLODGroup();
    }

    private IEnumerator MergeMeshesRoutine()
    {
        yield return TryRetrieveQualityProfile();
        yield return null;
        // Preventers can come and go while frames pass, so this checks once per frame. Requests
        // queued after this one wait as well.
        while (!IsActorDestroyed && _actor.HasMergePreventers)
            yield return null;
        if (IsActorDestroyed)
            yield break;
        if (_actor.HierarchyObject is { } car)
        {
            for (int level = 0; level < CurrentQualityProfile!.LODCount; level++)
            {
                yield return MergeMergesForLOD(car, level);
                if (IsActorDestroyed)
                    yield break;
            }
            // Objects are destroyed at the end of the frame.
            yield return null;
            if (IsActorDestroyed)
                yield break;
            foreach (ActorPart part in _actor.PartsByType.Values)
            {
                // The merge destroyed the source objects, but the parts still list them. They are
                // only gone once the frame has ended, hence the wait above.
                if (_destroyMergeableObjects)
                    part.RemoveNullGraphics();
                part.SetMerged(true);
            }
            CurrentMergeStatus = ActorMergeStatus.Merged;
            UpdateLODGroup();
            GarbageManager.GCCollect();
        }
        _actor.UpdateChildrenGraphics();
    }

    /// <summary>Merges the car's objects for one level of detail. The merge settings define which objects are merged together.</summary>
    private IEnumerator MergeMergesForLOD(SceneObject car, int level)
    {
        List<SceneObject> left = GetInstances(level, static part => part.IsVisible);
        // An object goes to the first chunk that contains it. With chunks A and B in this order
        // and an object below both roots, A takes it and B no longer finds it in the list. Without
        // merge settings nothing is merged.
        foreach (ActorMergeSettings.ActorMergeChunk chunk in CurrentQualityProfile!.MergeSettings?.OrderedMergeChunks ?? [])
        {
            // The car itself is the root if its name contains the chunk's root name, in the same
            // case. Otherwise the root is searched below the car, and a chunk without a root is
            // skipped.
            Transform? root = car.Name.Contains(chunk.RootTransformName, StringComparison.Ordinal)
                ? car.Transform
                : car.Transform.FindChildRecursively(chunk.RootTransformName, allowIncompleteName: true);
            if (root is null)
                continue;
            List<SceneObject> inChunk = ExtractMergeableObjectsInChunk(left, root);
            if (inChunk.Count == 0)
                continue;
            var merge = new MergeMeshesOperation(root.SceneObject, inChunk) { DestroyChildren = _destroyMergeableObjects };
            yield return merge;
            if (IsActorDestroyed)
                yield break;
            PostMergeLODMeshes([.. merge.MergedMeshes], level, chunk, car.Layer);
        }
    }

    /// <summary>Takes the objects of one chunk out of the list, so that no later chunk merges them again.</summary>
    private static List<SceneObject> ExtractMergeableObjectsInChunk(List<SceneObject> left, Transform root)
    {
        List<SceneObject> inChunk = left.FindAll(shown => shown.Transform.IsChildOf(root));
        left.RemoveAll(inChunk.Contains);
        inChunk.Reverse();
        return inChunk;
    }

    /// <summary>Replaces previously merged objects by the new ones.</summary>
    private void PostMergeLODMeshes(List<SceneObject> mergedMeshes, int level, ActorMergeSettings.ActorMergeChunk chunk, int layer)
    {
        foreach (SceneObject merged in mergedMeshes)
        {
            // For a chunk named "Body" at level 1, this appends "Body_RES1".
            merged.Name += $"{chunk.ChunkName}_RES{level}";
            merged.SetLayerRecursively(layer);
        }
        // Only objects of the same level and chunk are replaced. They vanish at the end of the
        // frame, which MergeMeshesRoutine awaits before it rebuilds the level of detail group.
        foreach (SceneObject old in _mergedObjects.GetValueOrDefault((level, chunk)) ?? [])
            if (old != null)
                EngineObject.Destroy(old);
        _mergedObjects[(level, chunk)] = mergedMeshes;
    }

    private void UpdateLODGroup()
    {
        foreach (LodGroup other in _actor.GetComponentsInChildren<LodGroup>(includeInactive: true))
        {
            if (ReferenceEquals(other, _selfLodGroup))
                continue;
            Logger.LogWarning(
                nameof(ActorPartAggregator),
                $"{other.Name} has levels of detail of its own. {_selfLodGroup.Name} remains: "
                    + "verify that parts have no level of detail transforms holding renderers."
            );
            EngineObject.DestroyNow(other);
        }
        // Without a profile, or with zero levels, the group keeps the levels it had.
        if (CurrentQualityProfile is not { LODCount: > 0 } quality)
            return;
        var levels = new Lod[quality.LODCount];
        for (int level = 0; level < levels.Length; level++)
        {
            // Unlike the merge, this takes invisible parts too, and their inactive renderers, so
            // an object that is shown later already belongs to its level.
            IEnumerable<SceneObject> shown = GetInstances(level, static _ => true)
                .Concat(_mergedObjects.Where(merged => merged.Key.LodIndex == level).SelectMany(static merged => merged.Value))
                .Where(static part => part != null);
            levels[level] = new Lod(
                quality.LODSettings[level].OnScreenRatio,
                [.. shown.SelectMany(static part => part.GetComponentsInChildren<Renderer>(includeInactive: true))]
            );
        }
        _selfLodGroup.SetLods(levels);
        _selfLodGroup.RecalculateBounds();
    }

    /// <summary>
    /// Collects objects in the order of the parts, leaving out parts without graphics and objects
    /// that were destroyed.
    /// </summary>
    private List<SceneObject> GetInstances(int level, Predicate<ActorPart> match)
    {
        var lods = new List<ActorPartLOD>();
        foreach (ActorPart part in _actor.PartsByType.Values)
            if (part.PartGraphics is not null && match(part))
                part.RetrievePartLODs(level, lods);
        return [.. lods.SelectMany(static lod => lod.GraphicInstances).Where(static shown => shown != null)];
    }
}
