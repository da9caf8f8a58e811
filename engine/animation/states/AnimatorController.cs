namespace Engine;

/// <summary>A graph of states with the parameters that lead through it. Animators share it.</summary>
public sealed class AnimatorController : EngineObject
{
    [Authored] internal List<AnimatorParameter> _parameters = [];
    [Authored] internal List<AnimatorLayer> _layers = [];

    private AnimatorGraph? _graph;

    public AnimatorController()
    {
    }

    public AnimatorController(string name) => Name = name;

    /// <summary>The clips of all its states.</summary>
    public IEnumerable<AnimationClip> Clips => _layers.SelectMany(static layer => ClipsOf(layer.Machine));

    /// <summary>The graph that is played. Made when first played; what is built afterwards is not seen.</summary>
    internal AnimatorGraph Graph => _graph ??= new AnimatorGraph(this);

    private static IEnumerable<AnimationClip> ClipsOf(AnimatorMachine machine) =>
        machine.States.Select(static state => state.Clip).OfType<AnimationClip>().Concat(machine.Machines.SelectMany(ClipsOf));
}

public enum AnimatorParameterKind
{
    Float,
    Int,
    Bool,

    /// <summary>A value that is set until a transition takes it.</summary>
    Trigger,
}

/// <summary>A value that leads an animator through its states.</summary>
[Storable]
public sealed class AnimatorParameter
{
    [Authored] internal string _name = "";
    [Authored] internal AnimatorParameterKind _kind;
    [Authored] internal float _start;

    public string Name => _name;
    public int NameHash => Animator.HashOf(_name);
    public AnimatorParameterKind Kind => _kind;

    /// <summary>The parameter's value before anybody sets it; 1 stands for true.</summary>
    public float Start => _start;
}

/// <summary>One of several graphs that run side by side. Later layers lie over earlier ones.</summary>
[Storable]
internal sealed class AnimatorLayer
{
    [Authored] public string Name = "";
    [Authored] public float Weight = 1f;
    [Authored] public AnimatorMachine Machine = new();
}

/// <summary>A group of states, which may hold further groups.</summary>
[Storable]
internal sealed class AnimatorMachine
{
    [Authored] public string Name = "";
    [Authored] public List<AnimatorState> States = [];
    [Authored] public List<AnimatorMachine> Machines = [];

    /// <summary>The state or group that it begins with; the first state when empty.</summary>
    [Authored] public string Start = "";

    /// <summary>Ways out of whatever state of the group is playing.</summary>
    [Authored] public List<AnimatorTransition> Transitions = [];
    [Authored] public List<StateBehaviour> Behaviours = [];
}

[Storable]
internal sealed class AnimatorState
{
    [Authored] public string Name = "";
    [Authored] public string Tag = "";
    [Authored(Optional = true)] public AnimationClip? Clip;
    [Authored] public float Speed = 1f;
    [Authored] public List<AnimatorTransition> Transitions = [];
    [Authored] public List<StateBehaviour> Behaviours = [];
}

/// <summary>A way to another state, open while all its conditions hold.</summary>
[Storable]
internal sealed class AnimatorTransition
{
    /// <summary>A state or group by its name, or by its path from the layer.</summary>
    [Authored] public string Target = "";
    [Authored] public List<AnimatorCondition> Conditions = [];

    /// <summary>Open only from this part of the state on, 1 being its end; less than 0 means at any time.</summary>
    [Authored] public float ExitTime = -1f;

    /// <summary>Seconds in which the two states mix.</summary>
    [Authored] public float Seconds;

    /// <summary>A way of a group may also lead to the state that is playing, and begin it again.</summary>
    [Authored] public bool Restarts;
}

internal enum AnimatorTest
{
    /// <summary>The parameter is true, or a set trigger.</summary>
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
    [Authored] public string Parameter;
    [Authored] public AnimatorTest Test;
    [Authored] public float Value;
}
