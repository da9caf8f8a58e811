/*
 * Lays out the season's competitions as tiles on a calendar that runs from the earliest start to
 * the latest delayed end among them.
 */
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>The competitions of the player's season on their days.</summary>
public sealed class LeagueSeasonCalendar : UICalendar
{
    public void Init(QuorLeagueProfile? profile)
    {
        // Comes before the null check, so a missing profile leaves the calendar reset.
        ResetCalendar();
        if (profile is null) return;
        GetCalendarStartAndEnd(profile, out DateTime start, out DateTime end);
        // Positions and lengths are in days: a competition that begins 60 hours after the calendar
        // and lasts 36 hours gets 2.5 and 1.5.
        Init(start, end, [.. profile.Events.Select(each => (Tile.TileParameters)new LeagueCompetitionTile.CompetitionTileParameters(
            (float)(each.StartDate - start).TotalDays, (float)(EventHelpers.GetDelayedEventRankedEndDate(each) - each.StartDate).TotalDays, each))]);
    }

    /// <summary>Neither is set without a competition.</summary>
    public static void GetCalendarStartAndEnd(QuorLeagueProfile profile, out DateTime start, out DateTime end)
    {
        (start, end) = (DateTime.MaxValue, DateTime.MinValue);
        // The opposite extremes above let the first competition replace both bounds.
        foreach (QuorEventProfile each in profile.Events)
        {
            DateTime last = EventHelpers.GetDelayedEventRankedEndDate(each);
            (start, end) = (each.StartDate < start ? each.StartDate : start, last > end ? last : end);
        }
    }
}
