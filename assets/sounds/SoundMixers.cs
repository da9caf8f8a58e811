namespace Zorvik.Assets.Sounds;

/// <summary>Where sounds go, so that the player can turn them: those of the game, those of its menus, and music.</summary>
internal sealed class SoundMixers : SharedAssets
{
    /// <summary>In decibels: engines and menus are heard over music.</summary>
    private const float MusicVolume = -5f;

    public static readonly SoundGroup Game = Make("Game"), Menus = Make("Menus"), Music = Make("Music", MusicVolume);

    /// <summary>Turned down as the player gets faster; silent until a race turns it up.</summary>
    public const string SurroundingsVolume = "SurroundingsVolume";

    /// <summary>What is heard around a circuit.</summary>
    public static readonly SoundGroup Surroundings = MakeSurroundings();

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        new[] { Game, Menus, Music }.SelectMany(static group => new (string, EngineObject)[]
        {
            ($"Sounds/{group.Name}", group), ($"Sounds/{group.Name} mixer", group.Mixer!),
        }).Append(("Sounds/Surroundings", Surroundings));

    private static SoundGroup Make(string name, float volume = 0f)
    {
        var mixer = new SoundMixer { Name = name };
        mixer.Define(SoundMixer.MasterVolume, volume);
        return new SoundGroup { Name = name, Mixer = mixer };
    }

    private static SoundGroup MakeSurroundings()
    {
        Game.Mixer!.Define(SurroundingsVolume, SoundMixer.Silence);
        return new SoundGroup { Name = "Surroundings", Mixer = Game.Mixer, VolumeParameter = SurroundingsVolume };
    }
}
