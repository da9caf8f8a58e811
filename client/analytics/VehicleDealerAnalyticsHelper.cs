/*
 * Builds parameter objects for entering, leaving and zooming in at a car dealer, and hands them to
 * VehicleDealerService. The three senders first go through FindService, which supplies both the
 * dealer's name and the service. They stop when it returns null, before player data or parameters
 * are gathered.
 */
using Vehicle;
using Zorvik.GameManagement;

namespace Analytics;

/// <summary>Reports visits to the car dealer. This has no effect, because no VehicleDealerService is created.</summary>
public static class VehicleDealerAnalyticsHelper
{
    public static VehicleDealerService? TryGetDealerService() => AnalyticsManager.TryGetInstance?.GetService<VehicleDealerService>();

    public static void SendVehicleDealerEnteredAnalytics(VehicleDealer dealer)
    {
        if (FindService(dealer, out string name) is { } service)
        {
            service.EnterVehicleDealer(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsEnterVehicleDealerParameters { VehicleDealerName = name }
            );
        }
    }

    /// <summary>
    /// Elapsed time and the purchase flag are read from the dealer during this call, so it must
    /// come before anything resets them.
    /// </summary>
    public static void SendVehicleDealerExitedAnalytics(VehicleDealer dealer)
    {
        if (FindService(dealer, out string name) is not { } service)
            return;
        service.ExitVehicleDealer(
            IPlayerProfileGameContext.GetAnalyticsPlayerData(),
            new AnalyticsExitVehicleDealerParameters
            {
                VehicleDealerName = name,
                TimeInVehicleDealerInSeconds = Maths.RoundToInt(dealer.CurrentElapsedTimeSinceStart),
                HasMadePurchase = dealer.HasVehicleBeenPurchased,
            }
        );
    }

    /// <param name="zoomDuration">In seconds.</param>
    public static void SendVehicleDealerZoomAnalytics(VehicleDealer dealer, Actor closedUpVehicle, float zoomDuration)
    {
        if (FindService(dealer, out string name) is not { } service)
            return;
        // A vehicle without a model description is still reported, with an empty name.
        service.ZoomInVehicleDealer(
            IPlayerProfileGameContext.GetAnalyticsPlayerData(),
            new AnalyticsZoomInVehicleDealerParameters
            {
                VehicleDealerName = name,
                VehicleName = closedUpVehicle.ModelDescription?.Name ?? "",
                TimeZoomedInVehicleDealerInSeconds = Maths.RoundToInt(zoomDuration),
            }
        );
    }

    /// <summary>
    /// Returns null when the dealer has no level name or no service is found. The name is set in
    /// either case, to an empty string if a link in the chain is null, and the service isn't looked
    /// up for an empty name.
    /// </summary>
    private static VehicleDealerService? FindService(VehicleDealer dealer, out string name)
    {
        name = dealer.VehicleDealerData?.Cardealer?.LevelName ?? "";
        return name.Length == 0 ? null : TryGetDealerService();
    }
}
