using QuorProfile;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>A car model's rules for one part and its sub-parts, for example whether they can be fitted.</summary>
public sealed class ModelPartCustomRepartition : StoredRecord
{
    [DtdSerializeField]
    internal ModelInstallableRule _selfInstallableRule = new();

    /// <summary>Rules for the sub-parts, by their ids.</summary>
    [DtdSerializeField]
    internal Dictionary<int, ModelPartCustomRepartition>? _installableSubPartRepartitions;

    private readonly Dictionary<int, List<PartDescription>> _installableSubPartDescriptionsBySlot = [];

    /// <summary>The part itself. Set once the catalog is loaded. Null if it can't be fitted.</summary>
    public PartDescription? InstallablePartDescription { get; private set; }
    public ModelInstallableRule InstallableRule
    {
        get => _selfInstallableRule;
        set => _selfInstallableRule = value;
    }

    public Dictionary<int, ModelPartCustomRepartition>? InstallableSubPartRepartitions
    {
        get => _installableSubPartRepartitions;
        set => _installableSubPartRepartitions = value;
    }

    public void _CatalogLoaded(Catalog catalog, PartDescription part)
    {
        InstallablePartDescription = part;
        _installableSubPartDescriptionsBySlot.Clear();
        if (_installableSubPartRepartitions is null)
            return;
        foreach ((int id, ModelPartCustomRepartition repartition) in _installableSubPartRepartitions)
        {
            if (!repartition.InstallableRule.Installable || part.FindSubPartDescription(id) is not { } subPart)
                continue;
            if (!_installableSubPartDescriptionsBySlot.TryGetValue(subPart.SubPartSlotUID, out List<PartDescription>? subParts))
            {
                subParts = [];
                _installableSubPartDescriptionsBySlot.Add(subPart.SubPartSlotUID, subParts);
            }
            subParts.Add(subPart);
        }
        foreach (List<PartDescription> subParts in _installableSubPartDescriptionsBySlot.Values)
        {
            foreach (PartDescription subPart in subParts)
                _installableSubPartRepartitions[subPart.UniqueID]._CatalogLoaded(catalog, subPart);
        }
    }

    /// <summary>Returns the parts that a new car may have in a slot. Null if no part fits the slot.</summary>
    public List<PartDescription>? GetDefaultSubParts(int subPartSlotUID) =>
        _installableSubPartDescriptionsBySlot
            .GetValueOrDefault(subPartSlotUID)
            ?.FindAll(part => _installableSubPartRepartitions![part.UniqueID].InstallableRule.PotentialDefault);

    /// <summary>Returns a random part that a new car may have in a slot. If there is none, returns the first part that fits.</summary>
    public PartDescription? GetRandomDefaultSubPart(int subPartSlotUID) =>
        GetDefaultSubParts(subPartSlotUID) is { Count: > 0 } defaults
            ? defaults[SharedRandom.Range(0, defaults.Count)]
            : _installableSubPartDescriptionsBySlot.GetValueOrDefault(subPartSlotUID)?.FirstOrDefault();

    /// <summary>Adds the sub-parts that this part has on a new car. Slots without a rule get a default part.</summary>
    public void CreateDefaultSubPartProfiles(QuorVehicleTypedPartProfile parentTypedPart)
    {
        if (InstallablePartDescription?.FullSubPartsBySlot is not { } bySlot)
            return;
        foreach ((int slotUID, PartDescriptionCollection parts) in bySlot)
        {
            QuorVehicleTypedPartProfile profile;
            if (GetRandomDefaultSubPart(slotUID) is { } chosen)
            {
                profile = ModelDescription.CreatePartProfile(slotUID, chosen);
                _installableSubPartRepartitions![chosen.UniqueID].CreateDefaultSubPartProfiles(profile);
            }
            else if (parts.GetPartByLevel(0) is { } first)
                profile = ModelDescription.CreateDefaultPartProfileWhenNoCustom(first);
            else
                continue;
            parentTypedPart.SlotSubPartProfiles._CleanAdd(profile);
        }
    }

    public void RetrieveInstallableSubParts(int subPartSlotUID, List<PartDescription> installableSubPartDescriptions)
    {
        installableSubPartDescriptions.Clear();
        if (_installableSubPartDescriptionsBySlot.TryGetValue(subPartSlotUID, out List<PartDescription>? parts))
            installableSubPartDescriptions.AddRange(parts);
    }

    public PartDescription? GetSubPartIfInstallable(int partUID) =>
        _installableSubPartRepartitions?.GetValueOrDefault(partUID)?.InstallablePartDescription;

    public void AddPartsPurchasedInBundle(List<PartDescription> purchasedParts)
    {
        if (_selfInstallableRule.Purchased && InstallablePartDescription is { } part)
            purchasedParts.Add(part);
        if (_installableSubPartRepartitions is null)
            return;
        foreach (ModelPartCustomRepartition subPart in _installableSubPartRepartitions.Values)
            subPart.AddPartsPurchasedInBundle(purchasedParts);
    }
}
