namespace Engine;

/// <summary>Plays animation clips on its object and the object's children.</summary>
public sealed class ClipPlayer : Component
{
    [Authored]
    internal AnimationClip? _clip;

    [Authored]
    internal List<AnimationClip?> _clips = [];

    [Authored]
    internal bool _playsAutomatically = true;

    private List<ClipState>? _states;
    private Pose? _pose;

    /// <summary>Index among the active players; -1 while inactive.</summary>
    internal int Slot = -1;

    /// <summary>The clip that plays when no name is given.</summary>
    public AnimationClip? Clip
    {
        get => _clip.Alive;
        set
        {
            _clip = value;
            if (value != null && _states is not null && this[value.Name] is null)
                AddClip(value, value.Name);
        }
    }

    /// <summary>Whether the default clip starts when the component is enabled and nothing is playing.</summary>
    public bool PlaysAutomatically
    {
        get => _playsAutomatically;
        set => _playsAutomatically = value;
    }

    public IReadOnlyList<ClipState> States => OwnStates;

    public ClipState? this[string name] => OwnStates.Find(state => state.Name == name);

    /// <summary>Whether any clip is playing, or would be if the component were enabled.</summary>
    public bool IsPlaying
    {
        get
        {
            if (_states is null)
                return false;
            foreach (ClipState state in _states)
                if (state.Enabled)
                    return true;
            return false;
        }
    }

    private List<ClipState> OwnStates => _states ??= MakeStates();

    public bool IsPlayingClip(string name) => this[name] is { Enabled: true };

    /// <summary>Plays the default clip and stops the others.</summary>
    public bool Play() => _clip != null && Play(_clip.Name);

    /// <summary>Plays a clip from its current time, and stops all other clips. Returns false if there is no clip with that name.</summary>
    public bool Play(string name)
    {
        if (this[name] is not { } clip)
        {
            Log.Warning($"{Name} has no clip {name} to play", this);
            return false;
        }
        foreach (ClipState state in OwnStates)
            if (!ReferenceEquals(state, clip) && state.Enabled)
                state.End();
        if (clip.Binding is { IsIncomplete: true })
            clip.Binding = null;
        if (!clip.Enabled)
            _pose?.CaptureBaseValues();
        clip.Weight = 1f;
        clip.Enabled = true;
        return true;
    }

    /// <summary>Stops all clips and rewinds them. The object keeps its pose.</summary>
    public void Stop()
    {
        foreach (ClipState state in OwnStates)
            state.End();
    }

    /// <summary>Applies the final pose of the enabled clips and stops them. The remaining events are skipped.</summary>
    public void JumpToEnd()
    {
        foreach (ClipState state in OwnStates)
            if (state.Enabled)
                state.NormalizedTime = 1f;
        Sample();
        Stop();
    }

    /// <summary>Rewinds all clips. Those that are playing continue from the start.</summary>
    public void Rewind()
    {
        foreach (ClipState state in OwnStates)
            state.Time = 0f;
    }

    public void Rewind(string name)
    {
        if (this[name] is { } state)
            state.Time = 0f;
    }

    /// <summary>Applies the current pose of the enabled clips, even to an inactive object. Raises no events.</summary>
    public void Sample()
    {
        foreach (ClipState state in OwnStates)
            if (state.Enabled)
                Add(state, state.Clip.Wrap(state.Time, state.WrapMode));
        _pose?.Write();
    }

    /// <summary>Adds a clip under a name, replacing an earlier one with that name.</summary>
    public void AddClip(AnimationClip clip, string name)
    {
        var state = new ClipState(this, clip, name);
        int place = OwnStates.FindIndex(old => old.Name == name);
        if (place < 0)
        {
            OwnStates.Add(state);
            return;
        }
        OwnStates[place].End();
        OwnStates[place] = state;
    }

    /// <summary>Adds the player to the active ones.</summary>
    internal void Register()
    {
        if (IsActiveAndEnabled)
            AnimationStage.Players.Add(this, 0);
    }

    internal void Advance()
    {
        List<ClipState> states = OwnStates;
        bool goesOn = false;
        for (int i = 0; i < states.Count; i++)
        {
            ClipState state = states[i];
            if (!state.Enabled)
                continue;
            bool isPlaying = state.Advance(SceneObject, out float shown);
            Add(state, shown);
            if (isPlaying)
                goesOn = true;
            else
                state.End();
        }
        _pose?.Write();
        if (!goesOn)
            AnimationStage.Players.Remove(this, 0);
        ClipEvents.Call();
    }

    protected override void OnEnable()
    {
        if (IsPlaying)
            Register();
        else if (_playsAutomatically && _clip != null)
            Play();
    }

    protected override void OnDisable() => AnimationStage.Players.Remove(this, 0);

    private void Add(ClipState state, float time)
    {
        _pose ??= new Pose(SceneObject);
        if (state.Binding is null || state.Binding.Version != state.Clip.Version)
            state.Binding = _pose.Bind(state.Clip);
        _pose.Add(state.Binding, time, state.Weight);
    }

    private List<ClipState> MakeStates()
    {
        var states = new List<ClipState>();
        if (_clip != null && !_clips.Contains(_clip))
            states.Add(new ClipState(this, _clip, _clip.Name));
        foreach (AnimationClip? clip in _clips)
            if (clip != null)
                states.Add(new ClipState(this, clip, clip.Name));
        return states;
    }
}
