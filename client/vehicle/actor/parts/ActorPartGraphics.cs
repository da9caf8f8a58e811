/*
 * Holds the bundles and objects of one part as a tree, with a child for each system slot of the
 * part's type. UpdateRefs assigns bundle paths through the tree, and once the caller has waited
 * for them to load, UpdateGraphics creates the objects in the same order. The other methods walk
 * the tree likewise to show, collect, clean up or release what was made. A node looks up its
 * parent for the attachment and for the parent's objects at the same level.
 */
using Zorvik.Common;

namespace Vehicle;

/// <summary>The visible objects of a part, at each level of detail. Includes the objects in <see cref="SubPartSlotStatus.System"/> slots.</summary>
public sealed class ActorPartGraphics : IDeletable
{
    private readonly Dictionary<int, ActorPartLOD> _partLODs = [];
    /// <summary>
    /// The key is the slot's UniqueID, which also finds the slot's bundle path in a part
    /// description.
    /// </summary>
    private readonly Dictionary<int, ActorPartGraphics> _subPartsGraphics = [];
    private ActorPartGraphics? _parentGraphics;

    /// <summary>
    /// A part in an ordinary slot knows its parent's graphics but isn't added to their children, so
    /// it has to be updated through its own ActorPart.
    /// </summary>
    public ActorPartGraphics(ActorPart part)
        : this(part.ParentActorPart?.PartGraphics, part.PartTypeSubPartSlot, part.PartType) { }

    public ActorPartGraphics(ActorPartGraphics parentGraphics, PartTypeSubPartSlot slot)
        : this(parentGraphics, slot, slot.LinkedType) { }

    private ActorPartGraphics(ActorPartGraphics? parentGraphics, PartTypeSubPartSlot? slot, PartType? partType)
    {
        _parentGraphics = parentGraphics;
        SubPartSlot = slot;
        PartType = partType;
        // A part below a parent keeps its own attachment only if its type forbids overriding.
        // Otherwise it takes the parent's, which was chosen by the same rule, so the choice can
        // come from several levels up.
        bool isOwn = parentGraphics is null || partType is { PartParenting.CanBeOverriden: false };
        // This must be set before the loop below, because the children read it in their
        // constructors.
        GraphicParenting = isOwn ? partType?.PartParenting : parentGraphics!.GraphicParenting;
        // The children build their own children in turn, so a type must not contain itself through
        // system slots. For a repeated UniqueID the first slot is kept.
        foreach (PartTypeSubPartSlot inner in partType?.EligibleSubParts?.Slots ?? [])
            if (inner.SlotStatus == SubPartSlotStatus.System)
                _subPartsGraphics.TryAdd(inner.UniqueID, new ActorPartGraphics(this, inner));
    }

    public PartType? PartType { get; private set; }

    /// <summary>Where the part is attached to the car.</summary>
    public PartTypeParenting? GraphicParenting { get; private set; }
    public PartTypeSubPartSlot? SubPartSlot { get; private set; }
    public IReadOnlyDictionary<int, ActorPartGraphics> SubPartsGraphics => _subPartsGraphics;

    /// <summary>The levels of detail that have a bundle or had one before, by their index.</summary>
    public IReadOnlyDictionary<int, ActorPartLOD> PartLODs => _partLODs;

    /// <param name="overridenBundlePaths">Bundles that replace the part's own at every level.</param>
    public void UpdateRefs(
        ActorQualityProfile qualityProfile,
        PartDescription? partDescription,
        AsyncRefContainer bundlesReferencerRefContainer,
        IReadOnlyDictionary<PartTypeGraphicDomain, string>? overridenBundlePaths
    )
    {
        PartTypeGraphicDomain domain = PartType?.GraphicDomain ?? PartTypeGraphicDomain.None;
        string rawPath = FindRawBundlePath(partDescription);
        for (int level = 0; level < qualityProfile.LODCount; level++)
        {
            // A replacement is used as it is, without checking whether the level shows this kind
            // of part or whether the bundle exists.
            if (overridenBundlePaths?.TryGetValue(domain, out string? path) != true)
                path = FindBundlePath(qualityProfile.LODSettings[level], domain, rawPath);
            if (!_partLODs.TryGetValue(level, out ActorPartLOD? lod))
            {
                // A level that never had a bundle gets no entry. An existing entry does receive
                // the empty path, so that it no longer points to the former bundle.
                if (path!.Length == 0)
                    continue;
                lod = new ActorPartLOD(bundlesReferencerRefContainer);
                _partLODs.Add(level, lod);
            }
            lod.AsyncRef.FilePath = path!;
        }
        foreach (ActorPartGraphics part in _subPartsGraphics.Values)
            part.UpdateRefs(qualityProfile, partDescription, bundlesReferencerRefContainer, overridenBundlePaths);
    }

    /// <summary>Creates the part's objects. Returns false if a bundle is missing.</summary>
    public bool UpdateGraphics(Transform rootTransform, PartGraphicsUpdateRoutineContext context)
    {
        // Without a type the part's own levels are skipped, but its children are still updated. A
        // failure doesn't stop the rest: if level 0 has no bundle and level 1 has one, level 1 is
        // created and the result is false. The own levels come first, because children may inherit
        // materials from the objects made here.
        bool isComplete = PartType is not null;
        if (isComplete)
            foreach ((int level, ActorPartLOD lod) in _partLODs)
                isComplete &= lod.InstantiateGraphics(rootTransform, _parentGraphics?._partLODs.GetValueOrDefault(level), this, context);
        foreach (ActorPartGraphics part in _subPartsGraphics.Values)
            isComplete &= part.UpdateGraphics(rootTransform, context);
        return isComplete;
    }

    /// <summary>
    /// Adds to the caller's list, this part before its children, so that one list can collect
    /// several parts. A level without an entry adds nothing.
    /// </summary>
    public void RetrievePartLODs(int lodIndex, List<ActorPartLOD> partLODs)
    {
        if (_partLODs.TryGetValue(lodIndex, out ActorPartLOD? lod))
            partLODs.Add(lod);
        foreach (ActorPartGraphics part in _subPartsGraphics.Values)
            part.RetrievePartLODs(lodIndex, partLODs);
    }

    public void SetVisible(bool visible)
    {
        foreach (ActorPartLOD lod in _partLODs.Values)
            lod.SetVisible(visible);
        foreach (ActorPartGraphics part in _subPartsGraphics.Values)
            part.SetVisible(visible);
    }

    /// <summary>Removes destroyed objects. Returns false if there were none.</summary>
    public bool RemoveNullGraphics()
    {
        int removed = 0;
        foreach (ActorPartLOD lod in _partLODs.Values)
            removed += lod.GraphicInstances.RemoveAll(static shown => shown == null);
        // The loop below uses |= and not ||, so all children are cleaned even when something was
        // already found.
        bool isAny = removed > 0;
        foreach (ActorPartGraphics part in _subPartsGraphics.Values)
            isAny |= part.RemoveNullGraphics();
        return isAny;
    }

    /// <summary>
    /// Releases the bundles but leaves the created objects in the scene. Without a type, the
    /// instance can't create its own objects again.
    /// </summary>
    public void Delete()
    {
        foreach (ActorPartGraphics part in _subPartsGraphics.Values)
            part.Delete();
        _subPartsGraphics.Clear();
        foreach (ActorPartLOD lod in _partLODs.Values)
            lod.Delete();
        _partLODs.Clear();
        PartType = null;
        GraphicParenting = null;
        SubPartSlot = null;
        _parentGraphics = null;
    }

    /// <summary>Returns the path of the bundle for a level of detail. Empty if the level has no visible objects.</summary>
    private static string FindBundlePath(ActorQualityProfile.LODSetting level, PartTypeGraphicDomain domain, string rawPath)
    {
        if (!level.HasPartDomain(domain))
            return "";
        string path = level.ComputeQualityProfiledVehiclePartBundlePath(domain, rawPath);
        // A bundle that the resource manager doesn't know counts as no bundle. Without a manager
        // this can't be checked, and the path is kept.
        return IAsyncResourceManager.Instance is { } resources && path.Length > 0 && !resources.HasBundle(path) ? "" : path;
    }

    private string FindRawBundlePath(PartDescription? part)
    {
        if (part is null)
            return "";
        // The description's own path belongs to the node of its main type. Other nodes look theirs
        // up by slot and get an empty path if the description has none for it.
        if (ReferenceEquals(part.PartCollection.PartType, PartType))
            return part.BundlePath;
        return SubPartSlot is { } slot ? part.SystemSubPartsBySlot.GetValueOrDefault(slot.UniqueID) ?? "" : "";
    }
}
