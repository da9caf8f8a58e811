/*
 * Fills a season's card according to its status. ShowSeason sets the pictures, texts, dates,
 * ranking, advice and missions; InitButtons sets up the buttons and then applies the entry
 * restrictions; ShowPass handles the season pass offer. These steps share the season, the player's
 * overview profile and the rank. The restriction check also reads whether the mission list is
 * visible, which ShowMissions decides, so ShowSeason should have run for the same status before
 * InitButtons.
 */
using SeasonalContent;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.SeasonPass;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

// The contents of a season's card, which depend on the status of the season.
public sealed partial class GPEventUISeasonOverviewItem
{
    [Authored]
    internal Label _contentTitle = null!;

    /// <summary>
    /// Takes the place of the normal title image while a teased season doesn't display its
    /// conditions; ShowSeason shows one or the other.
    /// </summary>
    [Authored]
    internal Image? _teasingTitleImage;

    [Authored]
    internal Image? _rewardsImage;

    [Authored]
    internal Image? _pointsBackground;

    /// <summary>The remaining time of the season, or the time until it begins.</summary>
    [Authored]
    internal LocalizedRichText _remainingTime = null!;

    [Authored]
    internal LocalizedString _endsIn = new();

    [Authored]
    internal LocalizedString _beginsIn = new();

    [Authored]
    internal LocalizedRichText _pointsLocalizedText = null!;

    [Authored]
    internal Label _rankText = null!;

    [Authored]
    internal Label _roundsText = null!;

    [Authored]
    internal LocalizedString _rankLocalizedString = new();

    [Authored]
    internal LocalizedString _roundsProgressionText = new();

    [Authored]
    internal LocalizedString _nbRounds = new();

    [Authored]
    internal LocalizedString _comingSoonButtonString = new();

    [Authored]
    internal LocalizedString _teasingButtonString = new();

    [Authored]
    internal LocalizedString _finishedButtonString = new();

    // The season's entry conditions, and advice for the player.
    [Authored]
    internal SceneObject? _missionConditionTemplate;

    /// <summary>
    /// Its visibility matters beyond the layout: while it is active, the lock screen isn't shown
    /// for missing missions alone.
    /// </summary>
    [Authored]
    internal Transform? _missionConditionRoot;

    [Authored]
    internal LocalizedRichText? _missionConditionHeader;

    [Authored]
    internal LocalizedString _conditionHeaderInProgressText = new();

    [Authored]
    internal LocalizedString _conditionHeaderCompletedText = new();

    [Authored]
    internal SceneObject? _recommendedPIContainer;

    [Authored]
    internal LocalizedRichText? _recommendedPIText;

    [Authored]
    internal LocalizedRichText? _recommendedPIExplanationText;

    /// <summary>
    /// Hidden at the start of each InitButtons and shown again if the restrictions call for it.
    /// </summary>
    [Authored]
    internal SceneObject _leagueLockScreen = null!;

    [Authored]
    internal LocalizedRichText _leagueLockText = null!;

    [Authored]
    internal LocalizedString _leagueLockedText = new();

    [Authored]
    internal LocalizedString _eliteLockText = new();

    [Authored]
    internal LocalizedString _missionLockText = new();

    [Authored]
    internal SceneObject? _descriptionContainer;

    [Authored]
    internal Label? _descriptionTitleText;

    [Authored]
    internal Label? _descriptionExplanationText;

    [Authored]
    internal KivoUIGPSeasonLeaderboard? _leaderboardUI;

    [Authored]
    internal Button? _standingsButton;

    [Authored]
    internal Button? _rewardButton;

    [Authored]
    internal Button? _findOutMoreButton;

    [Authored]
    internal Button? _seasonPassButton;

    [Authored]
    internal SceneObject? _seasonPassContainer;

    [Authored]
    internal LocalizedRichText? _endRewardFactorText;

    [Authored]
    internal LocalizedRichText? _unlockAllGpText;

    /// <summary>
    /// Needs a season, which is read for every status. The order counts: the base call makes the
    /// button visible and clickable, the switch sets its text and colour, and the restriction check
    /// comes last because it may still disable the button and change its colour.
    /// </summary>
    public override void InitButtons(EventStatus status)
    {
        base.InitButtons(status);
        _leagueLockScreen.SetActive(false);
        Show(_findOutMoreButton, false);
        SetButtonColor(_eventColorPalette.ActionButtonEnableColor);
        bool saysMonth = status == EventStatus.Teasing && GpEventSeasonDescription!.UiDisplayTeasingCondition;
        // The month is written straight into the label, so the localised text is disabled
        // meanwhile. Any other status enables it again.
        _actionButtonLocalizedString.Enabled = !saysMonth;
        switch (status)
        {
            case EventStatus.Teasing:
                if (saysMonth)
                    ShowMonth(GpEventSeasonDescription!);
                else
                    _actionButtonLocalizedString.SetUniqueId(_teasingButtonString.Identifier);
                SetButtonColor(_eventColorPalette.ComingSoonEventColor);
                int popup = GpEventSeasonDescription!.UiFindOutMorePopupID;
                // An id of -1 means that there is no popup, so the button for it stays hidden. Any
                // other number is used as the popup's type.
                _popupToOpen = popup == -1 ? null : (PopupType)popup;
                Show(_findOutMoreButton, popup != -1);
                break;
            case EventStatus.ComingSoon:
                _actionButtonLocalizedString.SetUniqueId(_comingSoonButtonString.Identifier);
                SetButtonColor(_eventColorPalette.ComingSoonEventColor);
                break;
            case EventStatus.ToJoin or EventStatus.ToResume:
                // A season marked as joined on this device already offers to resume, even if its
                // status is still ToJoin.
                _actionButtonLocalizedString.SetUniqueId(
                    (status == EventStatus.ToResume || IsJoined ? _resumeButtonString : _joinButtonString).Identifier
                );
                break;
            case EventStatus.Finished:
                _actionButtonLocalizedString.SetUniqueId(_finishedButtonString.Identifier);
                SetButtonColor(Color.Grey);
                break;
            // No warning here, unlike the default case: having no button is normal until the
            // answer arrives.
            case EventStatus.Requesting:
                _actionButton.SceneObject.SetActive(false);
                break;
            default:
                _actionButton.SceneObject.SetActive(false);
                Logger.LogWarning(GetType().Name, $"Event status {status} not handled, Abort!");
                break;
        }
        Show(_standingsButton, status is EventStatus.ToJoin or EventStatus.ToResume or EventStatus.Finished);
        Show(
            _rewardButton,
            GpEventSeasonDescription!.HasRewards
                && status is EventStatus.ComingSoon or EventStatus.ToJoin or EventStatus.ToResume or EventStatus.Finished
        );
        // The action button joins or resumes the season, so it's only enabled while that is possible.
        _actionButton.Interactable = status is EventStatus.ToJoin or EventStatus.ToResume;
        CheckLeagueOrQualityRestriction();
    }

    /// <summary>Shows the month in which the season begins.</summary>
    private void ShowMonth(GPEventSeasonDescription season) =>
        _actionButtonLocalizedString.Label!.Text = KivoEliteLeaguesTools.GetLocalizedSeasonMonthTitle(
            season.GetCatalogUTCdate(SeasonalContentPhase.Ongoing, SeasonalPhaseEvent.Start),
            ' '
        );

    /// <summary>
    /// Disables the action button if the player doesn't meet the season's entry rules. It can take
    /// the permission away but doesn't grant it, so the state set by InitButtons stays when there
    /// are no rules, no player or no lock.
    /// </summary>
    private void CheckLeagueOrQualityRestriction()
    {
        if (GpEventSeasonDescription?.Restriction is not { } rules || Player is not { } player)
            return;
        int elite = player.Ranking.HighestEliteLeagueReached;
        // Lower league numbers are better. With a minimum of 3, a player in league 5 is locked
        // out, while leagues 3 and 2 may enter.
        bool isLeagueLocked = rules.ApplyMinimumLeagueId && player.Ranking.LeagueTier > rules.MinimumLeagueId;
        // Lower is better here as well, but 0 means that no elite league was reached. With a
        // minimum of 4, the values 0 and 6 are locked, while 4 and 1 are not.
        bool isEliteLocked = rules.ApplyMinimumHighestEliteLeagueId && (elite == 0 || elite > rules.MinimumHighestEliteLeagueId);
        // With 10 missions required and 7 completed, 3 are missing. With 12 completed the result
        // is -2, which doesn't lock.
        int missing = rules.ApplyMinimumEsportMissionsCompleted
            ? rules.MissionsCompletedCount - player.ESportProfile.GetCompletedMissionsCount()
            : 0;
        bool isRankLocked = isLeagueLocked || isEliteLocked;
        bool isLocked = isRankLocked || missing > 0;
        // Players who have already registered keep their access, even if they no longer meet the
        // rules.
        if (!isLocked || _gpEventSeasonOverviewProfile is { IsRegistered: true })
            return;
        _actionButton.Interactable = false;
        SetButtonColor(_eventColorPalette.ComingSoonEventColor);
        // Don't show the lock screen if only missions are missing and the card already lists them.
        if (!isRankLocked && _missionConditionRoot != null && _missionConditionRoot.SceneObject.ActiveSelf)
            return;
        // If several rules fail, one reason is given: the league comes before the elite league,
        // and the missions come last.
        LocalizedString lockText =
            isLeagueLocked ? _leagueLockedText
            : isEliteLocked ? _eliteLockText
            : _missionLockText;
        _leagueLockText.SetUniqueId(lockText.Identifier);
        _leagueLockText.AddReplacementString("%%count%%", $"{missing}");
        // Both replacements are set whichever text was chosen. The league number comes from the
        // same rule as the text, or from the elite rule if just missions are missing.
        _leagueLockText.AddReplacementString(
            "%%leagueTier%%",
            $"{(isLeagueLocked ? rules.MinimumLeagueId : rules.MinimumHighestEliteLeagueId)}"
        );
        _leagueLockScreen.SetActive(true);
    }

    private void ShowSeason(GPEventSeasonDescription season, EventStatus status)
    {
        Color color = season.UiTextColor;
        bool isKnown = status is EventStatus.ToJoin or EventStatus.ToResume or EventStatus.Finished;
        // A teased season that doesn't display its conditions is shown as a hint, without its name
        // and with the separate teasing title.
        bool isHint = status == EventStatus.Teasing && !season.UiDisplayTeasingCondition;
        InitializeBackground(_backgroundImage, true);
        Show(_headerBackgroundImage, false);
        // The rewards are a preview, so they give way once the season can be joined.
        InitializeRewardSprite(_rewardsImage, status is EventStatus.Requesting or EventStatus.ComingSoon);
        InitializeTitleImage(!isHint);
        InitializeTitleImage(_teasingTitleImage, isHint);
        InitializeText(_contentTitle, isHint ? "" : season.LocalizedName, color);
        ShowDates(season, status, color);
        ShowRounds(season, status, color);

        _pointsLocalizedText.SceneObject.SetActive(status is EventStatus.ToResume or EventStatus.Finished);
        _pointsLocalizedText.AddReplacementNumber("%%points%%", (int)(Rank?.Value ?? 0));
        if (_pointsBackground != null)
            _pointsBackground.Color = GPEventHelper.GetRewardQualityColor(FindQuality(season));
        // A rank of 5 gives ": 5". A missing rank, or a rank of 0, gives " --".
        string rank = Rank is { Rank: > 0 } ranked ? $": {ranked.Rank}" : " --";
        // A finished season shows its rank line even without a result, with dashes. A running
        // season without a rank hides the line.
        bool showsRank = isKnown && (Rank is not null || status == EventStatus.Finished);
        InitializeText(_rankText, showsRank ? _rankLocalizedString.Text + rank : "", color);
        ShowLeaderboard(season, isKnown);
        ShowAdvice(season, status, color);
        ShowMissions(season, status);
    }

    private void ShowDates(GPEventSeasonDescription season, EventStatus status, Color color)
    {
        // Has to come first, since the dates read below belong to this season.
        InitializeDate(season);
        // A season without an end shows no dates.
        bool isEndless = EventEndDate == DateTime.MaxValue;
        InitializeText(
            _date,
            status == EventStatus.Teasing || isEndless
                ? ""
                : $"{ComputeUTCDateToLocalText(EventDate)} - {ComputeUTCDateToLocalText(EventEndDate)}",
            color
        );
        // A countdown makes sense for a known start or end, so it is left out for endless seasons
        // as well as for teased and finished ones.
        _remainingTime.SceneObject.SetActive(
            !isEndless && status is (EventStatus.ComingSoon or EventStatus.ToJoin or EventStatus.ToResume)
        );
        _remainingTime.SetUniqueId((status == EventStatus.ComingSoon ? _beginsIn : _endsIn).Identifier);
    }

    /// <summary>
    /// Before the player takes part, the total is shown, such as 5 for five events. Afterwards it's
    /// the progress, such as 3/5. Without a rank the text is empty, and InitializeText then hides
    /// the label.
    /// </summary>
    private void ShowRounds(GPEventSeasonDescription season, EventStatus status, Color color) =>
        InitializeText(
            _roundsText,
            status switch
            {
                EventStatus.ComingSoon or EventStatus.ToJoin => $"{season.GPEventDescriptionUIDs.Count} {_nbRounds.Text}",
                EventStatus.ToResume or EventStatus.Finished when Rank is { } own =>
                    $"{_roundsProgressionText.Text} {own.Round}/{own.NbRounds}",
                _ => "",
            },
            color
        );

    /// <summary>Returns the quality of the player's tier. Players without points have none.</summary>
    private RewardQuality FindQuality(GPEventSeasonDescription season) =>
        Rank is null || _gpEventSeasonOverviewProfile is not { RewardTier: >= 0 and var tier }
            ? RewardQuality.NONE
            : season.GetRewardQualityByTier(tier);

    private void ShowLeaderboard(GPEventSeasonDescription season, bool isKnown)
    {
        if (_leaderboardUI == null)
            return;
        // Without any ranked players the list is hidden rather than shown empty. The check also
        // makes sure that the profile and its board exist for the lines below.
        bool hasPlayers = isKnown && _gpEventSeasonOverviewProfile?.KivoLeaderBoardGPSeason is { RankFields.Count: > 0 };
        Show(_leaderboardUI, hasPlayers);
        if (!hasPlayers)
            return;
        KivoLeaderBoardGPSeason board = _gpEventSeasonOverviewProfile!.KivoLeaderBoardGPSeason!;
        // Don't rebuild an unchanged list: the overview requests the board each time it's opened.
        if (_leaderboardUI!.CurrentLeaderboard is KivoLeaderBoardGPSeason shown && HasSameRows(shown, board))
            return;
        _leaderboardUI.InitializeLeaderboard();
        _leaderboardUI.LoadLeaderboardFinished(season, board);

        // Compares the rows in order, so two players who swap places count as a change, and so
        // does a value going from 120 to 130. A difference in any other field goes unnoticed; if
        // the list starts to depend on one, it has to be compared here too.
        static bool HasSameRows(KivoLeaderBoardGPSeason a, KivoLeaderBoardGPSeason b)
        {
            if (a.Rows.Count != b.Rows.Count)
                return false;
            for (int i = 0; i < a.Rows.Count; i++)
                if (
                    a.Rows[i].Login != b.Rows[i].Login
                    || a.Rows[i].Value != b.Rows[i].Value
                    || a.Rows[i].Rank != b.Rows[i].Rank
                    || a.Rows[i].Nickname != b.Rows[i].Nickname
                )
                    return false;
            return true;
        }
    }

    private void ShowAdvice(GPEventSeasonDescription season, EventStatus status, Color color)
    {
        string title = season.UiSeasonRewardDisclaimerText?.Text ?? "";
        string detail = season.UiSeasonRewardDisclaimerDetailText?.Text ?? "";
        bool isAhead = status is EventStatus.Requesting or EventStatus.Teasing or EventStatus.ComingSoon;
        // Once the season runs, the words stay for players without a rank and disappear as soon as
        // they have one.
        bool isUnranked = (status is EventStatus.ToJoin or EventStatus.ToResume) && Rank is null;
        bool hasWords = title.Length + detail.Length > 0;
        if (_descriptionContainer != null)
            _descriptionContainer.SetActive(hasWords && (isAhead || isUnranked));
        InitializeText(_descriptionTitleText, title, color);
        InitializeText(_descriptionExplanationText, detail, color);
        // The recommended value is a fallback: it appears before the season begins, if the season
        // has no words of its own and caps the value. When this is true, the restriction can't be
        // null, which the lines after the return rely on.
        bool hasCap = isAhead && !hasWords && season.Restriction is { ApplyCappedPI: true };
        if (_recommendedPIContainer != null)
            _recommendedPIContainer.SetActive(hasCap);
        if (!hasCap)
            return;
        _recommendedPIText?.AddReplacementString("%%value%%", $"{season.Restriction!.CappedPI}");
        _recommendedPIExplanationText?.AddReplacementString("%%value%%", $"{season.Restriction!.CappedPI}");
    }

    /// <summary>
    /// Lists the missions while a season is teased and displays its conditions. The entries must
    /// already exist, because this method just updates their state.
    /// </summary>
    private void ShowMissions(GPEventSeasonDescription season, EventStatus status)
    {
        bool isShown =
            status == EventStatus.Teasing
            && season.UiDisplayTeasingCondition
            && season.Restriction is { ApplyMinimumEsportMissionsCompleted: true };
        if (_missionConditionRoot != null)
            _missionConditionRoot.SceneObject.SetActive(isShown);
        Show(_missionConditionHeader, isShown);
        if (!isShown)
            return;
        int completed = Player?.ESportProfile.GetCompletedMissionsCount() ?? 0;
        // The number of entries on the card is used as the target, or 0 if there are none, in
        // which case the header says completed.
        int required = _missionConditionItem?.Length ?? 0;
        _missionConditionHeader?.SetUniqueId(
            (completed >= required ? _conditionHeaderCompletedText : _conditionHeaderInProgressText).Identifier
        );
        // With 5 entries and 2 completed missions the header gets 3. With 7 completed it gets 0
        // instead of -2.
        _missionConditionHeader?.AddReplacementString("%%count%%", $"{Math.Max(0, required - completed)}");
        // The first entries are ticked, as many as there are completed missions; an entry doesn't
        // stand for one particular mission.
        for (int i = 0; i < required; i++)
            _missionConditionItem![i].SetState(i < completed);
    }

    /// <summary>
    /// Offers the pass while it is for sale and the player doesn't own it. A card lacking the
    /// container or the button skips all of this, texts included.
    /// </summary>
    private void ShowPass(GPEventSeasonDescription season)
    {
        if (_seasonPassContainer == null || _seasonPassButton == null)
            return;
        _seasonPassContainer.SetActive(
            SeasonPassHelper.IsEventPassForSale(season) && !SeasonPassHelper.DoPlayerOwnSeasonPass(season.UniqueID)
        );
        // The factor is written without decimals, so 2 becomes x2.
        _endRewardFactorText?.AddReplacementString("%%passfactor%%", $"x{season.SeasonPassFactor:0}");
        _unlockAllGpText?.AddReplacementString("%%eventName%%", season.LocalizedName);
        _unlockAllGpText?.AddReplacementString("%%count%%", $"{season.GPEventDescriptionUIDs.Count}");
    }

    /// <summary>
    /// Cards without a background image on the button keep their look; the colour is then ignored.
    /// </summary>
    private void SetButtonColor(Color color)
    {
        if (_actionButtonBackgroundImage != null)
            _actionButtonBackgroundImage.Color = color;
    }
}
