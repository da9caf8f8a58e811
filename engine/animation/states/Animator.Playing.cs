namespace Engine;

public sealed partial class Animator
{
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
