namespace Engine;

/// <summary>A graph of states, with the parameters that control its transitions. Several animators can share it.</summary>
public sealed class AnimatorController : EngineObject
{
    [Authored]
    internal List<AnimatorParameter> _parameters = [];

    [Authored]
    internal List<AnimatorLayer> _layers = [];

    private AnimatorGraph? _graph;

    public AnimatorController() { }

    public AnimatorController(string name) => Name = name;

    /// <summary>The clips of all states.</summary>
    public IEnumerable<AnimationClip> Clips => _layers.SelectMany(static layer => ClipsOf(layer.Machine));

    /// <summary>The compiled graph. Created on first use; later changes of the controller have no effect.</summary>
    internal AnimatorGraph Graph => _graph ??= new AnimatorGraph(this);

    private static IEnumerable<AnimationClip> ClipsOf(AnimatorMachine machine) =>
        machine.States.Select(static state => state.Clip).OfType<AnimationClip>().Concat(machine.Machines.SelectMany(ClipsOf));
}

public enum AnimatorParameterKind
{
    Float,
    Int,
    Bool,

    /// <summary>A bool that stays set until a transition consumes it.</summary>
    Trigger,
}

/// <summary>A parameter that controls the transitions of an animator.</summary>
[Storable]
public sealed class AnimatorParameter
{
    [Authored]
    internal string _name = "";

    [Authored]
    internal AnimatorParameterKind _kind;

    [Authored]
    internal float _start;

    public string Name => _name;
    public int NameHash => Animator.HashOf(_name);
    public AnimatorParameterKind Kind => _kind;

    /// <summary>The parameter's initial value; 1 stands for true.</summary>
    public float Start => _start;
}

/// <summary>One of several state graphs that run in parallel. Later layers are blended over earlier ones.</summary>
[Storable]
internal sealed class AnimatorLayer
{
    [Authored]
    public string Name = "";

    [Authored]
    public float Weight = 1f;

    [Authored]
    public AnimatorMachine Machine = new();
}

/// <summary>A group of states, which may contain further groups.</summary>
[Storable]
internal sealed class AnimatorMachine
{
    [Authored]
    public string Name = "";

    [Authored]
    public List<AnimatorState> States = [];

    [Authored]
    public List<AnimatorMachine> Machines = [];

    /// <summary>Name of the initial state or group. If empty, the first state is used.</summary>
    [Authored]
    public string Start = "";

    /// <summary>Transitions that can be taken from every state of the group.</summary>
    [Authored]
    public List<AnimatorTransition> Transitions = [];

    [Authored]
    public List<StateBehaviour> Behaviours = [];
}

[Storable]
internal sealed class AnimatorState
{
    [Authored]
    public string Name = "";

    [Authored]
    public string Tag = "";

    [Authored]
    public AnimationClip? Clip;

    [Authored]
    public float Speed = 1f;

    [Authored]
    public List<AnimatorTransition> Transitions = [];

    [Authored]
    public List<StateBehaviour> Behaviours = [];
}

/// <summary>A transition to another state, possible while all its conditions are met.</summary>
[Storable]
internal sealed class AnimatorTransition
{
    /// <summary>The name of a state or group, or its path from the layer.</summary>
    [Authored]
    public string Target = "";

    [Authored]
    public List<AnimatorCondition> Conditions = [];

    /// <summary>
    /// The earliest time of the transition, as a multiple of the state's duration. If negative, the transition is taken as soon as its conditions are
    /// met or, if it has none, at the state's end.
    /// </summary>
    [Authored]
    public float ExitTime = -1f;

    /// <summary>Duration of the crossfade in seconds.</summary>
    [Authored]
    public float Seconds;

    /// <summary>Whether a group's transition may restart the state that is already playing.</summary>
    [Authored]
    public bool Restarts;
}

internal enum AnimatorTest
{
    /// <summary>The bool is true, or the trigger is set.</summary>
    IsSet,
    IsNotSet,
    Greater,
    Less,
    Equal,
    NotEqual,
}

[Storable]
internal struct AnimatorCondition
{
    [Authored]
    public string Parameter;

    [Authored]
    public AnimatorTest Test;

    [Authored]
    public float Value;
}
