namespace Zorvik.Assets.Sounds;

/// <summary>Where sounds go, so that the player can turn them: those of the game, those of its menus, and music.</summary>
internal sealed class SoundMixers : SharedAssets
{
    /// <summary>In decibels: engines and menus are heard over music.</summary>
    private const float MusicVolume = -5f;

    public static readonly SoundGroup Game = Make("Game"), Menus = Make("Menus"), Music = Make("Music", MusicVolume);

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        new[] { Game, Menus, Music }.SelectMany(static group => new (string, EngineObject)[]
        {
            ($"Sounds/{group.Name}", group), ($"Sounds/{group.Name} mixer", group.Mixer!),
        });

    private static SoundGroup Make(string name, float volume = 0f)
    {
        var mixer = new SoundMixer { Name = name };
        mixer.Define(SoundMixer.MasterVolume, volume);
        return new SoundGroup { Name = name, Mixer = mixer };
    }
}
