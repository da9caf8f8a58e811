namespace Zorvik.Assets.Sounds;

/// <summary>
/// The game's music, composed and played by code. Other content uses it with <c>content.From&lt;GameMusic, SoundClip&gt;(GameMusic.Menu)</c>.
/// </summary>
internal sealed partial class GameMusic : ContentPiece
{
    public const string Menu = "Music/Menu";
    public const string Race = "Music/Race";
    public const string StartLine = "Music/Start line";
    public const string Result = "Music/Result";

    public override void Build(ContentOutput content)
    {
        (string Path, Func<SoundClip> Play)[] songs =
        [
            (Menu, ComposeMenu),
            (Race, ComposeRace),
            (StartLine, ComposeStartLine),
            (Result, ComposeResult),
        ];
        foreach ((string path, SoundClip clip) in songs.AsParallel().AsOrdered().Select(static song => (song.Path, song.Play())))
            content.Resource(path, clip);
    }
}
