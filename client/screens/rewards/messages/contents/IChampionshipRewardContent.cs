/*
 * Shows rewards on a fixed set of lines and queues an animation for each line that has one.
 * Subclasses choose the rewards in `DisplayRewards` and pass them to `_DisplayRewards`.
 * `_usedLines` connects the steps: `AddValue` raises it, `UpdateScale` picks the size from it, and
 * `QueueAnimations` uses it to skip the hidden lines.
 */
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Rewards;

/// <summary>Shows each currency on its own line.</summary>
public abstract class IChampionshipRewardContent : IRewardContent
{
    [Authored]
    internal Line[] _lines = [];

    /// <summary>Scale of all lines, indexed by the number of lines in use, minus 1.</summary>
    [Authored]
    internal float[] _scales = [1f, 1f, 1f];

    /// <summary>
    /// The first `_usedLines` entries of `_lines` are filled and visible, the rest are hidden.
    /// </summary>
    private int _usedLines;

    [Storable]
    public sealed class Line
    {
        [Authored]
        internal UiRect _transform = null!;

        [Authored]
        internal TextCounter _counter = null!;

        [Authored]
        internal TextCounterTransfertAnimation? _animation;
    }

    public int UsedLines => _usedLines;

    protected void _DisplayRewards(IEnumerable<Reward> rewards)
    {
        foreach (Line line in _lines)
            line._transform.SceneObject.SetActive(false);
        _usedLines = 0;
        foreach (Reward reward in rewards)
            if (reward.Value > 0)
                AddValue(reward.Value, reward.Type);
        UpdateScale();
    }

    protected override void QueueAnimations()
    {
        if (UIHeaderFinder.TryGetInstance is not { } finder)
            return;
        if (finder.Header is null)
        {
            Logger.LogError("Rewards", "Can't find Header, could not queue the rewards.");
            return;
        }
        // A line without an animation, or whose currency has no counter in the header, still shows
        // its amount but isn't animated.
        foreach (Line line in _lines.Take(_usedLines))
            if (line._animation != null && CounterQueue.GetCounterFromUnit(line._counter.CounterUnit) is { } header)
                _animationQueue.Add(line._animation, header, line._counter.Value);
    }

    private void AddValue(float amount, Consumable currency)
    {
        // Rewards that don't fit are dropped with a warning, so the order of the rewards decides
        // which ones are shown.
        if (_usedLines == _lines.Length)
        {
            Logger.LogWarning(GetType().Name, $"Cannot handle more than {_lines.Length} rewards");
            return;
        }
        Line line = _lines[_usedLines++];
        line._counter.CounterUnit = currency;
        line._counter.Value = amount;
        line._transform.SceneObject.SetActive(true);
    }

    private void UpdateScale()
    {
        // No line is visible, and the index below would be -1, which would log a missing scale.
        if (_usedLines == 0)
            return;
        // Two lines in use read `_scales[1]`. Past the end of the array the result is 0, which
        // counts as undefined and becomes 1 below.
        float scale = _scales.ElementAtOrDefault(_usedLines - 1);
        if (scale <= 0f)
        {
            Logger.LogError(nameof(IChampionshipRewardContent), "must define a scale");
            scale = 1f;
        }
        foreach (Line line in _lines)
            line._transform.LocalScale = new Vector3(scale, scale, scale);
    }
}

/// <summary>The rewards of a single `RewardList`, for example for a completed championship.</summary>
public sealed class CompleteRewardContent : IChampionshipRewardContent
{
    /// <summary>
    /// Rewards aren't added up here: two of the same currency take two lines.
    /// </summary>
    protected override void DisplayRewards() => _DisplayRewards(_rewardMessage.RewardLists[0].Rewards);
}
