namespace Engine;

/// <summary>Advances all sources that are playing, once per frame. Others cost nothing.</summary>
internal static class Sounds
{
    private static readonly List<SoundSource> _playing = [];

    /// <summary>The mixer that makes the sources audible; null without a sound device.</summary>
    public static VoiceMixer? Mixer { get; set; }

    public static void Start(GameOptions options)
    {
        if (options.HasWindow)
            SoundDevice.Open();
    }

    public static void Join(SoundSource source)
    {
        if (source.Slot >= 0)
            return;
        source.Slot = _playing.Count;
        _playing.Add(source);
    }

    public static void Remove(SoundSource source)
    {
        if (source.Slot < 0)
            return;
        SoundSource last = _playing[^1];
        _playing[source.Slot] = last;
        last.Slot = source.Slot;
        _playing.RemoveAt(_playing.Count - 1);
        source.Slot = -1;
    }

    /// <summary>Advances all sounds at the start of a frame. They follow real time, so that music isn't slowed down in slow motion.</summary>
    public static void Advance(double seconds)
    {
        SoundDevice.Update(seconds);
        for (int i = _playing.Count - 1; i >= 0; i--)
            _playing[i].Advance(seconds);
    }

    /// <summary>Updates the mixer at the end of a frame, when everything has its final position.</summary>
    public static void UpdateVoices()
    {
        if (Mixer is not { } mixer)
            return;
        for (int i = 0; i < _playing.Count; i++)
            _playing[i].UpdateVoices(mixer);
        mixer.ReleaseClips();
    }

    public static void Stop()
    {
        SoundDevice.Close();
        _playing.Clear();
        SoundListener.Clear();
        Mixer = null;
    }
}
