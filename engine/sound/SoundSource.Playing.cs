namespace Engine;

/// <summary>The sounds that the source is playing. They advance even while they are inaudible.</summary>
public sealed partial class SoundSource
{
    private readonly List<SoundPlayback> _playbacks = [];

    private SoundPlayback? _clipPlayback;
    private bool _isPaused;
    private float _startTime;

    internal int Slot = -1;

    /// <summary>Whether any sound of the source is playing, audible or not.</summary>
    public bool IsPlaying => _playbacks.Count > 0 && !_isPaused;

    /// <summary>Position in the clip in seconds. If set before playing, the clip starts there.</summary>
    public float Time
    {
        get => _clipPlayback is null ? _startTime : (float)(_clipPlayback.Position / _clipPlayback.Clip.Rate);
        set
        {
            _startTime = Clip is { } clip ? Maths.Clamp(value, 0f, clip.Length) : 0f;
            if (_clipPlayback is null)
                return;
            _clipPlayback.Position = (double)_startTime * _clipPlayback.Clip.Rate;
            _clipPlayback.Silence();
        }
    }

    /// <summary>Starts or restarts the clip.</summary>
    public void Play()
    {
        float from = _clipPlayback is null ? _startTime : 0f;
        StopClip();
        _isPaused = false;
        if (Clip is not { } clip || !IsActiveAndEnabled)
            return;
        _clipPlayback = Begin(clip, 1f);
        _clipPlayback.Position = (double)from * clip.Rate;
    }

    /// <summary>Plays a sound once, in addition to the others of this source.</summary>
    public void PlayOnce(SoundClip? clip, float volume = 1f)
    {
        if (clip != null && IsActiveAndEnabled)
            Begin(clip, volume);
    }

    /// <summary>Stops all sounds of this source.</summary>
    public void Stop()
    {
        foreach (SoundPlayback run in _playbacks)
            run.Silence();
        _playbacks.Clear();
        _clipPlayback = null;
        _isPaused = false;
        _startTime = 0f;
        Sounds.Remove(this);
    }

    public void Pause()
    {
        if (_playbacks.Count == 0)
            return;
        _isPaused = true;
        foreach (SoundPlayback run in _playbacks)
            run.Silence();
    }

    public void Resume() => _isPaused = false;

    protected override void OnEnable()
    {
        if (_playsOnWake)
            Play();
    }

    protected override void OnDisable() => Stop();

    /// <summary>Advances all sounds and removes those that have ended.</summary>
    internal void Advance(double seconds)
    {
        if (_isPaused)
            return;
        for (int i = _playbacks.Count - 1; i >= 0; i--)
        {
            SoundPlayback run = _playbacks[i];
            if (!run.Advance(seconds * _pitch, ReferenceEquals(run, _clipPlayback) && _loops))
                continue;
            _playbacks.RemoveAt(i);
            if (!ReferenceEquals(run, _clipPlayback))
                continue;
            _clipPlayback = null;
            _startTime = 0f;
        }
        if (_playbacks.Count == 0)
            Sounds.Remove(this);
    }

    /// <summary>Updates volume, position and pitch of the voices.</summary>
    internal void UpdateVoices(VoiceMixer mixer)
    {
        if (_isPaused)
            return;
        float gain = _isMuted ? 0f : _volume * (_group == null ? 1f : _group.Gain);
        float pan = _pan;
        if (_space > 0f && SoundListener.Active is { } ears)
        {
            Vector3 way = Transform.Position - ears.Transform.Position;
            float distance = way.Length;
            gain *= Maths.LerpUnclamped(1f, GetVolumeAt(distance), _space);
            // Close to the listener, a sound is heard on both sides.
            float side = Vector3.Dot(way, ears.Transform.Right) / MathF.Max(distance, _nearDistance);
            pan = Maths.LerpUnclamped(pan, side, _space);
        }
        foreach (SoundPlayback run in _playbacks)
        {
            run.UpdateVoice(
                mixer,
                gain,
                pan,
                _pitch,
                _lowPass,
                Reverb == ReverbPreset.Off ? 0f : 1f,
                ReferenceEquals(run, _clipPlayback) && _loops
            );
        }
    }

    private SoundPlayback Begin(SoundClip clip, float volume)
    {
        var run = new SoundPlayback(clip, volume);
        _playbacks.Add(run);
        Sounds.Join(this);
        return run;
    }

    private void StopClip()
    {
        if (_clipPlayback is null)
            return;
        _clipPlayback.Silence();
        _playbacks.Remove(_clipPlayback);
        _clipPlayback = null;
        _startTime = 0f;
        if (_playbacks.Count == 0)
            Sounds.Remove(this);
    }

    /// <summary>
    /// Returns the volume at a distance. Beyond the near distance, it halves when the distance doubles. It fades out over the last fifth of the far
    /// distance.
    /// </summary>
    private float GetVolumeAt(float distance) =>
        distance >= _farDistance
            ? 0f
            : MathF.Min(1f, _nearDistance / MathF.Max(distance, 1e-3f)) * MathF.Min(1f, (_farDistance - distance) / (_farDistance * 0.2f));
}
