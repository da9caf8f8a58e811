/*
 * Loads the bundles of a car's parts and decals and turns them into painted objects below the car.
 * Requests that need loading put coroutines into one queue, while Prepare and _ChangeColors act at
 * once. A full run gets the quality profile, sets bundle paths on the references, waits until they
 * are loaded, has the parts create their objects and then applies paints and decals. The routines
 * share CurrentQualityProfile and CurrentMergeStatus with the merging half of the class, and need
 * a profile before any path is set. They check IsActorDestroyed after waiting, because the car can
 * disappear between frames.
 */
using System.Collections;
using Zorvik.Common;
using Zorvik.Rendering;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>Creates and updates the visible objects of a car's parts. Requests are handled in order.</summary>
public sealed partial class ActorPartAggregator
{
    private const float QualityTimeout = 10f;

    /// <summary>
    /// This field stays assigned after the car is gone. IsActorDestroyed relies on the engine's
    /// comparison with null, which also holds for a destroyed object.
    /// </summary>
    private readonly Actor _actor;
    private readonly QueuedAsyncOperations _asyncOperations = new() { Name = "Actor aggregation operations" };
    private readonly AsyncRefContainer _bundlesReferencerRefContainer;
    private readonly AsyncRefContainer _decalBundlesReferencerRefContainer;

    // Bundles on which the parts' bundles depend. They stay loaded as long as the car exists.
    private readonly List<IAsyncRef> _commonBundlesRefs = [];
    /// <summary>
    /// Holds one reference per target, which is kept when its path changes. UpdateParts reads it
    /// too, to put the decals on newly created objects.
    /// </summary>
    private readonly Dictionary<DecalTarget, IAsyncRef> _decalBundlesRefPerTarget = [];
    private readonly LodGroup _selfLodGroup;
    /// <summary>
    /// Kept from the last aggregation, so that a later reload of the parts uses the same
    /// replacements.
    /// </summary>
    private IReadOnlyDictionary<PartTypeGraphicDomain, string>? _overridenBundlePaths;
    /// <summary>
    /// If true, a merge destroys the separate objects, and unmerging has to load them again.
    /// </summary>
    private bool _destroyMergeableObjects;
    /// <summary>
    /// Set when a decal path changes, and cleared once the textures are applied. It lets
    /// UpdateDecals notice changes that Prepare already made to the paths.
    /// </summary>
    private bool _areDecalsStale;

    public ActorPartAggregator(Actor actor)
    {
        _actor = actor;
        _bundlesReferencerRefContainer = AddContainer("BundlesReferencer");
        _decalBundlesReferencerRefContainer = AddContainer("DecalBundlesReferencer");
        _selfLodGroup = actor.GetComponent<LodGroup>() ?? actor.SceneObject.AddComponent<LodGroup>();
    }

    public ActorQualityProfile? CurrentQualityProfile { get; set; }
    public ActorMergeStatus CurrentMergeStatus { get; set; }

    /// <summary>Whether the car was destroyed. Running operations then end.</summary>
    private bool IsActorDestroyed => _actor == null;

    /// <param name="overridenBundlePaths">Bundles that replace all parts of a kind.</param>
    public IAsyncOperation _AsyncAggregate(
        bool destroyMergeableObjects,
        IReadOnlyDictionary<PartTypeGraphicDomain, string>? overridenBundlePaths
    )
    {
        // Both values are stored at the time of the call, not when the queued routine starts, so
        // operations that are still waiting read them as well.
        _destroyMergeableObjects = destroyMergeableObjects;
        _overridenBundlePaths = overridenBundlePaths;
        return Enqueue(Aggregate(), "Aggregate parts of a vehicle");
    }

    public IAsyncOperation _AsyncUpdateParts() => Enqueue(UpdateChangedParts(), "Update parts of a vehicle");

    public IAsyncOperation _AsyncUpdateDecals() => Enqueue(UpdateDecals(), "Update decals of a vehicle");

    public void _ChangeColors(PaintDescription paint)
    {
        // Without a car object there is nothing to paint yet. UpdateParts takes the paints from
        // the actor when it creates objects.
        if (_actor.HierarchyObject is { } car)
            ActorHelper.ChangeMeshColor(car, paint);
    }

    /// <summary>Starts to load the files of the car's parts and decals, without waiting for them.</summary>
    public void Prepare(IReadOnlyDictionary<PartTypeGraphicDomain, string>? overridenBundlePaths)
    {
        // Preparing is optional. If it ends here, the queued operations set the same kind of paths
        // themselves.
        if (FindQualityProfile() is not { } quality || !IAsyncResourceManager.Instance.AreBundleTagsRetrieved)
            return;
        // With the profile set here, TryRetrieveQualityProfile returns at once later.
        CurrentQualityProfile = quality;
        foreach (ActorPart part in _actor.PartsByType.Values)
            part.UpdateRefs(quality, _bundlesReferencerRefContainer, overridenBundlePaths);
        SetDecalBundlePaths(quality);
        ReadOnlySpan<AsyncRefContainer> containers = [_bundlesReferencerRefContainer, _decalBundlesReferencerRefContainer];
        foreach (AsyncRefContainer container in containers)
        {
            foreach (IAsyncRef? reference in container.ResourceRefs)
                if (reference is not null)
                    RoutineManager.Start(reference.LoadAsync());
        }
    }

    /// <summary>Releases everything when the car is destroyed. Operations that are still waiting end with it.</summary>
    public void Destroy()
    {
        // This doesn't stop the queue. Running routines end at their own checks for a destroyed
        // car.
        ReleaseAllBundleRefs();
        _mergedObjects.Clear();
        CurrentQualityProfile = null;
    }

    private void ReleaseAllBundleRefs()
    {
        foreach (IAsyncRef reference in _commonBundlesRefs)
            reference.Unref();
        _commonBundlesRefs.Clear();
        foreach (IAsyncRef reference in _decalBundlesRefPerTarget.Values)
            reference.Unref();
        _decalBundlesRefPerTarget.Clear();
    }

    private AsyncRefContainer AddContainer(string name)
    {
        var holder = new SceneObject(name);
        // Waiting for bundles takes the holder's scene object, so parts and decals have one each
        // and can be awaited separately.
        holder.Transform.SetParent(_actor.Transform, keepWorldPlace: false);
        return holder.AddComponent<AsyncRefContainer>();
    }

    private IAsyncOperation Enqueue(IEnumerator routine, string name)
    {
        var operation = new IAsyncOperation(routine, name);
        _asyncOperations.AddOperation(operation);
        // A running queue picks up the new operation by itself. Only an idle one has to be
        // started.
        if (!_asyncOperations.IsRunning)
            _asyncOperations.Execute();
        return operation;
    }

    private ActorQualityProfile? FindQualityProfile() =>
        QuorGraphicsQualityHelper.HasProfile ? QuorGraphicsQualityHelper.CurrentProfile?.GetActorQualityProfile(_actor.ActorType) : null;

    /// <summary>
    /// Leaves CurrentQualityProfile set unless the car is destroyed, which is why callers check for
    /// that and then use the profile without a null check.
    /// </summary>
    private IEnumerator TryRetrieveQualityProfile()
    {
        if (CurrentQualityProfile is not null)
            yield break;
        float waited = 0f;
        // Counts frame time, not frames: at 0.02 per frame, the limit of 10 is reached after about
        // 500 frames.
        while (!QuorGraphicsQualityHelper.HasProfile && waited < QualityTimeout && !IsActorDestroyed)
        {
            yield return null;
            waited += Clock.FrameTime;
        }
        if (IsActorDestroyed)
            yield break;
        CurrentQualityProfile = FindQualityProfile();
        if (CurrentQualityProfile is not null)
            yield break;
        Logger.LogError(
            nameof(ActorPartAggregator),
            $"Could not retrieve a LOD Settings for this actor ({_actor.ActorType} : {_actor}). "
                + "Check that you have a quality profile and that LOD Settings are well set in all quality profiles."
        );
        // An empty profile keeps the callers working. As it isn't null, later calls neither wait
        // nor log the error again.
        CurrentQualityProfile = new ActorQualityProfile();
    }

    private IEnumerator Aggregate()
    {
        // Decals come first because this also retrieves the profile that UpdateRefs needs, and
        // loads the textures that UpdateParts puts on the new objects.
        yield return UpdateDecals();
        if (IsActorDestroyed)
            yield break;
        UpdateRefs();
        yield return IAsyncResourceManager.WaitLoaded(_bundlesReferencerRefContainer.SceneObject);
        if (IsActorDestroyed)
            yield break;
        UpdateParts();
        // The common bundles are found through the loaded parts' bundles, so this has to happen
        // before those are released.
        yield return RefreshCommonBundleRefs();
        ReleaseNonCommonRefs();
    }

    private IEnumerator UpdateChangedParts()
    {
        // A car that doesn't exist yet will be created with the new parts.
        if (IsActorDestroyed || _actor.HierarchyObject is null)
            yield break;
        yield return TryRetrieveQualityProfile();
        // Nothing is loaded unless at least one part has changed. If one has, LoadParts goes
        // through all parts.
        if (IsActorDestroyed || !_actor.PartsByType.Values.Any(static part => part.HasChanged()))
            yield break;
        // Parts that were merged with the changed one are needed again.
        yield return LoadParts();
        if (IsActorDestroyed)
            yield break;
        // Merged meshes still show the old parts, so they are made again. Otherwise the new
        // objects only have to join the level of detail group.
        if (CurrentMergeStatus == ActorMergeStatus.Merged)
            yield return MergeMeshesRoutine();
        else
        {
            UpdateLODGroup();
            _actor.UpdateChildrenGraphics();
        }
    }

    /// <summary>
    /// Shared by part updates and unmerging. The car object and the quality profile must exist, and
    /// callers have to check for a destroyed car afterwards.
    /// </summary>
    private IEnumerator LoadParts()
    {
        foreach (ActorPart part in _actor.PartsByType.Values)
            part.RestoreGraphics();
        // Aggregation emptied the paths when it released the bundles, so they are set again before
        // waiting.
        UpdateRefs();
        yield return IAsyncResourceManager.WaitLoaded(_bundlesReferencerRefContainer.SceneObject);
        if (IsActorDestroyed)
            yield break;
        // The cache holds references of its own, so these bundles stay loaded for the next change.
        // It ignores empty paths and paths it already has.
        foreach (IAsyncRef? reference in _bundlesReferencerRefContainer.ResourceRefs)
            if (reference is not null)
                VehicleCache.Instance.CacheVehicle(reference.FilePath);
        UpdateParts();
    }

    private void UpdateRefs()
    {
        foreach (ActorPart part in _actor.PartsByType.Values)
            part.UpdateRefs(CurrentQualityProfile!, _bundlesReferencerRefContainer, _overridenBundlePaths);
    }

    /// <summary>Creates the changed objects with the car's paints and decals.</summary>
    private void UpdateParts()
    {
        // The context collects only the objects created in this pass, so paints and decals aren't
        // applied again to the rest of the car.
        var context = new PartGraphicsUpdateRoutineContext();
        foreach (ActorPart part in _actor.PartsByType.Values)
            part.UpdateGraphics(_actor.HierarchyObject!.Transform, context);
        foreach (SceneObject made in context.UpdatedGraphicInstances)
        {
            foreach (ActorPaint paint in _actor.PaintsByTarget.Values)
                if (paint.Description is { } description)
                    ActorHelper.ChangeMeshColor(made, description);
            foreach ((DecalTarget target, IAsyncRef decal) in _decalBundlesRefPerTarget)
                ActorHelper.ChangeDecalTexture(made, target, decal.Asset as Texture);
        }
    }

    private IEnumerator UpdateDecals()
    {
        yield return TryRetrieveQualityProfile();
        if (IsActorDestroyed)
            yield break;
        SetDecalBundlePaths(CurrentQualityProfile!);
        // The paths may be unchanged since the last update, and then the textures on the car are
        // still right.
        if (!_areDecalsStale)
            yield break;
        yield return IAsyncResourceManager.WaitLoaded(_decalBundlesReferencerRefContainer.SceneObject);
        if (IsActorDestroyed)
            yield break;
        _areDecalsStale = false;
        foreach ((DecalTarget target, IAsyncRef decal) in _decalBundlesRefPerTarget)
        {
            VehicleCache.Instance.CacheVehicle(decal.FilePath);
            ActorHelper.ChangeDecalTexture(_actor.BundleRoot.SceneObject, target, decal.Asset as Texture);
        }
        _actor.UpdateChildrenGraphics();
    }

    private void SetDecalBundlePaths(ActorQualityProfile quality)
    {
        foreach ((DecalTarget target, ActorDecal decal) in _actor.DecalsByTarget)
        {
            string path = ComputeDecalBundlePath(decal, quality);
            IAsyncRef? reference = _decalBundlesRefPerTarget.GetValueOrDefault(target);
            // A missing reference counts as an empty path. A target that never had a decal thus
            // gets no reference, while removing a decal empties the path and marks the decals as
            // stale.
            if (path == (reference?.FilePath ?? ""))
                continue;
            if (reference is null)
            {
                reference = new IAsyncRef(_decalBundlesReferencerRefContainer);
                _decalBundlesRefPerTarget.Add(target, reference);
            }
            reference.FilePath = path;
            _areDecalsStale = true;
        }
    }

    /// <summary>Returns the path of a decal's bundle. Empty without a decal.</summary>
    private static string ComputeDecalBundlePath(ActorDecal decal, ActorQualityProfile quality) =>
        decal.Description is { TextureBundlePath.Length: > 0 } description
            ? GraphicsQualityHelper.FormatSafeBundlePath(description.TextureBundlePath, quality.TattoosBundlesFormatting)
            : "";

    private IEnumerator RefreshCommonBundleRefs()
    {
        // The former references are released only after the new ones are loaded. If the old parts
        // needed A and the new ones need A and B, A stays referenced throughout.
        IAsyncRef[] former = [.. _commonBundlesRefs];
        _commonBundlesRefs.Clear();
        foreach (IAsyncRef? reference in _bundlesReferencerRefContainer.ResourceRefs)
        {
            // Several parts can depend on the same bundle, so each path is added once.
            foreach (IAsyncRef needed in reference?.Resource?.ParentRefs ?? [])
                if (!_commonBundlesRefs.Exists(common => common.FilePath == needed.FilePath))
                    _commonBundlesRefs.Add(new IAsyncRef { FilePath = needed.FilePath });
        }
        // Destroy can clear the list while this waits. The index loop then simply ends, where a
        // foreach would throw.
        for (int i = 0; i < _commonBundlesRefs.Count; i++)
            yield return _commonBundlesRefs[i].LoadAsync();
        foreach (IAsyncRef reference in former)
            reference.Unref();
    }

    /// <summary>Releases the parts' own bundles, which the created objects no longer need.</summary>
    private void ReleaseNonCommonRefs()
    {
        if (IsActorDestroyed)
            return;
        foreach (IAsyncRef? reference in _bundlesReferencerRefContainer.ResourceRefs)
        {
            if (reference is null)
                continue;
            // The flag is set before Unref, so that it already applies when the bundle is
            // released.
            reference.PersistantResource = true;
            reference.Unref();
            // The reference itself stays in the container and is used again when UpdateRefs gives
            // it a new path.
            reference.FilePath = "";
        }
    }
}
