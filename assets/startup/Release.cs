namespace Zorvik.Assets;

public static class Release
{
    /// <summary>
    /// Increases with each release. Hosts that don't support older games list the accepted versions, and players are told about the update.
    /// </summary>
    public const string Version = "1.2.1";
}
