using System.Net;

namespace Zorvik.Servers;

/// <summary>Limits how many accounts each network can create, to protect the host's disk space.</summary>
internal sealed class RegistrationLimit(TimeProvider time)
{
    /// <summary>Enough for a dozen friends behind one address who start over several times.</summary>
    private const int MaxPerHour = 60;

    private static readonly TimeSpan _hour = TimeSpan.FromHours(1);

    private readonly Dictionary<IPAddress, (long Since, int Count)> _registrations = [];

    public bool TryRegister(IPAddress from)
    {
        IPAddress network = ClientNetwork.Find(from);
        lock (_registrations)
        {
            foreach ((IPAddress other, (long since, _)) in _registrations)
                if (time.GetElapsedTime(since) >= _hour)
                    _registrations.Remove(other);
            (long Since, int Count) registrations = _registrations.GetValueOrDefault(network, (time.GetTimestamp(), 0));
            if (registrations.Count >= MaxPerHour)
                return false;
            _registrations[network] = (registrations.Since, registrations.Count + 1);
            return true;
        }
    }
}
