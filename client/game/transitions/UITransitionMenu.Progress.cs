/*
 * Moves the bar mainly by time and ties it only loosely to real loading. StartProgress starts two
 * routines: StartProgressBarAnimation plays the timed steps and hands over to
 * RandomlyIncreaseProgressBar, while EnsureGlobalProgression lifts the bar when finished
 * operations are ahead of it. FastForwardAnimation stops the timed routines and fills the
 * remaining steps. They share _currentStep and the fill amount of the icon.
 */
using System.Collections;
using Zorvik.Odr;

namespace Transitions;

// The bar fills up once for each step. In the last step, it stops at a random point and then grows slowly. When everything is loaded, it fills up.
public partial class UITransitionMenu
{
    private int _totalSteps = -1;
    private int _currentStep = -1;
    private float _animationDuration = -1f;
    private float _animationElapsedTime = -1f;
    private RoutineEx? _globalAnimationRoutine;
    private RoutineEx? _currentStepAnimationRoutine;
    private RoutineEx? _waitingAnimationRoutine;
    private RoutineEx? _fastForwardAnimationRoutine;
    private RoutineEx? _ensureGlobalProgressionRoutine;
    private IAsyncOperation? _currentQueuedOperation;

    /// <summary>
    /// Rounds up: 0.421 gives 43%, and 100% appears just before the bar is full.
    /// </summary>
    internal static string FormatRatioToPercentageString(float ratio) => $"{(int)MathF.Ceiling(ratio * 100f)}%";

    /// <summary>
    /// _currentParameters and _duringTransition must be set before EnsureGlobalProgression runs: it
    /// reads the first without a null check and ends at once if the second is false.
    /// </summary>
    private void StartProgress()
    {
        SetProgressBarRatio(0f);
        _globalAnimationRoutine = RoutineManager.Start(StartProgressBarAnimation());
        _ensureGlobalProgressionRoutine = RoutineManager.Start(EnsureGlobalProgression());
    }

    private void StopProgress()
    {
        RoutineManager.Stop(_currentStepAnimationRoutine);
        RoutineManager.Stop(_globalAnimationRoutine);
        RoutineManager.Stop(_waitingAnimationRoutine);
        RoutineManager.Stop(_fastForwardAnimationRoutine);
        RoutineManager.Stop(_ensureGlobalProgressionRoutine);
        _currentQueuedOperation = null;
    }

    private void SetProgressBarRatio(float ratio)
    {
        if (_loadingIcon.FillAmount != ratio)
        {
            _loadingIcon.FillAmount = ratio;
            _loadingPercentage.Text = FormatRatioToPercentageString(ratio);
        }
        // Moves the clock of the running animation along with the bar. After a jump to 0.6 in a 10
        // s animation, it continues from 6 s instead of falling back.
        _animationElapsedTime = _animationDuration * Maths.Clamp01(ratio);
    }

    /// <param name="duration">Seconds that a full bar would take.</param>
    private IEnumerator AnimateProgressBar(float startRatio, float endRatio, float duration)
    {
        _animationDuration = duration;
        _animationElapsedTime = duration * startRatio;
        while (_animationElapsedTime < duration * endRatio)
        {
            // Waits before adding time, so the bar resumes where it paused.
            if (_isCountingFiles)
                yield return WaitForFiles();
            _animationElapsedTime += Clock.UnscaledFrameTime;
            SetProgressBarRatio(Math.Clamp(_animationElapsedTime / duration, startRatio, endRatio));
            yield return null;
        }
    }

    private IEnumerator StartProgressBarAnimation()
    {
        _totalSteps = _loadingParameters.DefaultNumberOfSteps;
        // The time for a full bar: 10 s in 4 steps gives 2.5 s each. The last step stops early and
        // takes proportionally less.
        float stepDuration = _loadingParameters.DefaultLoadingDuration / _totalSteps;
        for (_currentStep = 0; _currentStep < _totalSteps; _currentStep++)
        {
            float end =
                _currentStep + 1 < _totalSteps
                    ? 1f
                    : SharedRandom.Range(_loadingParameters.MinLastStepWaitingRatio, _loadingParameters.MaxLastStepWaitingRatio);
            _currentStepAnimationRoutine = RoutineManager.Start(AnimateProgressBar(0f, end, stepDuration));
            yield return _currentStepAnimationRoutine;
        }
        // Setting this field also ends the loop in EnsureGlobalProgression.
        _waitingAnimationRoutine = RoutineManager.Start(RandomlyIncreaseProgressBar());
    }

    private IEnumerator RandomlyIncreaseProgressBar()
    {
        // The step loop leaves _currentStep at _totalSteps. Going back by one leaves
        // FastForwardAnimation a step to fill; otherwise its loop wouldn't run.
        if (_currentStep == _totalSteps)
            _currentStep--;
        yield return _currentStepAnimationRoutine;
        while (_loadingIcon.FillAmount < _loadingParameters.MaxLastStepWaitingRatio)
        {
            yield return SharedRandom.Range(_loadingParameters.MinLastStepWaitingDuration, _loadingParameters.MaxLastStepWaitingDuration);
            float start = _loadingIcon.FillAmount;
            float step = SharedRandom.Range(_loadingParameters.MinLastStepIncreaseRatio, _loadingParameters.MaxLastStepIncreaseRatio);
            // Stops at the maximum: from 0.9, a step of 0.08 ends at 0.95 if that is the limit.
            float end = Math.Clamp(start + step, start, MathF.Max(start, _loadingParameters.MaxLastStepWaitingRatio));
            float duration = SharedRandom.Range(
                _loadingParameters.MinLastStepIncreaseDuration,
                _loadingParameters.MaxLastStepIncreaseDuration
            );
            // The bar can reach the limit during the wait, when an operation finishes. Leaving
            // here also avoids dividing by zero below.
            if (end <= start)
                yield break;
            // Converts to the time for a full bar: growing by 0.05 in 1 s means 20 s.
            _currentStepAnimationRoutine = RoutineManager.Start(AnimateProgressBar(start, end, duration / (end - start)));
            yield return _currentStepAnimationRoutine;
        }
    }

    /// <summary>Prevents the bar from falling behind the finished operations.</summary>
    private IEnumerator EnsureGlobalProgression()
    {
        // If the mode, the quality level or the number is missing, -1 turns this routine off.
        int expected = _loadingParameters.GetParameter(_currentParameters!.GameMode)?.GetAdequateSettings()?.NumberOfAsynchronousOperations
            ?? -1;
        int count = 0;
        while (_duringTransition && expected > 0 && _waitingAnimationRoutine is null)
        {
            IAsyncOperation? operation = AsyncOperationManager.Instance.CurrentQueuedOperation;
            if (operation is not null && !ReferenceEquals(operation, _currentQueuedOperation))
            {
                // Remembered so that an operation that stays current for several frames counts
                // once.
                _currentQueuedOperation = operation;
                // Fetching content on demand isn't a loading step.
                bool isCounted = operation is not (OdrOperation or OdrParallelAsyncOperations);
                if (isCounted)
                    count++;
                while (!operation.IsDone)
                    yield return null;
                // With 3 of 12 expected operations done, a bar at 0.1 jumps to 0.25 and one at 0.4
                // stays. More operations than expected can't exceed a full bar.
                float share = MathF.Min(1f, (float)count / expected);
                if (_loadingIcon.FillAmount < share)
                    SetProgressBarRatio(share);
            }
            yield return null;
        }
    }

    private IEnumerator FastForwardAnimation()
    {
        RoutineManager.Stop(_currentStepAnimationRoutine);
        RoutineManager.Stop(_globalAnimationRoutine);
        RoutineManager.Stop(_waitingAnimationRoutine);
        float start = _loadingIcon.FillAmount;
        // Splits the time over the steps left: 0.25 s for 2 steps gives 0.125 s each. The minimum
        // of 1 keeps the divisor above zero.
        float duration = _loadingParameters.FastForwardLoadingDuration / Math.Max(1, _totalSteps - _currentStep);
        while (_currentStep < _totalSteps)
        {
            _currentStepAnimationRoutine = RoutineManager.Start(AnimateProgressBar(start, 1f, duration));
            yield return _currentStepAnimationRoutine;
            _currentStep++;
            // Only the interrupted step continues from the current fill; later ones start empty.
            start = 0f;
        }
    }
}
