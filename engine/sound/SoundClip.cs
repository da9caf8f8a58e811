namespace Engine;

/// <summary>A recorded or generated sound with one or two channels of 16-bit samples.</summary>
public sealed partial class SoundClip : EngineObject, IPayload
{
    /// <summary>Creates a sound from samples between -1 and 1, with interleaved channels.</summary>
    public SoundClip(string name, ReadOnlySpan<float> samples, int channels = 1, int rate = 48000)
    {
        if (channels is not (1 or 2))
            throw new ArgumentOutOfRangeException(nameof(channels));
        if (rate is < 1000 or > 192000)
            throw new ArgumentOutOfRangeException(nameof(rate));
        Name = name;
        short[] packed = new short[samples.Length / channels * channels];
        for (int i = 0; i < packed.Length; i++)
            packed[i] = (short)MathF.Round(Maths.Clamp(samples[i], -1f, 1f) * short.MaxValue);
        Fill(packed, channels, rate);
    }

    private SoundClip() { }

    public int Channels { get; private set; } = 1;

    /// <summary>Sample rate in hertz.</summary>
    public int Rate { get; private set; } = 48000;

    /// <summary>Number of samples per channel.</summary>
    public int Frames { get; private set; }

    /// <summary>Duration in seconds at normal pitch.</summary>
    public float Length => (float)Frames / Rate;

    /// <summary>The samples with interleaved channels.</summary>
    internal short[] Samples { get; private set; } = [];

    /// <summary>Reads a WAV file. If it is damaged, logs an error and returns a silent clip.</summary>
    public static SoundClip Read(string name, byte[] file)
    {
        var clip = new SoundClip { Name = name };
        try
        {
            clip.ReadFile(file);
        }
        catch (Exception error)
        {
            Log.Error($"SoundClip: {name} can't be read and stays silent: {error.Message}", error);
            clip.Fill([], 1, clip.Rate);
        }
        return clip;
    }

    string IPayload.PayloadKind => "wav";

    void IPayload.WritePayload(Stream target) => WriteWave(target);

    void IPayload.ReadPayload(byte[] content) => ReadFile(content);

    void IPayload.CopyPayload(EngineObject original)
    {
        var clip = (SoundClip)original;
        Fill(clip.Samples, clip.Channels, clip.Rate);
    }

    // Use silence: the log reports the error, and any other replacement could be unpleasantly loud.
    void IPayload.BecomeStandIn() => Fill([], 1, Rate);

    private void Fill(short[] samples, int channels, int rate)
    {
        Samples = samples;
        Channels = channels;
        Rate = rate;
        Frames = samples.Length / channels;
    }
}
