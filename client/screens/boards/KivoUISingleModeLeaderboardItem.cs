/*
 * Fills one line of the race result from a KivoRankFieldRace. The list passes its parameters to
 * the general Init, which unpacks them for the typed Init that writes all texts and colours. That
 * call also stores the rank field, which OnEnable reads later to decide whether to pulse the row.
 */
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>One row of a race's result.</summary>
public sealed class KivoUISingleModeLeaderboardItem : UILeaderboardItem
{
    [Authored]
    internal Image _background = null!;

    [Authored]
    internal Image _teamColor = null!;

    [Authored]
    internal Label _racerName = null!;

    [Authored]
    internal Label _racerTeam = null!;

    [Authored]
    internal Label _deltaRaceTime = null!;

    [Authored]
    internal Label _raceTime = null!;

    [Authored]
    internal Color _oddBackground = new(0.5f, 0.5f, 0.5f);

    [Authored]
    internal Color _evenBackground = new(0.5f, 0.5f, 0.5f);

    [Authored]
    internal Color _playerBackground = new(0.5f, 0.5f, 0.5f);

    /// <summary>Points from the race, and the championship's total.</summary>
    [Authored]
    internal Label? _points;

    /// <summary>Highlights the player's own row when it appears.</summary>
    [Authored]
    internal PulseColor _ownLight = null!;

    /// <summary>
    /// Parameters of another type get only the base initialisation and leave the texts as they
    /// were.
    /// </summary>
    public override void Init(InitializationParameters parameters)
    {
        base.Init(parameters);
        if (parameters is KivoSingleModeLeaderboardInitParameters row)
            Init(row.RankField, row.Rank, row.DidNotFinishString, row.ItemIndex);
    }

    public void Init(KivoRankFieldRace rankField, int rank, LocalizedString didNotFinishString, int itemIndex)
    {
        CurrentRankField = rankField;
        _rankText!.Text = $"{rank}";
        _racerName.Text = Label.WithoutTags(rankField.Nickname);
        _racerTeam.Text = rankField.TeamName;
        _teamColor.Color = rankField.TeamColor;
        // The winner has no gap to show, and neither has a driver who didn't finish.
        _deltaRaceTime.Text = rank == 1 || !rankField.HasFinished ? "" : FormatDelta(rankField);
        _raceTime.Text = rankField.HasFinished ? StringFormattingTools.FormatTime(rankField.Value, noSign: true) : didNotFinishString.Text;
        if (_points is not null)
        {
            // Points come from the place in the race, the total from the standing. With 10 points
            // for the place and a total of 35, the label reads "+10   35". Without a championship
            // result it's emptied.
            _points.Text = rankField.ChampionshipResult is { } standing
                ? $"+{MainMenuData.ChampionshipRanking.ComputePointsFromPosition(standing._previousRaceRanking)}   {standing._points}"
                : "";
        }
        // The player's colour takes precedence over the stripes. Stripes follow the list index,
        // not the rank, so the top row (index 0) is even.
        _background.Color =
            rankField.IsPlayer ? _playerBackground
            : itemIndex % 2 == 0 ? _evenBackground
            : _oddBackground;
    }

    /// <summary>
    /// The pulse starts only if Init stored the player's rank field before the row was enabled.
    /// </summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        if (CurrentRankField is { IsPlayer: true })
            _ownLight.StartPulse();
    }

    /// <summary>
    /// A gap of full laps replaces the time gap. DeltaLapNumber counts one more than the laps
    /// shown: 1 gives 0 laps and so a time, 2 gives the singular text, and 3 gives the plural text
    /// with "2" filled in.
    /// </summary>
    private static string FormatDelta(KivoRankFieldRace row)
    {
        int laps = row.DeltaLapNumber - 1;
        return laps > 0
            ? $"+{LocalizationTools.GetText(laps == 1 ? "SINGLE_LAP_CHOICE_1" : "SINGLE_LAP_CHOICE_X").Replace("%%lapNumber%%", $"{laps}")}"
            : StringFormattingTools.FormatTimeToSmallest(row.DeltaRaceTime, noSign: false, truncMinutes: true);
    }
}
