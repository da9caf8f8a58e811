using System.Collections;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Rewards;

/// <summary>Plays animations that move amounts to the header, one after the other or all at once.</summary>
public sealed class CounterQueue
{
    private readonly List<ITextCounterAnimation> _animations = [];
    private ITextCounterAnimation? _currentAnimation;

    public int Count => _animations.Count;

    /// <summary>Returns the currency's counter in the header, or null if there is none.</summary>
    public static ICounter? GetCounterFromUnit(Consumable currency) =>
        UIHeaderFinder.TryGetInstance?.Header?.GetTextCounterForConsumable(currency);

    /// <param name="flight">The animation. It ignores <paramref name="amount"/> and moves the value that its start counter shows.</param>
    public void Add(TextCounterTransfertAnimation flight, ICounter? end, float amount)
    {
        flight.End = end;
        flight.SetAmount(amount);
        _animations.Add(flight);
    }

    public void Clear() => _animations.Clear();

    public IEnumerator Play(bool simultaneously, Action finished)
    {
        while (_animations.Count > 0)
        {
            do
            {
                _currentAnimation = _animations[0];
                _animations.RemoveAt(0);
                _currentAnimation.StartAnimation();
            } while (simultaneously && _animations.Count > 0);
            while (_currentAnimation is { IsStarted: true })
                yield return null;
        }
        _currentAnimation = null;
        finished();
    }

    /// <summary>Completes the animation that was started last, and all that are still waiting.</summary>
    public void Skip()
    {
        if (_currentAnimation is { IsStarted: true } current)
            current.SkipAnimation();
        foreach (ITextCounterAnimation waiting in _animations)
            waiting.SkipAnimation();
        _animations.Clear();
        _currentAnimation = null;
    }
}
