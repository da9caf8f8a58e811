using Purchase;

namespace Analytics;

/// <summary>What the tests that the player takes part in change for him.</summary>
public sealed class ABTestingManager : Singleton<ABTestingManager>
{
    private static QuorABTestProfile? Tests => GameManager.TryGetInstance?.PlayerProfile?.ABTestProfile;

    public static string GetGroup(ABTestContext context) => Tests?.GetGroup(context) ?? ABTestContextState.DefaultGroup;

    /// <summary>1 outside a test.</summary>
    public static float GetRatio(ABTestContext context) => Tests?.GetRatio(context) ?? 1f;

    /// <summary>For what a thing costs.</summary>
    public static float GetPriceRatio(IPurchasable purchasable) => purchasable.GetPurchasableType() switch
    {
        PurchaseType.EventPVP => GetRatio(ABTestContext.ChampionshipEnrollmentCost),
        PurchaseType.VehiclePart => GetRatio(ABTestContext.CarPartsPrice),
        PurchaseType.Custom when purchasable is TimeUnitDescription time => (TimeUnitDescription.TimeUnitType)time.SegregationFlag.Data switch
        {
            TimeUnitDescription.TimeUnitType.Default => GetRatio(ABTestContext.DefaultTimePrice),
            TimeUnitDescription.TimeUnitType.Repair => GetRatio(ABTestContext.RepairTimePrice),
            _ => 1f,
        },
        _ => 1f,
    };

    /// <summary>For how long it takes until a thing is there.</summary>
    public static float GetBuildDelayRatio(IPurchasable purchasable) => purchasable.GetPurchasableType() switch
    {
        PurchaseType.Building => GetRatio(ABTestContext.ShopBuildingsDuration),
        PurchaseType.VehiclePart or PurchaseType.VehiclePaint or PurchaseType.VehicleDecal => GetRatio(ABTestContext.CarUpgradesDuration),
        _ => 1f,
    };
}
