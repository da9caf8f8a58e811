using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Stores which bundle contains an asset. New bundles can then refer to the asset instead of containing a copy.</summary>
internal static class AssetAddresses
{
    private static readonly ConditionalWeakTable<EngineObject, string> _addresses = [];

    public static void Set(EngineObject asset, string bundle, string name) => _addresses.AddOrUpdate(asset, $"{bundle}:{name}");

    public static void Clear() => _addresses.Clear();

    /// <summary>Returns "bundle:asset", or null if no bundle is known for the asset.</summary>
    public static string? Of(EngineObject asset) => _addresses.TryGetValue(asset, out string? home) ? home : null;
}
