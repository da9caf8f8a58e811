/*
 * Describes a type of part through optional records, where a null record means that the type lacks
 * that ability. The properties and lookups turn most of these nulls into plain answers, such as
 * false, None or the type's own name. _CatalogLoaded has to run before they are used: it moves
 * values from the older fields into the records, drops parenting without rules and lets the slots
 * find their part types.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>A type of part, such as engine, tyres or front wing.</summary>
public sealed class PartType : IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal PartTypeParenting? _partParenting;

    [DtdSerializeField]
    internal PartTypePlayerInteractions? _playerInteractions;

    [DtdSerializeField]
    internal PartTypeDynamicInfluences? _dynamicInfluences;

    [DtdSerializeField]
    internal PartTypeEligibleSubParts? _eligibleSubParts;

    // Older files have these values here. Loading the catalog moves them to the records above.
    [DtdSerializeField]
    internal List<PartTypeClassInfluences>? _orderedClassInfluences;

    /// <summary>
    /// A value here marks the older format. Only then does MigrateUISettings read _localizedNameKey
    /// and _partsProgression.
    /// </summary>
    [DtdSerializeField]
    internal PartTypeUISettings? _uiSettings;

    [DtdSerializeField]
    internal string _localizedNameKey = PartTypePlayerInteractions.NoKey;

    [DtdSerializeField]
    internal PartTypePartsProgression _partsProgression = PartTypePartsProgression.Linear;

    public int UniqueID
    {
        get => _uniqueID;
        set => _uniqueID = value;
    }

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    /// <summary>How the parts are attached to a car. Null for invisible parts.</summary>
    public PartTypeParenting? PartParenting => _partParenting;

    /// <summary>How the player chooses the parts in the garage. Null for parts that can't be chosen.</summary>
    public PartTypePlayerInteractions? PlayerInteractions => _playerInteractions;
    public PartTypeDynamicInfluences? DynamicInfluences => _dynamicInfluences;
    public PartTypeEligibleSubParts? EligibleSubParts => _eligibleSubParts;

    public bool HasGraphics => _partParenting is not null;
    public bool HasPlayerInteractions => _playerInteractions is not null;
    public bool HasEligibleSubParts => _eligibleSubParts is not null;
    public PartTypeGraphicDomain GraphicDomain => _partParenting?.GraphicDomain ?? PartTypeGraphicDomain.None;
    /// <summary>
    /// Reads the record, not the older _partsProgression field, so a type in the older format gives
    /// None until it is migrated.
    /// </summary>
    public PartTypePartsProgression PartsProgression => _playerInteractions?.PartsProgression ?? PartTypePartsProgression.None;

    /// <summary>
    /// Types that the player can't choose show their plain name without a lookup. The others fall
    /// back to it if the key has no text.
    /// </summary>
    public string GetLocalizedName() =>
        _playerInteractions is null ? _name : CatalogTexts.Find(_playerInteractions.LocalizedNameKey) ?? _name;

    /// <summary>
    /// Null has two causes: the type has no influences at all, or none for this class. If a class
    /// is listed twice, the first entry counts.
    /// </summary>
    public PartTypeClassInfluences? GetDynamicInfluences(Class vehicleClass) =>
        _dynamicInfluences?.OrderedClassInfluences.Find(influences => influences.Class == vehicleClass);

    public bool HasDynamicInfluences(Class vehicleClass) => GetDynamicInfluences(vehicleClass) is not null;

    /// <summary>
    /// Both conditions are needed: an Open type without parenting is invisible and so isn't
    /// cosmetic.
    /// </summary>
    public bool IsCosmetic() => HasGraphics && PartsProgression == PartTypePartsProgression.Open;

    public bool ContainsEligibleSubSlots(SubPartSlotStatus slotStatus) =>
        _eligibleSubParts?.Slots.Exists(slot => slot.SlotStatus == slotStatus) ?? false;

    /// <summary>Completes the type once the catalog is loaded. Removes invalid data.</summary>
    public void _CatalogLoaded(Catalog catalog)
    {
        MigrateUISettings();
        MigrateClassInfluences();
        // From here on, an empty list of rules is the same as no parenting: HasGraphics becomes
        // false and GraphicDomain becomes None.
        if (_partParenting is { ParentingRules.Count: 0 })
        {
            Logger.LogError(nameof(PartType), $"{_name} has no locations for its parts, so they aren't shown");
            _partParenting = null;
        }
        // Sets LinkedType on the slots that stay. PartDescription.CreateFullSubPartsBySlot relies
        // on it being set, so the types must be completed before the parts.
        _eligibleSubParts?._CatalogLoaded(catalog);
    }

    /// <summary>
    /// Leaves out the fields of the older format. Migration clears two of them but leaves
    /// _localizedNameKey and _partsProgression as they were, and such leftovers mustn't make types
    /// with equal records differ.
    /// </summary>
    public override bool Equals(object? obj) =>
        StoredFields.AreEqual(
            this,
            obj,
            nameof(_orderedClassInfluences),
            nameof(_uiSettings),
            nameof(_localizedNameKey),
            nameof(_partsProgression)
        );

    /// <summary>
    /// The id is also compared in Equals, so equal types have equal hashes. Don't change the id
    /// while the type is a key in a hash table, or it can't be found there.
    /// </summary>
    public override int GetHashCode() => _uniqueID;

    private void MigrateUISettings()
    {
        if (_uiSettings is not { } old)
            return;
        Log.Warning($"Migrating from UI Settings to player interactions. Part type : {_name}");
        // One of the three values is enough to create the record. The camera positions are copied
        // but don't count: if only they are set, _playerInteractions stays as it is.
        if (_localizedNameKey.Length > 0 || old.HotspotName.Length > 0 || old.UiPositionOffset != default)
        {
            _playerInteractions = new PartTypePlayerInteractions
            {
                LocalizedNameKey = _localizedNameKey,
                PartsProgression = _partsProgression,
                HotspotName = old.HotspotName,
                UiPositionOffset = old.UiPositionOffset,
                CameraLocalPosition = old.CameraLocalPosition,
                CameraLocalTargetPosition = old.CameraLocalTargetPosition,
            };
        }
        // Makes a second load return at the check above, so that it can't overwrite later changes
        // to the new record.
        _uiSettings = null;
    }

    private void MigrateClassInfluences()
    {
        if (_orderedClassInfluences is not { } old)
            return;
        Log.Warning($"Migrating from OrderedClassInfluences to Performances. Part type : {_name}");
        // One class with an influence is enough to move the whole list, including classes with
        // empty maps. If A and B both have empty maps, no record is created.
        if (old.Exists(static influences => influences.InfluencesByCharacteristicMap is { Count: > 0 }))
            _dynamicInfluences = new PartTypeDynamicInfluences { _orderedClassInfluences = [.. old] };
        _orderedClassInfluences = null;
    }
}
