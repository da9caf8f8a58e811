namespace Zorvik.Network;

/// <summary>Maximum sizes of responses in bytes, after decompression.</summary>
public static class MaxResponseSizes
{
    public const int Default = 4 * 1024 * 1024;
    public const int GameData = 32 * 1024 * 1024;
}
