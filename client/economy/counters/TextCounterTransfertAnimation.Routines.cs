/*
 * Runs the transfer as one main routine plus one routine for each part. The main routine takes a
 * part from the start counter, launches its label, waits for the interval and repeats until the
 * counter's target is 0. It then waits until the flights have emptied _increments before it
 * reports the end. The first part to arrive starts the target's count for the whole amount, using
 * _startValue and _endCounterUpdateStarted, which must be set before the routine starts.
 */
using System.Collections;

namespace Zorvik.UI.Animation;

// Splits the amount of the start counter into parts, and moves each part to the target.
public sealed partial class TextCounterTransfertAnimation
{
    /// <summary>A part of the amount, shown by a label that moves to the target.</summary>
    public sealed class Increment : Component
    {
        internal float _value;
        internal Label _richText = null!;
    }

    private IEnumerator WaitForEndOfPause()
    {
        while (IsPaused)
            yield return null;
    }

    private IEnumerator TransfertRoutine()
    {
        // Rounded up to whole amounts: 95 in 10 steps gives nine parts of 10 and a last one of 5,
        // while 3 gives three parts of 1.
        float stepValue = MathF.Ceiling(_startCounter!.TargetValue / Math.Max(1, _steps));
        while (_startCounter.TargetValue > 0f)
        {
            if (IsPaused)
            {
                yield return null;
                continue;
            }
            float quantity = MathF.Min(stepValue, _startCounter.TargetValue);
            // Lowers TargetValue immediately, which is what moves the loop towards its end, while
            // the display catches up during the interval.
            _startCounter.SubOverTime(quantity, _translationInterval, clampToZero: true);
            Label text = TextCounterAnimationTools.CreateSubValue(_startCounter, quantity, 0f, _alternateStart, _useOnlyIcon);
            text.SetAlpha(0f);
            var increment = text.SceneObject.AddComponent<Increment>();
            increment._value = quantity;
            increment._richText = text;
            _increments.Add(increment);
            StartRoutine(TranslateSubValue(increment));
            for (float time = 0f; time < _translationInterval; time += Clock.FrameTime)
                yield return null;
        }
        LastIncrementLeaved();
        while (_increments.Count > 0)
            yield return null;
        AnimationFinished();
    }

    /// <summary>
    /// Pausing holds a part before and after its flight, but not during it.
    /// </summary>
    private IEnumerator TranslateSubValue(Increment increment)
    {
        OnDeparture();
        yield return WaitForEndOfPause();
        yield return CreateFlight(increment);
        yield return WaitForEndOfPause();
        if (!_endCounterUpdateStarted)
        {
            // The target counter starts when the first part arrives, and counts until the last part arrives.
            _endCounterUpdateStarted = true;
            // Adds the whole amount once. With 10 steps and an interval of 0.2, it counts for 1.8
            // seconds, the gap between the first and tenth departures.
            AddValueToEndOverTime(_startValue, (_steps - 1) * _translationInterval);
        }
        OnArrival();
        yield return WaitForEndOfPause();
        ScaleEndCounter();
        yield return WaitForEndOfPause();
        // The main routine finishes only when this list is empty.
        _increments.Remove(increment);
        Destroy(increment.SceneObject);
    }

    private void OnDeparture() => UISoundManager.TryGetInstance?.PlayUISound(_sfxOnDeparture);

    private void OnArrival() => UISoundManager.TryGetInstance?.PlayUISound(_sfxOnArrival);

    private TweenSequence CreateFlight(Increment increment)
    {
        Label text = increment._richText;
        TweenSequence flight = new TweenSequence().Append(Tween.Alpha(text, 1f, _fadeInDuration));
        float size =
            _textSizeOnArrival > 0f ? _textSizeOnArrival
            : End is TextCounter { TextLabel: { } label } ? label.FontSize
            : 0f;
        if (size > 0f)
            flight.Join(Tween.FontSize(text, size, _translationDuration).With(_translationEaseType));
        // Without any target the text stays where it is.
        Vector3 goal = _alternateEnd != null ? _alternateEnd.Position : End?.Transform.Position ?? text.Transform.Position;
        // Keeps the text at the start counter's depth.
        goal.Z = _startCounter!.Transform.Position.Z;
        return flight.Join(Tween.Move(text.Transform, goal, _translationDuration).With(_translationEaseType));
    }
}
