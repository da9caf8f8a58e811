/*
 * Tells the player which league they are in after the season's reset. InitializePanelForElite
 * derives league and tier from the current cups, switches between the elite and the normal
 * variant, and fills in the texts. It stores two callbacks: Hide runs the hide action, and Close
 * runs Hide first and then the close action. Filling and showing are separate, so the panel can be
 * prepared while another one is still visible.
 */
using System.Globalization;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.UI;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>Shows the player's league after the elite season has been reset.</summary>
public sealed class EliteResetPanel : Component
{
    /// <summary>Images of the tiers, starting with tier 1.</summary>
    [Authored]
    internal Sprite[] _leagueTierSprites = [];

    [Authored]
    internal Image _eliteTierIcon = null!;

    // The first for players in the elite league, the second for all others.
    [Authored]
    internal SceneObject _eliteTierIconGo = null!;

    [Authored]
    internal SceneObject _leagueTierIconGo = null!;

    [Authored]
    internal Label _leagueDateText = null!;

    // May contain "%%leagueSeasonName%%", "%%leagueTier%%" and "%%count%%".
    [Authored]
    internal LocalizedRichText _eliteLeagueResetInEliteText = null!;

    [Authored]
    internal LocalizedRichText _eliteLeagueResetOutEliteText = null!;

    /// <summary>May contain "%%leagueSeasonName%%".</summary>
    [Authored]
    internal LocalizedRichText _popupDescriptionText = null!;

    private Action? _popupCloseAction;
    /// <summary>
    /// Runs on Hide, and therefore on Close too, whereas the close action runs only on Close.
    /// </summary>
    private Action? _popupHideAction;

    public void Show() => SceneObject.SetActive(true);

    public void Hide()
    {
        SceneObject.SetActive(false);
        _popupHideAction?.Invoke();
    }

    // Bound to the button.
    public void Close()
    {
        // Hides the panel before the close action, so that the action finds it inactive already.
        Hide();
        _popupCloseAction?.Invoke();
    }

    /// <summary>Fills the panel. The caller has to show it.</summary>
    public void OpenResetPanel(Action? popupCloseAction) => InitializePanelForElite(null, popupCloseAction);

    /// <summary>
    /// Reads the cups at the time of the call. If they change before the panel is shown, it has to
    /// be filled again.
    /// </summary>
    public void InitializePanelForElite(Action? popupHideAction, Action? popupCloseAction)
    {
        _popupHideAction = popupHideAction;
        _popupCloseAction = popupCloseAction;
        int cups = KivoPlayerProfile.Current?.Ranking.CupsPoints ?? 0;
        // Stays -1 if there is no catalog, which makes isElite false below.
        int league = -1;
        int tier = -1;
        KivoLeagueCatalog? leagues = DatabaseManager.TryGetInstance?.GetCatalog<KivoLeagueCatalog>();
        leagues?.GetLeagueByCupsPoints(cups, out league, out tier);
        bool isElite = league >= 0 && league == leagues?.Configuration?.EliteLeagueIndex;
        // Each pair is set in both directions, so exactly one text and one icon are active even if
        // the panel was filled differently before.
        _eliteLeagueResetInEliteText.SceneObject.SetActive(isElite);
        _eliteLeagueResetOutEliteText.SceneObject.SetActive(!isElite);
        _eliteTierIconGo.SetActive(isElite);
        _leagueTierIconGo.SetActive(!isElite);
        LocalizedRichText text = isElite ? _eliteLeagueResetInEliteText : _eliteLeagueResetOutEliteText;
        text.AddReplacementString("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT);
        // The same placeholder takes the elite tier or the index of the normal league, depending
        // on which text is visible.
        text.AddReplacementString("%%leagueTier%%", (isElite ? tier : league).ToString(CultureInfo.InvariantCulture));
        text.AddReplacementString("%%count%%", $"{cups.ToString(CultureInfo.InvariantCulture)} {TextIcon.CUPS_POINTS}");
        // Only the elite variant has an emblem to choose. ShowEmblem hides the image if the array
        // has no sprite for the tier.
        if (isElite)
            EliteResultPopup.ShowEmblem(_eliteTierIcon, _leagueTierSprites, tier);
        _leagueDateText.Text = KivoEliteLeaguesTools.GetLocalizedSeasonMonthTitle(' ');
        _popupDescriptionText.AddReplacementString("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT);
    }

    /// <summary>
    /// Drops the callbacks, so the destroyed panel no longer holds on to their owner and a late
    /// Close calls nothing.
    /// </summary>
    protected override void OnDestroy()
    {
        _popupCloseAction = null;
        _popupHideAction = null;
        _leagueTierSprites = [];
    }
}
