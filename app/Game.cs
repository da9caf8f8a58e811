namespace Kivo;

/// <summary>Puts the game together.</summary>
internal static class Game
{
    public static void Start(GameOptions options)
    {
        GameLoop.Start(options);
    }
}
