using QuorProfile;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Rules for which parts of one type a model may have. Lists of parts have the same order as the rules.</summary>
public sealed class ModelPartTypeCustomRepartition(int vehicleUniqueID, int partTypeUID) : StoredRecord
{
    [DtdSerializeField]
    internal int _vehicleUniqueID = vehicleUniqueID;

    [DtdSerializeField]
    internal int _partTypeUID = partTypeUID;

    [DtdSerializeField]
    internal Dictionary<int, ModelPartCustomRepartition> _installablePartRepartitions = [];

    private readonly List<PartDescription> _installablePartDescriptions = [];

    public ModelPartTypeCustomRepartition()
        : this(int.MaxValue, int.MaxValue) { }

    // The car and the part type are set once the catalog is loaded.

    public Description? VehicleDescription { get; private set; }
    public PartType? PartType { get; private set; }
    public Dictionary<int, ModelPartCustomRepartition> InstallablePartRepartitions => _installablePartRepartitions;

    /// <summary>Collects the parts that the model may have.</summary>
    public void _CatalogLoaded(Catalog catalog)
    {
        VehicleDescription = catalog.FindDescription(_vehicleUniqueID);
        PartType = catalog.ContainsPartType(_partTypeUID) ? catalog.FindPartType(_partTypeUID) : null;
        _installablePartDescriptions.Clear();
        if (VehicleDescription?.PartDescriptionsByType.GetValueOrDefault(_partTypeUID) is not { } parts)
            return;
        foreach ((int id, ModelPartCustomRepartition repartition) in _installablePartRepartitions)
            if (repartition.InstallableRule.Installable && parts.TryGetValue(id, out PartDescription? part))
                _installablePartDescriptions.Add(part);
        foreach (PartDescription part in _installablePartDescriptions)
            _installablePartRepartitions[part.UniqueID]._CatalogLoaded(catalog, part);
    }

    /// <summary>Returns the parts that the model may have. Callers must not change the list.</summary>
    public List<PartDescription> GetSortedParts() => _installablePartDescriptions;

    public List<PartDescription> GetDefaultParts() =>
        _installablePartDescriptions.FindAll(part => _installablePartRepartitions[part.UniqueID].InstallableRule.PotentialDefault);

    /// <summary>Returns a random part that a new car may have. If there is none, returns the first part that fits.</summary>
    public PartDescription? GetRandomDefaultPart() =>
        GetDefaultParts() is { Count: > 0 } defaults
            ? defaults[SharedRandom.Range(0, defaults.Count)]
            : _installablePartDescriptions.FirstOrDefault();

    public QuorVehicleTypedPartProfile? CreateDefaultPartProfile()
    {
        if (GetRandomDefaultPart() is not { } part)
            return null;
        QuorVehicleTypedPartProfile profile = ModelDescription.CreatePartProfile(_partTypeUID, part);
        _installablePartRepartitions[part.UniqueID].CreateDefaultSubPartProfiles(profile);
        return profile;
    }

    public PartDescription? GetPartIfInstallable(int partUID) => _installablePartDescriptions.FindByID(partUID);

    public PartDescription? GetPartIfInstallableWithLevel(int partLevel) =>
        _installablePartDescriptions.Find(part => part.Level == partLevel);

    public void AddPartsPurchasedInBundle(List<PartDescription> purchasedParts)
    {
        foreach (ModelPartCustomRepartition part in _installablePartRepartitions.Values)
            part.AddPartsPurchasedInBundle(purchasedParts);
    }
}
