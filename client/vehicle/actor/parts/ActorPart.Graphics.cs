using Zorvik.Common;

namespace Vehicle;

// The visible objects of the part. While a merged mesh replaces them, they are hidden or have been destroyed.
public sealed partial class ActorPart
{
    private bool _upToDate = true;

    // Whether the part's objects were destroyed when they were merged.
    private bool _wereObjectsMerged;
    private bool _isVisible = true;
    private bool _isMerged;
    private Listeners<Action<ResourceEvent, ActorPart>> _resourcesUpdated;

    public enum ResourceEvent
    {
        PreUpdate = 0,
        PostUpdate = 1,
    }

    /// <summary>Raised before and after the part's objects are created.</summary>
    public event Action<ResourceEvent, ActorPart> ResourcesUpdated
    {
        add => _resourcesUpdated.Add(value);
        remove => _resourcesUpdated.Remove(value);
    }

    /// <summary>The visible objects of the part. Null if parts of this type have none.</summary>
    public ActorPartGraphics? PartGraphics { get; private set; }
    public string BundlePath { get; private set; } = "";
    public bool IsVisible
    {
        get => _isVisible;
        set => _isVisible = value;
    }

    private bool IsShown => _isVisible && !_isMerged;

    public void SetVisible(bool visible)
    {
        if (_isVisible != visible)
        {
            _isVisible = visible;
            RefreshOwnVisibility();
        }
        foreach (ActorPart part in _subPartsBySlot.Values)
            part.SetVisible(visible);
    }

    public void SetMerged(bool merged)
    {
        if (_isMerged != merged)
        {
            _isMerged = merged;
            RefreshOwnVisibility();
        }
        foreach (ActorPart part in _subPartsBySlot.Values)
            part.SetMerged(merged);
    }

    public void RefreshGraphicsVisibility()
    {
        RefreshOwnVisibility();
        foreach (ActorPart part in _subPartsBySlot.Values)
            part.RefreshGraphicsVisibility();
    }

    /// <summary>Removes destroyed objects from the part's lists after a merge.</summary>
    public void RemoveNullGraphics()
    {
        _wereObjectsMerged |= PartGraphics?.RemoveNullGraphics() == true;
        foreach (ActorPart part in _subPartsBySlot.Values)
            part.RemoveNullGraphics();
    }

    /// <summary>Marks objects for loading if a merge has destroyed them. Returns false if there are none.</summary>
    public bool RestoreGraphics()
    {
        bool isAny = _wereObjectsMerged;
        if (_wereObjectsMerged)
        {
            _wereObjectsMerged = false;
            _upToDate = false;
        }
        foreach (ActorPart part in _subPartsBySlot.Values)
            isAny |= part.RestoreGraphics();
        return isAny;
    }

    /// <summary>Returns whether the objects of this part or of a sub-part have to be loaded.</summary>
    public bool HasChanged()
    {
        if (PartGraphics is not null && !_upToDate)
            return true;
        foreach (ActorPart part in _subPartsBySlot.Values)
            if (part.HasChanged())
                return true;
        return false;
    }

    /// <summary>Sets the bundles that are needed. Returns false if nothing has changed.</summary>
    public bool UpdateRefs(
        ActorQualityProfile qualityProfile,
        AsyncRefContainer bundlesReferencerRefContainer,
        IReadOnlyDictionary<PartTypeGraphicDomain, string>? overridenBundlePaths
    )
    {
        bool isModified = PartGraphics is not null && !_upToDate;
        if (isModified)
            PartGraphics!.UpdateRefs(qualityProfile, Description, bundlesReferencerRefContainer, overridenBundlePaths);
        foreach (ActorPart part in _subPartsBySlot.Values)
            isModified |= part.UpdateRefs(qualityProfile, bundlesReferencerRefContainer, overridenBundlePaths);
        return isModified;
    }

    /// <summary>Creates the objects of changed parts from the loaded bundles.</summary>
    public void UpdateGraphics(Transform parentTransform, PartGraphicsUpdateRoutineContext context)
    {
        if (PartGraphics is not null && !_upToDate)
        {
            _resourcesUpdated.Alive?.Invoke(ResourceEvent.PreUpdate, this);
            _upToDate = PartGraphics.UpdateGraphics(parentTransform, context);
            RefreshOwnVisibility();
            _resourcesUpdated.Alive?.Invoke(ResourceEvent.PostUpdate, this);
        }
        foreach (ActorPart part in _subPartsBySlot.Values)
            part.UpdateGraphics(parentTransform, context);
    }

    public void RetrievePartLODs(int lodIndex, List<ActorPartLOD> partLODs)
    {
        PartGraphics?.RetrievePartLODs(lodIndex, partLODs);
        foreach (ActorPart part in _subPartsBySlot.Values)
            part.RetrievePartLODs(lodIndex, partLODs);
    }

    private void SetBundlePath(string path)
    {
        if (BundlePath == path)
            return;
        BundlePath = path;
        _upToDate = false;
    }

    private void RefreshOwnVisibility() => PartGraphics?.SetVisible(IsShown);
}
