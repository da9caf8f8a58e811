using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Localization;

namespace Map;

/// <summary>What the world map says about its events.</summary>
public static class MapUtils
{
    private const string Count = "%%count%%", Date = "%%date%%";
    private const float DaysPerYear = 365.2425f, DaysPerMonth = 30.436875f;

    /// <summary>When a timed event begins or ends, or what it still needs.</summary>
    /// <param name="eventTextDate">Only the time that is left.</param>
    /// <param name="updateUI">There is something new to show.</param>
    /// <param name="lockIcon">Nobody can enter it now.</param>
    public static void GetTimeEventAvailableInfos(
        DateTime curDate, DateTime startDate, DateTime endDate, Event? timeEvent, out string eventText, out string eventTextDate, out bool updateUI,
        out bool lockIcon)
    {
        (eventText, eventTextDate, updateUI, lockIcon) = ("", "", false, true);
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player) return;
        if (timeEvent is null)
        {
            Log.Error("GetTimeEventAvailableInfos timeEvent null");
            return;
        }
        updateUI = true;
        if (curDate < startDate)
        {
            eventTextDate = GetRemainTimeString(curDate, startDate, useSimpleTimeCode: true);
            eventText = LocalizationTools.GetText("CHAMPIONSHIP_ICONBEGININ").Replace(Date, eventTextDate);
        }
        else if (curDate > endDate) eventText = LocalizationTools.GetText("CHAMPIONSHIP_ICONFINISHED");
        else if (player.GetTotalStars() < timeEvent.StarCountToUnlock) eventText = $"{TextIcon.LOCK} {timeEvent.StarCountToUnlock} {TextIcon.STAR}";
        else
        {
            eventTextDate = GetRemainTimeString(curDate, endDate, useSimpleTimeCode: true);
            eventText = LocalizationTools.GetText("CHAMPIONSHIP_ICONFINISHIN").Replace(Date, eventTextDate);
            lockIcon = false;
        }
    }

    /// <summary>In the largest unit that fits.</summary>
    /// <param name="useSimpleTimeCode">The last day in hours and minutes.</param>
    public static string GetRemainTimeString(DateTime start, DateTime end, bool useSimpleTimeCode)
    {
        TimeSpan span = end - start;
        int months = (int)(span.Days / DaysPerMonth);
        if ((int)(span.Days / DaysPerYear) >= 2) return LocalizationTools.GetText("CHAMPIONSHIP_DATEMOREYEAR");
        if (months >= 2) return LocalizationTools.GetText("CHAMPIONSHIP_DATEMONTHS").Replace(Count, $"{months - 1}");
        if (span.TotalDays >= 1d) return GetTimeString(RoundUp(span.TotalDays), "CHAMPIONSHIP_DATEDAY", "CHAMPIONSHIP_DATEDAYS");
        if (useSimpleTimeCode) return LocalizationTools.FormatDDHHMMSS((float)span.TotalSeconds, LocalizationTools.TimeSeparator.Space);
        if (span.TotalHours >= 1d) return GetTimeString(RoundUp(span.TotalHours), "CHAMPIONSHIP_DATEHOUR", "CHAMPIONSHIP_DATEHOURS");
        if (span.TotalMinutes >= 1d) return GetTimeString(RoundUp(span.TotalMinutes), "CHAMPIONSHIP_DATEMINUTE", "CHAMPIONSHIP_DATEMINUTES");
        return GetTimeString(RoundUp(span.TotalSeconds), "CHAMPIONSHIP_DATESECOND", "CHAMPIONSHIP_DATESECONDS");

        static int RoundUp(double amount) => (int)MathF.Ceiling((float)amount);
    }

    public static string GetTimeString(int count, string locSingle, string locPlural) =>
        LocalizationTools.GetText(count == 1 ? locSingle : locPlural).Replace(Count, $"{count}");
}
