namespace Engine;

/// <summary>A clip that a sequence plays on an object from a given time.</summary>
[Storable]
internal sealed class SequencePart
{
    [Authored]
    public SceneObject Target = null!;

    [Authored]
    public AnimationClip Clip = null!;

    [Authored]
    public float Start;

    public Pose? Pose;
    public ClipBinding? Binding;

    /// <summary>The clip time shown last; negative before its start.</summary>
    public double Shown = -1.0;

    public float End => Start + (Clip == null ? 0f : Clip.Length);
}

/// <summary>Plays clips on several objects along a common timeline, for example during a camera flight.</summary>
public sealed class SequencePlayer : Component
{
    [Authored]
    internal List<SequencePart> _parts = [];

    [Authored]
    internal float _initialTime;

    [Authored]
    internal bool _playsOnActivation = true;

    [Authored]
    internal bool _loops;

    private double _time;
    private bool _isNew;

    /// <summary>Index among the active players; -1 while inactive.</summary>
    internal int Slot = -1;

    /// <summary>The time in seconds. Setting the time raises no events, and the objects only follow when the sequence plays.</summary>
    public float Time
    {
        get => (float)_time;
        set
        {
            _time = value;
            _isNew = true;
            foreach (SequencePart part in _parts)
                part.Shown = value > part.Start ? value - part.Start : -1.0;
        }
    }

    /// <summary>The time at which the sequence starts, and to which it returns when it stops.</summary>
    public float InitialTime
    {
        get => _initialTime;
        set => _initialTime = value;
    }

    public bool PlaysOnActivation
    {
        get => _playsOnActivation;
        set => _playsOnActivation = value;
    }

    public bool Loops
    {
        get => _loops;
        set => _loops = value;
    }

    public bool IsPlaying { get; private set; }

    /// <summary>Length of the sequence in seconds, up to the end of its last clip.</summary>
    public float Duration
    {
        get
        {
            float duration = 0f;
            foreach (SequencePart part in _parts)
                duration = MathF.Max(duration, part.End);
            return duration;
        }
    }

    /// <summary>Adds a clip. If two clips animate the same property, the clip with the later start takes precedence.</summary>
    public SequencePlayer Add(SceneObject target, AnimationClip clip, float start = 0f)
    {
        int place = _parts.Count;
        while (place > 0 && _parts[place - 1].Start > start)
            place--;
        _parts.Insert(
            place,
            new SequencePart
            {
                Target = target,
                Clip = clip,
                Start = start,
            }
        );
        return this;
    }

    /// <summary>Continues from the current time.</summary>
    public void Play()
    {
        if (!IsPlaying)
            _isNew = true;
        IsPlaying = true;
        if (IsActiveAndEnabled)
            AnimationStage.Sequences.Add(this, 0);
    }

    public void Pause()
    {
        IsPlaying = false;
        AnimationStage.Sequences.Remove(this, 0);
    }

    /// <summary>Stops and rewinds the sequence. The objects keep their poses.</summary>
    public void Stop()
    {
        Pause();
        Time = _initialTime;
    }

    internal void Advance()
    {
        if (!_isNew)
            _time += Clock.FrameTime;
        _isNew = false;
        float duration = Duration;
        Show(MathF.Min((float)_time, duration));
        if (_time >= duration)
        {
            if (_loops && duration > 0f)
            {
                _time %= duration;
                foreach (SequencePart part in _parts)
                    part.Shown = -1.0;
            }
            else
                Stop();
        }
        ClipEvents.Call();
    }

    protected override void OnEnable()
    {
        if (IsPlaying)
            Play();
        else if (_playsOnActivation)
        {
            Time = _initialTime;
            Play();
        }
    }

    protected override void OnDisable()
    {
        AnimationStage.Sequences.Remove(this, 0);
        if (!SceneObject.ActiveInHierarchy)
            Stop();
    }

    private void Show(float time)
    {
        foreach (SequencePart part in _parts)
        {
            if (time < part.Start || part.Target == null || part.Clip == null)
                continue;
            AnimationClip clip = part.Clip;
            part.Pose ??= new Pose(part.Target);
            if (part.Binding is null || part.Binding.Version != clip.Version)
                part.Binding = part.Pose.Bind(clip);
            part.Pose.Add(part.Binding, Maths.Clamp(time - part.Start, 0f, clip.Length), 1f);
            part.Pose.Write();
            double now = time - part.Start;
            ClipEvents.Collect(part.Target, clip, WrapMode.Once, Math.Max(0.0, part.Shown), now, isFirst: part.Shown < 0.0);
            part.Shown = now;
        }
    }
}
