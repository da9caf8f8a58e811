namespace Zorvik.Benchmarks;

/// <summary>Measures the mixer with many sounds at fractional speeds.</summary>
public sealed class SoundFigures : IMeasurement
{
    private const int Sources = 64;
    private const int Rate = 48000;

    public IEnumerable<Figure> Measure()
    {
        var mixer = new VoiceMixer(Rate);
        Sounds.Mixer = mixer;
        var clip = new SoundClip("noise", [.. Enumerable.Range(0, Rate).Select(i => MathF.Sin(i * i * 0.001f) * 0.02f)]);
        for (int i = 0; i < Sources; i++)
        {
            SoundSource source = new SceneObject("sound").AddComponent<SoundSource>();
            source.Clip = clip;
            source.Loops = true;
            source.Pitch = 0.5f + i * 0.03f;
            if (i % 2 == 0)
                source.LowPass = 3000f;
            source.Play();
        }
        GameLoop.Step();
        float[] block = new float[VoiceMixer.Block * 2];
        double milliseconds = Measuring.Milliseconds(() => mixer.Mix(block), 500);
        yield return new Figure("Sound: 64 voices, share of one processor", milliseconds / (1000.0 * VoiceMixer.Block / Rate) * 100.0, "%");
    }
}
