using System.Net;

namespace Zorvik.Servers;

/// <summary>Counts the new accounts that each address asks for, so that nobody fills the host's disk with them.</summary>
internal sealed class Newcomers(TimeProvider time)
{
    /// <summary>A dozen friends behind one address, who begin anew several times, stay below.</summary>
    private const int MostInAnHour = 60;

    private static readonly TimeSpan _hour = TimeSpan.FromHours(1);

    private readonly Dictionary<string, (long Since, int Count)> _asked = [];

    public bool MayCome(IPAddress from)
    {
        string place = PlaceOf(from);
        lock (_asked)
        {
            foreach ((string other, (long since, _)) in _asked)
                if (time.GetElapsedTime(since) >= _hour) _asked.Remove(other);
            (long Since, int Count) asked = _asked.GetValueOrDefault(place, (time.GetTimestamp(), 0));
            if (asked.Count >= MostInAnHour) return false;
            _asked[place] = (asked.Since, asked.Count + 1);
            return true;
        }
    }

    /// <summary>Of the new addresses a single machine has as many as it likes, but their first half is the same.</summary>
    private static string PlaceOf(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) address = address.MapToIPv4();
        byte[] bytes = address.GetAddressBytes();
        return Convert.ToHexString(bytes.AsSpan(0, Math.Min(bytes.Length, 8)));
    }
}
