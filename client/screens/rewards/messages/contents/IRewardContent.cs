namespace Rewards;

/// <summary>What a reward window says about one kind of rewards, and the amounts that fly from there into the header.</summary>
public abstract class IRewardContent : Component
{
    protected readonly CounterQueue _animationQueue = new();

    protected Message _rewardMessage = null!;
    protected RewardMessageUI _rewardsUI = null!;

    private Action? _animationFinishedCallback;
    private bool _isAnimating;

    public bool IsAnimating => _isAnimating;
    public RewardMessageUI RewardsUI => _rewardsUI;
    public Message RewardMessage => _rewardMessage;

    public virtual void Init(Message message, RewardMessageUI screen)
    {
        (_rewardMessage, _rewardsUI, _isAnimating) = (message, screen, false);
        DisplayRewards();
        _animationQueue.Clear();
        // What was paid before is counted there.
        if (!Array.TrueForAll(message.RewardLists, static list => list.AlreadyConsumed)) QueueAnimations();
    }

    public virtual void Show() => ShowChildren(true);
    public virtual void Hide() => ShowChildren(false);

    public int GetAnimationQueuedCount() => _animationQueue.Count;

    public void StartAnimations(Action? callback)
    {
        (_isAnimating, _animationFinishedCallback) = (true, callback);
        StartRoutine(_animationQueue.Play(simultaneously: false, OnAnimationFinished));
    }

    public virtual void SkipAnimations()
    {
        StopAllRoutines();
        _animationQueue.Skip();
        OnAnimationFinished();
    }

    protected virtual void DisplayRewards()
    {
    }

    protected virtual void QueueAnimations()
    {
    }

    private void OnAnimationFinished()
    {
        _isAnimating = false;
        _animationFinishedCallback.Alive?.Invoke();
    }

    private void ShowChildren(bool areShown)
    {
        foreach (Transform child in Transform) child.SceneObject.SetActive(areShown);
    }
}
