using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A tab of a season. It's open while it's selected.</summary>
public abstract class IGPEventUISeasonTab : Component
{
    private GPEventUISeasonSubPanel? _seasonSubPanel;

    public GPEventUISeasonSubPanel? SeasonSubPanel => _seasonSubPanel.Alive;

    /// <summary>The control to select first with a keyboard or gamepad. null for the button of the tab.</summary>
    public virtual SceneObject? FirstSelectable => null;

    private protected GPEventSeasonDescription? Season => SeasonSubPanel?.CurEventAgent?.ContentDescription as GPEventSeasonDescription;

    public void Init(GPEventUISeasonSubPanel seasonSubPanel) => _seasonSubPanel = seasonSubPanel;

    public virtual void Open() { }

    public virtual void Close() { }

    protected override void OnEnable() => Open();

    protected override void OnDisable() => Close();

    protected override void OnDestroy() => _seasonSubPanel = null;

    /// <summary>Returns whether the player's league is too low for the season. If so, shows the minimum league.</summary>
    private protected static bool IsLeagueTooLow(GPEventSeasonDescription season, LocalizedRichText text)
    {
        int league = season.Restriction?.MinimumLeagueId ?? 0;
        bool isTooLow =
            season.Restriction is { ApplyMinimumLeagueId: true } && league < Player.KivoPlayerProfile.Current?.Ranking.LeagueTier;
        text.SceneObject.SetActive(isTooLow);
        text.AddReplacementString("%%leagueTier%%", $"{league}");
        return isTooLow;
    }
}
