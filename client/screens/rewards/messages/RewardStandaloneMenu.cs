using Network;
using Zorvik.UI;
using Zorvik.UI.Animation;

/// <summary>Shows lists of rewards one at a time, for menus that show results.</summary>
public class RewardStandaloneMenu : IMenu
{
    [Authored]
    internal RewardUIGroup[] _rewardGroups = [];

    /// <summary>Whether all amounts of a list are animated at once.</summary>
    [Authored]
    internal bool _simultaneousRewardAnims;

    [Authored]
    internal EngineEvent _onRewardShown = new();

    [Authored]
    internal EngineEvent _onRewardAnimsFinished = new();

    private readonly Rewards.CounterQueue _animationQueue = new();
    private readonly HashSet<RewardList> _credited = new(ReferenceEqualityComparer.Instance);
    private List<RewardList> _rewardLists = [];
    private int _currentReward;
    private Action? _animationFinishedCallback;
    private Listeners<Action<RewardList>> _rewardsDisplayFinished;
    private Listeners<Action<bool, RewardList?>> _rewardConsumed;

    /// <summary>The UI of one reward.</summary>
    [Storable]
    public sealed class RewardUIGroup
    {
        [Authored]
        internal SceneObject? _groupObject;

        [Authored]
        internal TextCounter? _counter;

        [Authored]
        internal TextCounterTransfertAnimation? _animation;

        public void Reset()
        {
            if (_animation != null && _animation.IsStarted)
                _animation.SkipAnimation();
            if (_counter != null)
                _counter.Value = 0f;
            _groupObject?.SetActive(false);
        }
    }

    /// <summary>Raised when the last list has been closed.</summary>
    public event Action<RewardList> RewardsDisplayFinished
    {
        add => _rewardsDisplayFinished.Add(value);
        remove => _rewardsDisplayFinished.Remove(value);
    }

    /// <summary>Raised when the request that reports a list to the services has succeeded or failed.</summary>
    public event Action<bool, RewardList?> RewardConsumed
    {
        add => _rewardConsumed.Add(value);
        remove => _rewardConsumed.Remove(value);
    }

    public bool IsAnimating { get; private set; }
    public bool AreRewardAnimsFinished { get; private set; }
    public RewardList? CurrentReward => _rewardLists.ElementAtOrDefault(_currentReward);

    public virtual void Init(List<RewardList> rewardLists)
    {
        _rewardLists = rewardLists;
        _currentReward = 0;
        ShowReward();
    }

    public virtual void ShowReward()
    {
        if (CurrentReward is { } list)
            ShowReward(list);
    }

    public virtual void ShowReward(RewardList rewardList)
    {
        ResetMenu();
        AreRewardAnimsFinished = false;
        SetupRewards(rewardList);
        _onRewardShown.Invoke();
    }

    /// <summary>Applies the current list of rewards and shows the next list. The animations don't have to be finished.</summary>
    public virtual void NextReward()
    {
        if (CurrentReward is not { } list)
            return;
        ConsumeReward(list);
        _currentReward++;
        if (CurrentReward is { } next)
            ShowReward(next);
        else
            _rewardsDisplayFinished.Alive?.Invoke(list);
    }

    public void StartAnimations() => StartAnimations(null);

    public virtual void StartAnimations(Action? callback)
    {
        IsAnimating = true;
        _animationFinishedCallback = callback;
        StartRoutine(_animationQueue.Play(_simultaneousRewardAnims, OnAnimationFinished));
    }

    public virtual void Skip()
    {
        if (IsAnimating)
            SkipAnimations();
    }

    public virtual void SkipAnimations()
    {
        StopAllRoutines();
        _animationQueue.Skip();
        OnAnimationFinished();
    }

    protected virtual void ResetMenu()
    {
        foreach (RewardUIGroup group in _rewardGroups)
            group.Reset();
    }

    protected virtual void SetupRewards(RewardList list)
    {
        _animationQueue.Clear();
        for (int i = 0; i < _rewardGroups.Length && i < list.Count; i++)
            Fill(_rewardGroups[i], list[i]);
    }

    protected virtual void OnAnimationFinished()
    {
        IsAnimating = false;
        AreRewardAnimsFinished = true;
        _animationFinishedCallback.Alive?.Invoke();
        _onRewardAnimsFinished.Invoke();
    }

    protected virtual void OnRewardConsumed(bool success, RewardList? list)
    {
        if (!success)
            Logger.LogWarning(GetType().FullName, $"Could not consume reward : {list}");
        _rewardConsumed.Alive?.Invoke(success, list);
    }

    /// <summary>Applies a list and reports it to the services. Does nothing if the list has already been applied.</summary>
    protected virtual void ConsumeReward(RewardList list)
    {
        if (list.AlreadyConsumed || !_credited.Add(list) || GameManager.TryGetInstance?.PlayerProfile is not { } player)
            return;
        Zorvik.Kivo.Rewards.RewardsHelper.Apply(list, player, silent: true);
        QuorHttpRestRequestPool pool = RequestHelper.Instance.CreateRequestPool(requestEmitter: null, list.IsLocal);
        RequestHelper.Instance.PerformConsumeRewards(list, player, (success, _) => OnRewardConsumed(success, list), delay: null, pool);
        pool.PerformPool();
    }

    private void Fill(RewardUIGroup group, Reward reward)
    {
        if (group._counter != null)
        {
            group._counter.CounterUnit = reward.Type;
            group._counter.Value = reward.Value;
        }
        group._groupObject?.SetActive(true);
        if (group._animation != null)
            _animationQueue.Add(group._animation, Rewards.CounterQueue.GetCounterFromUnit(reward.Type), reward.Value);
    }
}
