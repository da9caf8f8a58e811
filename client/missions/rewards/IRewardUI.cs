using Zorvik.UI;

namespace Rewards;

/// <summary>A window that displays rewards. Other windows wait until it is closed.</summary>
public abstract class IRewardUI : BaseUIHandler, IModalWindow
{
    protected Message? _message;

    private readonly List<RewardList> _consumedRewardList = [];
    private bool _isRewardConsumed;
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    // Raised when the message has become visible, and when it was closed.
    public event Action<Message>? RewardShowedEvent;
    public event Action<Message>? RewardClosedEvent;

    public event Action<IModalWindow> WindowClosedEvent
    {
        add => _windowClosedEvent.Add(value);
        remove => _windowClosedEvent.Remove(value);
    }

    public virtual ModalWindowOrder Order => ModalWindowOrder.Prize;

    /// <summary>Whether the player has received the reward. The backend may not have confirmed it yet.</summary>
    public bool IsRewardConsumed => _isRewardConsumed;

    /// <summary>Rewards that the backend has confirmed.</summary>
    public IReadOnlyList<RewardList> ConsumedRewardLists => _consumedRewardList;

    public virtual void Init(Message message)
    {
        _message = message;
        _isRewardConsumed = false;
        _consumedRewardList.Clear();
    }

    public virtual void Show()
    {
        if (MenuContext is not null)
            OnFocusEnter();
        if (_message is { } message)
            RewardShowedEvent?.Invoke(message);
    }

    public virtual void Hide()
    {
        if (MenuContext is not null)
            OnFocusExit();
        _windowClosedEvent.Alive?.Invoke(this);
        if (_message is { } message)
            RewardClosedEvent?.Invoke(message);
    }

    public virtual void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 0);

    /// <summary>Called by the button for continuing.</summary>
    public virtual void Next() { }

    public void ConsumeRewards()
    {
        if (_isRewardConsumed || _message is not { } message || GameManager.TryGetInstance?.PlayerProfile is not { } player)
            return;
        _isRewardConsumed = true;
        message.Credit(player);
        message.Consume(player, (success, list) =>
        {
            // The window may already display another message.
            if (ReferenceEquals(message, _message))
                OnRewardsConsumed(success, list);
        });
    }

    /// <summary>Called when the animations of the amounts have ended.</summary>
    public void OnAnimationFinished()
    {
        UIHeaderFinder.TryGetInstance?.Header?.RefreshWalletInstant();
        Next();
    }

    /// <summary>Logs an error if the wallet contains another amount of a currency than expected.</summary>
    /// <param name="walletEntry">The currency and its expected amount.</param>
    /// <param name="received">The actual amount.</param>
    public static void CheckWalletValue(KeyValuePair<Consumable, float> walletEntry, float received)
    {
        if (walletEntry.Value != received)
        {
            Logger.LogError(
                "Rewards",
                $"There's inconsistencies with the {walletEntry.Key} in the player wallet, expected : {walletEntry.Value}, received : {received}"
            );
        }
    }

    protected override void OnDestroy()
    {
        RewardShowedEvent = null;
        RewardClosedEvent = null;
        _message = null;
        base.OnDestroy();
    }

    /// <summary>Called with the backend's response. After a failure, the next press of the button requests the rewards again.</summary>
    private void OnRewardsConsumed(bool success, RewardList list)
    {
        if (success)
            _consumedRewardList.Add(list);
        else
            _isRewardConsumed = false;
    }
}
