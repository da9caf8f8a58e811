namespace Zorvik.Assets.Sounds;

/// <summary>The groups of sounds with separate volumes.</summary>
internal sealed class SoundMixers : SharedAssets
{
    /// <summary>In decibels. Engines and menus are louder than music.</summary>
    private const float MusicVolume = -5f;

    public static readonly SoundGroup Game = Make("Game");
    public static readonly SoundGroup Menus = Make("Menus");
    public static readonly SoundGroup Music = Make("Music", MusicVolume);

    /// <summary>Mixer parameter for the volume of ambient sounds. They get quieter as the player gets faster.</summary>
    public const string SurroundingsVolume = "SurroundingsVolume";

    /// <summary>Mixer parameter for the volume of passing sounds. They get louder as the player gets faster.</summary>
    public const string PassingVolume = "PassingVolume";

    /// <summary>Ambient sounds of a circuit.</summary>
    public static readonly SoundGroup Surroundings = MakePart("Surroundings", SurroundingsVolume);

    /// <summary>The air noise that objects reflect as cars pass them.</summary>
    public static readonly SoundGroup Passing = MakePart("Passing", PassingVolume);

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        new[] { Game, Menus, Music }
            .SelectMany(static group =>
                new (string, EngineObject)[] { ($"Sounds/{group.Name}", group), ($"Sounds/{group.Name} mixer", group.Mixer!) }
            )
            .Append(("Sounds/Surroundings", Surroundings))
            .Append(("Sounds/Passing", Passing));

    private static SoundGroup Make(string name, float volume = 0f)
    {
        var mixer = new SoundMixer { Name = name };
        mixer.Define(SoundMixer.MasterVolume, volume);
        return new SoundGroup { Name = name, Mixer = mixer };
    }

    /// <summary>Creates a group within the game's sounds. It is silent until a race sets its volume.</summary>
    private static SoundGroup MakePart(string name, string volume)
    {
        Game.Mixer!.Define(volume, SoundMixer.Silence);
        return new SoundGroup
        {
            Name = name,
            Mixer = Game.Mixer,
            VolumeParameter = volume,
        };
    }
}
