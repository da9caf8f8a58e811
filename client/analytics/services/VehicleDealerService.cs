/*
 * Passes visits to a car dealer to the product analytics adapter that Initialize adds. The methods
 * give Report an adapter call and a text built from the parameters. That text is built before
 * Report starts, so parameters must not be null.
 */
namespace Analytics;

/// <summary>Reports visits to the world map's car dealer. The game doesn't register this service, so nothing is reported.</summary>
public sealed class VehicleDealerService(AnalyticsManager analyticsManager) : IAnalyticsService<IVehicleDealerServiceAPI>(analyticsManager)
{
    public override void Initialize() => AddAdapters(new ProductAnalyticsVehicleDealerService(AnalyticsManager));

    public void EnterVehicleDealer(PlayerData playerData, AnalyticsEnterVehicleDealerParameters parameters) =>
        Report(
            playerData,
            api => api.EnterVehicleDealer(playerData, parameters),
            $"{nameof(EnterVehicleDealer)}: {parameters.VehicleDealerName}"
        );

    /// <summary>
    /// Time in the dealer is supplied by the caller; nothing here measures it from
    /// EnterVehicleDealer.
    /// </summary>
    public void ExitVehicleDealer(PlayerData playerData, AnalyticsExitVehicleDealerParameters parameters) =>
        Report(
            playerData,
            api => api.ExitVehicleDealer(playerData, parameters),
            $"{nameof(ExitVehicleDealer)}: {parameters.VehicleDealerName} / HasMadePurchase={parameters.HasMadePurchase} / Time={parameters.TimeInVehicleDealerInSeconds}"
        );

    /// <summary>
    /// For dealer A, vehicle B and a time of 7 the text is "ZoomInVehicleDealer: A / Vehicle=B /
    /// Time=7".
    /// </summary>
    public void ZoomInVehicleDealer(PlayerData playerData, AnalyticsZoomInVehicleDealerParameters parameters) =>
        Report(
            playerData,
            api => api.ZoomInVehicleDealer(playerData, parameters),
            $"{nameof(ZoomInVehicleDealer)}: {parameters.VehicleDealerName} / Vehicle={parameters.VehicleName} / Time={parameters.TimeZoomedInVehicleDealerInSeconds}"
        );
}
