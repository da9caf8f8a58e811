using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the outcome of a duel, the player's time and the gap to the rival.</summary>
public sealed class DuelEndRaceRecapPanel : Component
{
    [Authored]
    internal Transform _recapHolder = null!;

    [Authored]
    internal float _winScaleFactor = 1f;

    [Authored]
    internal float _loseScaleFactor = 0.8f;

    [Authored]
    internal Color _betterValueColor = Color.Magenta;

    [Authored]
    internal Color _worseValueColor = Color.Magenta;

    [Authored]
    internal Color _newPersonalBestColor = Color.Magenta;

    /// <summary>All labels that show the title.</summary>
    [Authored]
    internal Label[] _titleText = [];

    [Authored]
    internal Label _raceTimeText = null!;

    [Authored]
    internal Label _gapText = null!;

    [Authored]
    internal Label _newPersonalBestText = null!;

    [Authored]
    internal LocalizedString _duelWonLocalizedString = new();

    [Authored]
    internal LocalizedString _duelLostLocalizedString = new();

    [Authored]
    internal LocalizedString _didNotFinishLocalizedString = new();

    [Authored]
    internal LocalizedString _wellDoneLocalizedString = new();

    [Authored]
    internal LocalizedString _noWinnerLocalizedString = new();

    /// <summary>Explains why the player has no time, and who has won.</summary>
    [Authored]
    internal Label _reasonText = null!;

    // The last two contain "%%playerNickname%%".
    [Authored]
    internal LocalizedString _lostWheelLocalizedString = new();

    [Authored]
    internal LocalizedString _ranOutOfTimeLocalizedString = new();

    [Authored]
    internal LocalizedString _hasWonLocalizedString = new();

    [Authored]
    internal LocalizedString _lastedLongerLocalizedString = new();

    private DuelRewardsHolder? _duelRewardsHolder;
    private DuelRaceMode? _duelRaceMode;

    public void Initialize(DuelRewardsHolder duelRewardsHolder, DuelRaceMode duelRaceMode)
    {
        _duelRewardsHolder = duelRewardsHolder;
        _duelRaceMode = duelRaceMode;
        UpdateValues();
    }

    /// <summary>Updates the texts when times have changed. A late time of the rival may turn a victory into a defeat.</summary>
    public void UpdateValues()
    {
        if (_duelRewardsHolder is not { } rewards)
            return;
        SetHolderScale(rewards.IsPlayerWinner);
        SetTitleText(rewards.IsPlayerWinner);
        SetRaceTime();
    }

    public void SetHolderScale(bool win) => _recapHolder.LocalScale = Vector3.One * (win ? _winScaleFactor : _loseScaleFactor);

    public void SetTitleText(bool win)
    {
        LocalizedString title =
            win ? _duelWonLocalizedString
            : TutorialManager.HasInstance && TutorialManager.IsPlayerInTutorialLeague() ? _wellDoneLocalizedString
            : _duelRewardsHolder is { IsUndecided: true } ? _noWinnerLocalizedString
            : _duelLostLocalizedString;
        foreach (Label label in _titleText)
            label.Text = title.Text;
    }

    public void SetRaceTime()
    {
        if (_duelRewardsHolder is not { } rewards)
            return;
        bool hasTime = rewards.GetPlayerRaceTime(out float time);
        _reasonText.Enabled = !hasTime;
        if (!hasTime)
        {
            _reasonText.Text = GetReason(rewards);
            _raceTimeText.Text = _didNotFinishLocalizedString.Text;
            _raceTimeText.Color = Color.White;
            _newPersonalBestText.Enabled = false;
            _gapText.Enabled = false;
            return;
        }
        _raceTimeText.Text = StringFormattingTools.FormatTime(time, noSign: true);
        _raceTimeText.Color = rewards.IsPlayerWinner ? _betterValueColor : Color.White;
        CheckForGap(time);
        CheckForNewBestRaceTime();
    }

    public void CheckForGap(float playerRaceTimeInSeconds)
    {
        _duelRewardsHolder!.GetOpponentRaceTime(out float rival);
        float gap = playerRaceTimeInSeconds - rival;
        _gapText.Enabled = playerRaceTimeInSeconds > 0f && rival > 0f && !Maths.Approximately(playerRaceTimeInSeconds, rival);
        string size = StringFormattingTools.FormatTimeToSmallest(MathF.Abs(gap), noSign: true, truncMinutes: true);
        _gapText.Text = gap < 0f ? $"- {size}" : $"+ {size}";
        _gapText.Color = gap < 0f ? _betterValueColor : _worseValueColor;
    }

    public void CheckForNewBestRaceTime()
    {
        bool isBest = _duelRaceMode is { HasNewBestLap: true };
        _newPersonalBestText.Enabled = isBest;
        if (isBest)
            _raceTimeText.Color = _newPersonalBestColor;
    }

    private string GetReason(DuelRewardsHolder rewards)
    {
        string reason = _duelRaceMode?.FinishState switch
        {
            FinishState.CarBroken => _lostWheelLocalizedString.Text,
            FinishState.Timeout => _ranOutOfTimeLocalizedString.Text,
            _ => "",
        };
        LocalizedString? rival =
            rewards.IsUndecided ? null
            : rewards.IsOpponentWinner ? _hasWonLocalizedString
            : rewards is { DeltaCupsPoints: < 0, OpponentChronoTicks: < 0 } ? _lastedLongerLocalizedString
            : null;
        string name = Label.WithoutTags(_duelRaceMode?.OpponentPublicProfile?.Nickname ?? "");
        return name.Length == 0 ? reason : $"{reason} {rival?.Text.Replace("%%playerNickname%%", name)}".Trim();
    }

    protected override void OnDestroy()
    {
        _duelRewardsHolder = null;
        _duelRaceMode = null;
        _titleText = [];
    }
}
