namespace Zorvik.Assets.Sounds;

/// <summary>Where sounds go, so that the player can turn them: those of the game, those of its menus, and music.</summary>
internal sealed class SoundMixers : SharedAssets
{
    /// <summary>In decibels: engines and menus are heard over music.</summary>
    private const float MusicVolume = -5f;

    public static readonly SoundGroup Game = Make("Game"), Menus = Make("Menus"), Music = Make("Music", MusicVolume);

    /// <summary>Turned down as the player gets faster; silent until a race turns it up.</summary>
    public const string SurroundingsVolume = "SurroundingsVolume";

    /// <summary>Turned up as the player gets faster.</summary>
    public const string PassingVolume = "PassingVolume";

    /// <summary>What is heard around a circuit.</summary>
    public static readonly SoundGroup Surroundings = MakePart("Surroundings", SurroundingsVolume);

    /// <summary>What throws the air back as cars pass it.</summary>
    public static readonly SoundGroup Passing = MakePart("Passing", PassingVolume);

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        new[] { Game, Menus, Music }.SelectMany(static group => new (string, EngineObject)[]
        {
            ($"Sounds/{group.Name}", group), ($"Sounds/{group.Name} mixer", group.Mixer!),
        }).Append(("Sounds/Surroundings", Surroundings)).Append(("Sounds/Passing", Passing));

    private static SoundGroup Make(string name, float volume = 0f)
    {
        var mixer = new SoundMixer { Name = name };
        mixer.Define(SoundMixer.MasterVolume, volume);
        return new SoundGroup { Name = name, Mixer = mixer };
    }

    /// <summary>A part of the game's sounds with a volume of its own, silent until a race turns it up.</summary>
    private static SoundGroup MakePart(string name, string volume)
    {
        Game.Mixer!.Define(volume, SoundMixer.Silence);
        return new SoundGroup { Name = name, Mixer = Game.Mixer, VolumeParameter = volume };
    }
}
