using System.Globalization;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Localization;

namespace Zorvik.Common;

/// <summary>Values as players read them.</summary>
public static partial class FormatHelper
{
    /// <summary>The event and the track.</summary>
    public static string FormatRaceName(IRace race, IRaceEvent? raceEvent) => $"{raceEvent?.Name ?? "Unkown Race Event"} - "
        + DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.GetTrackName(race.TrackUID);

    public static float FormatLeaguePoints(double points) => MathF.Round((float)points);
    public static float FormatEventPoints(float points) => MathF.Round(points);

    /// <summary>This game's events have no text for their points.</summary>
    public static void FormatEventPointsToString(float points, bool addIcon) => throw new PurchaseKivoReworkException();

    /// <summary>Minutes, seconds and hundredths.</summary>
    public static string FormatMMSSMSMS(float durationInSeconds)
    {
        float seconds = durationInSeconds % 60f;
        return $"{(int)(durationInSeconds / 60f):00}:{(int)seconds:00}:{(int)(seconds * 100f % 100f):00}";
    }

    /// <summary>In the player's unit.</summary>
    /// <param name="format">How the number is written, such as "0.00".</param>
    /// <param name="ceilMiles">Miles are rounded up to whole ones.</param>
    public static string FormatDistance(float distanceInKm, string format, bool ceilMiles)
    {
        SpeedUnit unit = LocalizationTools.PlayerSpeedUnit;
        float distance = unit != SpeedUnit.MPH ? distanceInKm : distanceInKm * Constants.KmToMile;
        if (unit == SpeedUnit.MPH && ceilMiles) distance = MathF.Ceiling(distance);
        return $"{distance.ToString(format, CultureInfo.CurrentCulture)} {GetDistanceUnit(unit)}";
    }

    public static string FormatDistanceToInt(float distanceInKm, bool ceilMiles)
    {
        SpeedUnit unit = LocalizationTools.PlayerSpeedUnit;
        float distance = unit != SpeedUnit.MPH ? distanceInKm : distanceInKm * Constants.KmToMile;
        return $"{(int)(unit == SpeedUnit.MPH && ceilMiles ? MathF.Ceiling(distance) : MathF.Round(distance))} {GetDistanceUnit(unit)}";
    }

    private static string GetDistanceUnit(SpeedUnit unit) => unit == SpeedUnit.MPH ? "mi" : "Km";
}
