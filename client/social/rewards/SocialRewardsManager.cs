using System.Collections;
using GameSettings;
using Purchase;
using Rewards;
using Social;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Localization;

namespace SocialGameplay;

/// <summary>Rewards players for actions on social networks, and provides the texts of the buttons that offer these rewards.</summary>
public sealed class SocialRewardsManager : Singleton<SocialRewardsManager>
{
    public static readonly string FacebookConnectionLocalizedId = "SOCIAL_FACEBOOKCONNECTIONFOOTER";
    public static readonly string FacebookPublicationLocalizedId = "SOCIAL_FACEBOOKPUBLICATIONFOOTER";
    public static readonly string FacebookPageLikedLocalizedId = "SOCIAL_FACEBOOKPAGELIKEDFOOTER";
    public static readonly string ConnectionNoReward = "SOCIAL_CONNECT";
    public static readonly string ConnectionWithReward = "SOCIAL_CONNECTANDGET";
    public static readonly string PublicationNoReward = "SOCIAL_SHARE";
    public static readonly string PublicationWithReward = "SOCIAL_SHAREANDGET";
    public static readonly string Like = "SOCIAL_VISITBUTTON";

    private const string Price = "%%price%%";

    private AsyncOperationWaiting? _socialRewardWaiter;
    private RoutineEx? _checkForConnectionRewardRoutine;
    private int _openPurchases;
    private bool _isGranted;
    private bool _hasWindow;
    private Listeners<Action> _onFirstConnectionEvent;
    private Listeners<Action> _socialRewardsRetrievedEvent;

    /// <summary>Raised once for each friend who has invited the player.</summary>
    public event Action OnFirstConnection
    {
        add => _onFirstConnectionEvent.Add(value);
        remove => _onFirstConnectionEvent.Remove(value);
    }

    /// <summary>
    /// Raised when a requested reward was refused or granted. If a window shows the reward, the event waits until the window is closed.
    /// </summary>
    public event Action SocialRewardsRetrieved
    {
        add => _socialRewardsRetrievedEvent.Add(value);
        remove => _socialRewardsRetrievedEvent.Remove(value);
    }

    /// <summary>Whether a requested reward hasn't arrived yet, or its window hasn't been closed yet.</summary>
    public bool WaitingForSocialReward => _isGranted || _openPurchases > 0;

    private static List<SocialType> RewardedNetworks =>
        DatabaseManager.TryGetInstance?.GetCatalog<GameSettingsCatalog>()?.Description?.SocialNetworksRewardedOnConnection ?? [];

    internal static SocialActionDescription? FindAction(SocialActionType actionType) =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetCustom<SocialActionDescription>((int)actionType);

    public string GetSocialButtonString(SocialType socialType, SocialActionType actionType) =>
        GetSocialButtonString(socialType, actionType, out _);

    /// <summary>Returns the text for a button. It is empty if there is no text for the action.</summary>
    public string GetSocialButtonString(SocialType socialType, SocialActionType actionType, out ConsumablesDictionary? socialRewards)
    {
        socialRewards = GetSocialRewards(socialType, actionType);
        string id = GetCorrectIdentifier(actionType, socialRewards);
        return id.Length > 0 && LocalizationTools.Texts is { } texts && texts.HasString(id)
            ? texts.GetString(id).Replace(Price, FormatSocialRewards(socialRewards), StringComparison.Ordinal)
            : "";
    }

    public ConsumablesDictionary? GetSocialRewards(SocialType socialType, SocialActionType actionType)
    {
        switch (actionType)
        {
            case SocialActionType.Connection:
                return RewardedNetworks.Contains(socialType) && IsFirstConnectionToFacebook() ? RewardsOf(actionType) : null;
            case SocialActionType.PublicationLevelUp or SocialActionType.PublicationRace or SocialActionType.MediumImportantShare:
                if (socialType != SocialType.Facebook)
                    return null;
                // Players connect before they share, so they get the reward for connecting as well.
                ConsumablesDictionary? first =
                    SocialGameplayManager.TryGetInstance?.IsConnected(socialType) == true
                        ? null
                        : GetSocialRewards(socialType, SocialActionType.Connection);
                ConsumablesDictionary? own = RewardsOf(actionType);
                return first is null ? own : first + (own ?? []);
            case SocialActionType.SocialNetworkLike:
                return RewardsOf(actionType);
            default:
                return null;
        }
    }

    public string GetCorrectIdentifier(SocialActionType actionType, ConsumablesDictionary? rewards)
    {
        switch (actionType)
        {
            case SocialActionType.Connection:
                return rewards is null ? ConnectionNoReward : ConnectionWithReward;
            case SocialActionType.PublicationLevelUp or SocialActionType.PublicationRace or SocialActionType.MediumImportantShare:
                return rewards is null ? PublicationNoReward : PublicationWithReward;
            case SocialActionType.SocialNetworkLike:
                return Like;
            default:
                return "";
        }
    }

    /// <summary>Returns the rewards as a text. If there are tickets, only they are shown.</summary>
    public string FormatSocialRewards(ConsumablesDictionary? rewards)
    {
        if (rewards is null)
            return "";
        if (rewards.TryGetValue(Consumable.KivoTicket, out float tickets))
            return FormatHelper.FormatPrice(Consumable.KivoTicket, tickets, setFreeTextifEmpty: true);
        return FormatHelper.FormatPrice(
            rewards,
            FormatHelper.ConsumablesSeparator.LargeSpace,
            FormatHelper.ConsumablesFormatting.Default,
            setFreeTextifEmpty: true
        );
    }

    /// <summary>
    /// Returns whether the player can still get the reward for connecting to a social network. There is only one reward for all networks.
    /// </summary>
    public bool IsFirstConnectionToFacebook() =>
        FindAction(SocialActionType.Connection) is { } action && !InventoryHelper.IsAlreadyPossessed(action.GetItemId());

    public QuorPurchaseContext? GetRewardContext(SocialActionType actionType) =>
        FindAction(actionType) is { } action ? new QuorPurchaseContext(action) : null;

    public void PurchaseSocialReward(SocialActionType actionType)
    {
        if (GetRewardContext(actionType) is not { } context)
            return;
        _socialRewardWaiter ??= AsyncOperationWaitingManager.TryGetInstance?.CreateNewWaiter(
            IconPosition.BottomRight,
            useAlpha: true,
            isModal: true,
            null
        );
        _openPurchases++;
        PurchaseHelper.SafePurchase(context, OnPurchase);
    }

    public void OnConnectionEstablished(IPlayerProfile? playerProfile, bool isSigned)
    {
        if (isSigned)
            GodFathersManager.TryGetInstance?.StartManager();
    }

    /// <summary>Requests the reward if the player has followed a page. Called after each action that the game has suggested.</summary>
    public void OnIncentiveConsumed(bool isSuccess, ISocialNetworkIncentive? incentive)
    {
        if (isSuccess && incentive?.Agent is SocialNetworkFollowAgent)
            PurchaseSocialReward(SocialActionType.SocialNetworkLike);
    }

    private void OnIncentiveConsumed(bool isSuccess, IncentiveContainer container) => OnIncentiveConsumed(isSuccess, container.Incentive);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        SocialGameplayManager.Instance.SocialNetworkConnected += OnSocialNetworkConnected;
        SocialGameplayManager.Instance.FacebookPublished += OnFacebookPublished;
        if (RewardMessageManager.TryGetInstance is { } messages)
            messages.RewardEnqueuedEvent += OnRewardEnqueued;
        if (IncentivizationManager.TryGetInstance is { } incentives)
            incentives.IncentiveConsumedEvent += OnIncentiveConsumed;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (IncentivizationManager.TryGetInstance is { } incentives)
            incentives.IncentiveConsumedEvent -= OnIncentiveConsumed;
        RoutineManager.Stop(_checkForConnectionRewardRoutine);
        RemoveWaiter();
        if (RewardMessageManager.TryGetInstance is { } messages)
        {
            messages.RewardEnqueuedEvent -= OnRewardEnqueued;
            messages.RewardClosedEvent -= OnRewardClosed;
        }
        if (SocialGameplayManager.TryGetInstance is not { } networks)
            return;
        networks.SocialNetworkConnected -= OnSocialNetworkConnected;
        networks.FacebookPublished -= OnFacebookPublished;
    }

    private static ConsumablesDictionary? RewardsOf(SocialActionType actionType) =>
        FindAction(actionType) is { } action
            ? new ConsumablesDictionary([.. new QuorPurchaseContext(action).GetRewards(disregardPurchaseHistory: false)])
            : null;

    private void OnSocialNetworkConnected(SocialType socialType, Result result)
    {
        if (result != Result.Success || !RewardedNetworks.Contains(socialType))
            return;
        _checkForConnectionRewardRoutine = RoutineManager.Start(CheckForConnectionReward());
        if (socialType == SocialType.Facebook)
            SocialGameplayManager.Instance.ReadPendingRequests(OnPendingRequestsRead);
    }

    /// <summary>
    /// Requests the reward for the first connection to a social network. First waits for open purchases and for a switch to another save, which may
    /// already include this reward.
    /// </summary>
    private IEnumerator CheckForConnectionReward()
    {
        while (SharingAccountManager.TryGetInstance is { DuringMigration: true } || _openPurchases > 0)
            yield return null;
        if (IsFirstConnectionToFacebook())
            PurchaseSocialReward(SocialActionType.Connection);
    }

    private void OnFacebookPublished(Result result, PublicationContainer container)
    {
        if (result == Result.Success)
        {
            PurchaseSocialReward(
                container.Type switch
                {
                    PublicationContext.LevelUp => SocialActionType.PublicationLevelUp,
                    PublicationContext.MediumImportant => SocialActionType.MediumImportantShare,
                    _ => SocialActionType.PublicationRace,
                }
            );
        }
    }

    private void OnPendingRequestsRead(Result result, Request[]? requests)
    {
        if (result != Result.Success)
            return;
        foreach (Request request in requests ?? [])
        {
            if (request.Role != Request.RequestRole.Receiver)
                continue;
            if (request.Action != Request.ActionType.Invite)
            {
                Logger.Log(
                    nameof(SocialRewardsManager),
                    $"Since we don't handle \"{request.Action}\" actions for now, we'll keep this request until then."
                );
                return;
            }
            HandleInviteRequest(request);
            SocialGameplayManager.Instance.DeletePendingRequest(request);
        }
    }

    private void HandleInviteRequest(Request request)
    {
        if (
            GameManager.TryGetInstance?.PlayerProfile is not { } player
            || player.GodFathers.Exists(godfather => godfather.UID == request.SenderId)
        )
            return;
        player.GodFathers.Add(new GodfatherProfile(request.SenderId, SocialType.Facebook));
        SocialGameplayManager.Instance.SendInviteAcceptedAnalytics(SocialType.Facebook);
        _onFirstConnectionEvent.Alive?.Invoke();
    }

    /// <summary>Called when a purchase has ended. If its rewards are shown in a window, the window opens right after this call.</summary>
    private void OnPurchase(PurchaseResult result)
    {
        _openPurchases--;
        RemoveWaiter();
        if (result != PurchaseResult.Success || RewardMessageManager.TryGetInstance is not { } messages)
        {
            _socialRewardsRetrievedEvent.Alive?.Invoke();
            return;
        }
        _isGranted = true;
        _hasWindow = false;
        messages.RewardClosedEvent += OnRewardClosed;
        RoutineManager.Start(ExpectWindow());
    }

    private IEnumerator ExpectWindow()
    {
        yield return null;
        if (!_hasWindow && _isGranted)
            EndReward();
    }

    private void OnRewardEnqueued(RewardList list) => _hasWindow = true;

    private void OnRewardClosed(RewardList list)
    {
        if (RewardMessageManager.Instance.QueuedMessages.Count == 0)
            EndReward();
    }

    private void EndReward()
    {
        if (RewardMessageManager.TryGetInstance is { } messages)
            messages.RewardClosedEvent -= OnRewardClosed;
        _isGranted = false;
        _socialRewardsRetrievedEvent.Alive?.Invoke();
    }

    private void RemoveWaiter()
    {
        AsyncOperationWaitingManager.TryGetInstance?.RemoveWaiter(_socialRewardWaiter);
        _socialRewardWaiter = null;
    }
}
