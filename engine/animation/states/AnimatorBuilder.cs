namespace Engine;

/// <summary>
/// Builds a controller's state graph: <c>new AnimatorBuilder("Panel").Trigger("On").State("Hidden", hide).To("Shown", 0.2f).When("On").State("Shown",
/// show)</c>. Transitions, conditions and behaviours are added to the element that was named last. <see cref="Build"/> throws an exception if a
/// transition uses an unknown state or parameter.
/// </summary>
public sealed class AnimatorBuilder
{
    private readonly AnimatorController _controller;
    private readonly Stack<AnimatorMachine> _groups = new();
    private AnimatorState? _state;
    private AnimatorTransition? _transition;

    public AnimatorBuilder(string name)
    {
        _controller = new AnimatorController(name);
        Layer("Base");
    }

    public static implicit operator AnimatorController(AnimatorBuilder builder) => builder.Build();

    public AnimatorBuilder Float(string name, float start = 0f) => Add(name, AnimatorParameterKind.Float, start);

    public AnimatorBuilder Int(string name, int start = 0) => Add(name, AnimatorParameterKind.Int, start);

    public AnimatorBuilder Bool(string name, bool start = false) => Add(name, AnimatorParameterKind.Bool, start ? 1f : 0f);

    public AnimatorBuilder Trigger(string name) => Add(name, AnimatorParameterKind.Trigger, 0f);

    /// <summary>Begins another layer, which is blended over the previous ones.</summary>
    public AnimatorBuilder Layer(string name, float weight = 1f)
    {
        // The default layer has no states yet: replace it.
        if (_controller._layers.Count == 1 && _controller._layers[0].Machine is { States.Count: 0, Machines.Count: 0 })
            _controller._layers.Clear();
        var layer = new AnimatorLayer
        {
            Name = name,
            Weight = weight,
            Machine = { Name = name },
        };
        _controller._layers.Add(layer);
        _groups.Clear();
        _groups.Push(layer.Machine);
        _state = null;
        _transition = null;
        return this;
    }

    /// <summary>Adds a state. The first state of a layer or group is its initial one.</summary>
    public AnimatorBuilder State(string name, AnimationClip? clip = null, float speed = 1f, string tag = "")
    {
        _state = new AnimatorState
        {
            Name = name,
            Clip = clip,
            Speed = speed,
            Tag = tag,
        };
        _groups.Peek().States.Add(_state);
        _transition = null;
        return this;
    }

    /// <summary>Begins a group of states within the current group.</summary>
    public AnimatorBuilder Group(string name)
    {
        var group = new AnimatorMachine { Name = name };
        _groups.Peek().Machines.Add(group);
        _groups.Push(group);
        _state = null;
        _transition = null;
        return this;
    }

    public AnimatorBuilder EndGroup()
    {
        _groups.Pop();
        _state = null;
        _transition = null;
        return this;
    }

    /// <summary>
    /// Adds a transition from the last state. Directly after Layer, Group or EndGroup, adds a transition from every state of the current group.
    /// Without a condition and an exit time, the transition is taken at the state's end.
    /// </summary>
    public AnimatorBuilder To(string target, float seconds = 0f, bool restarts = false)
    {
        _transition = new AnimatorTransition
        {
            Target = target,
            Seconds = seconds,
            Restarts = restarts,
        };
        (_state?.Transitions ?? _groups.Peek().Transitions).Add(_transition);
        return this;
    }

    /// <summary>Adds a condition to the last transition: the bool has this value, or the trigger is set.</summary>
    public AnimatorBuilder When(string parameter, bool isSet = true) =>
        When(parameter, isSet ? AnimatorTest.IsSet : AnimatorTest.IsNotSet, 0f);

    public AnimatorBuilder WhenAbove(string parameter, float value) => When(parameter, AnimatorTest.Greater, value);

    public AnimatorBuilder WhenBelow(string parameter, float value) => When(parameter, AnimatorTest.Less, value);

    public AnimatorBuilder WhenEqual(string parameter, int value) => When(parameter, AnimatorTest.Equal, value);

    public AnimatorBuilder WhenNotEqual(string parameter, int value) => When(parameter, AnimatorTest.NotEqual, value);

    /// <summary>Allows the last transition only from this normalised time of the state.</summary>
    public AnimatorBuilder WithExitTime(float normalizedTime)
    {
        LastTransition.ExitTime = normalizedTime;
        return this;
    }

    /// <summary>Adds a behaviour to the last state. Directly after Layer, Group or EndGroup, adds the behaviour to the current group.</summary>
    public AnimatorBuilder With(StateBehaviour behaviour)
    {
        (_state?.Behaviours ?? _groups.Peek().Behaviours).Add(behaviour);
        return this;
    }

    public AnimatorController Build()
    {
        List<string> faults = _controller.Graph.Faults;
        return faults.Count == 0 ? _controller : throw new InvalidOperationException(string.Join("\n", faults));
    }

    private AnimatorTransition LastTransition =>
        _transition ?? throw new InvalidOperationException($"{_controller.Name} has a condition before its first transition");

    private AnimatorBuilder When(string parameter, AnimatorTest test, float value)
    {
        LastTransition.Conditions.Add(
            new AnimatorCondition
            {
                Parameter = parameter,
                Test = test,
                Value = value,
            }
        );
        return this;
    }

    private AnimatorBuilder Add(string name, AnimatorParameterKind kind, float start)
    {
        _controller._parameters.Add(
            new AnimatorParameter
            {
                _name = name,
                _kind = kind,
                _start = start,
            }
        );
        return this;
    }
}
