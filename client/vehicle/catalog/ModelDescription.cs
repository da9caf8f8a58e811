using QuorProfile;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>What a model says to a part or a paint.</summary>
public enum ModelInstallableStatus
{
    Default = 0,
    Installable = 1,
    NonInstallable = 2,

    /// <summary>It belongs to another car.</summary>
    WrongModel = 3,
}

/// <summary>A variant of a car that players can own.</summary>
public sealed class ModelDescription
{
    [DtdSerializeField] internal int _uniqueID;
    [DtdSerializeField] internal string _name = "";
    [DtdSerializeField] internal string _localizedNameKey = "CARMODEL_";
    [DtdSerializeField] internal string _purchasableBundleUniqueID = $"{int.MaxValue}";
    [DtdSerializeField] internal bool _dontUploadGhosts = true;
    [DtdSerializeField] internal bool _isPremium;
    [DtdSerializeField] internal bool _canBePickedAsOpponent = true;

    public int UniqueID => _uniqueID;
    public string Name => _name;
    public string PurchasableBundleUniqueID => _purchasableBundleUniqueID;
    public bool DontUploadGhosts => _dontUploadGhosts;
    public bool IsPremium => _isPremium;
    public bool CanBePickedAsOpponent => _canBePickedAsOpponent;

    /// <summary>Known once the catalog is loaded.</summary>
    public Description VehicleDescription { get; internal set; } = null!;
    public GameplayDescription GameplayDescription => VehicleDescription.GameplayDescription;

    public string GetLocalizedName() => DatabaseManager.TryGetInstance?.GetCatalog<LocalizationCatalog>() is { } texts
        && texts.HasString(_localizedNameKey)
        ? texts.GetString(_localizedNameKey)
        : _name;

    /// <summary>The model as it is sold.</summary>
    /// <param name="randomPaint">Any of the paints that it may be sold in.</param>
    public QuorVehicleProfile CreateDefaultProfile(bool randomPaint)
    {
        var profile = new QuorVehicleProfile { ModelDescUniqueID = _uniqueID, DescUniqueID = VehicleDescription.UniqueID, Name = _name };
        foreach (PartDescriptionCollection parts in VehicleDescription.PartDescriptionsByType.Values)
            if (parts.FindByLevel(0) is { } part)
                profile.TypedPartProfiles._CleanAdd(new QuorVehicleTypedPartProfile(part.PartTypeUID)
                {
                    CurrentPartUniqueID = part.UniqueID, BestBoughtPartUniqueID = part.UniqueID,
                });
        foreach (PaintTarget target in Enum.GetValues<PaintTarget>())
            if (Array.Find(VehicleDescription.PaintDescriptions, paint => paint.Target == target && paint.Level == 0) is { } paint)
                profile.SetPaintUniqueID(target, paint.UniqueID);
        profile._CleanDirty();
        return profile;
    }

    public PartDescription? FindPartDescription(int partTypeUID, int partUID) =>
        VehicleDescription.PartDescriptionsByType.GetValueOrDefault(partTypeUID)?.Find(partUID);

    public void RetrieveInstallableParts(int partTypeUID, List<PartDescription> installablePartDescriptions)
    {
        installablePartDescriptions.Clear();
        if (VehicleDescription.PartDescriptionsByType.TryGetValue(partTypeUID, out PartDescriptionCollection? parts))
            installablePartDescriptions.AddRange(parts.Parts);
    }

    public void RetrieveInstallablePaints(PaintTarget paintTarget, List<PaintDescription> installablePaintDescriptions)
    {
        installablePaintDescriptions.Clear();
        installablePaintDescriptions.AddRange(VehicleDescription.PaintDescriptions.Where(paint => paint.Target == paintTarget)
            .OrderBy(static paint => paint.Level));
    }

    /// <summary>Without a part of that level, the one at that place in the order.</summary>
    public PartDescription? GetPartDescriptionByLevel(int partTypeUID, int wantedPartLevel)
    {
        if (!VehicleDescription.PartDescriptionsByType.TryGetValue(partTypeUID, out PartDescriptionCollection? parts)) return null;
        return parts.FindByLevel(wantedPartLevel) ?? parts.Parts.ElementAtOrDefault(wantedPartLevel);
    }
}
