using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;

namespace Map;

// Times of events, and texts about them.
public static partial class MapUtils
{
    private const string Count = "%%count%%";
    private const string Date = "%%date%%";
    private const float DaysPerYear = 365.2425f;
    private const float DaysPerMonth = 30.436875f;

    /// <summary>The longest period for which recurring times are calculated, for events without an end.</summary>
    private static readonly TimeSpan _maxTimeLeft = TimeSpan.FromDays(366);

    /// <summary>
    /// Describes when a timed event begins or ends, or what it requires. Also updates the event's status in <paramref name="mapInfo"/>.
    /// </summary>
    /// <inheritdoc cref="GetTimeEventAvailableInfos(DateTime, DateTime, DateTime, Event?, out string, out string, out bool, out bool)"/>
    public static void GetTimeEventAvailableInfos(
        DateTime curDate,
        MapInfo mapInfo,
        Event? timeEvent,
        out string eventText,
        out string eventTextDate,
        out bool updateUI,
        out bool lockIcon
    )
    {
        MapInfo.MapInfoChampionshipStatut before = mapInfo.ChampionshipStatut;
        bool isDescribed = TryDescribe(
            curDate,
            mapInfo.DateBegin,
            mapInfo.DateEnd,
            timeEvent,
            out MapInfo.MapInfoChampionshipStatut now,
            out eventText,
            out eventTextDate,
            out lockIcon
        );
        if (!isDescribed)
        {
            updateUI = false;
            return;
        }
        mapInfo.ChampionshipStatut = now;
        updateUI = now is not (MapInfo.MapInfoChampionshipStatut.Finished or MapInfo.MapInfoChampionshipStatut.Locked) || now != before;
    }

    /// <param name="eventTextDate">Only the remaining time.</param>
    /// <param name="updateUI">Whether to update the displayed texts.</param>
    /// <param name="lockIcon">Whether the event is closed now.</param>
    public static void GetTimeEventAvailableInfos(
        DateTime curDate,
        DateTime startDate,
        DateTime endDate,
        Event? timeEvent,
        out string eventText,
        out string eventTextDate,
        out bool updateUI,
        out bool lockIcon
    ) => updateUI = TryDescribe(curDate, startDate, endDate, timeEvent, out _, out eventText, out eventTextDate, out lockIcon);

    /// <summary>Formats the time between two dates in a single unit, such as days.</summary>
    /// <param name="useSimpleTimeCode">Shows times of less than a day in two units, such as hours and minutes.</param>
    public static string GetRemainTimeString(DateTime start, DateTime end, bool useSimpleTimeCode)
    {
        TimeSpan span = end - start;
        int months = (int)(span.Days / DaysPerMonth);
        if ((int)(span.Days / DaysPerYear) >= 2)
            return LocalizationTools.GetText("CHAMPIONSHIP_DATEMOREYEAR");
        if (months >= 2)
            return LocalizationTools.GetText("CHAMPIONSHIP_DATEMONTHS").Replace(Count, $"{months - 1}");
        if (span.TotalDays >= 1d)
            return GetTimeString(RoundUp(span.TotalDays), "CHAMPIONSHIP_DATEDAY", "CHAMPIONSHIP_DATEDAYS");
        if (useSimpleTimeCode)
            return LocalizationTools.FormatDDHHMMSS((float)span.TotalSeconds, LocalizationTools.TimeSeparator.Space);
        if (span.TotalHours >= 1d)
            return GetTimeString(RoundUp(span.TotalHours), "CHAMPIONSHIP_DATEHOUR", "CHAMPIONSHIP_DATEHOURS");
        if (span.TotalMinutes >= 1d)
            return GetTimeString(RoundUp(span.TotalMinutes), "CHAMPIONSHIP_DATEMINUTE", "CHAMPIONSHIP_DATEMINUTES");
        return GetTimeString(RoundUp(span.TotalSeconds), "CHAMPIONSHIP_DATESECOND", "CHAMPIONSHIP_DATESECONDS");

        static int RoundUp(double amount) => (int)MathF.Ceiling((float)amount);
    }

    public static string GetTimeString(int count, string locSingle, string locPlural) =>
        LocalizationTools.GetText(count == 1 ? locSingle : locPlural).Replace(Count, $"{count}");

    /// <summary>Returns the times at the given hours of each day until an event ends. On the last day, times may be after the event's end.</summary>
    /// <param name="maxSize">Limits how many days are searched, to about a quarter of this value. 0 for no limit.</param>
    public static List<DateTime> GetPeriodicTimesDuringEvent(MapInfo mapInfo, DateTime curDate, List<int> hourList, int maxSize)
    {
        List<DateTime> times = [];
        DateTime current = curDate;
        DateTime end = mapInfo.DateEnd - curDate > _maxTimeLeft ? curDate + _maxTimeLeft : mapInfo.DateEnd;
        int days = 0;
        while (current < end)
        {
            int next = hourList.FindIndex(hour => hour > current.Hour);
            if (next >= 0)
            {
                current = AdvanceTimeToHour(current, hourList[next]);
                break;
            }
            if (IsFull(ref days))
                break;
            current = AdvanceTimeToHour(current, 24);
        }
        if (current < end)
            times.Add(current);

        days = 0;
        while (current < end)
        {
            bool isTaken = false;
            foreach (int hour in hourList)
            {
                if (hour <= current.Hour)
                    continue;
                current = AdvanceTimeToHour(current, hour);
                times.Add(current);
                isTaken = true;
            }
            if (!isTaken)
                current = AdvanceTimeToHour(current, 24);
            if (IsFull(ref days))
                break;
        }
        return times;

        bool IsFull(ref int counter)
        {
            if (maxSize <= 0)
                return false;
            if (counter + 1 >= maxSize)
                return true;
            counter += 2;
            return false;
        }
    }

    /// <summary>Returns the date at a certain hour. Hour 24 returns the next midnight.</summary>
    public static DateTime AdvanceTimeToHour(DateTime curDate, int hour) => curDate.Date.AddHours(hour);

    private static bool TryDescribe(
        DateTime curDate,
        DateTime startDate,
        DateTime endDate,
        Event? timeEvent,
        out MapInfo.MapInfoChampionshipStatut statut,
        out string eventText,
        out string eventTextDate,
        out bool lockIcon
    )
    {
        statut = MapInfo.MapInfoChampionshipStatut.Undefined;
        eventText = "";
        eventTextDate = "";
        lockIcon = true;
        if (Player is not { } player || timeEvent is null)
        {
            Log.Error("GetTimeEventAvailableInfos timeEvent null");
            return false;
        }
        if (curDate < startDate)
        {
            eventTextDate = GetRemainTimeString(curDate, startDate, useSimpleTimeCode: true);
            eventText = LocalizationTools.GetText("CHAMPIONSHIP_ICONBEGININ").Replace(Date, eventTextDate);
            statut = MapInfo.MapInfoChampionshipStatut.Preview;
        }
        else if (curDate > endDate)
        {
            statut = MapInfo.MapInfoChampionshipStatut.Finished;
            eventText = LocalizationTools.GetText("CHAMPIONSHIP_ICONFINISHED");
        }
        else if (player.GetTotalStars() < timeEvent.StarCountToUnlock)
        {
            statut = MapInfo.MapInfoChampionshipStatut.Locked;
            eventText = $"{TextIcon.LOCK} {timeEvent.StarCountToUnlock} {TextIcon.STAR}";
        }
        else
        {
            eventTextDate = GetRemainTimeString(curDate, endDate, useSimpleTimeCode: true);
            eventText = LocalizationTools.GetText("CHAMPIONSHIP_ICONFINISHIN").Replace(Date, eventTextDate);
            statut = MapInfo.MapInfoChampionshipStatut.Available;
            lockIcon = false;
        }
        return true;
    }
}
