using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>One row of a race's result.</summary>
public sealed class KivoUISingleModeLeaderboardItem : Component
{
    [Authored] internal Image _background = null!, _teamColor = null!;
    [Authored] internal Label _rankText = null!, _racerName = null!, _racerTeam = null!, _deltaRaceTime = null!, _raceTime = null!;
    [Authored] internal Color _oddBackground = new(0.5f, 0.5f, 0.5f), _evenBackground = new(0.5f, 0.5f, 0.5f), _playerBackground = new(0.5f, 0.5f, 0.5f);


    /// <summary>Lights the player's own row as it appears.</summary>
    [Authored] internal PulseColor _ownLight = null!;

    private bool _isOwn;

    public void Init(KivoRankFieldRace rankField, int rank, string didNotFinish)
    {
        _rankText.Text = $"{rank}";
        _racerName.Text = Label.WithoutTags(rankField.Nickname);
        _racerTeam.Text = rankField.TeamName;
        _teamColor.Color = rankField.TeamColor;
        _deltaRaceTime.Text = rank == 1 || !rankField.HasFinished ? "" : FormatDelta(rankField);
        _raceTime.Text = rankField.HasFinished ? FormatTime(rankField.Value) : didNotFinish;
        _isOwn = rankField.IsPlayer;
        _background.Color = rankField.IsPlayer ? _playerBackground : rank % 2 == 0 ? _evenBackground : _oddBackground;
    }

    protected override void OnEnable()
    {
        if (_isOwn) _ownLight.StartPulse();
    }

    private static string FormatDelta(KivoRankFieldRace row)
    {
        int laps = row.DeltaLapNumber - 1;
        return laps > 0 ? $"+{LocalizationTools.GetText(laps == 1 ? "SINGLE_LAP_CHOICE_1" : "SINGLE_LAP_CHOICE_X").Replace("%%lapNumber%%", $"{laps}")}"
            : StringFormattingTools.FormatTimeToSmallest(row.DeltaRaceTime, noSign: false, truncMinutes: true);
    }

    private static string FormatTime(float seconds) => StringFormattingTools.FormatTime(seconds, noSign: true);
}
