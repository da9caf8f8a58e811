using QuorProfile;
using Vehicle;
using Zorvik.Common.Player;

namespace Purchase;

/// <summary>A car that the player buys as it is set up.</summary>
public sealed class QuorPurchaseContextVehicle(QuorVehicleProfile vehicleProfile, Description vehicleDescription, IJobsOwnerProfile? ownerProfile)
    : QuorPurchaseContext(vehicleDescription, count: 1, instantPurchase: true, ownerProfile)
{
    public QuorVehicleProfile VehicleProfile => vehicleProfile;

    public override string GenerateContext() => $"{vehicleProfile.UniqueID}_{vehicleDescription.UniqueID}";
}

/// <summary>A part of a car. What only changes its look isn't bought for one car.</summary>
public sealed class QuorPurchaseContextPart(QuorVehicleProfile vehicleProfile, PartDescription part, bool forceInstant, IJobsOwnerProfile? ownerProfile)
    : QuorPurchaseContext(part, count: 1, forceInstant, ownerProfile)
{
    public override string GenerateContext() =>
        part.PartCollection.PartType.IsCosmetic() ? $"{part.UniqueID}" : $"{vehicleProfile.UniqueID}_{part.UniqueID}";
}

public sealed class QuorPurchaseContextPaint(PaintDescription paint, IJobsOwnerProfile? ownerProfile)
    : QuorPurchaseContext(paint, count: 1, instantPurchase: true, ownerProfile)
{
    public override string GenerateContext() => $"{paint.UniqueID}";
}

public sealed class QuorPurchaseContextDecal(DecalDescription decal, IJobsOwnerProfile? ownerProfile)
    : QuorPurchaseContext(decal, count: 1, instantPurchase: true, ownerProfile)
{
    public override string GenerateContext() => $"{decal.UniqueID}";
}

/// <param name="amount">Percent of the car that are mended.</param>
public sealed class QuorPurchaseContextRepair(
    QuorVehicleProfile vehicleProfile, RepairDescription repair, int amount, bool instantRepair, IJobsOwnerProfile? ownerProfile)
    : QuorPurchaseContext(repair, amount, instantRepair, ownerProfile)
{
    public override string GenerateContext() => $"{vehicleProfile.UniqueID}_{repair.UniqueID}";
}
