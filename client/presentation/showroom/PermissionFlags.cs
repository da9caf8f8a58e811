namespace DeduzazovudIrad;

/// <summary>What a player may do in a workshop. The game doesn't check these permissions.</summary>
[Flags]
public enum PermissionFlags
{
    SeeOnly = 0,
    CloseUpParkedCars = 1,
    CloseUpPimpedCars = 1 << 1,
    AddBuildings = 1 << 2,
    DisassembleBuildings = 1 << 3,
    SelectBuildings = 1 << 4,
    UnselectBuildings = 1 << 5,
    ReturnToMap = 1 << 6,
    EditFloors = 1 << 7,
    MoveBuildings = 1 << 8,
    MoveEngineers = 1 << 9,
    MoveCars = 1 << 10,
    HireEngineers = 1 << 11,
    PimpVehicles = 1 << 12,
    RepairVehicles = 1 << 13,
    FastTrackBuildings = 1 << 14,
    FastTrackVehicles = 1 << 15,
    FastTrackRepair = 1 << 16,
    CancelWorkInProgress = 1 << 17,
    ShowWorkInProgressUI = 1 << 18,
    ShowSelectionContextualUI = 1 << 19,
    ReplaceEngineers = 1 << 20,
    DepositToWarehouse = 1 << 21,
    WithdrawFromWarehouse = 1 << 22,
    ShowSoftCurrencyRecruits = 1 << 23,
    MFIHeader = 1 << 24,

    // 1 << 25 is unused.
    CollectPendingRewards = 1 << 26,
    UnlockBuildingRanks = 1 << 27,
    EnableSocialEngineers = 1 << 28,
    EnableAdsRepair = 1 << 29,
    OfferMaintenanceOnBrandNewParts = 1 << 30,
    Everything = int.MaxValue,
}

/// <summary>The permissions of the workshop's owner and of visitors.</summary>
public static class PermissionsPreset
{
    public const PermissionFlags Owner = PermissionFlags.Everything;
    public const PermissionFlags Friend =
        PermissionFlags.CloseUpParkedCars
        | PermissionFlags.CloseUpPimpedCars
        | PermissionFlags.UnselectBuildings
        | PermissionFlags.ReturnToMap;
    public const PermissionFlags Stranger = Friend;
}

/// <summary>Base class of filters that apply a player's permissions. Nothing uses it.</summary>
public abstract class PermissionFilter : IDeletable
{
    public abstract void Delete();
}
