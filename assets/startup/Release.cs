namespace Zorvik.Assets;

public static class Release
{
    /// <summary>Must increase with each release. Hosts can list the versions that they accept.</summary>
    public const string Version = "1.3.3";
}
