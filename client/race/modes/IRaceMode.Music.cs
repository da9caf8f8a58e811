// The tunes that lie over the race's own while the grid is filmed and when all is over.
public abstract partial class IRaceMode
{
    private bool _hasOtherMusic;

    internal void PlayStartLineMusic()
    {
        if (_musicStartLine != null) PlayOtherMusic([_musicStartLine], _raceIntroMixerGroup);
    }

    internal void PlayLeaderboardMusic() => PlayOtherMusic(_leaderboardMusics, _leaderboardMusicMixerGroup);

    /// <summary>Somebody may try again in the middle of a race, with nothing else to end.</summary>
    internal void PlayOwnMusic()
    {
        if (_hasOtherMusic) MusicManager.TryGetInstance?.PopMusic();
        _hasOtherMusic = false;
    }

    private void PlayOtherMusic(List<SoundClip> musics, SoundGroup? group)
    {
        if (musics.Count == 0 || MusicManager.TryGetInstance is not { } music) return;
        PlayOwnMusic();
        music.PushMusic(musics, shouldLoop: true, chooseRandom: false, group);
        _hasOtherMusic = true;
    }
}
