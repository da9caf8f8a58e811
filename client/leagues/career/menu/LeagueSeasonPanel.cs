namespace Zorvik.UI;

/// <summary>Shows the player's progress in the season and all competitions in a calendar.</summary>
public sealed class LeagueSeasonPanel : MainLeaguePanel
{
    [Authored]
    internal LeagueProgressionPanel? _progressionPanel;

    [Authored]
    internal LeagueSeasonCalendar? _seasonCalendar;

    public LeagueProgressionPanel? ProgressionPanel => _progressionPanel;
    public LeagueSeasonCalendar? SeasonCalendar => _seasonCalendar;

    public override void Init(QuorLeagueProfile? profile)
    {
        base.Init(profile);
        if (_progressionPanel != null)
            _progressionPanel.Init(profile);
        if (_seasonCalendar != null)
            _seasonCalendar.Init(profile);
    }

    public override void ResetPanel()
    {
        base.ResetPanel();
        if (_seasonCalendar != null)
            _seasonCalendar.ResetCalendar();
    }
}
