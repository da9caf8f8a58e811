using System.Collections;

namespace Zorvik.Network;

/// <summary>Reaches the backend by web requests, in this process or over a network: whoever carries the game's transfers decides.</summary>
public sealed class WebRequestLink : IRequestLink
{
    private const float SecondsBetweenTries = 1f;

    private readonly List<WebTransfer> _transfers = [];
    private string _address = "";
    private string _session = "";
    private JSONClass? _authentication;
    private bool _isAvailable;
    private RoutineEx? _search, _news;

    public event Action<bool>? AvailabilityChanged;
    public event Action<string>? MessageReceived;

    public bool IsAuthenticated => _isAvailable && _session.Length > 0;

    public void Connect(string address)
    {
        Disconnect();
        _address = address;
        _search = RoutineManager.Start(Search());
    }

    public void Reconnect()
    {
        Leave();
        _search = RoutineManager.Start(Search());
    }

    public void Disconnect()
    {
        _authentication = null;
        Leave();
    }

    public void Send(JSONClass request, Action<JSONNode?> onAnswer) => RoutineManager.Start(Ask(request, onAnswer));

    private void Leave()
    {
        RoutineManager.Stop(_search);
        foreach (WebTransfer transfer in _transfers.ToArray()) transfer.Abort();
        _transfers.Clear();
        Lose();
    }

    private IEnumerator Search()
    {
        while (!_isAvailable)
        {
            // Whoever was signed in is so again before anyone hears of the connection.
            JSONClass greeting = _authentication ?? new JSONClass { [BackendProtocol.Kind] = BackendProtocol.Hello };
            JSONNode? answer = null;
            yield return Ask(greeting, reply => answer = reply);
            if (answer is not null) SetAvailable(true);
            else yield return SecondsBetweenTries;
        }
    }

    private IEnumerator Ask(JSONClass request, Action<JSONNode?> onAnswer)
    {
        request[BackendProtocol.Session] = _session;
        WebTransfer transfer = Post(BackendProtocol.Path, request);
        yield return transfer;
        // A transfer that was given up has nobody left to tell.
        if (!_transfers.Remove(transfer)) yield break;
        JSONNode? answer = transfer.Error.Length == 0 ? JSONNode.Parse(transfer.Text) : null;
        if (answer?[BackendProtocol.Session].AsText is { Length: > 0 } session)
        {
            _authentication = request;
            _session = session;
            RoutineManager.Stop(_news);
            _news = RoutineManager.Start(ListenForNews());
        }
        onAnswer(answer);
        if (transfer.IsNetworkError) Lose();
    }

    private WebTransfer Post(string path, JSONClass request)
    {
        var form = new WebForm();
        form.AddField(BackendProtocol.Field, request.ToString());
        WebTransfer transfer = WebTransfer.Post(_address + path, form, mostBytes: ReplySizes.Answer);
        _transfers.Add(transfer);
        return transfer;
    }

    private IEnumerator ListenForNews()
    {
        while (true)
        {
            WebTransfer transfer = Post(BackendProtocol.MessagesPath, new JSONClass { [BackendProtocol.Session] = _session });
            yield return transfer;
            if (!_transfers.Remove(transfer)) yield break;
            if (transfer.IsNetworkError)
            {
                Lose();
                yield break;
            }
            // A session that the backend doesn't know any more was ended by another.
            if (transfer.Error.Length > 0)
            {
                MessageReceived?.Invoke(BackendProtocol.SessionTerminated);
                yield break;
            }
            foreach (JSONNode? message in JSONNode.Parse(transfer.Text).AsArray) MessageReceived?.Invoke(message.AsText);
        }
    }

    private void Lose()
    {
        RoutineManager.Stop(_news);
        _session = "";
        SetAvailable(false);
    }

    private void SetAvailable(bool isAvailable)
    {
        if (_isAvailable == isAvailable) return;
        _isAvailable = isAvailable;
        AvailabilityChanged?.Invoke(isAvailable);
    }
}
