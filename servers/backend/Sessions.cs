using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Zorvik.Servers;

/// <summary>A player who is signed in.</summary>
/// <param name="Game">Identifies the running game. Empty if the game doesn't send it.</param>
/// <param name="Turn">The number of this sign-in within the running game.</param>
public sealed record Session(string Token, Account Account, string Game, int Turn)
{
    private const long PresenceMilliseconds = 3000;

    private int _openRequests;
    private CancellationTokenSource? _question;
    private long _lastRequest;

    /// <summary>Whether a later sign-in to the same account has replaced this session.</summary>
    public bool IsEnded { get; internal set; }

    /// <summary>The version of the player's game, or an empty text if it is unknown.</summary>
    internal string GameVersion { get; set; } = "";

    /// <summary>Whether the player was notified that maintenance has begun.</summary>
    internal bool WasNotifiedOfMaintenance { get; set; }

    /// <summary>
    /// Number of the message that tells this player that the host is leaving; 0 until it is sent. The host is the player whose game runs the
    /// services.
    /// </summary>
    internal long ClosingMessageNumber { get; set; }

    /// <summary>Whether the player is still connected. A short pause between requests doesn't count as a disconnection.</summary>
    internal bool IsPresent => !IsEnded && (_openRequests > 0 || Environment.TickCount64 - _lastRequest < PresenceMilliseconds);

    /// <summary>Begins a request for messages. The returned token is cancelled when the game sends the next request.</summary>
    internal CancellationToken BeginRequest()
    {
        Interlocked.Increment(ref _openRequests);
        var question = new CancellationTokenSource();
        Interlocked.Exchange(ref _question, question)?.Cancel();
        return question.Token;
    }

    internal void EndRequest()
    {
        _lastRequest = Environment.TickCount64;
        Interlocked.Decrement(ref _openRequests);
    }

    /// <summary>Signals that there are messages to send.</summary>
    internal SemaphoreSlim MessageSignal { get; } = new(0);
}

/// <summary>Holds one session per account. Signing in again ends the previous session.</summary>
public sealed class Sessions
{
    private readonly ConcurrentDictionary<string, Session> _byToken = new();
    private readonly ConcurrentDictionary<string, Session> _byAccount = new();
    private readonly ConcurrentDictionary<string, Session> _ended = new();
    private readonly Lock _opening = new();

    /// <summary>Finds a session by its token. The session may have ended because of a later sign-in.</summary>
    public Session? Find(string? token) => token is not null && _byToken.TryGetValue(token, out Session? session) ? session : null;

    /// <summary>Finds the latest session of an account.</summary>
    internal Session? FindLatest(string account) => _byAccount.GetValueOrDefault(account);

    public Session Open(Account account, string game, int turn)
    {
        lock (_opening)
        {
            Session? previous = _byAccount.GetValueOrDefault(account.Id);
            // The game has already signed in again, so this older request changes nothing.
            if (previous is not null && game.Length > 0 && previous.Game == game && turn < previous.Turn)
                return previous;
            var opened = new Session(Convert.ToHexString(RandomNumberGenerator.GetBytes(16)), account, game, turn);
            _byToken[opened.Token] = opened;
            if (previous is not null)
            {
                if (_ended.GetValueOrDefault(account.Id) is { } old)
                    _byToken.TryRemove(old.Token, out _);
                _ended[account.Id] = previous;
                previous.IsEnded = true;
                previous.MessageSignal.Release();
            }
            _byAccount[account.Id] = opened;
            return opened;
        }
    }

    /// <summary>Closes the session of an account that no longer exists. The game then signs in again.</summary>
    public void Close(Session session)
    {
        _byToken.TryRemove(session.Token, out _);
        session.MessageSignal.Release();
    }

    public void SignalAll()
    {
        foreach (Session session in _byAccount.Values)
            session.MessageSignal.Release();
    }

    public void SignalMessages(string account) => _byAccount.GetValueOrDefault(account)?.MessageSignal.Release();
}
