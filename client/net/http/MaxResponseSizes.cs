namespace Zorvik.Network;

/// <summary>The most that replies may take, in bytes and unpacked, by what was asked for. Bundles have the transfer's own limit.</summary>
public static class MaxResponseSizes
{
    public const int Default = 4 * 1024 * 1024;
    public const int GameData = 32 * 1024 * 1024;
}
