using System.Collections;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Rewards;

/// <summary>The smallest window: the header's counters swell while each reward arrives, and that is all.</summary>
public sealed class RewardAnimatedUI : IRewardUI
{
    // Seconds.
    [Authored] internal float _animDuration = 0.5f, _scaleDuration = 0.1f, _scaleBackDuration = 0.1f;
    [Authored] internal float _scale = 1.1f;
    [Authored] internal Ease _scaleEase = Ease.InOutQuad, _scaleBackEase = Ease.InOutQuad;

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
        {
            if (UIHeaderFinder.TryGetInstance?.Header?.GetTextCounterForConsumable(reward.Type) is not TextCounter counter) continue;
            counter.AddOverTime(reward.Value, _animDuration);
            Inflate(counter);
            yield return new WaitSeconds(_scaleDuration + _scaleBackDuration);
        }
        OnAnimationFinished();
        Hide();
    }

    private void Inflate(TextCounter counter) => new TweenSequence()
        .Append(Tween.Scale(counter.Transform, new Vector3(_scale, _scale, _scale), _scaleDuration).With(_scaleEase))
        .Append(Tween.Scale(counter.Transform, Vector3.One, _scaleBackDuration).With(_scaleBackEase));
}
