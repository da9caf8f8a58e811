namespace Zorvik.Tests.Sound;

/// <summary>Sounds that are played from templates.</summary>
public sealed class SoundManagerTests : GameTest
{
    private readonly SceneObject _parent = new("Board");
    private readonly SoundSource _horn = Template("Horn", volume: 0.8f);
    private readonly SoundSource _bell = Template("Bell", volume: 0.5f);

    private static AudioSoundManager Manager => AudioSoundManager.Instance;

    [Fact]
    public void EachObjectReusesAtMostFiveSourcesPerSound()
    {
        SoundSource[] played = [.. Enumerable.Range(0, 5).Select(_ => Manager.PlayAudioSource(_horn, _parent)!)];
        Assert.Equal(5, played.Distinct().Count());
        Assert.All(played, source => Assert.Same(_parent.Transform, source.Transform.Parent));
        Assert.Null(Manager.PlayAudioSource(_horn, _parent));
        Assert.Null(Manager.TryPlayAudioSource(_horn, _parent));
        Assert.NotNull(Manager.PlayAudioSource(_bell, _parent));

        Assert.Same(played[0], Manager.ForcePlayAudioSource(_horn, _parent));
        Assert.Equal(1, played.Count(static source => source.IsPlaying));
        // Stopping one of the played sources has the same effect as stopping their template.
        Manager.TryStopAudioSource(played[3], _parent);
        Assert.DoesNotContain(played, static source => source.IsPlaying);
        Assert.Same(played[4], Manager.TryPlayAudioSource(_horn, _parent));

        Destroy();
        Assert.Null(Manager.GetAllAudioSources(_horn, new SceneObject("Other")));
        Assert.Empty(Manager.GetAllAudioSources(_horn, _parent)!);
    }

    [Fact]
    public void ReusedSourcesStartWithTheirOwnVolume()
    {
        for (int i = 0; i < 3; i++)
        {
            SoundSource quiet = Manager.PlayAudioSource(_horn, _parent, volumeMultiplier: 0.25f)!;
            Assert.Equal(0.2f, quiet.Volume, 1e-4f);
            Manager.TryStopAudioSource(_horn, _parent);
        }

        SoundSource first = Manager.PlayAudioSource(_horn, _parent)!;
        SoundSource bell = Manager.PlayAudioSource(_bell, _parent)!;
        Manager.TryStopAudioSource(_horn, _parent, useCrossfade: true, crossfadeTime: 1f);
        StepFrames(30);
        Assert.Equal(0.4f, first.Volume, 0.03f);
        // The bell's source is still in use. The horn's source is fading out, so the horn can use it again.
        Assert.NotSame(bell, Manager.PlayAudioSource(_bell, _parent));
        Assert.Same(first, Manager.PlayAudioSource(_horn, _parent));
        StepFrames(90);
        Assert.True(first.IsPlaying);
        Assert.Equal(0.8f, first.Volume, 1e-4f);

        Manager.TryStopAudioSource(_horn, _parent, useCrossfade: true, crossfadeTime: 0.5f, deleteAudioSource: true);
        StepFrames(15);
        Assert.True(first.IsPlaying);
        StepFrames(20);
        Assert.True(first == null);
    }

    [Fact]
    public void PauseMutesPlayingAndNewSounds()
    {
        SoundSource horn = Manager.PlayAudioSource(_horn, _parent)!;
        Manager.PauseSounds();
        SoundSource bell = Manager.PlayAudioSource(_bell, _parent, useCrossfade: true, crossfadeTime: 0.1f)!;
        Manager.PauseSounds();
        Assert.True(horn.IsMuted && bell.IsMuted && horn.IsPlaying);
        Manager.ResumeSounds();
        Assert.False(horn.IsMuted || bell.IsMuted);
    }

    [Fact]
    public void RandomSoundFollowsTheWeightsWithoutRepeats()
    {
        var variety = new SceneObject("Variety").AddComponent<EnhancedAudioComponent>();
        SoundSource never = Template("Never", 1f);
        variety.AudioSources = [_horn, never, _bell];
        variety.RandomWeights = [3f, 0f, 1f];
        int horns = Enumerable.Range(0, 400).Count(_ => variety.GetRandomAudioSource() == _horn);
        Assert.InRange(horns, 250, 350);
        Assert.Equal([never, _bell, _horn], variety.AudioSources);
        Assert.Equal([0f, 1f, 3f], variety.RandomWeights);

        variety.AvoidSameAudioSourceTwice = true;
        SoundSource? last = null;
        for (int i = 0; i < 20; i++)
        {
            SoundSource? drawn = variety.GetRandomAudioSource();
            Assert.True(drawn == _horn || drawn == _bell);
            Assert.NotSame(last, drawn);
            last = drawn;
        }

        variety.AudioSources = [_horn];
        variety.RandomWeights = [1f];
        variety.LowerRandomVolumeRange = -6f;
        variety.UpperRandomVolumeRange = -6f;
        variety.LowerRandomPitchRange = 5f;
        variety.UpperRandomPitchRange = 3f;
        SoundSource played = Manager.PlayAudioSource(variety, _parent)!;
        SoundSource again = Manager.PlayAudioSource(variety, _parent)!;
        Assert.Equal((0.501f, 3f), (MathF.Round(played.Volume, 3), played.Pitch));
        Assert.NotSame(played, again);

        variety.RandomWeights = [0f];
        Assert.Null(Manager.PlayAudioSource(variety, _parent));
        ExpectError("isn't supposed to happen");
    }

    private void Destroy()
    {
        foreach (SoundSource source in Manager.GetAllAudioSources(_horn, _parent)!)
            EngineObject.DestroyNow(source.SceneObject);
    }

    private static SoundSource Template(string name, float volume)
    {
        var source = new SceneObject(name).AddComponent<SoundSource>();
        source.Clip = new SoundClip(name, new float[10_000], rate: 1000);
        source.PlaysOnWake = false;
        source.Volume = volume;
        return source;
    }
}
