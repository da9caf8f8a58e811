// The music that replaces the race's own during the intro cinematic and after the finish.
public abstract partial class IRaceMode
{
    private bool _hasOtherMusic;

    internal void PlayStartLineMusic()
    {
        if (_musicStartLine != null)
            PlayOtherMusic([_musicStartLine], _raceIntroMixerGroup);
    }

    internal void PlayLeaderboardMusic() => PlayOtherMusic(_leaderboardMusics, _leaderboardMusicMixerGroup);

    /// <summary>Ends the music of the intro cinematic or of the results. The race's own music then plays again.</summary>
    internal void PlayOwnMusic()
    {
        if (_hasOtherMusic)
            MusicManager.TryGetInstance?.PopMusic();
        _hasOtherMusic = false;
    }

    private void PlayOtherMusic(List<SoundClip> musics, SoundGroup? group)
    {
        if (musics.Count == 0 || MusicManager.TryGetInstance is not { } music)
            return;
        PlayOwnMusic();
        music.PushMusic(musics, shouldLoop: true, chooseRandom: false, group);
        _hasOtherMusic = true;
    }
}
