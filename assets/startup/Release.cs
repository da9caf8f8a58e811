namespace Zorvik.Assets;

public static class Release
{
    /// <summary>Rises with each release. Hosts that can't play with an older game name the versions that they take, and players hear of the update.</summary>
    public const string Version = "1.2.1";
}
