namespace Engine;

/// <summary>A sound that is being played.</summary>
internal sealed class SoundPlayback(SoundClip clip, float volume)
{
    // Below this volume a sound gets no voice.
    private const float Inaudible = 1e-4f;

    // How far a voice can be ahead of `Position`, in seconds, because the device fetches sound in advance. This close to the end of a clip, no new
    // voice is started, because it could play the end a second time.
    private const float DeviceLead = 0.1f;

    public readonly SoundClip Clip = clip;

    /// <summary>Current position, in frames of the clip.</summary>
    public double Position;

    private Voice? _voice;

    /// <summary>Advances the position by some seconds. Returns whether the sound has ended.</summary>
    public bool Advance(double seconds, bool loops)
    {
        Position += seconds * Clip.Rate;
        if (Position < Clip.Frames)
            return false;
        if (loops && Clip.Frames > 0)
        {
            Position %= Clip.Frames;
            return false;
        }
        // Let the voice play to its end.
        if (_voice?.Owner == this)
            _voice.Loops = false;
        return true;
    }

    public void UpdateVoice(VoiceMixer mixer, float gain, float pan, float pitch, float lowPass, float echo, bool loops)
    {
        gain *= volume;
        if (_voice is not null && _voice.Owner != this)
            _voice = null;
        if (gain < Inaudible)
        {
            Silence();
            return;
        }
        if (_voice is null)
        {
            if (!loops && Position > 0.0 && Clip.Frames - Position < DeviceLead * Clip.Rate)
                return;
            _voice = mixer.TakeFreeVoice(gain);
            if (_voice is null)
                return;
            _voice.Begin(this, Clip, Position, loops);
        }
        _voice.Loops = loops;
        _voice.SetTargets(gain, pan, pitch, lowPass, echo);
        _voice.Start();
    }

    /// <summary>Fades the voice out within a few milliseconds and releases it.</summary>
    public void Silence()
    {
        if (_voice?.Owner == this)
            _voice.End();
        _voice = null;
    }
}
