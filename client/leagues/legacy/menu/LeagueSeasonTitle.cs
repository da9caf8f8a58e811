/*
 * Builds a season's title from month, year, a localized word and, where the league has a length in
 * days, a number within the month. The profile overload finds start and length and hands them to
 * the other, which writes the label.
 */
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>The name of a season, such as "December 2026 Season #4".</summary>
public sealed class LeagueSeasonTitle : Component
{
    [Authored] internal Label _titleText = null!;
    [Authored] internal LocalizedString _seasonLocalizedString = new();

    public void Init(QuorLeagueProfile? leagueProfile)
    {
        if (leagueProfile is null) return;
        DateTime start = leagueProfile.StartDate == DateTime.MinValue ? ZorvikTime.UtcNow : leagueProfile.StartDate;
        Init(start, TimeSpan.FromDays(MapElementCatalog.Current?.FindLeague(leagueProfile.LeagueLevel)?.DayDuration ?? 0));
    }

    /// <summary>
    /// The number is the start day divided by the length, rounded up: with 7 days, a start on the
    /// 8th gives 8 / 7 and so #2. A duration under one day leaves it out.
    /// </summary>
    public void Init(DateTime start, TimeSpan duration)
    {
        string title = $"{LocalizationTools.FormatMonth(start)} {start.Year} {_seasonLocalizedString.Text}";
        // Several of them begin in a month.
        if (duration.Days > 0) title += $" #{(int)MathF.Ceiling((float)start.Day / duration.Days)}";
        _titleText.Text = title;
    }
}
