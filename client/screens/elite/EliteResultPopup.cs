/*
 * Presents the result of one elite season: month, tier emblem, rank and cups. OpenResultPanel logs
 * the call and passes on to InitializePanelForElite, which stores the close action, checks the
 * references and fills in the texts. The close action drives the sequence of panels: Close runs
 * it, and so does the initialization if the panel can't be filled. Showing the panel is up to the
 * caller. ShowEmblem is shared with EliteResetPanel.
 */
using System.Globalization;
using Support;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.UI;
using static Zorvik.Kivo.Player.KivoPlayerRanking;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>The player's result in an elite season.</summary>
public sealed class EliteResultPopup : Component
{
    /// <summary>Contains the placeholders "%%date%%" and "%%leagueSeasonName%%".</summary>
    [Authored]
    internal LocalizedRichText? _headerTitleText;

    /// <summary>Images of the tiers, starting with tier 1.</summary>
    [Authored]
    internal Sprite[]? _leagueTierSprites;

    [Authored]
    internal Image? _leagueTierIcon;

    /// <summary>The month and the year of the season, on separate lines.</summary>
    [Authored]
    internal Label? _leagueDateText;

    // May contain the placeholders "%%leagueSeasonName%%" and "%%leagueTier%%".
    [Authored]
    internal LocalizedRichText? _leagueRewardText;

    [Authored]
    internal LocalizedRichText? _leagueTierText;

    [Authored]
    internal Label? _rankText;

    [Authored]
    internal Label? _cupPointsText;

    /// <summary>
    /// Not part of the reference check below. EliteLeagueRewardPopup also reads it, to start the
    /// selection here while the button is visible.
    /// </summary>
    [Authored]
    internal Button _closeButton = null!;

    private Action? _popupCloseAction;

    public void Show() => SceneObject.SetActive(true);

    public void OpenResultPanel(string eliteSeasonPartitionCode, EliteSeasonResult eliteSeasonResult, Action? popupCloseAction)
    {
        Logger.Log(
            nameof(EliteResultPopup),
            $"Open League Panel with data: {eliteSeasonPartitionCode} for elite league {eliteSeasonResult.Tier}"
        );
        InitializePanelForElite(eliteSeasonPartitionCode, eliteSeasonResult, popupCloseAction);
    }

    public void InitializePanelForElite(string partitionCode, EliteSeasonResult eliteSeasonResult, Action? popupCloseAction)
    {
        // Stored before the reference check, so Close works even if the panel could not be filled.
        _popupCloseAction = popupCloseAction;
        if (
            _headerTitleText == null
            || _leagueDateText == null
            || _leagueTierIcon == null
            || _leagueTierSprites is null
            || _leagueTierText == null
            || _leagueRewardText == null
            || _rankText == null
            || _cupPointsText == null
        )
        {
            Logger.LogError(nameof(EliteResultPopup), "Null reference found");
            // Without an action there is no next step to go to, so the panel stays as it is.
            if (popupCloseAction is null)
                return;
            Logger.LogError(nameof(EliteResultPopup), "Elite league result popup has been skipped");
            // Skips this panel, so the player still gets to the reward when a reference is
            // missing. The action runs before this method returns.
            popupCloseAction();
            return;
        }
        // The month comes from the season's code and not from today's date, because the result can
        // be opened after the season has ended.
        string month = KivoEliteLeaguesTools.GetLocalizedSeasonMonthTitle(
            KivoEliteLeaguesTools.GetSeasonMonthFromPartitionCode(partitionCode),
            ' '
        );
        _headerTitleText.AddReplacementString("%%date%%", month);
        _headerTitleText.AddReplacementString("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT);
        // The title is built with a space between month and year, and replacing it puts them on
        // two lines. Any further space in a translated month would also become a line break.
        _leagueDateText.Text = month.Replace(' ', '\n');
        ShowEmblem(_leagueTierIcon, _leagueTierSprites, eliteSeasonResult.Tier);
        // Both texts get the same values, and each uses the placeholders that its translation
        // contains.
        ReadOnlySpan<LocalizedRichText> leagueTexts = [_leagueTierText, _leagueRewardText];
        foreach (LocalizedRichText text in leagueTexts)
        {
            text.AddReplacementString("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT);
            text.AddReplacementString("%%leagueTier%%", eliteSeasonResult.Tier.ToString(CultureInfo.InvariantCulture));
        }
        // Players who didn't race have no rank.
        _rankText.Text = eliteSeasonResult.Rank < 1 ? "--" : LocalizationTools.FormatOrdinal(eliteSeasonResult.Rank);
        _cupPointsText.Text = eliteSeasonResult.CupsPoints.ToString(CultureInfo.InvariantCulture);
    }

    // Bound to the buttons.

    /// <summary>Runs the close action, which hides this panel and shows the next.</summary>
    public void Close() => _popupCloseAction?.Invoke();

    public void OpenHelp()
    {
        if (SupportManager.TryGetInstance is { } support)
            support.ShowSingleFAQ(HelpDeskSection.EliteResult, showInBrowser: false);
        else
            Logger.LogError(nameof(EliteResultPopup), "Can't open the support section: no support manager found");
    }

    /// <summary>Shows the emblem of a tier, or hides the image if the tier has none.</summary>
    internal static void ShowEmblem(Image image, Sprite[] emblems, int tier)
    {
        // Tiers count from 1 and the array from 0. With 5 emblems, tier 1 uses index 0 and tier 5
        // index 4, while tiers 0 and 6 disable the image.
        image.Enabled = tier >= 1 && tier <= emblems.Length;
        // Enabled holds the result of the range check, so the index is valid here. A disabled
        // image keeps its previous sprite.
        if (image.Enabled)
            image.Sprite = emblems[tier - 1];
    }

    /// <summary>
    /// Releases sprites, labels and the callback. Filling the panel after this would end in the
    /// branch for missing references, and Close would do nothing.
    /// </summary>
    protected override void OnDestroy()
    {
        _headerTitleText = null;
        _leagueRewardText = null;
        _leagueTierText = null;
        _leagueDateText = null;
        _rankText = null;
        _cupPointsText = null;
        _leagueTierSprites = null;
        _leagueTierIcon = null;
        _popupCloseAction = null;
    }
}
