using QuorProfile;
using Vehicle;
using Zorvik.Common.Player;

namespace Purchase;

/// <summary>The purchase of a car with its current setup.</summary>
public sealed class QuorPurchaseContextVehicle(
    QuorVehicleProfile vehicleProfile,
    Description vehicleDescription,
    IJobsOwnerProfile? ownerProfile
) : QuorPurchaseContext(vehicleDescription, count: 1, instantPurchase: true, ownerProfile)
{
    public QuorVehicleProfile VehicleProfile => vehicleProfile;

    public static string GenerateContext(QuorVehicleProfile vehicleProfile, Description vehicleDescription) =>
        $"{vehicleProfile.UniqueID}_{vehicleDescription.UniqueID}";

    public override string GenerateContext() => GenerateContext(vehicleProfile, vehicleDescription);
}

/// <summary>The purchase of a part. Cosmetic parts are bought for all cars, other parts for a single car.</summary>
public sealed class QuorPurchaseContextPart(
    QuorVehicleProfile vehicleProfile,
    PartDescription part,
    bool forceInstant,
    IJobsOwnerProfile? ownerProfile
) : QuorPurchaseContext(part, count: 1, forceInstant, ownerProfile)
{
    public static string GenerateContext(QuorVehicleProfile vehicleProfile, PartDescription part) =>
        part.PartCollection.PartType.IsCosmetic() ? $"{part.UniqueID}" : $"{vehicleProfile.UniqueID}_{part.UniqueID}";

    public override string GenerateContext() => GenerateContext(vehicleProfile, part);
}

public sealed class QuorPurchaseContextPaint(PaintDescription paint, IJobsOwnerProfile? ownerProfile)
    : QuorPurchaseContext(paint, count: 1, instantPurchase: true, ownerProfile)
{
    public static string GenerateContext(PaintDescription paint) => $"{paint.UniqueID}";

    public override string GenerateContext() => GenerateContext(paint);
}

public sealed class QuorPurchaseContextDecal(DecalDescription decal, IJobsOwnerProfile? ownerProfile)
    : QuorPurchaseContext(decal, count: 1, instantPurchase: true, ownerProfile)
{
    public static string GenerateContext(DecalDescription decal) => $"{decal.UniqueID}";

    public override string GenerateContext() => GenerateContext(decal);
}

/// <param name="amount">The percentage of the car that is repaired.</param>
public sealed class QuorPurchaseContextRepair(
    QuorVehicleProfile vehicleProfile,
    RepairDescription repair,
    int amount,
    bool instantRepair,
    IJobsOwnerProfile? ownerProfile
) : QuorPurchaseContext(repair, amount, instantRepair, ownerProfile)
{
    public static string GenerateContext(QuorVehicleProfile vehicleProfile, RepairDescription repair) =>
        $"{vehicleProfile.UniqueID}_{repair.UniqueID}";

    public override string GenerateContext() => GenerateContext(vehicleProfile, repair);
}
