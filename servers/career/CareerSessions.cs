using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Zorvik.Servers;

/// <summary>A player's session with <see cref="CareerService"/>.</summary>
/// <param name="Secret">The game signs its requests with it.</param>
internal sealed record CareerSession(string Token, string Secret, string Account);

/// <summary>The players' sessions with <see cref="CareerService"/>. Their sessions with the backend are separate.</summary>
internal sealed class CareerSessions
{
    private readonly ConcurrentDictionary<string, CareerSession> _byAccount = new();

    public CareerSession Open(string account, string secret) =>
        _byAccount[account] = new CareerSession(Convert.ToHexString(RandomNumberGenerator.GetBytes(16)), secret, account);

    public CareerSession? Find(string account, string token) =>
        _byAccount.TryGetValue(account, out CareerSession? session) && session.Token == token ? session : null;

    public void Close(CareerSession session) => _byAccount.TryRemove(new(session.Account, session));
}
