/*
 * Plays one layer of a compiled graph for one animator. Advance moves the time of the playing
 * states, then handles a requested state, the first start, a running crossfade or a new
 * transition, and tells the behaviours about it. Show is meant to follow: it adds the clips to the
 * pose, raises the events at the start of newly entered states and clears their IsNew flag,
 * without which they get no update calls. _current is the state being played or faded out, and
 * _next is used only while _isMixing is true.
 */
namespace Engine;

/// <summary>The current state of one animator in one layer of its graph.</summary>
internal sealed class AnimatorLayerRun
{
    private enum Moment
    {
        Enter,
        Update,
        Exit,
    }

    private sealed class Play
    {
        public AnimatorGraph.State State = null!;

        /// <summary>Time in the state as a multiple of its length. Keeps increasing after the end.</summary>
        public double Time;

        /// <summary>Whether the state was entered in this update. Its time only advances from the next update on.</summary>
        public bool IsNew;
    }

    /// <summary>
    /// Shared with other animators that use the same controller, so nothing here may write to it.
    /// </summary>
    private readonly AnimatorGraph.Layer _layer;
    private readonly int _index;
    /// <summary>
    /// Indexed by State.Index, and _machineBehaviours by Machine.Index.
    /// </summary>
    private readonly StateBehaviour[][] _stateBehaviours;
    private readonly StateBehaviour[][] _machineBehaviours;
    /// <summary>
    /// One binding per state, created when the state's clip is first shown.
    /// </summary>
    private readonly ClipBinding?[] _bindings;
    private Play _current = new();
    private Play _next = new();
    private bool _isPlaying;
    private bool _isMixing;
    /// <summary>
    /// Seconds since the crossfade began. It is divided by _mixSeconds, which is above zero during
    /// a mix because BeginTransition enters the target at once for shorter durations.
    /// </summary>
    private float _mixed;
    private float _mixSeconds;
    /// <summary>
    /// A request waits here until the next Advance. A second request before then replaces the
    /// first.
    /// </summary>
    private AnimatorGraph.State? _requestedState;
    private float _requestedTime;

    public readonly float Weight;

    public AnimatorLayerRun(AnimatorGraph.Layer layer, int index)
    {
        _layer = layer;
        _index = index;
        Weight = layer.Weight;
        _stateBehaviours = [.. layer.States.Select(static state => Copy(state.Source.Behaviours))];
        _machineBehaviours = [.. layer.Machines.Select(static machine => Copy(machine.Source.Behaviours))];
        _bindings = new ClipBinding?[layer.States.Length];
    }

    public bool IsMixing => _isMixing;

    /// <summary>
    /// Before the first update and after Restart, reports the initial state at time 0, or default
    /// if the layer has none.
    /// </summary>
    public AnimatorStateInfo Current =>
        _isPlaying ? Describe(_current.State, _current.Time)
        : _layer.Start is { } start ? Describe(start, 0.0)
        : default;
    public AnimatorStateInfo Next => _isMixing ? Describe(_next.State, _next.Time) : default;

    public (AnimationClip? Clip, float Weight) CurrentClip => _isPlaying ? (_current.State.Source.Clip, 1f - Mix) : default;
    public (AnimationClip? Clip, float Weight) NextClip => _isMixing ? (_next.State.Source.Clip, Mix) : default;

    public IEnumerable<StateBehaviour> Behaviours => _machineBehaviours.Concat(_stateBehaviours).SelectMany(static own => own);

    /// <summary>
    /// Share of the next state, from 0 to 1: 0.05 s into a fade of 0.2 s gives 0.25, leaving 0.75
    /// for the current state.
    /// </summary>
    private float Mix => _isMixing ? Maths.Clamp01(_mixed / _mixSeconds) : 0f;

    /// <summary>
    /// Sends no exit calls. The next Advance enters the initial state, or the requested one if a
    /// request is waiting.
    /// </summary>
    public void Restart() => _isPlaying = _isMixing = false;

    /// <summary>
    /// Accepts the hash of a full path or a bare name. If states in different groups share a name,
    /// the first in collection order is returned.
    /// </summary>
    public AnimatorGraph.State? Find(int hash)
    {
        foreach (AnimatorGraph.State state in _layer.States)
            if (state.Hash == hash || state.NameHash == hash)
                return state;
        return null;
    }

    /// <summary>Requests a state for the next update.</summary>
    public void RequestState(AnimatorGraph.State state, float time)
    {
        _requestedState = state;
        _requestedTime = time;
    }

    public void Advance(Animator animator, float seconds)
    {
        if (_layer.Start is null)
            return;
        // Remembered because an update in which the layer starts sends only enter calls.
        bool wasPlaying = _isPlaying;
        // Time moves before transitions are checked, so exit times are compared with the new time.
        // A state entered below keeps its starting time for this update.
        if (_isPlaying)
        {
            Move(animator, _current, seconds);
            if (_isMixing)
                Move(animator, _next, seconds);
        }
        // Only one of these branches runs. A request comes before everything else, and no
        // transition is looked for while a crossfade is running, including the update in which it
        // ends.
        if (_requestedState is not null)
            EnterRequestedState(animator);
        else if (!_isPlaying)
            Begin(animator, _layer.Start);
        else if (_isMixing)
        {
            _mixed += seconds;
            if (_mixed >= _mixSeconds)
                EndMix(animator);
        }
        else if (FindTransition(animator) is { } way)
            BeginTransition(animator, way);

        // Begin has set _isPlaying by now, so it can only be false if Restart was called from a
        // behaviour during this update.
        if (!wasPlaying || !_isPlaying)
            return;
        if (!_current.IsNew)
            NotifyUpdate(animator, _current);
        if (_isMixing && !_next.IsNew)
            NotifyUpdate(animator, _next);
    }

    public void Show(Animator animator, Pose pose)
    {
        if (!_isPlaying)
            return;
        float mix = Mix;
        // The clips must be added before CollectStartEvents, which clears the IsNew flag that Add
        // reads.
        Add(pose, _current, 1f - mix);
        if (_isMixing)
            Add(pose, _next, mix);
        // The first layer has nothing beneath it to blend with, so its own weight is ignored.
        pose.EndLayer(_index == 0 ? 1f : Weight);
        // Events at the start of a clip are raised when it is first shown.
        CollectStartEvents(animator, _current);
        if (_isMixing)
            CollectStartEvents(animator, _next);
    }

    /// <summary>
    /// Creates separate instances for this run, so that animators sharing a controller do not share
    /// the fields of their behaviours.
    /// </summary>
    private static StateBehaviour[] Copy(List<StateBehaviour> source)
    {
        var copies = new StateBehaviour[source.Count];
        for (int i = 0; i < copies.Length; i++)
        {
            StoredType type = StoredType.Of(source[i].GetType());
            copies[i] = (StateBehaviour)type.Create();
            type.Copy(source[i], copies[i]);
            (copies[i] as IAfterLoad)?.AfterLoad();
        }
        return copies;
    }

    private static AnimatorStateInfo Describe(AnimatorGraph.State state, double time) =>
        new(state.Hash, state.NameHash, state.TagHash, (float)time);

    private static void Move(Animator animator, Play play, float seconds)
    {
        AnimatorGraph.State state = play.State;
        double from = play.Time;
        // Converts seconds to multiples of the state's length: 0.5 s at speed 2 in a state of 4 s
        // adds 0.25. Length is always above zero, even without a clip.
        play.Time += seconds * state.Source.Speed / state.Length;
        // Events are collected for the stretch just played, in clip seconds and not wrapped.
        // Without a usable clip, the time still runs on, so transitions keep working.
        if (state.Source.Clip is { IsDestroyed: false } clip)
            ClipEvents.Collect(animator.SceneObject, clip, clip.WrapMode, from * state.Length, play.Time * state.Length, isFirst: false);
    }

    private static void CollectStartEvents(Animator animator, Play play)
    {
        if (!play.IsNew)
            return;
        // Cleared before the clip is checked, so a state without a clip also gets its update calls
        // from the next Advance on.
        play.IsNew = false;
        if (play.State.Source.Clip is not { } clip || clip.IsDestroyed)
            return;
        // An empty stretch at the entry time, which is not 0 if the state was requested with a
        // time.
        double at = play.Time * play.State.Length;
        ClipEvents.Collect(animator.SceneObject, clip, clip.WrapMode, at, at, isFirst: true);
    }

    private void Add(Pose pose, Play play, float weight)
    {
        if (play.State.Source.Clip is not { } clip || clip.IsDestroyed)
            return;
        ref ClipBinding? binding = ref _bindings[play.State.Index];
        // Binds again if the clip has changed. An incomplete binding is only retried when the
        // state is newly entered, not on each update.
        if (binding is null || binding.Version != clip.Version || (play.IsNew && binding.IsIncomplete))
            binding = pose.Bind(clip);
        pose.Add(binding, clip.Wrap(play.Time * play.State.Length, clip.WrapMode), weight);
    }

    private void EnterRequestedState(Animator animator)
    {
        AnimatorGraph.State state = _requestedState!;
        // Cleared before any behaviour is called, so that a request made by one of them is kept
        // for the next update.
        _requestedState = null;
        // Finishes a running crossfade at once, so its target becomes the current state. If that
        // is the requested state, it is not entered again and only its time may change.
        if (_isMixing)
            EndMix(animator);
        if (!_isPlaying || !ReferenceEquals(_current.State, state))
            Begin(animator, state);
        if (_requestedTime >= 0f)
            _current.Time = _requestedTime;
    }

    /// <summary>
    /// Finds the first possible transition. Checks the groups that contain the state, from the outermost to the innermost, and then the state itself.
    /// </summary>
    private AnimatorGraph.Transition? FindTransition(Animator animator)
    {
        return OfGroup(_current.State.Machine) ?? FirstOpen(_current.State.Transitions, isOwn: true);

        // Recurses to the parent first, which gives the transitions of outer groups precedence
        // over those of inner ones.
        AnimatorGraph.Transition? OfGroup(AnimatorGraph.Machine machine) =>
            (machine.Parent is { } parent ? OfGroup(parent) : null) ?? FirstOpen(machine.Transitions, isOwn: false);

        AnimatorGraph.Transition? FirstOpen(AnimatorGraph.Transition[] ways, bool isOwn)
        {
            foreach (AnimatorGraph.Transition way in ways)
            {
                // Without this check, a group's transition whose condition stays true would
                // restart its own target again and again. A state's own transition may lead back
                // to itself.
                if (!isOwn && !way.Source.Restarts && ReferenceEquals(way.Target, _current.State))
                    continue;
                // Time is not wrapped, so an exit time of 0.75 remains passed in all later loops.
                if (way.Source.ExitTime >= 0f && _current.Time < way.Source.ExitTime)
                    continue;
                // Without a condition and an exit time, a transition is taken at the state's end.
                if (way.Source.ExitTime < 0f && way.Conditions.Length == 0 && _current.Time < 1.0)
                    continue;
                if (animator.AreMet(way.Conditions))
                    return way;
            }
            return null;
        }
    }

    private void BeginTransition(Animator animator, AnimatorGraph.Transition way)
    {
        animator.ConsumeTriggers(way.Conditions);
        // Without a crossfade, the old state is left before the new one is entered. With one, the
        // new state is entered now and the old one is left in EndMix, so both get update calls in
        // between.
        if (way.Source.Seconds <= 0f)
        {
            Begin(animator, way.Target);
            return;
        }
        _isMixing = true;
        _mixed = 0f;
        _mixSeconds = way.Source.Seconds;
        _next.State = way.Target;
        _next.Time = 0.0;
        _next.IsNew = true;
        animator.CaptureBaseValues();
        NotifyEnter(animator, _next, _current.State);
    }

    private void Begin(Animator animator, AnimatorGraph.State state)
    {
        // Null if nothing was playing. NotifyEnter then treats all groups around the state as
        // newly entered.
        AnimatorGraph.State? before = _isPlaying ? _current.State : null;
        // Must run before _current is overwritten, because the exit calls report the old state and
        // its last time.
        if (before is not null)
            NotifyExit(animator, _current, state);
        _isPlaying = true;
        _current.State = state;
        _current.Time = 0.0;
        _current.IsNew = true;
        animator.CaptureBaseValues();
        NotifyEnter(animator, _current, before);
    }

    private void EndMix(Animator animator)
    {
        _isMixing = false;
        (_current, _next) = (_next, _current);
        NotifyExit(animator, _next, _current.State);
    }

    /// <summary>
    /// Calls run from the outermost group inwards and end with the state's own behaviours.
    /// OnStateMachineEnter is only sent for groups that do not contain the previous state: from
    /// "Base.Walk" to "Base.Doors.Open", "Doors" gets it and "Base" does not.
    /// </summary>
    private void NotifyEnter(Animator animator, Play play, AnimatorGraph.State? from)
    {
        AnimatorStateInfo info = Describe(play.State, play.Time);
        Enter(play.State.Machine);
        Call(animator, _stateBehaviours[play.State.Index], info, Moment.Enter);

        void Enter(AnimatorGraph.Machine machine)
        {
            if (machine.Parent is not null)
                Enter(machine.Parent);
            StateBehaviour[] own = _machineBehaviours[machine.Index];
            if (!machine.Contains(from))
                CallGroup(animator, own, machine.Hash, isEnter: true);
            Call(animator, own, info, Moment.Enter);
        }
    }

    /// <summary>
    /// Mirrors NotifyEnter: the state first, then its groups from the innermost outwards. A group
    /// that also contains the new state gets OnStateExit but not OnStateMachineExit.
    /// </summary>
    private void NotifyExit(Animator animator, Play play, AnimatorGraph.State to)
    {
        AnimatorStateInfo info = Describe(play.State, play.Time);
        Call(animator, _stateBehaviours[play.State.Index], info, Moment.Exit);
        for (AnimatorGraph.Machine? machine = play.State.Machine; machine is not null; machine = machine.Parent)
        {
            StateBehaviour[] own = _machineBehaviours[machine.Index];
            Call(animator, own, info, Moment.Exit);
            if (!machine.Contains(to))
                CallGroup(animator, own, machine.Hash, isEnter: false);
        }
    }

    /// <summary>
    /// Unlike on entering, groups are called from the innermost outwards, but the state's own
    /// behaviours still come last.
    /// </summary>
    private void NotifyUpdate(Animator animator, Play play)
    {
        AnimatorStateInfo info = Describe(play.State, play.Time);
        for (AnimatorGraph.Machine? machine = play.State.Machine; machine is not null; machine = machine.Parent)
            Call(animator, _machineBehaviours[machine.Index], info, Moment.Update);
        Call(animator, _stateBehaviours[play.State.Index], info, Moment.Update);
    }

    private void Call(Animator animator, StateBehaviour[] behaviours, AnimatorStateInfo info, Moment moment)
    {
        foreach (StateBehaviour behaviour in behaviours)
        {
            // Caught for each behaviour, so that one that throws neither keeps the others from
            // being called nor breaks off a state change halfway.
            try
            {
                if (moment is Moment.Enter)
                    behaviour.OnStateEnter(animator, info, _index);
                else if (moment is Moment.Update)
                    behaviour.OnStateUpdate(animator, info, _index);
                else
                    behaviour.OnStateExit(animator, info, _index);
            }
            catch (Exception error)
            {
                Log.Exception(error, animator);
            }
        }
    }

    private static void CallGroup(Animator animator, StateBehaviour[] behaviours, int hash, bool isEnter)
    {
        foreach (StateBehaviour behaviour in behaviours)
        {
            try
            {
                if (isEnter)
                    behaviour.OnStateMachineEnter(animator, hash);
                else
                    behaviour.OnStateMachineExit(animator, hash);
            }
            catch (Exception error)
            {
                Log.Exception(error, animator);
            }
        }
    }
}
