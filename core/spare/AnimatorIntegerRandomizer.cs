/*
 * Runs a countdown that picks a new integer for the animator each time it ends. OnBegin reads the
 * present value and either picks at once or starts the countdown, and OnStateUpdate then counts
 * down by frame time. Randomize restarts the countdown only if repeating is on, so otherwise a
 * single change is made each time the state begins.
 */
namespace Zorvik.Animation;

/// <summary>Sets an integer parameter to random values while a state is active, so that idle animations vary.</summary>
public sealed class AnimatorIntegerRandomizer : ScopedStateBehaviour
{
    [Authored]
    internal string _integerName = "Integer";

    [Authored]
    internal int _integerMinValue;

    /// <summary>The highest value, inclusive.</summary>
    [Authored]
    internal int _integerMaxValue = 1;

    [Authored]
    internal bool _repeat = true;

    [Authored]
    internal bool _randomizeAtStart = true;

    /// <summary>
    /// Has no effect while the range holds one value or the current value lies outside it.
    /// </summary>
    [Authored]
    internal bool _excludeCurrentValueOnRandom = true;

    // Seconds between two changes.
    [Authored]
    internal float _randomMinLapse = 5f;

    [Authored]
    internal float _randomMaxLapse = 10f;

    private int _currentValue = int.MaxValue;
    /// <summary>
    /// Zero or less means that no change is pending.
    /// </summary>
    private float _changeRemainingTime = float.NegativeInfinity;

    protected override string ParameterName => _integerName;

    public override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (_changeRemainingTime <= 0f)
            return;
        _changeRemainingTime -= Clock.FrameTime;
        if (_changeRemainingTime <= 0f)
            Randomize(animator);
    }

    protected override void OnBegin(Animator animator)
    {
        // Read before the first pick, so that the value already in the animator can be excluded.
        _currentValue = animator.GetInt(ParameterHash);
        if (_randomizeAtStart)
            Randomize(animator);
        else
            _changeRemainingTime = ChooseDelay();
    }

    private void Randomize(Animator animator)
    {
        // Without repetition the countdown stays at or below zero, and OnStateUpdate then returns
        // early.
        if (_repeat)
            _changeRemainingTime = ChooseDelay();
        _currentValue = ChooseValue();
        animator.SetInt(ParameterHash, _currentValue);
    }

    private float ChooseDelay() => SharedRandom.Range(_randomMinLapse, _randomMaxLapse);

    /// <summary>Returns a random value in the range. Skips the current value if it is excluded.</summary>
    private int ChooseValue()
    {
        // With a single value nothing would be left to pick, and with a current value outside the
        // range the shift below would skip a valid number.
        bool leavesOut =
            _excludeCurrentValueOnRandom
            && _integerMinValue < _integerMaxValue
            && _currentValue >= _integerMinValue
            && _currentValue <= _integerMaxValue;
        if (!leavesOut)
            return SharedRandom.Range(_integerMinValue, _integerMaxValue + 1);
        // The upper bound is exclusive, so this draws from one value fewer, and results from the
        // current value upwards move up by one. For 0 to 3 with current value 1, the draws 0, 1
        // and 2 become 0, 2 and 3.
        int value = SharedRandom.Range(_integerMinValue, _integerMaxValue);
        return value >= _currentValue ? value + 1 : value;
    }
}
