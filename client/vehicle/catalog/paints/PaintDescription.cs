using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>A paint that one car can have.</summary>
public sealed class PaintDescription : PurchasedRecord, IVehicleInstallableDescription
{
    [DtdSerializeField]
    internal int _uniqueID;

    [DtdSerializeField]
    internal int _vehicleUniqueID = int.MaxValue;

    [DtdSerializeField]
    internal int _level;

    [DtdSerializeField]
    internal int _neededWorkshopRank;

    [DtdSerializeField]
    internal DeviceHelper.DevicePlatform _allowedPlatforms = (DeviceHelper.DevicePlatform)int.MaxValue;

    [DtdSerializeField]
    internal int _linkedTemplatePaint = int.MaxValue;

    [DtdSerializeField]
    internal IPaintSettings? _paintSettings;

    public PaintDescription() { }

    public PaintDescription(int uniqueID, PaintTarget target)
    {
        _uniqueID = uniqueID;
        SetTarget(target);
    }

    public int UniqueID => _uniqueID;
    public int VehicleUniqueID
    {
        get => _vehicleUniqueID;
        set => _vehicleUniqueID = value;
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

    /// <summary>Id of the template, or int.MaxValue for a paint without a template.</summary>
    public int LinkedTemplatePaint
    {
        get => _linkedTemplatePaint;
        set => _linkedTemplatePaint = value;
    }

    /// <summary>How the paint colours a car. Every paint in a loaded catalog has these settings.</summary>
    public IPaintSettings PaintSettings => _paintSettings!;
    public string Name => PaintSettings.Name;
    public PaintTarget Target
    {
        get => PaintSettings.GetTarget();
        set => SetTarget(value);
    }

    public bool AvailableInGame => Installable.IsAvailable(_allowedPlatforms);

    /// <summary>Sets which part of the car is painted. A change resets the settings.</summary>
    public void SetTarget(PaintTarget target)
    {
        if (_paintSettings?.GetTarget() != target)
            _paintSettings = PaintSettingsFactory.Instantiate(target);
    }

    public override string GetItemId() => $"{_uniqueID}";

    public override string GetName() => $"{Target} Lv {_level:00} : {Name}";

    public override PurchaseType GetPurchasableType() => PurchaseType.VehiclePaint;

    public float GetGrantedXP() => throw new PurchaseKivoReworkException();

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_vehicleUniqueID));
}

/// <summary>The paints for one part of a car, for example the body.</summary>
public sealed class PaintDescriptionCollection : LeveledCollection<PaintDescription>
{
    public PaintDescription? GetPaintByLevel(int paintLevel) => FindByLevel(paintLevel);

    public void _CatalogLoaded(Catalog catalog) => SortByLevel();
}
