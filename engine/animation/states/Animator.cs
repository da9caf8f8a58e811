namespace Engine;

/// <summary>
/// Plays the states of a controller on an object. Deactivating the object restarts the animator; disabling only the animator doesn't.
/// </summary>
public sealed class Animator : Component
{
    private static readonly int[] _noValues = [];

    [Authored]
    internal AnimatorController? _controller;

    [Authored]
    internal float _speed = 1f;

    private AnimatorGraph? _graph;
    private int[] _values = _noValues;
    private AnimatorLayerRun[] _layers = [];
    private Pose? _pose;

    /// <summary>Index among the active animators; -1 while inactive.</summary>
    internal int Slot = -1;

    public AnimatorController? Controller
    {
        get => _controller.Alive;
        set
        {
            if (ReferenceEquals(_controller, value))
                return;
            _controller = value;
            _graph = null;
            _values = _noValues;
            _layers = [];
            if (IsActiveAndEnabled)
                AnimationStage.Animators.Add(this, 0);
        }
    }

    /// <summary>Playback speed of all states. At 0 the current pose is still applied.</summary>
    public float Speed
    {
        get => _speed;
        set => _speed = value;
    }

    /// <summary>Whether the animator has a controller and an active object.</summary>
    public bool IsInitialized => _controller != null && SceneObject.ActiveInHierarchy;

    public int LayerCount => Graph?.Layers.Length ?? 0;

    public IReadOnlyList<AnimatorParameter> Parameters => Graph?.Parameters ?? [];

    private AnimatorGraph? Graph
    {
        get
        {
            if (_graph is not null || _controller == null)
                return _graph;
            _graph = _controller.Graph;
            Restart();
            return _graph;
        }
    }

    /// <summary>Returns the hash of a name. Never returns int.MaxValue, which callers use for "not yet known".</summary>
    public static int HashOf(string name)
    {
        uint hash = 2166136261;
        foreach (char letter in name)
            hash = (hash ^ letter) * 16777619;
        return hash == int.MaxValue ? 1 : (int)hash;
    }

    public bool GetBool(string name) => GetBool(HashOf(name));

    public bool GetBool(int nameHash) => Read(nameHash, AnimatorParameterKind.Bool) != 0;

    public void SetBool(string name, bool value) => SetBool(HashOf(name), value);

    public void SetBool(int nameHash, bool value) => Write(nameHash, AnimatorParameterKind.Bool, value ? 1 : 0);

    public int GetInt(string name) => GetInt(HashOf(name));

    public int GetInt(int nameHash) => Read(nameHash, AnimatorParameterKind.Int);

    public void SetInt(string name, int value) => SetInt(HashOf(name), value);

    public void SetInt(int nameHash, int value) => Write(nameHash, AnimatorParameterKind.Int, value);

    public float GetFloat(string name) => GetFloat(HashOf(name));

    public float GetFloat(int nameHash) => BitConverter.Int32BitsToSingle(Read(nameHash, AnimatorParameterKind.Float));

    public void SetFloat(int nameHash, float value) => Write(nameHash, AnimatorParameterKind.Float, BitConverter.SingleToInt32Bits(value));

    /// <summary>Sets a trigger. It stays set until a transition consumes it.</summary>
    public void SetTrigger(string name) => SetTrigger(HashOf(name));

    public void SetTrigger(int nameHash) => Write(nameHash, AnimatorParameterKind.Trigger, 1);

    /// <summary>Returns whether the next state is fading in.</summary>
    public bool IsInTransition(int layer) => Run(layer) is { IsMixing: true };

    public AnimatorStateInfo GetCurrentState(int layer) => Run(layer)?.Current ?? default;

    /// <summary>Returns the state that is fading in, or default if there is none.</summary>
    public AnimatorStateInfo GetNextState(int layer) => Run(layer)?.Next ?? default;

    /// <summary>Returns the clip of the current state and its weight in the mix.</summary>
    public (AnimationClip? Clip, float Weight) GetCurrentClip(int layer) => Run(layer)?.CurrentClip ?? default;

    public (AnimationClip? Clip, float Weight) GetNextClip(int layer) => Run(layer)?.NextClip ?? default;

    public bool HasState(int layer, int nameHash) => Run(layer)?.Find(nameHash) is not null;

    /// <summary>Switches to a state at the next update. Without a time, a state that is already playing continues.</summary>
    /// <param name="state">Name or path of the state.</param>
    /// <param name="layer">Index of the layer; -1 for the first layer that has the state.</param>
    public void Play(string state, int layer = -1, float normalizedTime = float.NegativeInfinity) =>
        Play(HashOf(state), layer, normalizedTime, state);

    public void Play(int stateHash, int layer = -1, float normalizedTime = float.NegativeInfinity) =>
        Play(stateHash, layer, normalizedTime, null);

    /// <summary>Returns the state behaviours of type T. Each animator has its own copies of them.</summary>
    public T[] GetBehaviours<T>()
        where T : StateBehaviour
    {
        return Graph is null ? [] : [.. _layers.SelectMany(static layer => layer.Behaviours).OfType<T>()];
    }

    /// <summary>Advances by one frame and applies the pose.</summary>
    internal void Advance()
    {
        if (Graph is null)
        {
            AnimationStage.Animators.Remove(this, 0);
            return;
        }
        float seconds = Clock.FrameTime * _speed;
        AnimatorLayerRun[] layers = _layers;
        _pose ??= new Pose(SceneObject);
        foreach (AnimatorLayerRun layer in layers)
            layer.Advance(this, seconds);
        foreach (AnimatorLayerRun layer in layers)
            layer.Show(this, _pose);
        _pose.Write();
        ClipEvents.Call();
    }

    internal void CaptureBaseValues() => _pose?.CaptureBaseValues();

    internal bool AreMet((int Parameter, AnimatorTest Test, float Value)[] conditions)
    {
        foreach ((int parameter, AnimatorTest test, float value) in conditions)
        {
            int bits = _values[parameter];
            float now = _graph!.Parameters[parameter].Kind is AnimatorParameterKind.Float ? BitConverter.Int32BitsToSingle(bits) : bits;
            bool holds = test switch
            {
                AnimatorTest.IsSet => bits != 0,
                AnimatorTest.IsNotSet => bits == 0,
                AnimatorTest.Greater => now > value,
                AnimatorTest.Less => now < value,
                AnimatorTest.Equal => now == value,
                _ => now != value,
            };
            if (!holds)
                return false;
        }
        return true;
    }

    internal void ConsumeTriggers((int Parameter, AnimatorTest Test, float Value)[] conditions)
    {
        foreach ((int parameter, _, _) in conditions)
            if (_graph!.Parameters[parameter].Kind is AnimatorParameterKind.Trigger)
                _values[parameter] = 0;
    }

    protected override void OnEnable() => AnimationStage.Animators.Add(this, 0);

    protected override void OnDisable()
    {
        AnimationStage.Animators.Remove(this, 0);
        if (!SceneObject.ActiveInHierarchy)
            Restart();
    }

    /// <summary>Resets all parameters to their initial values and all layers to before their first state.</summary>
    private void Restart()
    {
        if (_graph is null)
            return;
        _values = new int[_graph.Parameters.Length];
        for (int i = 0; i < _values.Length; i++)
        {
            AnimatorParameter parameter = _graph.Parameters[i];
            bool isFloat = parameter.Kind is AnimatorParameterKind.Float;
            _values[i] = isFloat ? BitConverter.SingleToInt32Bits(parameter.Start) : (int)parameter.Start;
        }
        if (_layers.Length != _graph.Layers.Length)
            _layers = [.. _graph.Layers.Select(static (layer, index) => new AnimatorLayerRun(layer, index))];
        foreach (AnimatorLayerRun layer in _layers)
            layer.Restart();
    }

    private int Read(int nameHash, AnimatorParameterKind kind) => Find(nameHash, kind) is >= 0 and var parameter ? _values[parameter] : 0;

    private void Write(int nameHash, AnimatorParameterKind kind, int value)
    {
        int parameter = Find(nameHash, kind);
        if (parameter >= 0)
            _values[parameter] = value;
    }

    private int Find(int nameHash, AnimatorParameterKind kind)
    {
        if (Graph is not { } graph)
            return -1;
        int parameter = graph.FindParameter(nameHash);
        if (parameter >= 0 && graph.Parameters[parameter].Kind == kind)
            return parameter;
        string description = parameter < 0 ? $"with the hash {nameHash}" : graph.Parameters[parameter].Name;
        Log.Warning($"The animator of {Name} has no {kind} parameter {description}", this);
        return -1;
    }

    private AnimatorLayerRun? Run(int layer) => Graph is not null && (uint)layer < (uint)_layers.Length ? _layers[layer] : null;

    private void Play(int stateHash, int layer, float normalizedTime, string? name)
    {
        if (Graph is null)
            return;
        for (int i = Math.Max(0, layer); i < _layers.Length && (layer < 0 || i == layer); i++)
        {
            if (_layers[i].Find(stateHash) is not { } state)
                continue;
            _layers[i].RequestState(state, normalizedTime);
            return;
        }
        Log.Warning($"The animator of {Name} has no state {name ?? $"with the hash {stateHash}"}", this);
    }
}
