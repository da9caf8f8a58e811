/*
 * Runs a routine that moves the padding of a layout group to a target, or back to the padding read
 * at the start. Play and PlayBack each set their own flag, clear the other's and hand a target to
 * Begin, which replaces the running routine. At its end, AnimatePadding uses the flags to decide
 * which event to raise.
 */
using System.Collections;

/// <summary>Moves the content of a layout by animating its padding.</summary>
public class LayoutGroupPaddingAnimation : Component
{
    [Authored]
    internal LayoutGroup? _layoutGroup;

    /// <summary>Target padding: left, right, top and bottom.</summary>
    [Authored]
    internal int[] _paddingOffset = new int[4];

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _time = 0.5f;

    [Authored]
    internal EngineEvent _onPlayFinished = new();

    [Authored]
    internal EngineEvent _onPlayBackFinished = new();

    [Authored]
    internal bool _backToOriginalOnDisable;

    private int[]? _originalPadding;
    private RoutineEx? _currentAnimationRoutine;
    private bool _isPlaying;
    private bool _isPlayingBack;

    public void Play()
    {
        // Captured once and kept, so a later Play can't take an already moved padding for the
        // original.
        _originalPadding ??= Read();
        _isPlayingBack = false;
        if (_isPlaying)
            return;
        _isPlaying = true;
        Begin(_paddingOffset);
    }

    public void PlayBack()
    {
        _isPlaying = false;
        if (_isPlayingBack)
            return;
        _isPlayingBack = true;
        Begin(_originalPadding);
    }

    protected override void OnWake() => _originalPadding ??= Read();

    protected override void OnDisable()
    {
        if (!_backToOriginalOnDisable)
            return;
        RoutineManager.Stop(_currentAnimationRoutine);
        if (_layoutGroup != null && _originalPadding is { } original)
            Write(original);
        _isPlaying = false;
        _isPlayingBack = false;
        _onPlayBackFinished.Invoke();
    }

    protected override void OnDestroy()
    {
        RoutineManager.Stop(_currentAnimationRoutine);
        _originalPadding = null;
    }

    protected virtual IEnumerator AnimatePadding(int[]? targetPanning)
    {
        if (_layoutGroup == null || targetPanning is null)
            yield break;
        // Starts from the current padding, so a reversal halfway doesn't jump, though it still
        // takes the full _time.
        int[] start = Read();
        int[] step = new int[4];
        for (float time = 0f; time < _time; time += Clock.FrameTime)
        {
            // Padding has whole numbers: from 0 to 15 with _time 0.5, the value at 0.25 s is 7.5,
            // which is rounded to 8.
            for (int side = 0; side < step.Length; side++)
                step[side] = (int)MathF.Round(Maths.Lerp(start[side], targetPanning[side], time / _time));
            Write(step);
            yield return null;
        }
        // The loop ends before the share reaches 1, so the exact target is written here. With
        // _time 0 the loop is skipped and this is the only write.
        Write(targetPanning);
        // The event is picked before the flags are cleared, and they are cleared before it is
        // raised, so a listener can call Play or PlayBack again.
        EngineEvent finished = _isPlaying ? _onPlayFinished : _onPlayBackFinished;
        bool isOrdered = _isPlaying || _isPlayingBack;
        _isPlaying = false;
        _isPlayingBack = false;
        if (isOrdered)
            finished.Invoke();
    }

    private void Begin(int[]? target)
    {
        RoutineManager.Stop(_currentAnimationRoutine);
        _currentAnimationRoutine = RoutineManager.Start(AnimatePadding(target));
    }

    private int[] Read()
    {
        if (_layoutGroup == null)
            return new int[4];
        Padding padding = _layoutGroup.Padding;
        return [padding.Left, padding.Right, padding.Top, padding.Bottom];
    }

    private void Write(int[] sides)
    {
        // The object may have been destroyed while the routine was running.
        if (_layoutGroup != null)
            _layoutGroup.Padding = new Padding(sides[0], sides[1], sides[2], sides[3]);
    }
}
