using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

public enum SubPartSlotStatus
{
    /// <summary>The slot has visible objects, but no part of its own. The parent part defines these objects.</summary>
    System = 0,

    /// <summary>The slot contains parts with descriptions of their own.</summary>
    FullDescription = 1,
}

/// <summary>The sub-part slots that each part of one type has.</summary>
public sealed class PartTypeEligibleSubParts : StoredRecord
{
    [DtdSerializeField]
    internal List<PartTypeSubPartSlot> _slots = [];

    public List<PartTypeSubPartSlot> Slots => _slots;

    /// <summary>Removes slots for unknown part types.</summary>
    public void _CatalogLoaded(Catalog catalog) =>
        _slots.RemoveAll(slot =>
        {
            if (catalog.ContainsPartType(slot.LinkedTypeUID))
            {
                slot._CatalogLoaded(catalog);
                return false;
            }
            Logger.LogError(nameof(PartTypeEligibleSubParts), $"Slot {slot.UniqueID} needs parts of the unknown type {slot.LinkedTypeUID}");
            return true;
        });
}

public sealed class PartTypeSubPartSlot : StoredRecord
{
    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    [DtdSerializeField]
    internal int _linkedTypeUID = int.MaxValue;

    [DtdSerializeField]
    internal SubPartSlotStatus _slotStatus = SubPartSlotStatus.System;

    [DtdSerializeField]
    internal bool _inheritMaterial;

    [DtdSerializeField]
    internal string _uiHotspotName = "H_UI_"; // Stored; nothing reads it.

    public int UniqueID
    {
        get => _uniqueID;
        set => _uniqueID = value;
    }

    public int LinkedTypeUID
    {
        get => _linkedTypeUID;
        set => _linkedTypeUID = value;
    }

    public SubPartSlotStatus SlotStatus
    {
        get => _slotStatus;
        set => _slotStatus = value;
    }

    /// <summary>Whether the contents of the slot have the same material as the parent part.</summary>
    public bool InheritMaterial
    {
        get => _inheritMaterial;
        set => _inheritMaterial = value;
    }

    public string UIHotspotName
    {
        get => _uiHotspotName;
        set => _uiHotspotName = value;
    }

    /// <summary>Type of the parts that fit. Set once the catalog is loaded.</summary>
    public PartType? LinkedType { get; private set; }

    public void _CatalogLoaded(Catalog catalog) => LinkedType = catalog.FindPartType(_linkedTypeUID);
}
