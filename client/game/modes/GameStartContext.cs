/// <summary>The scene and mode in which the game begins.</summary>
[Storable]
public sealed class GameStartContext
{
    [Authored]
    internal string _startScene = "";

    [Authored]
    internal GameManager.DunvikGameModes _startMode;

    public string StartScene => _startScene;
    public GameManager.DunvikGameModes StartMode => _startMode;
}
