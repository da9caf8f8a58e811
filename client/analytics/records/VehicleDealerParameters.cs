/*
 * Holds the values for entering a car dealer, leaving it and viewing a car there, as plain mutable
 * fields with defaults.
 */
namespace Analytics;

public sealed class AnalyticsEnterVehicleDealerParameters
{
    public string VehicleDealerName = "";
}

public sealed class AnalyticsExitVehicleDealerParameters
{
    public string VehicleDealerName = "";
    public int TimeInVehicleDealerInSeconds;
    /// <summary>
    /// Starts as true, so a visit without a purchase must set it to false explicitly.
    /// </summary>
    public bool HasMadePurchase = true;
}

/// <summary>The player has viewed a car closely.</summary>
public sealed class AnalyticsZoomInVehicleDealerParameters
{
    public string VehicleDealerName = "";
    public string VehicleName = "";
    public int TimeZoomedInVehicleDealerInSeconds;
}
