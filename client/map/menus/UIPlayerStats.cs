using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>Shows a player's results in the highest league.</summary>
public sealed class UIPlayerStats : Component
{
    [Authored(Optional = true)]
    internal SceneObject? _legendGroup;

    [Authored(Optional = true)]
    internal TextCounter? _playerLegendPoints;

    [Authored(Optional = true)]
    internal TextCounter? _bestSeasonText;

    [Authored(Optional = true)]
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
