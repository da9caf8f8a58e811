namespace Zorvik.Tests.Sound;

/// <summary>The mixed sound that a device would play.</summary>
public sealed class MixTests : EngineTest
{
    private const int Rate = 48000;

    private readonly VoiceMixer _mixer = new(Rate);

    public MixTests() => Sounds.Mixer = _mixer;

    private static SoundClip Tone(float frequency, float seconds = 2f, int rate = Rate, float loudness = 0.5f)
    {
        float[] samples = new float[(int)(seconds * rate)];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = loudness * MathF.Sin(MathF.Tau * frequency * i / rate);
        return new SoundClip($"{frequency} Hz", samples, rate: rate);
    }

    private static SoundSource Play(SoundClip clip, bool loops = false)
    {
        SoundSource source = new SceneObject("radio").AddComponent<SoundSource>();
        source.Clip = clip;
        source.Loops = loops;
        source.Play();
        return source;
    }

    /// <summary>Runs the game and records what a sound device would play.</summary>
    private (float[] Left, float[] Right) RecordMix(float seconds)
    {
        var left = new List<float>();
        var right = new List<float>();
        float[] block = new float[VoiceMixer.Block * 2];
        for (float time = 0f; time < seconds; time += 1f / 60f)
        {
            GameLoop.Step();
            while (left.Count < (time + 1f / 60f) * Rate)
            {
                _mixer.Mix(block);
                for (int i = 0; i < block.Length; i += 2)
                {
                    left.Add(block[i]);
                    right.Add(block[i + 1]);
                }
            }
        }
        return ([.. left], [.. right]);
    }

    private static float Loudness(ReadOnlySpan<float> samples)
    {
        double sum = 0.0;
        foreach (float sample in samples)
            sum += sample * sample;
        return (float)Math.Sqrt(sum / samples.Length);
    }

    /// <summary>Returns how much of the sound is a tone of this frequency, from 0 to 1.</summary>
    private static float Purity(float[] samples, float frequency)
    {
        double sine = 0.0;
        double cosine = 0.0;
        for (int i = 0; i < samples.Length; i++)
        {
            sine += samples[i] * Math.Sin(Math.Tau * frequency * i / Rate);
            cosine += samples[i] * Math.Cos(Math.Tau * frequency * i / Rate);
        }
        return (float)(Math.Sqrt(2.0 * (sine * sine + cosine * cosine)) / samples.Length) / Loudness(samples);
    }

    [Theory]
    [InlineData(440f, 48000, 1f)]
    [InlineData(440f, 44100, 1f)]
    [InlineData(1000f, 22050, 1.7f)]
    [InlineData(1500f, 48000, 2.9f)]
    [InlineData(880f, 48000, 0.31f)]
    public void ResamplingKeepsTonesPureAtAnyPitch(float frequency, int rate, float pitch)
    {
        SoundSource source = Play(Tone(frequency, rate: rate), loops: true);
        source.Pitch = pitch;
        (float[] left, _) = RecordMix(0.5f);
        float[] steady = left[4800..24000];
        Assert.Equal(0.5f / MathF.Sqrt(2f), Loudness(steady), 0.01f);
        Assert.InRange(Purity(steady, frequency * pitch), 0.999f, 1.001f);
    }

    [Fact]
    public void TonesAboveTheSampleLimitDontAlias()
    {
        Play(Tone(15000f), loops: true).Pitch = 3f;
        Assert.True(Loudness(RecordMix(0.3f).Left) < 0.02f);
    }

    [Fact]
    public void PanVolumeAndPositionSetTheLevelOfEachChannel()
    {
        SoundSource source = Play(Tone(440f), loops: true);
        source.Pan = -1f;
        source.Volume = 0.5f;
        (float[] left, float[] right) = RecordMix(0.2f);
        Assert.Equal(0.177f, Loudness(left[4800..]), 0.005f);
        Assert.True(Loudness(right[4800..]) < 1e-3f);

        // The listener looks backwards and hears the source on its right. The source is at four times the near distance.
        Transform ears = new SceneObject("ears").AddComponent<SoundListener>().Transform;
        ears.EulerAngles = new Vector3(0f, 180f, 0f);
        source.Space = 1f;
        source.Volume = 1f;
        source.NearDistance = 2f;
        source.FarDistance = 100f;
        source.Transform.Position = new Vector3(-8f, 0f, 0f);
        RecordMix(0.1f);
        (left, right) = RecordMix(0.2f);
        Assert.Equal(0.354f / 4f, Loudness(right), 0.005f);
        Assert.True(Loudness(left) < 1e-3f);
        source.Transform.Position = new Vector3(-100f, 0f, 0f);
        RecordMix(0.1f);
        Assert.True(Loudness(RecordMix(0.1f).Right) < 1e-4f);
        source.Transform.Position = Vector3.Zero;
        RecordMix(0.1f);
        Assert.Equal(0.354f, Loudness(RecordMix(0.1f).Left), 0.005f);
    }

    [Fact]
    public void ChangingAPlayingSoundCausesNoAudibleClick()
    {
        // Neighbouring samples of this tone differ by at most 0.0066. A click would be a larger step.
        SoundSource source = Play(Tone(100f), loops: true);
        var heard = new List<float>(RecordMix(0.1f).Left);
        source.Volume = 0.2f;
        heard.AddRange(RecordMix(0.05f).Left);
        source.Pause();
        heard.AddRange(RecordMix(0.05f).Left);
        source.Resume();
        heard.AddRange(RecordMix(0.05f).Left);
        source.Volume = 1f;
        source.Time = 1.2345f;
        heard.AddRange(RecordMix(0.05f).Left);
        source.Stop();
        heard.AddRange(RecordMix(0.05f).Left);
        for (int i = 1; i < heard.Count; i++)
            Assert.True(MathF.Abs(heard[i] - heard[i - 1]) < 0.012f, $"a step of {heard[i] - heard[i - 1]} at {i}");
        Assert.Equal(0f, heard[^1]);
    }

    [Fact]
    public void ReverbAddsAnEchoThatFades()
    {
        float[] dry = After(ReverbPreset.Off);
        float[] echo = After(ReverbPreset.StoneCorridor);
        Assert.True(Loudness(dry) < 1e-4f);
        Assert.InRange(Loudness(echo[..9600]), 0.02f, 0.3f);

        // The echo fades and ends.
        Assert.True(Loudness(echo[24000..33600]) < 0.5f * Loudness(echo[..9600]));
        RecordMix(3f);
        Assert.Equal(0f, RecordMix(0.1f).Left.Max());

        float[] After(ReverbPreset reverb)
        {
            SoundSource source = Play(Tone(440f, 0.3f));
            source.Reverb = reverb;
            RecordMix(0.35f);
            return RecordMix(0.8f).Left;
        }
    }

    [Fact]
    public void ManyLoudSoundsDontClip()
    {
        for (int i = 0; i < 120; i++)
            Play(Tone(200f + i * 10f, 0.3f, loudness: 1f));
        (float[] left, float[] right) = RecordMix(0.5f);
        Assert.True(left.Concat(right).All(sample => MathF.Abs(sample) <= 1f));
        Assert.True(Loudness(left[..9600]) > 0.1f);
        // All voices are released, and the volume returns to full.
        RecordMix(1.5f);
        Play(Tone(440f));
        Assert.Equal(0.354f, Loudness(RecordMix(0.3f).Left[4800..]), 0.01f);
    }

    [Fact]
    public void LowPassRemovesHighTones()
    {
        SoundSource low = Play(Tone(200f), loops: true);
        SoundSource high = Play(Tone(6000f), loops: true);
        low.LowPass = 1000f;
        high.LowPass = 1000f;
        high.Enabled = false;
        RecordMix(0.1f);
        Assert.Equal(0.354f, Loudness(RecordMix(0.2f).Left), 0.01f);
        low.Enabled = false;
        high.PlaysOnWake = true;
        high.Enabled = true;
        RecordMix(0.1f);
        Assert.True(Loudness(RecordMix(0.2f).Left) < 0.02f);
    }

    [Fact]
    public void MixingAllocatesNothing()
    {
        for (int i = 0; i < 20; i++)
            Play(Tone(200f + i * 10f), loops: true);
        RecordMix(0.2f);
        float[] block = new float[VoiceMixer.Block * 2];
        Assert.Equal(
            0,
            Allocations.Of(() =>
            {
                for (int i = 0; i < 100; i++)
                    _mixer.Mix(block);
            })
        );
    }
}
