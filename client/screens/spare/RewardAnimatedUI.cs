using System.Collections;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Rewards;

/// <summary>A minimal reward window: only enlarges the header's counters while the rewards are added.</summary>
public sealed class RewardAnimatedUI : IRewardUI
{
    // In seconds.
    [Authored]
    internal float _animDuration = 0.5f;

    [Authored]
    internal float _scaleDuration = 0.1f;

    [Authored]
    internal float _scaleBackDuration = 0.1f;

    [Authored]
    internal float _scale = 1.1f;

    [Authored]
    internal Ease _scaleEase = Ease.InOutQuad;

    [Authored]
    internal Ease _scaleBackEase = Ease.InOutQuad;

    private RewardList? _rewards;

    public override void Init(Message message)
    {
        base.Init(message);
        _rewards = message.RewardLists[0];
    }

    public override void Show()
    {
        base.Show();
        StartRoutine(ProcessRewards());
    }

    private IEnumerator ProcessRewards()
    {
        foreach (Reward reward in _rewards?.Rewards ?? [])
            yield return AnimateMinimal(reward);
        OnAnimationFinished();
        Hide();
    }

    /// <summary>Adds a reward to its counter and enlarges the counter. Doesn't wait until the counter has finished counting.</summary>
    private IEnumerator AnimateMinimal(Reward reward)
    {
        // The header only has counters for resource points and tickets.
        if (reward.Type > Consumable.KivoTicket || CounterQueue.GetCounterFromUnit(reward.Type) is not TextCounter counter)
            yield break;
        counter.AddOverTime(reward.Value, _animDuration);
        yield return Inflate(counter);
    }

    /// <summary>Plays the counter's own animation, if it has one.</summary>
    public static IEnumerator Animate(Reward reward)
    {
        if (
            CounterQueue.GetCounterFromUnit(reward.Type) is not TextCounter counter
            || counter.GetComponent<TextCounterIncrementAnimation>() is not { } steps
        )
            yield break;
        steps.StartAnimation(reward.Value);
        while (steps != null && !steps.IsFinished)
            yield return null;
    }

    private TweenSequence Inflate(TextCounter counter) =>
        new TweenSequence()
            .Append(Tween.Scale(counter.Transform, new Vector3(_scale, _scale, _scale), _scaleDuration).With(_scaleEase))
            .Append(Tween.Scale(counter.Transform, Vector3.One, _scaleBackDuration).With(_scaleBackEase));
}
