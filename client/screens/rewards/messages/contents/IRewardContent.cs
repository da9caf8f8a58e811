namespace Rewards;

/// <summary>The content of a reward window for one type of rewards, including the animations of the amounts.</summary>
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
        _rewardMessage = message;
        _rewardsUI = screen;
        _isAnimating = false;
        DisplayRewards();
        _animationQueue.Clear();
        // The animations add the amounts to the totals in the header. If all rewards were applied earlier, the totals already include them.
        if (!Array.TrueForAll(message.RewardLists, static list => list.AlreadyConsumed))
            QueueAnimations();
    }

    public virtual void Show() => ShowChildren(true);

    public virtual void Hide() => ShowChildren(false);

    public int GetAnimationQueuedCount() => _animationQueue.Count;

    public void StartAnimations(Action? callback)
    {
        _isAnimating = true;
        _animationFinishedCallback = callback;
        StartRoutine(_animationQueue.Play(simultaneously: false, OnAnimationFinished));
    }

    public virtual void SkipAnimations()
    {
        StopAllRoutines();
        _animationQueue.Skip();
        OnAnimationFinished();
    }

    protected virtual void DisplayRewards() { }

    protected virtual void QueueAnimations() { }

    private void OnAnimationFinished()
    {
        _isAnimating = false;
        _animationFinishedCallback.Alive?.Invoke();
    }

    private void ShowChildren(bool areShown)
    {
        foreach (Transform child in Transform)
            child.SceneObject.SetActive(areShown);
    }
}
