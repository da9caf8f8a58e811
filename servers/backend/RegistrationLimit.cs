using System.Net;

namespace Zorvik.Servers;

/// <summary>Counts the new accounts that each address asks for, so that nobody fills the host's disk with them.</summary>
internal sealed class RegistrationLimit(TimeProvider time)
{
    /// <summary>A dozen friends behind one address, who begin anew several times, stay below.</summary>
    private const int MaxPerHour = 60;

    private static readonly TimeSpan _hour = TimeSpan.FromHours(1);

    private readonly Dictionary<string, (long Since, int Count)> _registrations = [];

    public bool TryRegister(IPAddress from)
    {
        string place = GetNetworkKey(from);
        lock (_registrations)
        {
            foreach ((string other, (long since, _)) in _registrations)
                if (time.GetElapsedTime(since) >= _hour) _registrations.Remove(other);
            (long Since, int Count) asked = _registrations.GetValueOrDefault(place, (time.GetTimestamp(), 0));
            if (asked.Count >= MaxPerHour) return false;
            _registrations[place] = (asked.Since, asked.Count + 1);
            return true;
        }
    }

    /// <summary>Of the new addresses a single machine has as many as it likes, but their first half is the same.</summary>
    private static string GetNetworkKey(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) address = address.MapToIPv4();
        byte[] bytes = address.GetAddressBytes();
        return Convert.ToHexString(bytes.AsSpan(0, Math.Min(bytes.Length, 8)));
    }
}
