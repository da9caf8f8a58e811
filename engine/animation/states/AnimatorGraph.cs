/*
 * Turns an authored controller into a form that can be run without looking up names. The
 * constructor takes over the parameters, then runs Prepare on each layer, which first collects the
 * nested groups and states into flat lists and then resolves transition targets and condition
 * parameters against them. Names that cannot be resolved add a message to Faults instead of
 * stopping the work, and the constructor logs these messages at the end. AnimatorLayerRun walks
 * the result: it follows Transitions to find the next state and uses the Index values to address
 * its own arrays.
 */
namespace Engine;

/// <summary>
/// The compiled form of a controller. Names are hashed, and every state refers to its transitions and its machine (a group of states).
/// </summary>
internal sealed class AnimatorGraph
{
    public sealed class Machine
    {
        public required AnimatorMachine Source;
        public required string Path;
        /// <summary>
        /// Hash of the path, not of the bare name. Group callbacks receive this value.
        /// </summary>
        public required int Hash;

        /// <summary>Index among all machines of the layer.</summary>
        public required int Index;
        /// <summary>
        /// Null only for the layer's root machine, so walks along Parent end there.
        /// </summary>
        public Machine? Parent;
        public Transition[] Transitions = [];

        /// <summary>
        /// Walks outwards from the state's own group, so a state in a nested group counts as
        /// contained in each outer group too. A null state is in no group.
        /// </summary>
        public bool Contains(State? state)
        {
            for (Machine? at = state?.Machine; at is not null; at = at.Parent)
                if (ReferenceEquals(at, this))
                    return true;
            return false;
        }
    }

    public sealed class State
    {
        public required AnimatorState Source;
        public required string Path;
        public required int Hash;
        public required int NameHash;
        public required int TagHash;
        public required Machine Machine;

        /// <summary>Index among all states of the layer.</summary>
        public required int Index;
        /// <summary>
        /// Empty until Prepare has collected the whole layer, because a target may be declared
        /// later than the transition that names it.
        /// </summary>
        public Transition[] Transitions = [];

        /// <summary>Duration at speed 1, in seconds. A state without a clip lasts one second.</summary>
        public float Length => Source.Clip != null && Source.Clip.Length > 0f ? Source.Clip.Length : 1f;
        public bool Loops => Source.Clip != null && Source.Clip.WrapMode is WrapMode.Loop or WrapMode.PingPong;
    }

    public sealed class Transition
    {
        public required AnimatorTransition Source;
        public required State Target;
        /// <summary>
        /// Parameter is an index into Parameters. It is never negative, because Resolve drops a
        /// transition with an unknown parameter.
        /// </summary>
        public required (int Parameter, AnimatorTest Test, float Value)[] Conditions;
    }

    public sealed class Layer
    {
        public required string Name;
        public required float Weight;
        public required State[] States;
        public required Machine[] Machines;
        /// <summary>
        /// Null if no initial state can be found, for example in an empty layer.
        /// AnimatorLayerRun.Advance then does nothing.
        /// </summary>
        public required State? Start;
    }

    public readonly Layer[] Layers;
    public readonly AnimatorParameter[] Parameters;
    /// <summary>
    /// Runs parallel to Parameters: an index found here is valid there.
    /// </summary>
    public readonly int[] Hashes;

    /// <summary>Errors about names that don't exist. Transitions that use such names are left out.</summary>
    public readonly List<string> Faults = [];

    private readonly string _name;

    public AnimatorGraph(AnimatorController controller)
    {
        _name = controller.Name;
        Parameters = [.. controller._parameters];
        Hashes = [.. Parameters.Select(static parameter => parameter.NameHash)];
        // Parameters and Hashes must be set before this line, because Prepare looks up condition
        // parameters in them. The layers are all prepared here, so Faults is complete when it is
        // logged below.
        Layers = [.. controller._layers.Select(Prepare)];
        foreach (string fault in Faults)
            Log.Error(fault, controller);
    }

    /// <summary>
    /// Returns -1 for an unknown hash, and the first match if several parameters share a name.
    /// </summary>
    public int FindParameter(int hash) => Array.IndexOf(Hashes, hash);

    private Layer Prepare(AnimatorLayer source)
    {
        var states = new List<State>();
        var machines = new List<Machine>();
        // Collects everything before resolving anything, so that transitions can point forwards or
        // into other groups. The root is added first, which makes it machines[0] below.
        Collect(source.Machine, source.Name, null);
        foreach (State state in states)
            state.Transitions = Resolve(state.Source.Transitions, state.Path);
        foreach (Machine machine in machines)
            machine.Transitions = Resolve(machine.Source.Transitions, machine.Path);
        return new Layer
        {
            Name = source.Name,
            Weight = source.Weight,
            States = [.. states],
            Machines = [.. machines],
            Start = StartOf(machines[0]),
        };

        // Adds a group before its contents and its own states before those of inner groups. Each
        // Index is the list's count just before the addition, so it equals the position in the
        // final array. With layer "Base", group "Doors" and state "Open", the path is
        // "Base.Doors.Open".
        void Collect(AnimatorMachine machine, string path, Machine? parent)
        {
            var added = new Machine
            {
                Source = machine,
                Path = path,
                Hash = Animator.HashOf(path),
                Parent = parent,
                Index = machines.Count,
            };
            machines.Add(added);
            foreach (AnimatorState state in machine.States)
            {
                string full = $"{path}.{state.Name}";
                states.Add(
                    new State
                    {
                        Source = state,
                        Path = full,
                        Hash = Animator.HashOf(full),
                        NameHash = Animator.HashOf(state.Name),
                        TagHash = Animator.HashOf(state.Tag),
                        Machine = added,
                        Index = states.Count,
                    }
                );
            }
            foreach (AnimatorMachine inner in machine.Machines)
                Collect(inner, $"{path}.{inner.Name}", added);
        }

        // Keeps the authored order, which decides which transition wins when several are possible.
        Transition[] Resolve(List<AnimatorTransition> transitions, string from)
        {
            var resolved = new List<Transition>();
            foreach (AnimatorTransition transition in transitions)
            {
                if (Find(transition.Target) is not { } target)
                {
                    Faults.Add($"The animator {_name} has no state {transition.Target}, the target of a transition from {from}");
                    continue;
                }
                var conditions = new (int, AnimatorTest, float)[transition.Conditions.Count];
                // Goes on after an unknown parameter, so that one pass reports them all. The
                // transition is then dropped as a whole, since without that condition it could be
                // taken too early.
                bool isWhole = true;
                for (int i = 0; i < conditions.Length; i++)
                {
                    AnimatorCondition condition = transition.Conditions[i];
                    int parameter = FindParameter(Animator.HashOf(condition.Parameter));
                    if (parameter < 0)
                        Faults.Add($"The animator {_name} has no parameter {condition.Parameter}, which a transition from {from} uses");
                    isWhole &= parameter >= 0;
                    conditions[i] = (parameter, condition.Test, condition.Value);
                }
                if (isWhole)
                {
                    resolved.Add(
                        new Transition
                        {
                            Source = transition,
                            Target = target,
                            Conditions = conditions,
                        }
                    );
                }
            }
            return [.. resolved];
        }

        // Accepts a bare name, a full path or a path without the layer name: in layer "Base",
        // "Doors.Open" also matches "Base.Doors.Open". States are preferred to groups, and the
        // first match in collection order wins. A group stands for its initial state, so a group
        // without one gives null.
        State? Find(string name)
        {
            string path = $"{source.Name}.{name}";
            return states.Find(state => state.Source.Name == name || state.Path == name || state.Path == path)
                ?? (
                    machines.Find(machine => machine.Source.Name == name || machine.Path == name || machine.Path == path) is { } group
                        ? StartOf(group)
                        : null
                );
        }

        // Tries the named start among the group's direct states, then among its direct inner
        // groups. An empty or unknown name falls back to the first direct state and then to the
        // first inner group, so an unknown name is reported but the layer can still start.
        State? StartOf(Machine machine)
        {
            string start = machine.Source.Start;
            if (start.Length > 0)
            {
                if (states.Find(state => ReferenceEquals(state.Machine, machine) && state.Source.Name == start) is { } named)
                    return named;
                if (machines.Find(inner => ReferenceEquals(inner.Parent, machine) && inner.Source.Name == start) is { } group)
                    return StartOf(group);
                Faults.Add($"The animator {_name} has no state {start}, the initial state of {machine.Path}");
            }
            if (states.Find(state => ReferenceEquals(state.Machine, machine)) is { } first)
                return first;
            return machines.Find(inner => ReferenceEquals(inner.Parent, machine)) is { } firstGroup ? StartOf(firstGroup) : null;
        }
    }
}
