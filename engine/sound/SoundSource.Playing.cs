namespace Engine;

/// <summary>What the source plays just now. It runs on the game's clock; a voice of the mixer, if there is one, only makes it heard.</summary>
public sealed partial class SoundSource
{
    private readonly List<SoundRun> _runs = [];

    private SoundRun? _clipRun;
    private bool _isPaused;
    private float _startTime;

    internal int Slot = -1;

    /// <summary>Whether the clip or a single sound is heard, or would be with a louder volume.</summary>
    public bool IsPlaying => _runs.Count > 0 && !_isPaused;

    /// <summary>Seconds from the beginning of the clip. Set before playing, it is where the clip starts.</summary>
    public float Time
    {
        get => _clipRun is null ? _startTime : (float)(_clipRun.Position / _clipRun.Clip.Rate);
        set
        {
            _startTime = Clip is { } clip ? Maths.Clamp(value, 0f, clip.Length) : 0f;
            if (_clipRun is null) return;
            _clipRun.Position = (double)_startTime * _clipRun.Clip.Rate;
            _clipRun.Silence();
        }
    }

    /// <summary>Starts the clip, or starts it again.</summary>
    public void Play()
    {
        float from = _clipRun is null ? _startTime : 0f;
        StopClip();
        _isPaused = false;
        if (Clip is not { } clip || !IsActiveAndEnabled) return;
        _clipRun = Begin(clip, 1f);
        _clipRun.Position = (double)from * clip.Rate;
    }

    /// <summary>Plays a sound once over whatever else this source plays.</summary>
    public void PlayOnce(SoundClip? clip, float volume = 1f)
    {
        if (clip != null && IsActiveAndEnabled) Begin(clip, volume);
    }

    /// <summary>Ends everything that this source plays.</summary>
    public void Stop()
    {
        foreach (SoundRun run in _runs) run.Silence();
        _runs.Clear();
        _clipRun = null;
        _isPaused = false;
        _startTime = 0f;
        Sounds.Leave(this);
    }

    public void Pause()
    {
        if (_runs.Count == 0) return;
        _isPaused = true;
        foreach (SoundRun run in _runs) run.Silence();
    }

    public void Resume() => _isPaused = false;

    protected override void OnEnable()
    {
        if (_playsOnWake) Play();
    }

    protected override void OnDisable() => Stop();

    /// <summary>Moves everything on and drops what has ended.</summary>
    internal void Advance(double seconds)
    {
        if (_isPaused) return;
        for (int i = _runs.Count - 1; i >= 0; i--)
        {
            SoundRun run = _runs[i];
            if (!run.Advance(seconds * _pitch, ReferenceEquals(run, _clipRun) && _loops)) continue;
            _runs.RemoveAt(i);
            if (!ReferenceEquals(run, _clipRun)) continue;
            _clipRun = null;
            _startTime = 0f;
        }
        if (_runs.Count == 0) Sounds.Leave(this);
    }

    /// <summary>Tells the voices what they should sound like now.</summary>
    internal void Speak(VoiceMixer mixer)
    {
        if (_isPaused) return;
        float gain = _isMuted ? 0f : _volume * (_group == null ? 1f : _group.Gain);
        float pan = _pan;
        if (_space > 0f && SoundListener.Active is { } ears)
        {
            Vector3 way = Transform.Position - ears.Transform.Position;
            float distance = way.Length;
            gain *= Maths.LerpUnclamped(1f, Fall(distance), _space);
            // Close to the ears a sound is on both sides.
            float side = Vector3.Dot(way, ears.Transform.Right) / MathF.Max(distance, _nearDistance);
            pan = Maths.LerpUnclamped(pan, side, _space);
        }
        foreach (SoundRun run in _runs) run.Speak(mixer, gain, pan, _pitch, _lowPass, Reverb == ReverbPreset.Off ? 0f : 1f, ReferenceEquals(run, _clipRun) && _loops);
    }

    private SoundRun Begin(SoundClip clip, float volume)
    {
        var run = new SoundRun(clip, volume);
        _runs.Add(run);
        Sounds.Join(this);
        return run;
    }

    private void StopClip()
    {
        if (_clipRun is null) return;
        _clipRun.Silence();
        _runs.Remove(_clipRun);
        _clipRun = null;
        _startTime = 0f;
        if (_runs.Count == 0) Sounds.Leave(this);
    }

    /// <summary>The volume at a distance: half at twice the near distance, fading out over the last fifth.</summary>
    private float Fall(float distance) =>
        distance >= _farDistance ? 0f
        : MathF.Min(1f, _nearDistance / MathF.Max(distance, 1e-3f)) * MathF.Min(1f, (_farDistance - distance) / (_farDistance * 0.2f));
}
