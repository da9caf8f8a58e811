using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>A calendar with the competitions of the player's season.</summary>
public sealed class LeagueSeasonCalendar : UICalendar
{
    [Authored]
    internal LeagueSeasonTitle? _seasonNameTitle;

    private QuorLeagueProfile? _leagueProfile;

    public LeagueSeasonTitle? SeasonNameTitle => _seasonNameTitle;

    public void Init(QuorLeagueProfile? profile)
    {
        ResetCalendar();
        if (profile is null)
            return;
        _leagueProfile = profile;
        GetCalendarStartAndEnd(profile, out DateTime start, out DateTime end);
        Init(start, end, [.. profile.Events.Select(CreateTile)]);
        if (_seasonNameTitle != null)
            _seasonNameTitle.Init(profile);

        Tile.TileParameters CreateTile(QuorEventProfile competition)
        {
            float firstDay = (float)(competition.StartDate - start).TotalDays;
            float days = (float)(EventHelpers.GetDelayedEventRankedEndDate(competition) - competition.StartDate).TotalDays;
            return new LeagueCompetitionTile.CompetitionTileParameters(firstDay, days, competition);
        }
    }

    public override void ResetCalendar()
    {
        base.ResetCalendar();
        _leagueProfile = null;
    }

    /// <summary>Returns the first competition that is taking place now.</summary>
    public LeagueCompetitionTile? GetCurrentCompetitionTile()
    {
        if (_tilesScrollRect == null)
            return null;
        return _tilesScrollRect.GetAllTiles().OfType<LeagueCompetitionTile>().FirstOrDefault(IsCurrent);

        static bool IsCurrent(LeagueCompetitionTile tile) =>
            tile.EventProfile is { } competition
            && competition.StartDate <= ZorvikTime.UtcNow
            && ZorvikTime.UtcNow <= EventHelpers.GetDelayedEventRankedEndDate(competition);
    }

    /// <summary>Returns the start of the first competition and the end of the last one. Without competitions, the start is after the end.</summary>
    public static void GetCalendarStartAndEnd(QuorLeagueProfile profile, out DateTime start, out DateTime end)
    {
        start = DateTime.MaxValue;
        end = DateTime.MinValue;
        foreach (QuorEventProfile each in profile.Events)
        {
            DateTime last = EventHelpers.GetDelayedEventRankedEndDate(each);
            start = each.StartDate < start ? each.StartDate : start;
            end = last > end ? last : end;
        }
    }

    /// <summary>Adds a mark for each day. The season's first day is day 1, even if a competition starts earlier.</summary>
    protected override void SetupDayMarks(DateTime timelineStart, DateTime timelineEnd) =>
        AddDayMarks(
            timelineStart,
            timelineEnd,
            daysBefore: _leagueProfile is { } season ? (int)Math.Max(0d, Math.Round((season.StartDate - timelineStart).TotalDays)) : 0
        );

    protected override void OnDestroy()
    {
        _leagueProfile = null;
        base.OnDestroy();
    }
}
