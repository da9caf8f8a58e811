using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>Shows a player's results in the highest league.</summary>
public sealed class UIPlayerStats : Component
{
    [Authored]
    internal SceneObject? _legendGroup;

    [Authored]
    internal TextCounter? _playerLegendPoints;

    [Authored]
    internal TextCounter? _bestSeasonText;

    [Authored]
    internal TextCounter? _previousSeasonText;

    /// <summary>Whether to hide the panel for players without points in the highest league.</summary>
    [Authored]
    internal bool _disableIfNoStats;

    public TextCounter? BestSeasonText => _bestSeasonText;
    public TextCounter? PreviousSeasonText => _previousSeasonText;

    public void Init(QuorPlayerProfile playerProfile)
    {
        QuorLeagueProfile league = playerProfile.MapProfile.LeagueProfile;
        bool isLegend = league is { Active: true, LegendPoints: > 0d };
        if (_legendGroup != null)
            _legendGroup.SetActive(isLegend);
        Write(_playerLegendPoints, league.LegendPoints);
        Write(_bestSeasonText, league.MaximumPointsReached);
        Write(_previousSeasonText, league.PreviousSeasonPoints);
        SceneObject.SetActive(isLegend || !_disableIfNoStats);

        void Write(TextCounter? counter, double points)
        {
            if (counter != null)
                counter.Value = isLegend ? FormatHelper.FormatLeaguePoints(points) : 0f;
        }
    }
}
