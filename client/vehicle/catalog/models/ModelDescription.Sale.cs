/*
 * Builds the profile of a new car, finds the offer that sells the model and lists what the
 * purchase includes. The methods go through the types and targets of the car, so a model's rule
 * for a type that the car lacks has no effect. For each one, the model's rules decide, or else the
 * item of level 0 is taken. GeneratePurchaseContext ties a profile to an offer and only looks up
 * the model's own offer if the caller gives none. _CatalogLoaded must have set the car first.
 */
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;

namespace Vehicle;

// New cars of the model, and their sale.
public sealed partial class ModelDescription
{
    /// <param name="randomPaint">Whether to choose one of the default paints at random. Otherwise, the first one is used.</param>
    public QuorVehicleProfile CreateDefaultProfile(bool randomPaint)
    {
        var profile = new QuorVehicleProfile
        {
            ModelDescUniqueID = _uniqueID,
            DescUniqueID = VehicleDescription.UniqueID,
            Name = _name,
        };
        foreach ((int type, PartDescriptionCollection parts) in VehicleDescription.PartDescriptionsByType)
        {
            QuorVehicleTypedPartProfile? part = null;
            // What the rules return is final: if it is null, the part of level 0 doesn't step in
            // and the profile gets no entry for this type.
            if (_customRepartitionByPartType.TryGetValue(type, out ModelPartTypeCustomRepartition? rules))
                part = rules.CreateDefaultPartProfile();
            else if (parts.GetPartByLevel(0) is { } first)
                part = CreateDefaultPartProfileWhenNoCustom(first);
            if (part is not null)
                profile.TypedPartProfiles._CleanAdd(part);
        }
        // The keys come from the car, while the choice is left to GetDefaultPaint. A target
        // without a default keeps whatever a new profile holds for it.
        foreach (PaintTarget target in VehicleDescription.PaintDescriptionsByTarget.Keys)
            if (GetDefaultPaint(target, randomPaint) is { } paint)
                profile.SetPaintUniqueID(target, paint.UniqueID);
        foreach (DecalTarget target in VehicleDescription.DecalDescriptionsByTarget.Keys)
            if (GetRandomDefaultDecal(target) is { } decal)
                profile.SetDecalUniqueID(target, decal.UniqueID);
        profile.Wear = WearHelper.MAX_WEAR;
        // Stays the last step before the return, because a change made after it wouldn't be
        // covered.
        profile._CleanDirty();
        return profile;
    }

    /// <summary>Returns the offer with which players buy the model. Null if the model isn't for sale.</summary>
    public BundleDescription? GetPurchasableBundle()
    {
        // Each step may yield null, so a missing database manager or catalog ends in the same null
        // and the same logged error as an unknown id. The id NotForSale gets no special treatment
        // and is looked up like the others.
        BundleDescription? bundle = DatabaseManager
            .TryGetInstance?.GetCatalog<PurchaseCatalog>()
            ?.GetDescription()
            ?.GetBundle(_purchasableBundleUniqueID);
        if (bundle is null)
        {
            Logger.LogError(
                nameof(ModelDescription),
                $"Could not find associated purchasable bundle (ID : {_purchasableBundleUniqueID}) for model {_name}"
            );
        }
        return bundle;
    }

    /// <param name="bundleDescriptionOverride">The offer to use in place of the model's own.</param>
    public QuorPurchaseContextBundle GeneratePurchaseContext(
        QuorVehicleProfile purchasedProfile,
        IJobsOwnerProfile? ownerProfile,
        BundleDescription? bundleDescriptionOverride = null
    ) =>
        new(
            bundleDescriptionOverride ?? GetPurchasableBundle(),
            [new QuorPurchaseContextVehicle(purchasedProfile, VehicleDescription, ownerProfile)],
            instantPurchase: true,
            ownerProfile
        );

    /// <summary>Returns the performance index without any upgrades, or 0 while no game is running.</summary>
    public float ComputeBaseIP() =>
        GameManager.TryGetInstance?.VehicleStatisticsSettings is { } settings
            ? settings.ComputeOverallIP(
                GameplayDescription.MinSpeed,
                GameplayDescription.MinAcceleration,
                GameplayDescription.MinBrake,
                GameplayDescription.MinAgility,
                partsProgression: 0f
            )
            : 0f;

    // Items that are included in the purchase of the model.

    public List<PartDescription> GetAllPartsPurchasedInBundle()
    {
        List<PartDescription> purchased = [];
        foreach ((int type, PartDescriptionCollection parts) in VehicleDescription.PartDescriptionsByType)
        {
            // Rules receive the list itself and can add several parts or none. Without rules, just
            // the part of level 0 is added; its sub-parts aren't listed, although
            // CreateDefaultProfile fits default ones.
            if (_customRepartitionByPartType.TryGetValue(type, out ModelPartTypeCustomRepartition? rules))
                rules.AddPartsPurchasedInBundle(purchased);
            else if (parts.GetPartByLevel(0) is { } first)
                purchased.Add(first);
        }
        return purchased;
    }

    public List<PaintDescription> GetAllPaintsPurchasedInBundle()
    {
        List<PaintDescription> purchased = [];
        foreach ((PaintTarget target, PaintDescriptionCollection paints) in VehicleDescription.PaintDescriptionsByTarget)
        {
            // Being purchased and being a possible default are separate flags of a rule, so the
            // paint on a new car isn't necessarily in this list.
            if (_customRepartitionByPaintTarget.TryGetValue(target, out ModelPaintTargetCustomRepartition? rules))
                rules.AddPaintsPurchasedInBundle(purchased);
            else if (paints.GetPaintByLevel(0) is { } first)
                purchased.Add(first);
        }
        return purchased;
    }

    public List<DecalDescription> GetAllDecalsPurchasedInBundle()
    {
        List<DecalDescription> purchased = [];
        foreach ((DecalTarget target, DecalDescriptionCollection decals) in VehicleDescription.DecalDescriptionsByTarget)
        {
            // Without rules, the decal of level 0 is both the one that GetRandomDefaultDecal puts
            // on a new car and the one listed here, so the two must be changed together.
            if (_customRepartitionByDecalTarget.TryGetValue(target, out ModelDecalTargetCustomRepartition? rules))
                rules.AddDecalsPurchasedInBundle(purchased);
            else if (decals.GetDecalByLevel(0) is { } first)
                purchased.Add(first);
        }
        return purchased;
    }
}
