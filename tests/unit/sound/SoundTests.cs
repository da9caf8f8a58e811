namespace Zorvik.Tests.Sound;

/// <summary>Without a sound device, sounds still start, run and end. The game's time scale doesn't affect them.</summary>
public sealed class SoundTests : EngineTest
{
    private static readonly SoundClip _half = new("half a second", new float[24000]);

    private static SoundSource Source()
    {
        SoundSource source = new SceneObject("radio").AddComponent<SoundSource>();
        source.Clip = _half;
        return source;
    }

    [Theory]
    [InlineData(1f, 30)]
    [InlineData(2f, 15)]
    [InlineData(0.5f, 60)]
    public void SoundDurationDependsOnPitchButNotOnTimeScale(float pitch, int frames)
    {
        SoundSource source = Source();
        source.Pitch = pitch;
        source.IsMuted = true;
        Clock.TimeScale = 0.001f;
        source.Play();
        StepFrames(frames - 1);
        Assert.True(source.IsPlaying);
        Assert.Equal(0.5f * (frames - 1) / frames, source.Time, 1e-3f);
        StepFrames(2);
        Assert.False(source.IsPlaying);
        Assert.Equal(0f, source.Time);
    }

    [Fact]
    public void SoundSourceCanLoopPauseAndStartAtAGivenTime()
    {
        SoundSource source = Source();
        source.Loops = true;
        source.Time = 0.4f;
        source.Play();
        StepFrames(12);
        Assert.Equal(0.1f, source.Time, 1e-3f);
        source.Pause();
        Assert.False(source.IsPlaying);
        StepFrames(10);
        Assert.Equal(0.1f, source.Time, 1e-3f);
        source.Resume();
        source.Time = 0.25f;
        source.Loops = false;
        StepFrames(14);
        Assert.True(source.IsPlaying);
        StepFrames(2);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void EnablingASoundSourceStartsItAndPlayOnceOverlapsIt()
    {
        SoundSource source = Source();
        Assert.False(source.IsPlaying);
        source.Enabled = false;
        source.Enabled = true;
        Assert.True(source.IsPlaying);
        StepFrames(20);
        source.PlayOnce(_half);
        StepFrames(20);
        Assert.True(source.IsPlaying);
        Assert.Equal(0f, source.Time);
        source.SceneObject.SetActive(false);
        Assert.False(source.IsPlaying);
        source.PlayOnce(_half);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void MixerParametersSetTheGainOfGroups()
    {
        SoundMixer mixer = DataAsset.Create<SoundMixer>();
        mixer.Define(SoundMixer.MasterVolume, -6f);
        mixer.Define("Woosh", 0f);
        SoundGroup group = DataAsset.Create<SoundGroup>();
        group.Mixer = mixer;
        group.VolumeParameter = "Woosh";
        group.Volume = -14f;
        Assert.Equal(0.1f, group.Gain, 1e-4f);
        Assert.True(mixer.Set("Woosh", SoundMixer.Silence));
        Assert.Equal(0f, group.Gain);
        Assert.False(mixer.Set("woosh", 0f));
        Assert.True(mixer.TryGet(SoundMixer.MasterVolume, out float volume));
        Assert.Equal(-6f, volume);
    }

    [Fact]
    public void SoundClipIsReadBackWithTheSameSamples()
    {
        float[] stereo = [0f, 0.5f, 0.25f, -1f, 1f, 0f];
        var clip = new SoundClip("stereo", stereo, channels: 2, rate: 22050);
        var file = new MemoryStream();
        ((IPayload)clip).WritePayload(file);
        SoundClip read = SoundClip.Read("copy", file.ToArray());
        Assert.Equal(2, read.Channels);
        Assert.Equal(22050, read.Rate);
        Assert.Equal(3, read.Frames);
        Assert.Equal(clip.Samples, read.Samples);
    }

    [Theory]
    [InlineData("")]
    [InlineData("no sound at all")]
    [InlineData("RIFF....WAVEfmt ")]
    public void DamagedSoundFilesPlayNothing(string content)
    {
        SoundClip clip = SoundClip.Read("broken.wav", System.Text.Encoding.ASCII.GetBytes(content));
        ExpectError("broken.wav");
        SoundSource source = new SceneObject("radio").AddComponent<SoundSource>();
        source.Clip = clip;
        source.Play();
        StepFrames(2);
        Assert.False(source.IsPlaying);
    }
}
