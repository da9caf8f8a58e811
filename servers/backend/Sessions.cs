using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Threading.Channels;

namespace Zorvik.Servers;

/// <summary>A player who is signed in, and what the backend still wants to tell them.</summary>
public sealed record Session(string Token, Account Account, string Login)
{
    public Channel<string> Messages { get; } = Channel.CreateUnbounded<string>();
}

/// <summary>One session for each account: signing in elsewhere ends the one before.</summary>
public sealed class Sessions
{
    private readonly ConcurrentDictionary<string, Session> _byToken = new(), _byAccount = new();

    public Session? Find(string? token) => token is not null && _byToken.TryGetValue(token, out Session? session) ? session : null;

    /// <summary>Answers the session that the new one has ended, if any.</summary>
    public Session? Open(Account account, string login, out Session opened)
    {
        opened = new Session(Convert.ToHexString(RandomNumberGenerator.GetBytes(16)), account, login);
        _byToken[opened.Token] = opened;
        Session? previous = _byAccount.GetValueOrDefault(account.Id);
        _byAccount[account.Id] = opened;
        if (previous is not null) _byToken.TryRemove(previous.Token, out _);
        return previous;
    }
}
