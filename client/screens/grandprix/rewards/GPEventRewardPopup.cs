using Network;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Rewards;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Shows the rewards of a season or one of its events and lets the player collect them.</summary>
public sealed class GPEventRewardPopup : PopupWidget
{
    [Authored]
    internal GPEventSeriesRewardPanel _rewardPopup = null!;

    [Authored]
    internal GPEventNoRewardPanel _noRewardPopup = null!;

    [Authored]
    internal GPEventRewardDetailsPanel _detailsPopup = null!;

    /// <summary>The event that ended without a reward.</summary>
    private (IKivoEventDescription Description, IKivoEventProfile Profile)? _result;

    /// <summary>Shows the result and rewards of an event. Does nothing if there is no result to show.</summary>
    /// <param name="eventUID">Id of the season, the grand prix or the special event.</param>
    public void Open(int eventUID)
    {
        if (
            KivoPlayerProfile.Current is not { } player
            || GPEventHelper.GetKivoEventProfile(player, eventUID) is not { Closed: false, HasResults: true } profile
        )
            return;
        if (GPEventHelper.GetEventDescription<IKivoEventDescription>(eventUID) is not { } description)
            return;
        bool hasNoRewards =
            description
            is GPEventDescription { GPEventRewardsWithCondition.Count: 0 }
                or GPEventSpecialDescription { GPEventRewardsWithCondition.Count: 0 };
        if (profile.MustConsumeRewards())
            OpenEventRewardPanel(description, profile);
        // Events without any rewards don't need a message.
        else if (!hasNoRewards)
            OpenEventNoRewardPanel(description, profile);
    }

    public void OpenEventRewardPanel(IKivoEventDescription eventDescription, IKivoEventProfile eventProfile)
    {
        Show(_rewardPopup, _rewardPopup._collectRewardButton);
        _rewardPopup.InitializePanelForEvent(eventDescription, eventProfile, Hide);
    }

    public void OpenEventNoRewardPanel(IKivoEventDescription eventDescription, IKivoEventProfile eventProfile)
    {
        _result = (eventDescription, eventProfile);
        Show(_noRewardPopup, _noRewardPopup._closeButton);
        _noRewardPopup.InitializePanelForEvent(eventDescription, eventProfile, Hide);
    }

    /// <summary>Shows the reward of a series, or what is needed for it.</summary>
    /// <param name="serieProfile">null if the player hasn't started the series.</param>
    /// <param name="closed">Called when the player closes the popup.</param>
    public void OpenSeriesRewardPanel(
        int eventUID,
        GPEventSerie serie,
        GPEventSerieProfile? serieProfile,
        GPEventProfile? eventProfile,
        Action? closed
    )
    {
        Show(_rewardPopup, serieProfile is { Rewards.IsWaiting: true } ? _rewardPopup._collectRewardButton : _rewardPopup._closeButton);
        _rewardPopup.InitializePanelForSeries(eventProfile?.SeasonUID ?? -1, eventUID, serie, serieProfile, () =>
        {
            Hide();
            closed.Alive?.Invoke();
        });
    }

    // Bound to the button in the panel for events without a reward. Shows which rewards were possible.
    public void OpenRewardDetailsPanel()
    {
        if (_result is not var (description, profile))
            return;
        Show(_detailsPopup, _detailsPopup._closeButton);
        _detailsPopup.InitializeReward(description, profile, () => OpenEventNoRewardPanel(description, profile));
    }

    /// <summary>Closes the open panel. If there is a reward to collect, collects it first.</summary>
    public override void OnBack()
    {
        if (_detailsPopup.SceneObject.ActiveSelf)
            _detailsPopup.Close();
        else if (_rewardPopup.SceneObject.ActiveSelf)
            _rewardPopup.OnBack();
        else if (_noRewardPopup._closeButton.Interactable)
            _noRewardPopup.OnCloseButton();
    }

    private void Show(Component panel, Button first)
    {
        ReadOnlySpan<Component> panels = [_rewardPopup, _noRewardPopup, _detailsPopup];
        foreach (Component each in panels)
            each.SceneObject.SetActive(ReferenceEquals(panel, each));
        _defaultSelectable = first.SceneObject;
        if (IsOpen)
            first.Select();
        else
            Show();
    }
}

/// <summary>Shows the reward of an event or a series: the cup, the points and the items.</summary>
public sealed class GPEventSeriesRewardPanel : Component
{
    private const int None = -1;
    private const string GPEVENTS_LOCALIZATION_PREFIX = "GPEVENTS_";
    private const string GPEVENTS_LOCALIZATION_OBJECTIVE_REWARD_SUFFIX = "_REWARD_OBJECTIVE";
    private const string GPEVENTS_LOCALIZATION_QUALIF_SERIE_TYPE = "QUALIF";
    private const string GPEVENTS_LOCALIZATION_RACE_SERIE_TYPE = "RACE";

    [Authored]
    internal Label _eventTitleText = null!;

    [Authored]
    internal Label _pointsText = null!;

    [Authored]
    internal Label _eventTierText = null!;

    [Authored]
    internal GPEventRewardTypeSprite _cupImage = null!;

    [Authored]
    internal Button _collectRewardButton = null!;

    /// <summary>Only active if there is nothing to collect yet.</summary>
    [Authored]
    internal Button _closeButton = null!;

    [Authored]
    internal LocalizedRichText _popupTitleText = null!;

    [Authored]
    internal LocalizedRichText _objectiveText = null!;

    [Authored]
    internal LocalizedString _gpEventsCongratulationsLocalization = new();

    [Authored]
    internal GPEventRewardsUI _rewardsUI = null!;

    /// <summary>Shown when a whole grand prix or series has been completed.</summary>
    [Authored]
    internal LocalizedRichText _completedLocalizedText = null!;

    /// <summary>The text depends on whether there is anything to collect.</summary>
    [Authored]
    internal LocalizedRichText _collectRewardButtonText = null!;

    [Authored]
    internal LocalizedString _collectLocalization = new();

    [Authored]
    internal LocalizedString _continueLocalization = new();

    // Backgrounds of the title and the cup. For an event, they have the colour of its cup.
    [Authored]
    internal Image _headerEventBackgroundImage = null!;

    [Authored]
    internal Image _headerSeriesBackgroundImage = null!;

    [Authored]
    internal Image _flareBackgroundImage = null!;

    [Authored]
    internal Sprite _goldBackgroundSprite = null!;

    [Authored]
    internal Sprite _silverBackgroundSprite = null!;

    [Authored]
    internal Sprite _bronzeBackgroundSprite = null!;

    [Authored]
    internal Color _completedBackgroundGreen = Color.Green;

    private Func<GSConsumeRewardsRequest>? _consumeRewardRequest;
    private GSConsumeRewardsRequest? _pendingRequest;
    private Action? _popupCloseAction;

    /// <summary>The series whose reward is shown, or null for an event.</summary>
    private GPEventSerieProfile? _serieProfile;

    public void InitializePanelForEvent(IKivoEventDescription eventDescription, IKivoEventProfile eventProfile, Action popupCloseAction)
    {
        // The reward of a season itself is requested without an event ID.
        int seasonUID = eventProfile switch
        {
            GPEventProfile prix => prix.SeasonUID,
            GPEventSpecialEventProfile special => special.SeasonUID,
            _ => eventProfile.DescriptionUID,
        };
        Prepare(CreateRequest, null, popupCloseAction);
        _popupTitleText.SetUniqueId(_gpEventsCongratulationsLocalization.Identifier);
        _eventTitleText.Text = eventDescription.LocalizedName;
        int points = eventProfile is GPEventSeasonProfile entered
            ? entered.ComputeTotalPoints()
            : (eventProfile as GPEventProfile)?.Points ?? None;
        _pointsText.SceneObject.SetActive(points > 0);
        _pointsText.Text = GPEventHelper.ComputePointsLocalizedText(points);
        IRewardWithCondition? tier = eventDescription switch
        {
            GPEventSeasonDescription season => season.GetRewardByTier(eventProfile.RewardTier),
            GPEventDescription grandPrix => grandPrix.GetRewardByTier(eventProfile.RewardTier),
            GPEventSpecialDescription special => special.GetRewardByTier(eventProfile.RewardTier),
            _ => null,
        };
        _completedLocalizedText.SceneObject.SetActive(eventProfile is GPEventProfile { Completed: true });
        ShowQuality(tier?.RewardQuality ?? RewardQuality.NONE);
        ShowTier(tier?.ComputeLocalizedRewardQuality() ?? "");
        // Don't show items that the player owns already.
        foreach (RewardList list in eventProfile.RewardLists)
            list.RemoveOwnedItems();
        ShowCards(eventDescription, eventProfile, tier);

        // The profile may be updated before the player collects the reward, so its ID is only read then.
        GSConsumeRewardsRequest CreateRequest()
        {
            int eventUID = eventProfile is GPEventSeasonProfile ? None : eventProfile.DescriptionUID;
            return new GSConsumeRewardsRequest(seasonUID, eventUID, OnConsumeReward, None);
        }
    }

    /// <summary>Shows the reward of a series. If there is nothing to collect, shows the objective instead.</summary>
    public void InitializePanelForSeries(
        int seasonUID,
        int eventUID,
        GPEventSerie serie,
        GPEventSerieProfile? serieProfile,
        Action popupCloseAction
    )
    {
        bool isWaiting = serieProfile is { Rewards.IsWaiting: true };
        Prepare(
            isWaiting ? () => new GSConsumeRewardsRequest(seasonUID, eventUID, OnConsumeReward, serie.Id) : null,
            serieProfile,
            popupCloseAction
        );
        string part =
            serie.SerieType == GPEventSerieType.Qualification
                ? GPEVENTS_LOCALIZATION_QUALIF_SERIE_TYPE
                : GPEVENTS_LOCALIZATION_RACE_SERIE_TYPE;
        _popupTitleText.SetUniqueId(isWaiting ? _gpEventsCongratulationsLocalization.Identifier : "GP_REWARDS");
        _objectiveText.SetUniqueId(GPEVENTS_LOCALIZATION_PREFIX + part + GPEVENTS_LOCALIZATION_OBJECTIVE_REWARD_SUFFIX);
        _eventTitleText.Text = GPEventHelper.GetSerieTypeNameLocalized(serie.SerieType);
        _pointsText.SceneObject.SetActive(isWaiting);
        _pointsText.Text = GPEventHelper.ComputePointsLocalizedText(serieProfile?.Points ?? 0);
        ShowQuality(RewardQuality.NONE);
        _headerEventBackgroundImage.SceneObject.SetActive(false);
        _headerSeriesBackgroundImage.SceneObject.SetActive(true);
        _headerSeriesBackgroundImage.Color = isWaiting ? _completedBackgroundGreen : Color.Black;
        _flareBackgroundImage.SceneObject.SetActive(isWaiting);
        _flareBackgroundImage.Color = KivoConstants.GREEN_TEXT_COLOR;
        ShowTier("");
        _completedLocalizedText.SceneObject.SetActive(isWaiting);
        _collectRewardButtonText.SetUniqueId(_collectLocalization.Identifier);
        if (isWaiting)
            _rewardsUI.InitializeReward(serieProfile!.Rewards.RewardLists, null);
    }

    protected override void OnEnable() => GrandPrixAnalytics.ReportPrizeShown();

    // Bound to the buttons.

    public void OnCollectButton()
    {
        if (!_collectRewardButton.Interactable || _consumeRewardRequest is not { } prepare)
            return;
        _collectRewardButton.Interactable = false;
        _pendingRequest = prepare();
        GSManager.Instance.AddRequest(_pendingRequest);
    }

    public void Close()
    {
        _consumeRewardRequest = null;
        _pendingRequest = null;
        _serieProfile = null;
        _popupCloseAction?.Invoke();
    }

    /// <summary>Collects the reward. Closes the panel if there is nothing to collect.</summary>
    public void OnBack()
    {
        if (_consumeRewardRequest is null)
            Close();
        else
            OnCollectButton();
    }

    /// <param name="request">null if there is nothing to collect.</param>
    private void Prepare(Func<GSConsumeRewardsRequest>? request, GPEventSerieProfile? serieProfile, Action popupCloseAction)
    {
        _consumeRewardRequest = request;
        _serieProfile = serieProfile;
        _popupCloseAction = popupCloseAction;
        _collectRewardButton.SceneObject.SetActive(request is not null);
        _closeButton.SceneObject.SetActive(request is null);
        _objectiveText.SceneObject.SetActive(request is null);
        _rewardsUI.SceneObject.SetActive(request is not null);
        _collectRewardButton.Interactable = true;
    }

    private void OnConsumeReward(bool succeed, IKivoEventProfile? profile, int tier)
    {
        if (this == null)
            return;
        // Keep the button disabled while the reward is revealed.
        _collectRewardButton.Interactable = !succeed;
        if (!succeed)
        {
            // After a connection error the player can try again. A rejected request would fail again.
            if (_pendingRequest is { IsRejected: true })
                Close();
            return;
        }
        if (profile is null)
            Logger.LogError(nameof(GPEventSeriesRewardPanel), "on consume reward : gpEvent is null");
        // Only reveal the rewards, because the response has already updated the balances.
        RewardsHelper.Reveal(_serieProfile?.Rewards.RewardLists ?? profile?.RewardLists ?? [], OnRevealed);
    }

    private void OnRevealed()
    {
        _rewardsUI.ResetFan();
        Close();
        if (KivoPlayerProfile.Current is { } player)
            RequestHelper.Instance?.PerformUpdatePlayerProfile(player, OnPlayerProfileUpdated);
    }

    /// <summary>Updates the notifications, because there may be new parts.</summary>
    private static void OnPlayerProfileUpdated(bool succeed)
    {
        if (succeed)
            RnDHelpers.RefreshMainMenuPartNotifications();
    }

    private void ShowTier(string name)
    {
        _eventTierText.SceneObject.SetActive(name.Length > 0);
        _eventTierText.Text = name;
    }

    private void ShowQuality(RewardQuality quality)
    {
        _cupImage.Show(quality);
        _headerSeriesBackgroundImage.SceneObject.SetActive(false);
        _headerEventBackgroundImage.SceneObject.SetActive(true);
        _flareBackgroundImage.SceneObject.SetActive(true);
        (Sprite? background, Color tint, Color flare) = quality switch
        {
            RewardQuality.GOLD => (_goldBackgroundSprite, Color.White, KivoConstants.GOLD_COLOR),
            RewardQuality.SILVER => (_silverBackgroundSprite, Color.White, KivoConstants.SILVER_COLOR),
            RewardQuality.BRONZE => (_bronzeBackgroundSprite, Color.White, KivoConstants.BRONZE_COLOR),
            _ => ((Sprite?)null, Color.Black, Color.White.WithAlpha(0.5f)),
        };
        _headerEventBackgroundImage.Sprite = background;
        _headerEventBackgroundImage.Color = tint;
        _flareBackgroundImage.Color = flare;
    }

    /// <summary>Shows a card for each type of reward. Prefers the catalog's rewards: only they contain the number of parts in a pack.</summary>
    private void ShowCards(IKivoEventDescription description, IKivoEventProfile profile, IRewardWithCondition? tier)
    {
        GPEventReward? reward =
            tier is GPEventRewardsWithCondition byPool && profile is GPEventSeasonProfile own
                ? byPool.GetRewardForLeaguePool(own.PoolId)
                : tier?.Reward;
        bool isMultiplied =
            description is GPEventSeasonDescription { UseSeasonPass: true } && profile is GPEventSeasonProfile { SeasonPassAcquired: true };
        bool hasSomething = reward?.HasSomethingToReward() ?? profile.RewardLists.Count > 0;
        _collectRewardButtonText.SetUniqueId((hasSomething ? _collectLocalization : _continueLocalization).Identifier);
        if (reward is null)
            _rewardsUI.InitializeReward(profile.RewardLists, null);
        else
            _rewardsUI.InitializeReward(reward, isMultiplied ? ((GPEventSeasonDescription)description).SeasonPassFactor : 1f);
    }
}
