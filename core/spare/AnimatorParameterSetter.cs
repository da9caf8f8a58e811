/*
 * Changes one animator parameter for the duration of a state and can put the old value back
 * afterwards. The generic base class holds the whole sequence: OnBegin saves the present value and
 * may write the enter value, and OnEnd leaves, restores or replaces it. The sealed subclasses only
 * supply the two authored values and the animator calls for bool, float and int.
 */
namespace Zorvik.Animation;

public enum ModifierOnEnter
{
    Modify = 0,
    Preserve = 1,
}

/// <summary>
/// Chooses what OnEnd writes. Preserve writes nothing, so a value set on entering stays in place
/// after the state.
/// </summary>
public enum ModifierOnExit
{
    Modify = 0,
    Preserve = 1,

    /// <summary>Restores the value that the parameter had on entering.</summary>
    Restore = 2,
}

/// <summary>Can set a parameter of an animator when a state begins and when the state ends.</summary>
public abstract class AnimatorParameterSetter<T> : ScopedStateBehaviour
    where T : struct
{
    [Authored]
    internal string _paramName = "ParameterName";

    [Authored]
    internal ModifierOnEnter _modifyOnEnter = ModifierOnEnter.Modify;

    [Authored]
    internal ModifierOnExit _modifyOnExit = ModifierOnExit.Restore;

    /// <summary>
    /// Holds one value per instance, and each OnBegin overwrites it.
    /// </summary>
    private T _valueOnEnter;

    protected sealed override string ParameterName => _paramName;

    protected abstract T EnterValue { get; }
    protected abstract T ExitValue { get; }
    protected abstract T GetAnimatorParameterValue(Animator animator, int parameterHash);
    protected abstract void SetAnimatorParameterValue(Animator animator, int parameterHash, T value);

    protected override void OnBegin(Animator animator)
    {
        // Saved before the write below, or Restore would bring back the enter value. It is read
        // even if entering changes nothing, because the parameter may be changed during the state
        // and still has to be restored.
        _valueOnEnter = GetAnimatorParameterValue(animator, ParameterHash);
        if (_modifyOnEnter == ModifierOnEnter.Modify)
            SetAnimatorParameterValue(animator, ParameterHash, EnterValue);
    }

    protected override void OnEnd(Animator animator)
    {
        if (_modifyOnExit == ModifierOnExit.Preserve)
            return;
        // Restore also overwrites changes that other code made to the parameter during the state.
        SetAnimatorParameterValue(animator, ParameterHash, _modifyOnExit == ModifierOnExit.Restore ? _valueOnEnter : ExitValue);
    }
}

/// <summary>
/// With the default settings the parameter is true during the state and then returns to its earlier
/// value.
/// </summary>
public sealed class AnimatorBooleanSetter : AnimatorParameterSetter<bool>
{
    [Authored]
    internal bool _enterValue = true;

    [Authored]
    internal bool _exitValue;

    protected override bool EnterValue => _enterValue;
    protected override bool ExitValue => _exitValue;

    protected override bool GetAnimatorParameterValue(Animator animator, int parameterHash) => animator.GetBool(parameterHash);

    protected override void SetAnimatorParameterValue(Animator animator, int parameterHash, bool value) =>
        animator.SetBool(parameterHash, value);
}

/// <summary>
/// The parameter named by _paramName has to be a float, as it is read and written with the float
/// calls.
/// </summary>
public sealed class AnimatorFloatSetter : AnimatorParameterSetter<float>
{
    [Authored]
    internal float _enterValue;

    [Authored]
    internal float _exitValue;

    protected override float EnterValue => _enterValue;
    protected override float ExitValue => _exitValue;

    protected override float GetAnimatorParameterValue(Animator animator, int parameterHash) => animator.GetFloat(parameterHash);

    protected override void SetAnimatorParameterValue(Animator animator, int parameterHash, float value) =>
        animator.SetFloat(parameterHash, value);
}

/// <summary>
/// Both values are written exactly as authored, without a range check.
/// </summary>
public sealed class AnimatorIntegerSetter : AnimatorParameterSetter<int>
{
    [Authored]
    internal int _enterValue;

    [Authored]
    internal int _exitValue;

    protected override int EnterValue => _enterValue;
    protected override int ExitValue => _exitValue;

    protected override int GetAnimatorParameterValue(Animator animator, int parameterHash) => animator.GetInt(parameterHash);

    protected override void SetAnimatorParameterValue(Animator animator, int parameterHash, int value) =>
        animator.SetInt(parameterHash, value);
}
