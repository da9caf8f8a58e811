using System.Collections;
using System.Diagnostics;

namespace Zorvik.Network;

/// <summary>
/// Sends web requests to the backend. <see cref="WebTransfer.DefaultHandler"/> decides whether they stay in this process or use the network.
/// </summary>
public sealed class WebRequestLink : IRequestLink
{
    private const float SecondsBetweenTries = 1f;

    /// <summary>The number of failures in a row after which a connection is lost.</summary>
    private const int MaxAttempts = 5;

    /// <summary>
    /// The real time after which a request for messages is aborted. The services respond much earlier, even if there are no messages.
    /// </summary>
    private static readonly TimeSpan _serverTimeout = TimeSpan.FromMinutes(1);

    private static readonly string _game = Guid.NewGuid().ToString("N");
    private static int _signInCount;

    private readonly List<WebTransfer> _transfers = [];
    private string _address = "";
    private string _session = "";

    // The player whose messages were read last, and the number of the last message.
    private string _user = "";
    private long _lastMessage;
    private JSONClass? _authentication;
    private bool _isAvailable;
    private int _closeCount;

    /// <summary>Whether the game has called <see cref="Disconnect"/>, after which open requests get no response.</summary>
    private bool _isClosedByGame;
    private RoutineEx? _searchRoutine;
    private RoutineEx? _messageRoutine;

    public event Action<bool>? AvailabilityChanged;
    public event Action<string, JSONNode>? MessageReceived;

    public bool IsAuthenticated => _isAvailable && _session.Length > 0;
    public string Session => _session;

    public void Connect(string address)
    {
        Disconnect();
        _address = address;
        _isClosedByGame = false;
        _searchRoutine = RoutineManager.Start(SearchForServer());
    }

    public void Reconnect()
    {
        Close();
        _isClosedByGame = false;
        _searchRoutine = RoutineManager.Start(SearchForServer());
    }

    public void Disconnect()
    {
        _authentication = null;
        _isClosedByGame = true;
        Close();
    }

    public void Send(JSONClass request, Action<JSONNode?> onAnswer) => RoutineManager.Start(SendRequest(request, onAnswer));

    private void Close()
    {
        _closeCount++;
        RoutineManager.Stop(_searchRoutine);
        foreach (WebTransfer transfer in _transfers.ToArray())
            transfer.Abort();
        _transfers.Clear();
        HandleConnectionLost();
    }

    private IEnumerator SearchForServer()
    {
        while (!_isAvailable)
        {
            // Sign the player in again before reporting the connection.
            JSONClass greeting = _authentication ?? new JSONClass { [BackendProtocol.Kind] = BackendProtocol.Hello };
            JSONNode? answer = null;
            yield return SendRequest(greeting, reply => answer = reply);
            if (answer is null)
            {
                yield return SecondsBetweenTries;
                continue;
            }
            SetAvailable(true);
            // The services have lost or closed the account, so they would refuse all further requests.
            if (greeting == _authentication && _session.Length == 0)
                MessageReceived?.Invoke(BackendProtocol.Authentication, answer[BackendProtocol.Errors] ?? new JSONClass());
        }
    }

    private IEnumerator SendRequest(JSONClass request, Action<JSONNode?> onAnswer)
    {
        string asker = _session;
        WebTransfer? transfer = null;
        yield return SendWithRetries(BackendProtocol.Path, request, ended => transfer = ended);
        if (transfer is null)
        {
            // The link was closed. After a reconnection, the caller gets null and can repeat the request. After `Disconnect`, it gets no response.
            if (!_isClosedByGame)
                onAnswer(null);
            yield break;
        }
        JSONNode? answer = transfer.Error.Length == 0 ? JSONNode.Parse(transfer.Text) : null;
        if (answer?[BackendProtocol.Session].AsText is { Length: > 0 } session)
            SignIn(session, request);
        if (answer?[BackendProtocol.Errors]?[BackendProtocol.Authentication].AsText == BackendProtocol.NotAuthorized)
        {
            // The session has ended. The request for messages finds out why, so report the failure only after that.
            answer = null;
            while (asker.Length > 0 && _session == asker)
                yield return null;
        }
        onAnswer(answer);
        if (transfer.IsNetworkError)
            HandleConnectionLost();
    }

    /// <summary>
    /// Sends a request, and repeats it after network errors. All attempts have the same request ID, so the services execute the request only once.
    /// </summary>
    private IEnumerator SendWithRetries(string path, JSONClass request, Action<WebTransfer> onEnd)
    {
        int departures = _closeCount;
        for (int tries = 1; departures == _closeCount; tries++)
        {
            request[BackendProtocol.Session] = _session;
            if (request[BackendProtocol.Kind].AsText == BackendProtocol.Authentication)
            {
                request[BackendProtocol.Game] = _game;
                _signInCount++;
                request[BackendProtocol.Turn] = _signInCount;
            }
            var form = new WebForm();
            form.AddField(BackendProtocol.Field, request.ToString());
            WebTransfer transfer = WebTransfer.Post(_address + path, form, mostBytes: MaxResponseSizes.Default);
            transfer.IsLongPoll = path == BackendProtocol.MessagesPath;
            _transfers.Add(transfer);
            long start = Stopwatch.GetTimestamp();
            while (!transfer.IsDone)
            {
                // A connection can die without an error, for example while this machine is asleep. Other requests have their own timeouts.
                if (transfer.IsLongPoll && Stopwatch.GetElapsedTime(start) > _serverTimeout)
                    transfer.Abort();
                yield return null;
            }
            if (!_transfers.Remove(transfer))
                yield break;
            if (!transfer.IsNetworkError || !_isAvailable || tries == MaxAttempts)
            {
                onEnd(transfer);
                yield break;
            }
            yield return SecondsBetweenTries;
        }
    }

    private void SignIn(string session, JSONClass request)
    {
        string user = request[BackendProtocol.UserName].AsText;
        if (_user != user)
        {
            _user = user;
            _lastMessage = 0;
        }
        _authentication = request;
        _session = session;
        RoutineManager.Stop(_messageRoutine);
        _messageRoutine = RoutineManager.Start(ListenForMessages());
    }

    private IEnumerator ListenForMessages()
    {
        while (true)
        {
            WebTransfer? transfer = null;
            yield return SendWithRetries(BackendProtocol.MessagesPath, new JSONClass { [BackendProtocol.Number] = _lastMessage }, ended =>
                transfer = ended
            );
            if (transfer is null)
                yield break;
            if (transfer.Error.Length > 0)
            {
                HandleConnectionLost();
                yield break;
            }
            foreach (JSONNode? message in JSONNode.Parse(transfer.Text).AsArray)
            {
                long number = message![BackendProtocol.Number].AsLong;
                if (number <= _lastMessage)
                    continue;
                _lastMessage = number;
                string code = message[BackendProtocol.ExtensionCode].AsText;
                MessageReceived?.Invoke(code, message[BackendProtocol.Data] ?? new JSONClass());
                if (code == BackendProtocol.SessionTerminated)
                    yield break;
            }
        }
    }

    private void HandleConnectionLost()
    {
        RoutineManager.Stop(_messageRoutine);
        _session = "";
        SetAvailable(false);
    }

    private void SetAvailable(bool isAvailable)
    {
        if (_isAvailable == isAvailable)
            return;
        _isAvailable = isAvailable;
        AvailabilityChanged?.Invoke(isAvailable);
    }
}
