using Zorvik.UI;

namespace Rewards;

/// <summary>A window that shows what the player has won. Others wait until it has closed.</summary>
public abstract class IRewardUI : BaseUIHandler, IModalWindow
{
    protected Message? _message;

    private readonly List<RewardList> _consumedRewardList = [];
    private bool _isRewardConsumed;
    private Listeners<Action<IModalWindow>> _windowClosedEvent;

    /// <summary>The message can be seen, or has been closed.</summary>
    public event Action<Message>? RewardShowedEvent, RewardClosedEvent;

    public event Action<IModalWindow> WindowClosedEvent { add => _windowClosedEvent.Add(value); remove => _windowClosedEvent.Remove(value); }

    public virtual ModalWindowOrder Order => ModalWindowOrder.Prize;

    /// <summary>The player has it. The services may still have to be told.</summary>
    public bool IsRewardConsumed => _isRewardConsumed;

    /// <summary>Rewards that the services have confirmed.</summary>
    public IReadOnlyList<RewardList> ConsumedRewardLists => _consumedRewardList;

    public virtual void Init(Message message)
    {
        (_message, _isRewardConsumed) = (message, false);
        _consumedRewardList.Clear();
    }

    public virtual void Show()
    {
        if (MenuContext is not null) OnFocusEnter();
        if (_message is { } message) RewardShowedEvent?.Invoke(message);
    }

    public virtual void Hide()
    {
        if (MenuContext is not null) OnFocusExit();
        _windowClosedEvent.Alive?.Invoke(this);
        if (_message is { } message) RewardClosedEvent?.Invoke(message);
    }

    public virtual void Enqueue() => ModalWindowQueue.Instance.Enqueue(this, 0);

    /// <summary>Bound to the button that leads on.</summary>
    public virtual void Next()
    {
    }

    public void ConsumeRewards()
    {
        if (_isRewardConsumed || _message is not { } message || GameManager.TryGetInstance?.PlayerProfile is not { } player) return;
        _isRewardConsumed = true;
        message.Credit(player);
        message.Consume(player, (success, list) =>
        {
            // The window may show another message by now.
            if (ReferenceEquals(message, _message)) OnRewardsConsumed(success, list);
        });
    }

    /// <summary>The header has what has flown there.</summary>
    public void OnAnimationFinished()
    {
        UIHeaderFinder.TryGetInstance?.Header?.RefreshWalletInstant();
        Next();
    }

    /// <summary>For who knows what the player should have now.</summary>
    /// <param name="walletEntry">What is expected.</param>
    public static void CheckWalletValue(KeyValuePair<Consumable, float> walletEntry, float received)
    {
        if (walletEntry.Value != received)
            Logger.LogError("Rewards", $"There's inconsistencies with the {walletEntry.Key} in the player wallet, expected : {walletEntry.Value}, received : {received}");
    }

    protected override void OnDestroy()
    {
        (RewardShowedEvent, RewardClosedEvent, _message) = (null, null, null);
        base.OnDestroy();
    }

    /// <summary>After a failure the next press asks again.</summary>
    private void OnRewardsConsumed(bool success, RewardList list)
    {
        if (success) _consumedRewardList.Add(list);
        else _isRewardConsumed = false;
    }
}
