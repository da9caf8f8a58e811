using System.Net;

namespace Zorvik.Servers;

/// <summary>Identifies the networks that requests come from, for limits that a single machine can't avoid.</summary>
internal static class ClientNetwork
{
    private const int IPv6PrefixBytes = 8;

    /// <summary>Returns an IPv4 address, or the first half of an IPv6 address. A machine can freely change the second half.</summary>
    public static IPAddress Find(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6)
            return address.MapToIPv4();
        byte[] bytes = address.GetAddressBytes();
        bytes.AsSpan(Math.Min(bytes.Length, IPv6PrefixBytes)).Clear();
        return new IPAddress(bytes);
    }
}
