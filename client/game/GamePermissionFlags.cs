/// <summary>What the player can currently do and see.</summary>
[Flags]
public enum GamePermissionFlags
{
    None = 0,
    MapPerformanceShopIcon = 1,
    MapCarDealerIcon = 2,
    VehicleWear = 4,
    CanRepairVehicleOutsideWorkshop = 8,
    CanRepairWearBarFastTrack = 16,
    ShowVehicleWearBar = 32,
    MustPayFastTrack = 64,
    MenuPauseOptions = 128,
    MenuPauseGiveUp = 256,
    MenuPauseRetry = 512,
    EndRaceRetry = 1024,
    EndRaceQuit = 2048,
    ShowEventPvP = 4096,
    ShowSocialEngineerMenu = 8192,
    ShowDailyEvents = 16384,
    LoyaltyProgram = 32768,
    CanShareOnFacebook = 65536,
    RegularWearDownRatio = 131072,
    MustPayVehicleRepair = 262144,
    EndRaceGoShop = 524288,
    QuickRepairButtonWorks = 1048576,
    CarDealerTestDrive = 2097152,
    Everything = 2147483647,
}
