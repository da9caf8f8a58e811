namespace Zorvik.Network;

/// <summary>Maximum sizes of responses after decompression in bytes, by their content. Bundles have the transfer's own limit.</summary>
public static class MaxResponseSizes
{
    public const int Default = 4 * 1024 * 1024;
    public const int GameData = 32 * 1024 * 1024;
}
