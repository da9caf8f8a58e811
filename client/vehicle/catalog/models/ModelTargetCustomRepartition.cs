using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>The paints or decals that a model may have on one part of the car, in the order of its rules.</summary>
public abstract class ModelTargetCustomRepartition<T> : StoredRecord
    where T : class, IVehicleInstallableDescription
{
    private readonly List<T> _installable = [];

    /// <summary>The car of which the model is a variant. Set once the catalog is loaded.</summary>
    public Description? VehicleDescription { get; private set; }

    private protected abstract Dictionary<int, ModelInstallableRule> Rules { get; }
    private protected List<T> Installable => _installable;

    private protected void Bind(Description? vehicle, LeveledCollection<T>? items)
    {
        VehicleDescription = vehicle;
        _installable.Clear();
        if (items is null)
            return;
        foreach ((int id, ModelInstallableRule rule) in Rules)
            if (rule.Installable && items.TryGetValue(id, out T? item))
                _installable.Add(item);
    }

    /// <summary>Returns a paint or decal that a new car may have. If there is none, returns the first one that fits.</summary>
    private protected T? GetDefault(bool random) =>
        _installable.FindAll(item => Rules[item.UniqueID].PotentialDefault) is { Count: > 0 } defaults
            ? defaults[random ? SharedRandom.Range(0, defaults.Count) : 0]
            : _installable.FirstOrDefault();

    private protected void AddPurchased(List<T> purchased) =>
        purchased.AddRange(_installable.Where(item => Rules[item.UniqueID].Purchased));
}

public sealed class ModelPaintTargetCustomRepartition(int vehicleUniqueID, PaintTarget paintTarget)
    : ModelTargetCustomRepartition<PaintDescription>
{
    [DtdSerializeField]
    internal int _vehicleUniqueID = vehicleUniqueID;

    [DtdSerializeField]
    internal PaintTarget _paintTarget = paintTarget;

    [DtdSerializeField]
    internal Dictionary<int, ModelInstallableRule> _installablePaintRules = [];

    public ModelPaintTargetCustomRepartition()
        : this(int.MaxValue, PaintTarget.BodyPrimary) { }

    public PaintTarget PaintTarget => _paintTarget;
    public Dictionary<int, ModelInstallableRule> InstallablePaintRules => _installablePaintRules;
    private protected override Dictionary<int, ModelInstallableRule> Rules => _installablePaintRules;

    public void _CatalogLoaded(Catalog catalog)
    {
        Description? vehicle = catalog.FindDescription(_vehicleUniqueID);
        Bind(vehicle, vehicle?.PaintDescriptionsByTarget.GetValueOrDefault(_paintTarget));
    }

    /// <summary>Returns the paints that the model may have. Callers must not change the list.</summary>
    public List<PaintDescription> GetSortedPaints() => Installable;

    public PaintDescription? GetDefaultPaint(bool random) => GetDefault(random);

    public PaintDescription? GetPaintIfInstallable(int paintUID) => Installable.FindByID(paintUID);

    public void AddPaintsPurchasedInBundle(List<PaintDescription> purchasedPaints) => AddPurchased(purchasedPaints);
}

public sealed class ModelDecalTargetCustomRepartition(int vehicleUniqueID, DecalTarget decalTarget)
    : ModelTargetCustomRepartition<DecalDescription>
{
    [DtdSerializeField]
    internal int _vehicleUniqueID = vehicleUniqueID;

    [DtdSerializeField]
    internal DecalTarget _decalTarget = decalTarget;

    [DtdSerializeField]
    internal Dictionary<int, ModelInstallableRule> _installableDecalRules = [];

    public ModelDecalTargetCustomRepartition()
        : this(int.MaxValue, DecalTarget.BodyComplete) { }

    public DecalTarget DecalTarget => _decalTarget;
    public Dictionary<int, ModelInstallableRule> InstallableDecalRules => _installableDecalRules;
    private protected override Dictionary<int, ModelInstallableRule> Rules => _installableDecalRules;

    public void _CatalogLoaded(Catalog catalog)
    {
        Description? vehicle = catalog.FindDescription(_vehicleUniqueID);
        Bind(vehicle, vehicle?.DecalDescriptionsByTarget.GetValueOrDefault(_decalTarget));
    }

    /// <summary>Returns the decals that the model may have. Callers must not change the list.</summary>
    public List<DecalDescription> GetSortedDecals() => Installable;

    public DecalDescription? GetRandomDefaultDecal() => GetDefault(random: true);

    public DecalDescription? GetDecalIfInstallable(int decalUID) => Installable.FindByID(decalUID);

    public void AddDecalsPurchasedInBundle(List<DecalDescription> purchasedDecals) => AddPurchased(purchasedDecals);
}
