namespace Zorvik.Assets.Sounds;

/// <summary>Where sounds go, so that the player can turn them: those of the game, those of its menus, and music.</summary>
internal sealed class SoundMixers : SharedAssets
{
    public static readonly SoundGroup Game = Make("Game"), Menus = Make("Menus"), Music = Make("Music");

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        new[] { Game, Menus, Music }.SelectMany(static group => new (string, EngineObject)[]
        {
            ($"Sounds/{group.Name}", group), ($"Sounds/{group.Name} mixer", group.Mixer!),
        });

    private static SoundGroup Make(string name)
    {
        var mixer = new SoundMixer { Name = name };
        mixer.Define(SoundMixer.MasterVolume, 0f);
        return new SoundGroup { Name = name, Mixer = mixer };
    }
}
