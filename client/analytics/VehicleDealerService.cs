/*
 * Defines the dealer events a service must count, and a static helper that feeds them from a
 * VehicleDealer. The helper's Find method yields the service and the dealer's name together, and a
 * null result drops the event. Values are passed as plain arguments instead of parameter objects.
 */
using Vehicle;
using Zorvik.GameManagement;

namespace Analytics;

/// <summary>Counts visits to the car dealer. Durations are in whole seconds.</summary>
public abstract class VehicleDealerService
{
    public abstract void EnterVehicleDealer(PlayerData player, string vehicleDealerName);
    /// <summary>
    /// The duration covers the visit up to the moment of the report, as the helper rounds the
    /// dealer's elapsed time when it is called.
    /// </summary>
    public abstract void ExitVehicleDealer(PlayerData player, string vehicleDealerName, int timeInVehicleDealer, bool hasMadePurchase);
    public abstract void ZoomInVehicleDealer(PlayerData player, string vehicleDealerName, string vehicleName, int timeZoomed);
}

/// <summary>Tells of a visit, if anybody counts them.</summary>
public static class VehicleDealerAnalyticsHelper
{
    public static void SendVehicleDealerEnteredAnalytics(VehicleDealer dealer)
    {
        if (Find(dealer, out string name) is { } service) service.EnterVehicleDealer(IPlayerProfileGameContext.GetAnalyticsPlayerData(), name);
    }

    public static void SendVehicleDealerExitedAnalytics(VehicleDealer dealer)
    {
        if (Find(dealer, out string name) is { } service)
            service.ExitVehicleDealer(IPlayerProfileGameContext.GetAnalyticsPlayerData(), name, Maths.RoundToInt(dealer.CurrentElapsedTimeSinceStart), dealer.HasVehicleBeenPurchased);
    }

    /// <param name="zoomDuration">In seconds.</param>
    public static void SendVehicleDealerZoomAnalytics(VehicleDealer dealer, Actor closedUpVehicle, float zoomDuration)
    {
        if (Find(dealer, out string name) is { } service)
            service.ZoomInVehicleDealer(IPlayerProfileGameContext.GetAnalyticsPlayerData(), name, closedUpVehicle.ModelDescription?.Name ?? "", Maths.RoundToInt(zoomDuration));
    }

    /// <summary>
    /// A nameless dealer gives null even if a service exists, so implementations called through
    /// this helper never get an empty dealer name. The vehicle name in a zoom can be empty.
    /// </summary>
    private static VehicleDealerService? Find(VehicleDealer dealer, out string name)
    {
        name = dealer.VehicleDealerData?.Cardealer?.LevelName ?? "";
        return name.Length == 0 ? null : AnalyticsManager.TryGetInstance?.GetService<VehicleDealerService>();
    }
}
