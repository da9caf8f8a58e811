using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using Zorvik.Network;

namespace Network;

/// <summary>Sends requests to the services, and stores the player's identity for signing them.</summary>
public class QuorHttpClient : HttpClient
{
    private const string SecretAlphabet = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789+-*/=#.:";
    private const int MinSecretLength = 32;
    private const int MaxSecretLength = 47;

    private readonly HashSet<string> _timeStampsUsed = [];
    private readonly HashSet<string> _requestTimeStampsSent = [];
    private string? _lastTimeStampSent;

    /// <summary>Whether requests may read the server's data, change it, or both.</summary>
    public QuorHttpRestRequest.ReadState ClientReadState { get; set; } =
        QuorHttpRestRequest.ReadState.Read | QuorHttpRestRequest.ReadState.Write;

    /// <summary>The ID by which support finds the player. The server assigns it at login.</summary>
    public string SupportId { get; set; } = "";

    /// <summary>Applies the manager's settings to the scene's client, and creates a new secret. Returns null if the scene has no client.</summary>
    public static QuorHttpClient? SetUp(INetworkManager manager)
    {
        if (!CanInstance)
        {
            Logger.LogError(manager.GetType().Name, "No Http Client found in the scene. Add one for the network to work correctly.");
            return null;
        }
        var client = (QuorHttpClient)Instance;
        client.AllowOfflineMode = manager.AllowOfflineMode;
        client.NetworkDebugMode = manager.NetworkDebugMode;
        client.BreakOnError = manager.BreakOnError;
        client.GenerateNewSecret();
        return client;
    }

    /// <summary>Processes requests for tools that work while no game is running.</summary>
    public static void EditorUpdate()
    {
        if (!GameLoop.IsRunning && HasInstance)
            ((QuorHttpClient)Instance).OnFrame();
    }

    public void GenerateNewSecret() =>
        AuthSecret = RandomNumberGenerator.GetString(SecretAlphabet, RandomNumberGenerator.GetInt32(MinSecretLength, MaxSecretLength + 1));

    /// <summary>Returns a time stamp that no request had before.</summary>
    public string GenerateTimeStamp()
    {
        int count = (GetIndividualStats().Count + WaitingRequests.Count) % 100 * 10 + (PendingRequest is null ? 0 : 1);
        string time = ZorvikTime.UtcNowInFrame.ToString(INetworkManager.StampFormat, CultureInfo.InvariantCulture);
        for (int offset = 0; ; offset++)
        {
            string stamp = string.Create(CultureInfo.InvariantCulture, $"{time}.{count}{offset}");
            if (_timeStampsUsed.Add(stamp))
                return stamp;
        }
    }

    protected override void StartRequestOperation(IEnumerator operation, string name) => new IAsyncOperation(operation, name).Execute();

    protected override IEnumerator ExecuteRequestOperation(IEnumerator request)
    {
        yield return RoutineManager.Start(request);
    }

    /// <summary>Returns whether the request may be sent. Of the signed requests, only the latest may be repeated.</summary>
    protected override bool CheckRequestValidity(HttpRequest request, string url, WebForm? form, Dictionary<string, string> headers)
    {
        if (request is not QuorHttpRestRequest)
        {
            Logger.LogError(GetType().Name, $"{GetType().Name} cannot handle this kind of request {request.GetType().Name}");
            return false;
        }
        bool isSigned = request.TryGetCookieValue(QuorServer.Parameters.GeneralParamAuthTimeStamp.Value, out string stamp);
        if (!isSigned || stamp == _lastTimeStampSent)
            return true;
        if (!_requestTimeStampsSent.Add(stamp))
        {
            Logger.LogError(
                GetType().Name,
                $" The request {request.GetType().Name}  has already been sent earlier, "
                    + "and several requests has been sent between the first try and now. "
            );
            return false;
        }
        _lastTimeStampSent = stamp;
        return true;
    }
}
