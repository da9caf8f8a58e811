using Zorvik.Common;

namespace Vehicle;

// What one sees of the part. It is loaded again after another part was chosen, and hidden while it is part of a merged mesh.
public sealed partial class ActorPart
{
    private bool _upToDate = true;

    // The part's objects went into a merged mesh.
    private bool _wereObjectsMerged;
    private bool _isVisible = true;
    private bool _isMerged;
    private Listeners<Action<ResourceEvent, ActorPart>> _resourcesUpdated;

    public enum ResourceEvent
    {
        PreUpdate = 0,
        PostUpdate = 1,
    }

    /// <summary>The part's objects are made anew. Raised before and after.</summary>
    public event Action<ResourceEvent, ActorPart> ResourcesUpdated
    {
        add => _resourcesUpdated.Add(value);
        remove => _resourcesUpdated.Remove(value);
    }

    /// <summary>What one sees of the part; none for a part that one doesn't see.</summary>
    public ActorPartGraphics? PartGraphics { get; private set; }
    public string BundlePath { get; private set; } = "";
    public bool IsVisible { get => _isVisible; set => _isVisible = value; }
    private bool IsShown => _isVisible && !_isMerged;

    public void SetVisible(bool visible)
    {
        if (_isVisible != visible)
        {
            _isVisible = visible;
            RefreshOwnVisibility();
        }
        foreach (ActorPart part in _subPartsBySlot.Values) part.SetVisible(visible);
    }

    public void SetMerged(bool merged)
    {
        if (_isMerged != merged)
        {
            _isMerged = merged;
            RefreshOwnVisibility();
        }
        foreach (ActorPart part in _subPartsBySlot.Values) part.SetMerged(merged);
    }

    public void RefreshGraphicsVisibility()
    {
        RefreshOwnVisibility();
        foreach (ActorPart part in _subPartsBySlot.Values) part.RefreshGraphicsVisibility();
    }

    /// <summary>Forgets objects that were destroyed when they were merged.</summary>
    public void RemoveNullGraphics()
    {
        _wereObjectsMerged |= PartGraphics?.RemoveNullGraphics() == true;
        foreach (ActorPart part in _subPartsBySlot.Values) part.RemoveNullGraphics();
    }

    /// <summary>Has what was destroyed in a merge loaded again. False when all is there.</summary>
    public bool RestoreGraphics()
    {
        bool isAny = _wereObjectsMerged;
        if (_wereObjectsMerged) (_wereObjectsMerged, _upToDate) = (false, false);
        foreach (ActorPart part in _subPartsBySlot.Values) isAny |= part.RestoreGraphics();
        return isAny;
    }

    /// <summary>Whether another part was chosen here or below since the last update.</summary>
    public bool HasChanged()
    {
        if (PartGraphics is not null && !_upToDate) return true;
        foreach (ActorPart part in _subPartsBySlot.Values)
            if (part.HasChanged()) return true;
        return false;
    }

    /// <summary>Says which bundles are needed. False when nothing has changed.</summary>
    public bool UpdateRefs(ActorQualityProfile qualityProfile, AsyncRefContainer bundlesReferencerRefContainer,
        IReadOnlyDictionary<PartTypeGraphicDomain, string>? overridenBundlePaths)
    {
        bool isModified = PartGraphics is not null && !_upToDate;
        if (isModified) PartGraphics!.UpdateRefs(qualityProfile, Description, bundlesReferencerRefContainer, overridenBundlePaths);
        foreach (ActorPart part in _subPartsBySlot.Values)
            isModified |= part.UpdateRefs(qualityProfile, bundlesReferencerRefContainer, overridenBundlePaths);
        return isModified;
    }

    /// <summary>Makes the objects of what has changed, from loaded bundles.</summary>
    public void UpdateGraphics(Transform parentTransform, PartGraphicsUpdateRoutineContext context)
    {
        if (PartGraphics is not null && !_upToDate)
        {
            _resourcesUpdated.Alive?.Invoke(ResourceEvent.PreUpdate, this);
            _upToDate = PartGraphics.UpdateGraphics(parentTransform, context);
            RefreshOwnVisibility();
            _resourcesUpdated.Alive?.Invoke(ResourceEvent.PostUpdate, this);
        }
        foreach (ActorPart part in _subPartsBySlot.Values) part.UpdateGraphics(parentTransform, context);
    }

    public void RetrievePartLODs(int lodIndex, List<ActorPartLOD> partLODs)
    {
        PartGraphics?.RetrievePartLODs(lodIndex, partLODs);
        foreach (ActorPart part in _subPartsBySlot.Values) part.RetrievePartLODs(lodIndex, partLODs);
    }

    private void SetBundlePath(string path)
    {
        if (BundlePath == path) return;
        BundlePath = path;
        _upToDate = false;
    }

    private void RefreshOwnVisibility() => PartGraphics?.SetVisible(IsShown);
}
