namespace Zorvik.Tests.Sound;

public sealed class SoundEventTests : EngineTest
{
    private readonly SoundEventPlayer _player = new SceneObject("car").AddComponent<SoundEventPlayer>();

    public SoundEventTests()
    {
        _player.Add(Make("Engine", loops: true));
        _player.Add(Make("Shift", loops: false));
    }

    private static SoundEvent Make(string name, bool loops)
    {
        SoundEvent sound = DataAsset.Create<SoundEvent>();
        sound.Name = name;
        var layer = new SoundLayer
        {
            _clip = new SoundClip(name, new float[4800]),
            _loops = loops,
            _volume = 0.5f,
        };
        layer._volumes.Add(new SoundCurve("load", AnimationCurve.Linear((0f, 0.2f), (1f, 1f))));
        layer._pitches.Add(new SoundCurve("rpm", AnimationCurve.Linear((0f, 0f), (10000f, 2f))));
        sound._layers.Add(layer);
        return sound;
    }

    [Fact]
    public void SoundLayersReactOnlyToParametersOfTheirOwnEvent()
    {
        Assert.True(_player.Play("Engine"));
        _player.Set("Engine", "load", 1f);
        _player.Set("Engine", "rpm", 5000f);
        _player.Set("Shift", "rpm", 9000f);
        _player.Set("Engine", "nobody listens to this", 3f);
        _player.Volume = 0.5f;
        StepFrames(1);
        SoundSource source = _player.GetComponent<SoundSource>()!;
        Assert.Equal((0.25f, 1f), (source.Volume, source.Pitch));
        _player.SetPitch("Engine", 1.5f);
        _player.Set("Engine", "load", 0f);
        StepFrames(1);
        Assert.Equal((0.05f, 1.5f), (source.Volume, source.Pitch));
    }

    [Fact]
    public void OneShotSoundEventsEndWhileLoopingOnesStayActive()
    {
        foreach (string name in new[] { "Engine", "Shift" })
        {
            _player.Play(name);
            _player.Set(name, "rpm", 5000f);
        }
        StepFrames(30);
        Assert.True(_player.IsActive("Engine"));
        Assert.False(_player.IsActive("Shift"));
        Assert.False(_player.Play("Horn"));
        _player.StopAll();
        Assert.False(_player.IsActive("Engine"));
        _player.EnsurePlaying("Engine");
        Assert.True(_player.IsActive("Engine"));
    }
}
