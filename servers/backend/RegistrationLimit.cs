using System.Net;

namespace Zorvik.Servers;

/// <summary>Limits how many accounts each address can create, to protect the host's disk space.</summary>
internal sealed class RegistrationLimit(TimeProvider time)
{
    /// <summary>Enough for a dozen friends behind one address who start over several times.</summary>
    private const int MaxPerHour = 60;

    private static readonly TimeSpan _hour = TimeSpan.FromHours(1);

    private readonly Dictionary<string, (long Since, int Count)> _registrations = [];

    public bool TryRegister(IPAddress from)
    {
        string place = GetNetworkKey(from);
        lock (_registrations)
        {
            foreach ((string other, (long since, _)) in _registrations)
                if (time.GetElapsedTime(since) >= _hour)
                    _registrations.Remove(other);
            (long Since, int Count) registrations = _registrations.GetValueOrDefault(place, (time.GetTimestamp(), 0));
            if (registrations.Count >= MaxPerHour)
                return false;
            _registrations[place] = (registrations.Since, registrations.Count + 1);
            return true;
        }
    }

    /// <summary>Returns an IPv4 address or the first half of an IPv6 address. A machine can freely change the second half.</summary>
    private static string GetNetworkKey(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6)
            address = address.MapToIPv4();
        byte[] bytes = address.GetAddressBytes();
        return Convert.ToHexString(bytes.AsSpan(0, Math.Min(bytes.Length, 8)));
    }
}
