/*
 * Holds the stored data of one car part and answers questions about it, such as its displayed
 * name, its slot and whether it matches another part. PartCollection isn't among the stored
 * fields: _CatalogLoaded assigns it and then groups the sub-parts by slot. Whatever needs the
 * part's type or parent, such as GetLocalizedName with ConcatenateTypeLevel, has to run after
 * that. The setters write straight to the fields, except that those for the workshop rank and the
 * crafting points raise negative values to 0.
 */
using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>How the name of a part is chosen.</summary>
public enum PartIngameNaming
{
    /// <summary>The name consists of the part's type and level.</summary>
    ConcatenateTypeLevel = 0,
    UseLocalization = 1,
    UseEditionName = 2,
}

/// <summary>A car part of a certain type and level. It belongs to one car.</summary>
public sealed partial class PartDescription(int uniqueID) : PurchasedRecord, IVehicleInstallableDescription
{
    private const string GenericPartNameLocalizedKey = "PARTS_GENERICNAME";

    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>
    /// Keeps int.MaxValue until a car is assigned. AddSubPartDescription copies the parent's value
    /// to the sub-part, while Clone and HasSameContent leave this field out.
    /// </summary>
    [DtdSerializeField]
    internal int _vehicleUniqueID = int.MaxValue;

    [DtdSerializeField]
    internal string _name = "Unamed";

    [DtdSerializeField]
    internal PartIngameNaming _ingameNaming = PartIngameNaming.ConcatenateTypeLevel;

    [DtdSerializeField]
    internal string _specificLocalizedNameKey = "";

    [DtdSerializeField]
    internal int _partTypeUID = int.MaxValue;

    /// <summary>
    /// Must equal the UniqueID of a FullDescription slot in the parent's type. Otherwise
    /// CreateFullSubPartsBySlot logs an error and removes the part from its parent.
    /// </summary>
    [DtdSerializeField]
    internal int _subPartSlotUID = int.MaxValue;

    [DtdSerializeField]
    internal string _bundlePath = "";

    [DtdSerializeField]
    internal int _level;

    [DtdSerializeField]
    internal int _neededWorkshopRank;

    [DtdSerializeField]
    internal string _iconName = "";

    [DtdSerializeField]
    internal int _intrinsicCraftingPoints;

    /// <summary>
    /// int.MaxValue has every bit set except the sign bit, so a new part isn't limited to one
    /// platform value.
    /// </summary>
    [DtdSerializeField]
    internal DeviceHelper.DevicePlatform _allowedPlatforms = (DeviceHelper.DevicePlatform)int.MaxValue;

    [DtdSerializeField]
    internal Dictionary<int, string> _systemSubPartsBySlot = [];

    [DtdSerializeField]
    internal List<PartDescription> _subPartDescriptions = [];

    public PartDescription()
        : this(0) { }

    public int UniqueID => _uniqueID;
    public int VehicleUniqueID
    {
        get => _vehicleUniqueID;
        set => _vehicleUniqueID = value;
    }

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public PartIngameNaming IngameNaming
    {
        get => _ingameNaming;
        set => _ingameNaming = value;
    }

    public string SpecificLocalizedNameKey
    {
        get => _specificLocalizedNameKey;
        set => _specificLocalizedNameKey = value;
    }

    public int PartTypeUID
    {
        get => _partTypeUID;
        set => _partTypeUID = value;
    }

    /// <summary>The parent part's slot for this part. int.MaxValue for a part without a parent part.</summary>
    public int SubPartSlotUID
    {
        get => _subPartSlotUID;
        set => _subPartSlotUID = value;
    }

    /// <summary>Bundle of the part's visible objects.</summary>
    public string BundlePath
    {
        get => _bundlePath;
        set => _bundlePath = value;
    }

    public int Level
    {
        get => _level;
        set => _level = value;
    }

    public int NeededWorkshopRank
    {
        get => _neededWorkshopRank;
        // Turns -3 into 0, for example. Clone assigns through this property, so a negative number
        // in the source's field arrives as 0 in the copy.
        set => _neededWorkshopRank = Math.Max(value, 0);
    }

    public string IconName
    {
        get => _iconName;
        set => _iconName = value;
    }

    /// <summary>Crafting points that the part provides by itself.</summary>
    public int IntrinsicCraftingPoints
    {
        get => _intrinsicCraftingPoints;
        set => _intrinsicCraftingPoints = Math.Max(value, 0);
    }

    public bool AvailableInGame => Installable.IsAvailable(_allowedPlatforms);

    /// <summary>Bundles for the <see cref="SubPartSlotStatus.System"/> slots, by slot.</summary>
    public Dictionary<int, string> SystemSubPartsBySlot => _systemSubPartsBySlot;

    /// <summary>The collection to which this part belongs. Set once the catalog is loaded.</summary>
    public PartDescriptionCollection PartCollection { get; set; } = null!;

    public string GetLocalizedName()
    {
        switch (_ingameNaming)
        {
            case PartIngameNaming.ConcatenateTypeLevel:
                // If the text is missing, the null skips both replacements, so PartCollection
                // isn't read and the part's own name is returned. Otherwise, a text of
                // "%%partType%% %%partLevel%%" with the type name Engine and level 3 gives "Engine
                // 3".
                return CatalogTexts
                    .Find(GenericPartNameLocalizedKey)
                    ?.Replace("%%partType%%", PartCollection.PartType.GetLocalizedName(), StringComparison.Ordinal)
                    .Replace("%%partLevel%%", $"{_level}", StringComparison.Ordinal)
                    ?? _name;
            case PartIngameNaming.UseLocalization:
                return CatalogTexts.Find(_specificLocalizedNameKey) ?? _name;
            case PartIngameNaming.UseEditionName:
                return _name;
            default:
                // Reached by a number without a member in the enum, such as 3. The part still gets
                // a name.
                Logger.LogWarning(nameof(PartDescription), $"Unspecified naming for the rule {_ingameNaming}");
                return _name;
        }
    }

    /// <summary>Copies everything except the sub-parts and the car to which the part belongs.</summary>
    public void Clone(PartDescription source, bool cloneUniqueID)
    {
        // Without this, the target keeps its own id, so that lookups by id, such as
        // FindSubPartDescription, can tell it from the source.
        if (cloneUniqueID)
            _uniqueID = source._uniqueID;
        _name = source._name;
        _ingameNaming = source._ingameNaming;
        _specificLocalizedNameKey = source._specificLocalizedNameKey;
        _partTypeUID = source._partTypeUID;
        _subPartSlotUID = source._subPartSlotUID;
        _bundlePath = source._bundlePath;
        _level = source._level;
        NeededWorkshopRank = source._neededWorkshopRank;
        _iconName = source._iconName;
        IntrinsicCraftingPoints = source._intrinsicCraftingPoints;
        _allowedPlatforms = source._allowedPlatforms;
        // Copies the dictionary, so that a later change to the slots of one part doesn't show up
        // in the other.
        _systemSubPartsBySlot = new Dictionary<int, string>(source._systemSubPartsBySlot);
    }

    /// <summary>
    /// Compares only the sub-parts, not the fields of the two parts themselves. HasSameContent adds
    /// those.
    /// </summary>
    public bool PartsEquals(PartDescription other) => _subPartDescriptions.HasSameItems(other._subPartDescriptions);

    public override string GetItemId() => $"{_uniqueID}";

    public override string GetName() => _name;

    public override PurchaseType GetPurchasableType() => PurchaseType.VehiclePart;

    public float GetGrantedXP() => throw new PurchaseKivoReworkException();

    /// <summary>
    /// The car is ignored, so matching parts of two cars count as the same, but the part's id is
    /// compared. The sub-parts are left out of the field comparison because PartsEquals handles
    /// them. The cast runs only once AreEqual has returned true.
    /// </summary>
    protected override bool HasSameContent(StoredRecord other) =>
        StoredFields.AreEqual(this, other, nameof(_vehicleUniqueID), nameof(_subPartDescriptions)) && PartsEquals((PartDescription)other);
}
