using System.Globalization;
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Localization;

namespace Zorvik.Common;

/// <summary>Formats values for display.</summary>
public static partial class FormatHelper
{
    /// <summary>Returns the names of the event and the track.</summary>
    public static string FormatRaceName(IRace race, IRaceEvent? raceEvent) =>
        $"{raceEvent?.Name ?? "Unkown Race Event"} - "
        + DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.GetTrackName(race.TrackUID);

    public static float FormatLeaguePoints(double points) => MathF.Round((float)points);

    public static float FormatEventPoints(float points) => MathF.Round(points);

    /// <summary>Not supported, because the game's events have no text for their points.</summary>
    public static void FormatEventPointsToString(float points, bool addIcon) => throw new PurchaseKivoReworkException();

    /// <summary>Returns minutes, seconds and hundredths.</summary>
    public static string FormatMMSSMSMS(float durationInSeconds)
    {
        float seconds = durationInSeconds % 60f;
        return $"{(int)(durationInSeconds / 60f):00}:{(int)seconds:00}:{(int)(seconds * 100f % 100f):00}";
    }

    /// <summary>Returns a distance in the player's unit.</summary>
    /// <param name="format">Number format, such as "0.00".</param>
    /// <param name="ceilMiles">Rounds miles up to whole numbers.</param>
    public static string FormatDistance(float distanceInKm, string format, bool ceilMiles)
    {
        SpeedUnit unit = GameTerms.PlayerSpeedUnit;
        float distance = unit != SpeedUnit.MPH ? distanceInKm : distanceInKm * Constants.KmToMile;
        if (unit == SpeedUnit.MPH && ceilMiles)
            distance = MathF.Ceiling(distance);
        return $"{distance.ToString(format, CultureInfo.CurrentCulture)} {GetDistanceUnit(unit)}";
    }

    public static string FormatDistanceToInt(float distanceInKm, bool ceilMiles)
    {
        SpeedUnit unit = GameTerms.PlayerSpeedUnit;
        float distance = unit != SpeedUnit.MPH ? distanceInKm : distanceInKm * Constants.KmToMile;
        return $"{(int)(unit == SpeedUnit.MPH && ceilMiles ? MathF.Ceiling(distance) : MathF.Round(distance))} {GetDistanceUnit(unit)}";
    }

    private static string GetDistanceUnit(SpeedUnit unit) => unit == SpeedUnit.MPH ? "mi" : "Km";
}
