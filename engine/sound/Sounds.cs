namespace Engine;

/// <summary>Moves every playing source on once a frame. Silent sources cost nothing.</summary>
internal static class Sounds
{
    private static readonly List<SoundSource> _playing = [];

    /// <summary>Makes sources heard; none without a sound device.</summary>
    public static VoiceMixer? Mixer { get; set; }

    public static void Start(GameOptions options)
    {
        if (options.HasWindow) SoundDevice.Open();
    }

    public static void Join(SoundSource source)
    {
        if (source.Slot >= 0) return;
        source.Slot = _playing.Count;
        _playing.Add(source);
    }

    public static void Remove(SoundSource source)
    {
        if (source.Slot < 0) return;
        SoundSource last = _playing[^1];
        _playing[source.Slot] = last;
        last.Slot = source.Slot;
        _playing.RemoveAt(_playing.Count - 1);
        source.Slot = -1;
    }

    /// <summary>Moves all sounds on at the start of a frame. They follow real time: a slow-motion race keeps its music.</summary>
    public static void Advance(double seconds)
    {
        SoundDevice.Update(seconds);
        for (int i = _playing.Count - 1; i >= 0; i--) _playing[i].Advance(seconds);
    }

    /// <summary>Tells the mixer what is heard, at the end of a frame, when everything is in its place.</summary>
    public static void UpdateVoices()
    {
        if (Mixer is not { } mixer) return;
        for (int i = 0; i < _playing.Count; i++) _playing[i].UpdateVoices(mixer);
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
