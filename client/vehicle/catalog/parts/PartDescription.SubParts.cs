namespace Vehicle;

// The part's sub-parts, which can have sub-parts, too. The type of a part defines the slots for its sub-parts.
public sealed partial class PartDescription
{
    private Dictionary<int, PartDescriptionCollection>? _fullSubPartsBySlot;

    /// <summary>A copy of the sub-parts.</summary>
    public PartDescription[] SubPartDescriptions => [.. _subPartDescriptions];

    /// <summary>The sub-parts by slot, or null if there are none. Set once the catalog is loaded.</summary>
    public Dictionary<int, PartDescriptionCollection>? FullSubPartsBySlot => _fullSubPartsBySlot;

    public PartDescription? FindSubPartDescription(int id) => _subPartDescriptions.FindByID(id);

    public bool ContainsSubPartDescription(PartDescription description) => _subPartDescriptions.Contains(description);

    public bool ContainsSubPartDescription(int id) => FindSubPartDescription(id) is not null;

    /// <summary>Adds a sub-part. It is assigned to its slot when the catalog is loaded again.</summary>
    public void AddSubPartDescription(PartDescription description)
    {
        description._vehicleUniqueID = _vehicleUniqueID;
        _subPartDescriptions.AddOrReplace(description);
    }

    public void RemoveSubPartDescription(int id)
    {
        if (FindSubPartDescription(id) is not { } part)
            return;
        _subPartDescriptions.Remove(part);
        if (
            _fullSubPartsBySlot is null
            || !_fullSubPartsBySlot.TryGetValue(part._subPartSlotUID, out PartDescriptionCollection? parts)
            || !parts.TryRemove(id)
        )
            return;
        if (parts.Count == 0)
            _fullSubPartsBySlot.RemoveInOrder(part._subPartSlotUID);
        if (_fullSubPartsBySlot.Count == 0)
            _fullSubPartsBySlot = null;
    }

    public PartDescription GetRootPart() => PartCollection.ParentPart?.GetRootPart() ?? this;

    public bool IsSubPart() => PartCollection.ParentPart is not null;

    /// <summary>Lists this part and the parts that contain it, the outermost first.</summary>
    public void ConstructPartHierarchy(out List<PartDescription> parts) => AddPartsHierarchy(parts = []);

    /// <summary>Adds the sub-parts of this part, at any depth. Skips ids that are already in use.</summary>
    public void PopulateWithSubParts(ref Dictionary<int, PartDescription> parts)
    {
        foreach (PartDescription part in _subPartDescriptions)
        {
            parts.TryAdd(part._uniqueID, part);
            part.PopulateWithSubParts(ref parts);
        }
    }

    public void _CatalogLoaded(Catalog catalog, PartDescriptionCollection parentCollection)
    {
        PartCollection = parentCollection;
        CreateFullSubPartsBySlot(catalog);
    }

    /// <summary>Groups the sub-parts by slot. Removes parts whose slot no longer exists.</summary>
    public void CreateFullSubPartsBySlot(Catalog catalog)
    {
        _fullSubPartsBySlot = null;
        if (PartCollection.PartType.EligibleSubParts is not { } eligible || _subPartDescriptions.Count == 0)
            return;
        var bySlot = new Dictionary<int, PartDescriptionCollection>();
        _subPartDescriptions.RemoveAll(part =>
        {
            if (FindSlot(part._subPartSlotUID) is null)
            {
                Logger.LogError(
                    nameof(PartDescription),
                    "That sub part has been created to fill a slot ("
                        + $"{PartCollection.PartType.Name}/{part._subPartSlotUID}) that no longer exists ! "
                        + $"Part : {PathOf(part)}. Removing that sub part."
                );
                return true;
            }
            if (!bySlot.TryGetValue(part._subPartSlotUID, out PartDescriptionCollection? parts))
            {
                parts = [];
                bySlot.Add(part._subPartSlotUID, parts);
            }
            parts.Add(part);
            return false;
        });
        _fullSubPartsBySlot = bySlot;
        foreach ((int slotUID, PartDescriptionCollection parts) in bySlot)
        {
            PartTypeSubPartSlot slot = FindSlot(slotUID)!;
            parts._CatalogLoaded(catalog, PartCollection.VehicleDescription, slot.LinkedType!, this, slot);
        }

        PartTypeSubPartSlot? FindSlot(int slotUID) =>
            eligible.Slots.Find(slot => slot.SlotStatus == SubPartSlotStatus.FullDescription && slot.UniqueID == slotUID);
    }

    private string PathOf(PartDescription subPart)
    {
        ConstructPartHierarchy(out List<PartDescription> parts);
        return string.Join('/', [PartCollection.VehicleDescription.Name, .. parts.Select(static part => part._name), subPart._name]);
    }

    private void AddPartsHierarchy(List<PartDescription> parts)
    {
        PartCollection.ParentPart?.AddPartsHierarchy(parts);
        parts.Add(this);
    }
}
