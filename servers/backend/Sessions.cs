using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Zorvik.Servers;

/// <summary>A player who is signed in.</summary>
/// <param name="Game">The running game. Empty where it doesn't say.</param>
/// <param name="Turn">Which of its sign-ins this is.</param>
public sealed record Session(string Token, Account Account, string Game, int Turn)
{
    private const long PresenceMilliseconds = 3000;

    private int _openRequests;
    private CancellationTokenSource? _question;
    private long _lastRequest;

    /// <summary>The same account has signed in elsewhere.</summary>
    public bool IsEnded { get; internal set; }

    /// <summary>The player has been told that the services close.</summary>
    internal bool WasNotifiedOfClosing { get; set; }

    /// <summary>The number of the message that the host ends his game now; 0 until it is told.</summary>
    internal long ClosingMessageNumber { get; set; }

    /// <summary>Between two questions a game may load a level, or look for a line that broke.</summary>
    internal bool IsPresent => !IsEnded && (_openRequests > 0 || Environment.TickCount64 - _lastRequest < PresenceMilliseconds);

    /// <summary>A game asks one question at a time: if another is still open, its line broke. The answer tells when that happens to this one.</summary>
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

    /// <summary>Counts what there is to tell.</summary>
    internal SemaphoreSlim MessageSignal { get; } = new(0);
}

/// <summary>One session for each account: signing in elsewhere ends the one before.</summary>
public sealed class Sessions
{
    private readonly ConcurrentDictionary<string, Session> _byToken = new(), _byAccount = new(), _ended = new();
    private readonly Lock _opening = new();

    /// <summary>Whoever was signed in until lately is found too.</summary>
    public Session? Find(string? token) => token is not null && _byToken.TryGetValue(token, out Session? session) ? session : null;

    public Session Open(Account account, string game, int turn)
    {
        lock (_opening)
        {
            Session? previous = _byAccount.GetValueOrDefault(account.Id);
            // It was asked over a line of before, on which nobody waits for the answer any more.
            if (previous is not null && game.Length > 0 && previous.Game == game && turn < previous.Turn) return previous;
            var opened = new Session(Convert.ToHexString(RandomNumberGenerator.GetBytes(16)), account, game, turn);
            _byToken[opened.Token] = opened;
            if (previous is not null)
            {
                if (_ended.GetValueOrDefault(account.Id) is { } old) _byToken.TryRemove(old.Token, out _);
                _ended[account.Id] = previous;
                previous.IsEnded = true;
                previous.MessageSignal.Release();
            }
            _byAccount[account.Id] = opened;
            return opened;
        }
    }

    /// <summary>The account is gone. The game notices that it isn't signed in any more, and asks to be.</summary>
    public void Close(Session session)
    {
        _byToken.TryRemove(session.Token, out _);
        session.MessageSignal.Release();
    }

    public void SignalAll()
    {
        foreach (Session session in _byAccount.Values) session.MessageSignal.Release();
    }

    public void Wake(string account) => _byAccount.GetValueOrDefault(account)?.MessageSignal.Release();
}
