using Network;
using Purchase;
using Zorvik.GameManagement;

namespace Rewards;

/// <summary>Queues rewards and shows them in windows, one after the other. Daily rewards share a window.</summary>
public sealed class RewardMessageManager : Singleton<RewardMessageManager>
{
    [Authored]
    internal RewardMessageUI _commonRewardUITemplate = null!;

    [Authored]
    internal CollectibleRewardAnimationUI? _collectibleRewardUITemplate;

    private readonly List<Message> _queuedMessages = [];
    private RewardMessageUI? _rewardMessageUI;
    private Message? _currentMessage;
    private Message? _dailyRewardMessage;
    private bool _rewardUIOpened;
    private Listeners<Action<RewardList>> _rewardEnqueuedEvent;
    private Listeners<Action<RewardList>> _rewardOpenedEvent;
    private Listeners<Action<RewardList>> _rewardClosedEvent;

    public event Action<RewardList> RewardEnqueuedEvent
    {
        add => _rewardEnqueuedEvent.Add(value);
        remove => _rewardEnqueuedEvent.Remove(value);
    }

    /// <summary>Raised with the first list of a message when its window is shown.</summary>
    public event Action<RewardList> RewardOpenedEvent
    {
        add => _rewardOpenedEvent.Add(value);
        remove => _rewardOpenedEvent.Remove(value);
    }

    public event Action<RewardList> RewardClosedEvent
    {
        add => _rewardClosedEvent.Add(value);
        remove => _rewardClosedEvent.Remove(value);
    }

    /// <summary>Whether messages are being shown. Stays true between two messages.</summary>
    public bool RewardUIOpened => _rewardUIOpened;
    public IReadOnlyList<Message> QueuedMessages => _queuedMessages;

    /// <summary>Queues the rewards without showing them.</summary>
    public void EnqueueReward(RewardList? rewardList)
    {
        if (rewardList is null)
        {
            Logger.LogError(nameof(RewardMessageManager), "rewardList is null");
            return;
        }
        switch (rewardList.DeliveryType)
        {
            case RewardDeliveryType.Daily when _dailyRewardMessage is { IsClosed: false } daily:
                daily.AddRewardList(rewardList);
                break;
            case RewardDeliveryType.Daily:
                _dailyRewardMessage = new Message(rewardList);
                _queuedMessages.Add(_dailyRewardMessage);
                break;
            case RewardDeliveryType.Purchase:
                // Purchases have already been shown, except rewards for social actions.
                if (rewardList is RewardListPurchase purchase && IsSocialAction(purchase.ItemId))
                    _queuedMessages.Add(new Message(rewardList, RewardDeliveryType.Social));
                break;
            case RewardDeliveryType.Complete
            or RewardDeliveryType.Final
            or RewardDeliveryType.Challenge
            or RewardDeliveryType.LoyaltyProgram
            or RewardDeliveryType.League:
                _queuedMessages.Add(new Message(rewardList));
                break;
            default:
                Logger.LogError(nameof(RewardMessageManager), $"Dont know how to manage reward type {rewardList.DeliveryType}");
                return;
        }
        _rewardEnqueuedEvent.Alive?.Invoke(rewardList);
    }

    /// <summary>
    /// Shows the queued messages one after the other, as soon as no other window is open. Returns false if the queue is empty or a message is already
    /// being shown.
    /// </summary>
    public bool ShowRewards()
    {
        if (_queuedMessages.Count == 0 || _currentMessage is not null)
            return false;
        ShowNext();
        return true;
    }

    /// <summary>Animates and applies the rewards without opening a window. See <see cref="CollectibleRewardAnimationUI.CollectRewards"/>.</summary>
    public void CollectAndAnimateRewards(
        IReadOnlyList<RewardList> rewardLists,
        Transform? startTransform,
        Action<bool, QuorHttpRestRequestPool?>? consumedCallback
    )
    {
        if (_collectibleRewardUITemplate is not { } template)
        {
            CollectibleRewardAnimationUI.ApplyRewardsToProfileAndConsume(rewardLists, consumedCallback);
            return;
        }
        CollectibleRewardAnimationUI animation = Clone(template, Transform);
        animation.SceneObject.SetActive(true);
        animation.CollectRewards(rewardLists, startTransform, consumedCallback);
    }

    // The next two methods ignore the message that is being shown.

    public bool ContainsRewardOfType(RewardDeliveryType deliveryType) =>
        _queuedMessages.Exists(message => message.DeliveryType == deliveryType);

    public bool HasReward(int rewardId) =>
        _queuedMessages.Exists(message => Array.Exists(message.RewardLists, list => list.UniqueId == rewardId));

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.DisconnectionHandler += OnDisconnection;
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>() is { } connection)
            connection.DisconnectionHandler -= OnDisconnection;
        DestroyWindow();
        base.OnDestroy();
    }

    private static bool IsSocialAction(string itemId) =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is { } goods
        && Array.Exists(goods.GetCustoms<SocialActionDescription>(), action => action.GetItemId() == itemId);

    private void ShowNext()
    {
        _currentMessage = _queuedMessages[0];
        _queuedMessages.RemoveAt(0);
        if (_rewardMessageUI == null)
        {
            _rewardMessageUI = Clone(_commonRewardUITemplate, Transform);
            _rewardMessageUI.SceneObject.SetActive(true);
            _rewardMessageUI.RewardShowedEvent += OnRewardShowed;
            _rewardMessageUI.RewardClosedEvent += OnRewardClosed;
        }
        _rewardMessageUI.Init(_currentMessage);
        _rewardMessageUI.Enqueue();
    }

    private void OnRewardShowed(Message message)
    {
        _rewardUIOpened = true;
        _rewardOpenedEvent.Alive?.Invoke(message.RewardLists[0]);
    }

    private void OnRewardClosed(Message message)
    {
        if (ReferenceEquals(message, _dailyRewardMessage))
            _dailyRewardMessage = null;
        _currentMessage = null;
        if (_queuedMessages.Count > 0)
            ShowNext();
        else
            _rewardUIOpened = false;
        _rewardClosedEvent.Alive?.Invoke(message.RewardLists[0]);
    }

    private void OnDisconnection()
    {
        _queuedMessages.Clear();
        _dailyRewardMessage = null;
        DestroyWindow();
    }

    private void DestroyWindow()
    {
        if (_rewardMessageUI != null)
            Destroy(_rewardMessageUI.SceneObject);
        _rewardMessageUI = null;
        _currentMessage = null;
        _rewardUIOpened = false;
    }
}
