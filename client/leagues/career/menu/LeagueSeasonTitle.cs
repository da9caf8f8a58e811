using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>The name of a season, such as "December 2026 season #4".</summary>
public sealed class LeagueSeasonTitle : Component
{
    [Authored]
    internal Label? _titleText;

    [Authored]
    internal LocalizedString? _seasonLocalizedString;

    /// <summary>Whether to add a comma, because other text follows on the same line.</summary>
    [Authored]
    internal bool _addComma;

    public void Init(QuorLeagueProfile? leagueProfile)
    {
        if (leagueProfile is null)
            return;
        DateTime start = leagueProfile.StartDate == DateTime.MinValue ? ZorvikTime.UtcNow : leagueProfile.StartDate;
        Init(start, TimeSpan.FromDays(MapElementCatalog.Current?.FindLeague(leagueProfile.LeagueLevel)?.DayDuration ?? 0));
    }

    public void Init(DateTime start, TimeSpan duration)
    {
        string title = $"{LocalizationTools.FormatMonth(start)} {start.Year}";
        if (_seasonLocalizedString is { Identifier.Length: > 0 } season)
            title += $" {season.Text}";
        // Several seasons can start in the same month.
        if (duration.Days > 0)
            title += $" #{(int)MathF.Ceiling((float)start.Day / duration.Days)}";
        if (_addComma)
            title += ",";
        if (_titleText == null)
            return;
        if (_titleText.GetComponent<LocalizedRichText>() is { } sentence)
            sentence.AddReplacementString("%%leagueSeasonName%%", title);
        else
            _titleText.Text = title;
    }
}
