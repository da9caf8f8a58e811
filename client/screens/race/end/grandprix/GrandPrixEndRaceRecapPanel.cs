using Zorvik.Kivo.Event;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the result of a session, and whether the player has reached the objective.</summary>
public sealed class GrandPrixEndRaceRecapPanel : Component
{
    [Authored]
    internal Transform _recapHolder = null!;

    [Authored]
    internal float _winScaleFactor = 1f;

    [Authored]
    internal float _loseScaleFactor = 0.8f;

    [Authored]
    internal Color _betterValueColor = new(1f, 0f, 1f);

    [Authored]
    internal Color _worseValueColor = new(1f, 0f, 1f);

    [Authored]
    internal List<Label> _titleText = [];

    [Authored]
    internal LocalizedRichText _subTitleText = null!;

    [Authored]
    internal Label _gapText = null!;

    [Authored]
    internal Label _raceTimeText = null!;

    [Authored]
    internal LocalizedString _attemptSucceedTitleLocalizedString = new();

    [Authored]
    internal LocalizedString _attemptFailedTitleLocalizedString = new();

    [Authored]
    internal LocalizedString _didNotFinishLocalizedString = new();

    private GrandPrixRaceMode? _gpRaceMode;

    private GrandPrixRewardsHolder? Result => _gpRaceMode?.GrandPrixRewardsHolder;

    public void Initialize(GrandPrixEndRacePanel grandPrixEndRacePanel, GrandPrixRaceMode grandPrixRaceMode)
    {
        _gpRaceMode = grandPrixRaceMode;
        bool win = Result is { IsPlayerWinner: true };
        SetHolderScale(win);
        SetTitleText(win);
        grandPrixEndRacePanel.SetSessionResultText(_subTitleText);
        SetRaceScore();
    }

    public void UpdateValues() => SetRaceScore();

    public void SetHolderScale(bool win) => _recapHolder.LocalScale = Vector3.One * (win ? _winScaleFactor : _loseScaleFactor);

    public void SetTitleText(bool win)
    {
        foreach (Label title in _titleText)
            title.Text = (win ? _attemptSucceedTitleLocalizedString : _attemptFailedTitleLocalizedString).Text;
    }

    public void SetRaceScore()
    {
        float score = 0f;
        if (Result is not { } result || !result.TryGetPlayerRaceScore(out score))
        {
            _raceTimeText.Text = _didNotFinishLocalizedString.Text;
            _raceTimeText.Color = Color.White;
            _gapText.Enabled = false;
            return;
        }
        switch (result.GetPlayerScoreType())
        {
            case KivoEventObjectiveType.Rank:
                _raceTimeText.Text = LocalizationTools.FormatOrdinal((int)score);
                break;
            case KivoEventObjectiveType.Time:
                _raceTimeText.Text = StringFormattingTools.FormatTime(score, noSign: true);
                break;
            default:
                LogInvalidType(result);
                break;
        }
        _raceTimeText.Color = result.IsPlayerWinner ? _betterValueColor : Color.White;
        SetSecondaryInfo(score);
    }

    /// <summary>If the result is a position, shows the player's time. If the result is a time, shows the difference to the objective.</summary>
    public void SetSecondaryInfo(float playerRaceTimeInSeconds)
    {
        _gapText.Enabled = false;
        if (Result is not { } result)
            return;
        switch (result.GetPlayerScoreType())
        {
            case KivoEventObjectiveType.Rank:
                result.TryGetPlayerRaceSubScore(out float time);
                Show(StringFormattingTools.FormatTime(time, noSign: true), result.IsPlayerWinner ? _betterValueColor : Color.White);
                break;
            case KivoEventObjectiveType.Time:
                if (
                    playerRaceTimeInSeconds <= 0f
                    || !result.TryGetObjectiveRaceScore(out float objective)
                    || Maths.Approximately(playerRaceTimeInSeconds, objective)
                )
                    return;
                float gap = playerRaceTimeInSeconds - objective;
                Show(
                    (gap < 0f ? "- " : "+ ") + StringFormattingTools.FormatTimeToSmallest(MathF.Abs(gap), noSign: true, truncMinutes: true),
                    gap < 0f ? _betterValueColor : _worseValueColor
                );
                break;
            default:
                LogInvalidType(result);
                break;
        }
    }

    protected override void OnDestroy() => _gpRaceMode = null;

    private static void LogInvalidType(GrandPrixRewardsHolder result) =>
        Logger.LogError(nameof(GrandPrixEndRaceRecapPanel), $"Unknown score type {result.GetPlayerScoreType()}");

    private void Show(string text, Color color)
    {
        _gapText.Text = text;
        _gapText.Color = color;
        _gapText.Enabled = true;
    }
}
