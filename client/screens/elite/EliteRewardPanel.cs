/*
 * Presents the reward of a finished elite season and asks the services to grant it.
 * InitializePanelForElite fills the texts and the reward list and prepares a factory for the
 * request; OpenRewardPanel does the same without a hide callback. OnCollectButton sends a request
 * from the factory, and the answer arrives in OnConsumeReward, which shows what was really
 * granted, updates the player's profile and closes the panel. The callbacks of the caller run from
 * Hide and Close, so the caller learns there when it can continue.
 */
using System.Globalization;
using Network;
using Purchase;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Rewards;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;
using static Zorvik.Kivo.Player.KivoPlayerRanking;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>The reward of an elite season, which the player collects here.</summary>
public sealed class EliteRewardPanel : Component
{
    /// <summary>
    /// Static and without any reference to the panel, so it can still run when the upload ends
    /// after the panel is gone.
    /// </summary>
    private static readonly Action<bool> _onProfileUploaded = static success =>
    {
        if (success)
            RnDHelpers.RefreshMainMenuPartNotifications();
    };

    [Authored]
    internal Label _headerTitleText = null!;

    [Authored]
    internal Label _rewardHeaderTitleText = null!;

    [Authored]
    internal Label _rewardHeaderCupsText = null!;

    [Authored]
    internal Button _closeButton = null!;

    [Authored]
    internal Button _collectRewardButton = null!;

    [Authored]
    internal GPEventRewardsUI _rewardPanel = null!;

    [Authored]
    internal SceneObject _glowAnimation = null!;

    /// <summary>Contains "%%leagueSeasonName%%".</summary>
    [Authored]
    internal LocalizedString _headerString = new();

    /// <summary>May contain "%%leagueSeasonName%%" and "%%leagueTier%%".</summary>
    [Authored]
    internal LocalizedString _rewardHeaderString = new();

    /// <summary>
    /// Runs at most once for each initialization, because Close clears it. The hide callback below
    /// stays set and runs at each Hide.
    /// </summary>
    private Action? _popupCloseAction;
    private Action? _popupHideAction;
    /// <summary>
    /// Null if there was no current player when the panel was initialized. The player and the
    /// partition code are captured at that moment, not when the button is pressed.
    /// </summary>
    private Func<GSConsumeEliteSeasonRewardRequest>? _consumeRewardRequest;

    public void OpenRewardPanel(string partitionCode, EliteSeasonResult result, Action? popupCloseAction)
    {
        Logger.Log(nameof(EliteRewardPanel), $"Open Reward Panel with data: {partitionCode} for elite league {result.Tier}");
        InitializePanelForElite(partitionCode, result, null, popupCloseAction);
    }

    public void InitializePanelForElite(string partitionCode, EliteSeasonResult result, Action? popupHideAction, Action? popupCloseAction)
    {
        _closeButton.SceneObject.SetActive(false);
        string month = KivoEliteLeaguesTools.GetLocalizedSeasonMonthTitle(
            KivoEliteLeaguesTools.GetSeasonMonthFromPartitionCode(partitionCode),
            ' '
        );
        _headerTitleText.Text = $"{month} {_headerString.Text.Replace("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT)}";
        string title = _rewardHeaderString
            .Text.Replace("%%leagueTier%%", result.Tier.ToString(CultureInfo.InvariantCulture))
            .Replace("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT);
        // The cups label gets a dash, since no score is shown for a finished season.
        SetHeaderInfo($"{KivoEliteLeaguesTools.GetEliteIcon(result.Tier, isTinted: false)} {title}", "-");
        // If no pack is found, show an empty reward. The services decide what the player really gets.
        if (KivoEliteLeaguesTools.GetRewardsForLeague(result.Tier) is { } pack)
        {
            _rewardPanel.InitializeReward(
                [new RewardListEliteLeague(pack)],
                UIRewardHelper.GetUICardPackFromSpecialEventPackDescription(pack)
            );
        }
        else
        {
            _rewardPanel.InitializeReward([], null);
        }
        // Also undoes the state of an earlier use: the button may still be disabled from a request
        // that hasn't been answered.
        _glowAnimation.SetActive(true);
        _collectRewardButton.Interactable = true;
        // Removed first because the panel can be initialized again without a Close. With two
        // listeners, one press would send two requests.
        _collectRewardButton.Clicked.RemoveListener(OnCollectButton);
        _collectRewardButton.Clicked.AddListener(OnCollectButton);
        // Create a new request each time, because a refused one can't be sent again.
        _consumeRewardRequest = KivoPlayerProfile.Current is not { } player
            ? null
            : () => new GSConsumeEliteSeasonRewardRequest(player, partitionCode, OnConsumeReward);
        _popupHideAction = popupHideAction;
        _popupCloseAction = popupCloseAction;
    }

    public void SetHeaderInfo(string headerText, string cupsText)
    {
        _rewardHeaderTitleText.Text = headerText;
        _rewardHeaderCupsText.Text = cupsText;
    }

    public void Show() => SceneObject.SetActive(true);

    /// <summary>
    /// Close also comes through here, so the hide callback must expect both a plain hide and a
    /// final close.
    /// </summary>
    public void Hide()
    {
        SceneObject.SetActive(false);
        _popupHideAction?.Invoke();
    }

    public void Close()
    {
        // The hide callback runs before the close callback.
        Hide();
        _collectRewardButton.Clicked.RemoveListener(OnCollectButton);
        Action? close = _popupCloseAction;
        // Cleared before the call, so that a second Close does nothing more, and a callback that
        // initializes this panel again doesn't lose the new callback it sets.
        _popupCloseAction = null;
        close?.Invoke();
    }

    // Bound to the button.
    public void OnCollectButton()
    {
        // Blocks further presses while the request is pending. OnConsumeReward enables the button
        // again.
        _collectRewardButton.Interactable = false;
        if (_consumeRewardRequest is { } prepare)
            GSManager.Instance.AddRequest(prepare());
        else
        {
            // Without a player nothing can be collected, so the panel closes and the caller's flow
            // goes on instead of getting stuck here.
            Logger.LogError(nameof(EliteRewardPanel), "Consume Reward Request must not be null now");
            Close();
        }
    }

    /// <summary>Shows the collected rewards. If the request has failed, the player can try again.</summary>
    public void OnConsumeReward(bool succeed, ConsumablesDictionary? consumables, List<RewardList>? rewardLists)
    {
        // The answer can arrive after the panel has been destroyed, and its widgets can't be used
        // then.
        if (this == null)
            return;
        _collectRewardButton.Interactable = true;
        if (!succeed)
        {
            // The panel stays open and the factory is kept, so the next press sends a fresh
            // request.
            Logger.LogWarning(nameof(EliteRewardPanel), "Unable to collect rewards");
            return;
        }
        // If the player has already closed the popup, don't call `Close`, which would show the next panel.
        bool isSeen = SceneObject.ActiveSelf;
        // Shown even if the panel was hidden in the meantime, because the rewards have been
        // granted. A null list is treated as no rewards.
        RewardsHelper.DisplayRewardsFromRewardFeedbackManager(rewardLists ?? []);
        // The upload runs on after the panel closes, and its success refreshes the notifications
        // of the main menu.
        if (KivoPlayerProfile.Current is { } player)
            RequestHelper.Instance?.PerformUpdatePlayerProfile(player, _onProfileUploaded);
        if (isSeen)
            Close();
    }

    protected override void OnDestroy()
    {
        // Drops the references to the caller and to the captured player. A late Close then calls
        // nothing.
        _popupCloseAction = null;
        _popupHideAction = null;
        _consumeRewardRequest = null;
    }
}
