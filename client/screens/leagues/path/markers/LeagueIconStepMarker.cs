using Zorvik.Kivo.Tools;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>The icon of a league at the start of its section of the path. Green once the player has reached the league.</summary>
public sealed class LeagueIconStepMarker : LeagueStepMarker
{
    [Authored]
    internal Image _backgroundImage = null!;

    [Authored]
    internal Label _leagueIdText = null!;

    public override void SetCurrentCupValue(int currentCupValue)
    {
        Color color = currentCupValue >= CupPoints || Reached ? KivoConstants.VALIDATION_GREEN_COLOR : KivoConstants.NEUTRAL_BLUE_COLOR;
        SetBackgroundColor(color);
        SetTextColor(color);
    }

    public void SetLeagueId(string leagueId) => _leagueIdText.Text = leagueId;

    public void SetBackgroundColor(Color color) => _backgroundImage.Color = color;

    public void SetTextColor(Color color) => _leagueIdText.Color = color;
}
