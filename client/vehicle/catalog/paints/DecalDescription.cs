/*
 * Stores the catalog data of one decal and groups the decals of one target in a collection. A
 * model's rules refer to a decal by its unique id, and ModelDecalTargetCustomRepartition looks
 * that id up in the car's collection for the target. The car's id is kept apart from the rest of
 * the content: Clone doesn't copy it, so a copy stays with the car it already had.
 */
using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>A texture that covers the body or the steering wheel of a car.</summary>
public sealed class DecalDescription(int uniqueID) : PurchasedRecord, IVehicleInstallableDescription
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>
    /// Stays at int.MaxValue until a car is assigned through the property.
    /// </summary>
    [DtdSerializeField]
    internal int _vehicleUniqueID = int.MaxValue;

    [DtdSerializeField]
    internal string _name = "Unamed";

    [DtdSerializeField]
    internal int _level;

    [DtdSerializeField]
    internal int _neededWorkshopRank;

    [DtdSerializeField]
    internal DecalTarget _target;

    [DtdSerializeField]
    internal string _textureBundlePath = "";

    /// <summary>
    /// int.MaxValue sets bits 0 to 30, so a new decal starts with every non-negative platform flag
    /// on.
    /// </summary>
    [DtdSerializeField]
    internal DeviceHelper.DevicePlatform _allowedPlatforms = (DeviceHelper.DevicePlatform)int.MaxValue;

    public DecalDescription()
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

    public int Level
    {
        get => _level;
        set => _level = value;
    }

    public int NeededWorkshopRank
    {
        get => _neededWorkshopRank;
        set => _neededWorkshopRank = value;
    }

    public DecalTarget Target
    {
        get => _target;
        set => _target = value;
    }

    public string TextureBundlePath
    {
        get => _textureBundlePath;
        set => _textureBundlePath = value;
    }

    public bool AvailableInGame => Installable.IsAvailable(_allowedPlatforms);

    /// <summary>Copies everything except the car to which the decal belongs.</summary>
    public void Clone(DecalDescription description, bool cloneUniqueID)
    {
        // Without this flag the target keeps its own id, so rules that refer to it by id still
        // find it.
        if (cloneUniqueID)
            _uniqueID = description._uniqueID;
        _name = description._name;
        _level = description._level;
        _neededWorkshopRank = description._neededWorkshopRank;
        _target = description._target;
        _textureBundlePath = description._textureBundlePath;
        _allowedPlatforms = description._allowedPlatforms;
    }

    public override string GetItemId() => $"{_uniqueID}";

    /// <summary>
    /// Pads the level to two digits: level 3 of a BodyComplete decal named Flames gives
    /// "BodyComplete Lv 03 : Flames".
    /// </summary>
    public override string GetName() => $"{_target} Lv {_level:00} : {_name}";

    public override PurchaseType GetPurchasableType() => PurchaseType.VehicleDecal;

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_vehicleUniqueID));
}

/// <summary>The decals for one part of a car: the body or the steering wheel.</summary>
public sealed class DecalDescriptionCollection : LeveledCollection<DecalDescription>
{
    public DecalDescription? GetDecalByLevel(int decalLevel) => FindByLevel(decalLevel);

    /// <summary>
    /// Only sorts the decals that are already in the collection; the catalog argument isn't read.
    /// </summary>
    public void _CatalogLoaded(ICatalog catalog) => SortByLevel();
}
