namespace Zorvik.Tests.Sound;

/// <summary>Which music plays after a series of requests.</summary>
public sealed class MusicManagerTests : GameTest
{
    private readonly SoundClip _race = Silence("race", 20f);
    private readonly SoundClip _tune = Silence("tune", 20f);
    private readonly SoundClip _jingle = Silence("jingle", 3f);
    private readonly SoundSource _source;
    private readonly MusicManager _music;

    public MusicManagerTests()
    {
        var holder = new SceneObject("Music");
        _music = holder.AddComponent<MusicManager>();
        _source = holder.AddComponent<SoundSource>();
        StepFrames(1);
    }

    [Fact]
    public void PoppedMusicResumesThePreviousOne()
    {
        _music.PushMusic(_race, shouldLoop: true);
        StepSeconds(0.5f);
        Assert.Equal(0.5f, _source.Volume, 0.03f);
        StepSeconds(4.5f);

        _music.PushMusic(_tune, shouldLoop: true);
        StepSeconds(0.5f);
        AssertPlays(_race, 5.5f);
        Assert.Equal(0.5f, _source.Volume, 0.03f);
        StepSeconds(1f);
        AssertPlays(_tune, 0.5f);
        StepSeconds(2f);
        Assert.Equal(1f, _source.Volume);

        _music.PopMusic();
        StepSeconds(3f);
        AssertPlays(_race, 7f);
        _music.PopMusic();
        StepSeconds(1.1f);
        Assert.Null(_source.Clip);
        Assert.False(_source.IsPlaying);
    }

    [Fact]
    public void MusicReplacedBeforeItWasHeardStartsFromTheBeginning()
    {
        _music.PushMusic(_race, shouldLoop: true, shouldCut: true);
        StepSeconds(5f);
        _music.PushMusic(_tune, shouldLoop: true);
        StepSeconds(0.2f);
        _music.PushMusic(_jingle, shouldLoop: true);
        StepSeconds(2.5f);
        AssertPlays(_jingle, 1.5f);
        _music.PopMusic();
        StepSeconds(2f);
        AssertPlays(_tune, 1f);
    }

    [Fact]
    public void PlaylistContinuesAfterAnInterruption()
    {
        _music.PushMusic([_jingle, _tune], shouldLoop: true, chooseRandom: false, shouldCut: true);
        StepSeconds(2f);
        _music.PushMusic(_jingle, shouldLoop: false, shouldCut: true);
        StepSeconds(2.9f);
        AssertPlays(_jingle, 2.9f);
        // A second of silence follows. Then the first clip restarts from its beginning, because it was cut off without a fade.
        StepSeconds(2f);
        AssertPlays(_jingle, 0.9f);

        // A clip that was faded out continues where it was interrupted. The next clip starts from its beginning.
        StepSeconds(0.6f);
        _music.PushMusic(_race, shouldLoop: true);
        StepSeconds(3f);
        _music.PopMusic();
        StepSeconds(1.2f);
        AssertPlays(_jingle, 1.7f);
        StepSeconds(1.6f);
        AssertPlays(_tune, 0.3f);
    }

    [Fact]
    public void PauseStopsCurrentAndNewMusic()
    {
        _music.PushMusic([_jingle, _tune], shouldLoop: true, chooseRandom: false, shouldCut: true);
        StepSeconds(2f);
        _music.PauseMusic();
        StepSeconds(5f);
        AssertPlays(_jingle, 2f);
        _music.PushMusic(_race, shouldLoop: true, shouldCut: true);
        StepSeconds(5f);
        Assert.False(_source.IsPlaying);
        _music.ResumeMusic();
        StepSeconds(1f);
        AssertPlays(_race, 1f);

        _music.ClearStack(fade: false);
        Assert.Null(_source.Clip);
    }

    [Fact]
    public void PlaylistSkipsAnEmptyMusicClip()
    {
        _music.PushMusic([new SoundClip("empty", []), _tune], shouldLoop: true, chooseRandom: false, shouldCut: true);
        StepSeconds(1f);
        Assert.Same(_tune, _source.Clip);
    }

    private void AssertPlays(SoundClip clip, float time)
    {
        Assert.Same(clip, _source.Clip);
        Assert.Equal(time, _source.Time, 0.12f);
    }

    private static SoundClip Silence(string name, float seconds) => new(name, new float[(int)(seconds * 1000f)], rate: 1000);

    private static void StepSeconds(float seconds) => StepFrames((int)MathF.Round(seconds * 60f));
}
