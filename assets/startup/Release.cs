namespace Zorvik.Assets;

public static class Release
{
    /// <summary>Must increase with each release. Hosts can list the versions that they accept.</summary>
    public static string Version => Join(1, 3, 3);

    /// <summary>Requires three numbers, because the game can't sign in with a shorter version.</summary>
    private static string Join(int major, int minor, int patch) => $"{major}.{minor}.{patch}";
}
