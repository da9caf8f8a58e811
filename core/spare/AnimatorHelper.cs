/*
 * Takes snapshots of an animator's layers and parameters and writes them back later. The two kinds
 * of snapshot are independent, and a caller who wants both must save and restore each. Parameter
 * values travel as boxed objects together with their kind, which decides in GetValue and SetValue
 * which typed call of the animator is used.
 */
namespace Zorvik.Animation;

/// <summary>Saves and restores the state of an animator.</summary>
public static class AnimatorHelper
{
    /// <summary>A parameter of an animator and its saved value.</summary>
    public readonly struct RuntimeParameter(Animator animator, AnimatorParameter parameter)
    {
        public readonly int NameHash = parameter.NameHash;
        /// <summary>
        /// Read once, when the struct is constructed, so later changes of the animator don't affect
        /// the saved value.
        /// </summary>
        public readonly object RuntimeValue = GetValue(animator, parameter);
        public readonly AnimatorParameterKind ParameterType = parameter.Kind;

        /// <summary>
        /// The animator is passed in because the struct doesn't keep the one it was read from. Only
        /// the hash, kind and value are needed.
        /// </summary>
        public void RestoreValue(Animator animator) => SetValue(animator, NameHash, ParameterType, RuntimeValue);
    }

    /// <summary>
    /// The position in the array is the layer number, which SetCurrentLayersStateInfo relies on.
    /// </summary>
    public static AnimatorStateInfo[] GetCurrentLayersStateInfo(Animator animator)
    {
        var states = new AnimatorStateInfo[animator.LayerCount];
        for (int i = 0; i < states.Length; i++)
            states[i] = animator.GetCurrentState(i);
        return states;
    }

    /// <summary>
    /// Plays each saved state on the layer with the same index, from its saved normalized time. An
    /// empty array changes nothing.
    /// </summary>
    public static void SetCurrentLayersStateInfo(Animator animator, AnimatorStateInfo[] layersStateInfo)
    {
        for (int i = 0; i < layersStateInfo.Length; i++)
            animator.Play(layersStateInfo[i].FullPathHash, i, layersStateInfo[i].NormalizedTime);
    }

    public static RuntimeParameter[] GetCurrentParameters(Animator animator) =>
        [.. animator.Parameters.Select(parameter => new RuntimeParameter(animator, parameter))];

    /// <summary>
    /// Goes through the saved entries, not the animator's own parameters, so parameters without an
    /// entry keep their value.
    /// </summary>
    public static void SetCurrentParameters(Animator animator, RuntimeParameter[] runtimeParameters)
    {
        foreach (RuntimeParameter parameter in runtimeParameters)
            parameter.RestoreValue(animator);
    }

    /// <summary>Returns a float, an int or a bool. Triggers have no value and return 0.</summary>
    public static object GetValue(Animator animator, AnimatorParameter parameter) =>
        parameter.Kind switch
        {
            AnimatorParameterKind.Float => animator.GetFloat(parameter.NameHash),
            AnimatorParameterKind.Int => animator.GetInt(parameter.NameHash),
            AnimatorParameterKind.Bool => animator.GetBool(parameter.NameHash),
            _ => 0,
        };

    public static void SetValue(Animator animator, AnimatorParameter parameter, object value) =>
        SetValue(animator, parameter.NameHash, parameter.Kind, value);

    /// <summary>Sets a parameter. Triggers are ignored.</summary>
    public static void SetValue(Animator animator, int nameHash, AnimatorParameterKind parameterType, object value)
    {
        switch (parameterType)
        {
            case AnimatorParameterKind.Float:
                // Unboxing needs the exact type: a boxed int such as 1 throws InvalidCastException
                // here, while 1f works. The same holds for the other cases.
                animator.SetFloat(nameHash, (float)value);
                break;
            case AnimatorParameterKind.Int:
                animator.SetInt(nameHash, (int)value);
                break;
            case AnimatorParameterKind.Bool:
                animator.SetBool(nameHash, (bool)value);
                break;
        }
    }
}
