using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>One side of a season. It is open as long as its tab is chosen.</summary>
public abstract class IGPEventUISeasonTab : Component
{
    private GPEventUISeasonSubPanel? _seasonSubPanel;

    public GPEventUISeasonSubPanel? SeasonSubPanel => _seasonSubPanel != null ? _seasonSubPanel : null;

    /// <summary>Where keys and gamepads begin; none for the tab itself.</summary>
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

    /// <summary>Says which league the season asks for, and whether that keeps the player out.</summary>
    private protected static bool IsLeagueTooLow(GPEventSeasonDescription season, LocalizedRichText text)
    {
        int league = season.Restriction?.MinimumLeagueId ?? 0;
        bool isTooLow = season.Restriction is { ApplyMinimumLeagueId: true } && league < Player.KivoPlayerProfile.Current?.Ranking.LeagueTier;
        text.SceneObject.SetActive(isTooLow);
        text.AddReplacementString("%%leagueTier%%", $"{league}");
        return isTooLow;
    }
}
