using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A tab of a season. It's open while it's selected.</summary>
public abstract class IGPEventUISeasonTab : Component
{
    private GPEventUISeasonSubPanel? _seasonSubPanel;

    public GPEventUISeasonSubPanel? SeasonSubPanel => _seasonSubPanel != null ? _seasonSubPanel : null;

    /// <summary>The first selection for keys and gamepads, or null for the tab itself.</summary>
    public virtual SceneObject? FirstSelectable => null;

    private protected GPEventSeasonDescription? Season => SeasonSubPanel?.CurEventAgent?.ContentDescription as GPEventSeasonDescription;

    public void Init(GPEventUISeasonSubPanel seasonSubPanel) => _seasonSubPanel = seasonSubPanel;

    public virtual void Open()
    {
    }

    public virtual void Close()
    {
    }

    protected override void OnEnable() => Open();
    protected override void OnDisable() => Close();

    protected override void OnDestroy() => _seasonSubPanel = null;

    /// <summary>Shows the minimum league of the season and returns whether the player's league is too low.</summary>
    private protected static bool IsLeagueTooLow(GPEventSeasonDescription season, LocalizedRichText text)
    {
        int league = season.Restriction?.MinimumLeagueId ?? 0;
        bool isTooLow = season.Restriction is { ApplyMinimumLeagueId: true } && league < Player.KivoPlayerProfile.Current?.Ranking.LeagueTier;
        text.SceneObject.SetActive(isTooLow);
        text.AddReplacementString("%%leagueTier%%", $"{league}");
        return isTooLow;
    }
}
