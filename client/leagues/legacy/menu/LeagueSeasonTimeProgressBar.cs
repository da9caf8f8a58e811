/*
 * Fills a bar with the elapsed share of the season: Init stores both dates and draws at once, and
 * OnFrame redraws from them against the current UTC time.
 */
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>How much of the season is over.</summary>
public sealed class LeagueSeasonTimeProgressBar : ILeagueUIBehaviour
{
    [Authored] internal Image _progressBar = null!;

    private DateTime _startTime = DateTime.MinValue, _endTime = DateTime.MinValue;

    public override void Init(QuorLeagueProfile? profile)
    {
        if (profile is null) return;
        (_startTime, _endTime) = (profile.StartDate, EventHelpers.GetDelayedLeagueEndDate(profile));
        OnFrame();
    }

    protected override void OnFrame()
    {
        // While the dates are equal, as before Init, the division is skipped and the bar stays as
        // it is.
        if (_endTime > _startTime) _progressBar.FillAmount = Maths.Clamp01((float)((ZorvikTime.UtcNow - _startTime) / (_endTime - _startTime)));
    }
}
