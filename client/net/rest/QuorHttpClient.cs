using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using Zorvik.Network;

namespace Network;

/// <summary>The scene's client: knows who the player is, and never sends a signed request again once others went out after it.</summary>
public class QuorHttpClient : HttpClient
{
    private const string SecretAlphabet = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789+-*/=#.:";
    private const int MinSecretLength = 32;
    private const int MaxSecretLength = 47;

    private readonly HashSet<string> _timeStampsUsed = [];
    private readonly HashSet<string> _requestTimeStampsSent = [];
    private string? _lastTimeStampSent;

    /// <summary>Requests that do nothing of this are refused.</summary>
    public QuorHttpRestRequest.ReadState ClientReadState { get; set; } =
        QuorHttpRestRequest.ReadState.Read | QuorHttpRestRequest.ReadState.Write;

    /// <summary>What the support desk knows the player by. The server gives it at login.</summary>
    public string SupportId { get; set; } = "";

    /// <summary>Gives the scene's client its manager's settings and a new secret. None, with an error logged, when content forgot it.</summary>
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

    /// <summary>Moves the requests on for tools that work while no game runs.</summary>
    public static void EditorUpdate()
    {
        if (!GameLoop.IsRunning && HasInstance) ((QuorHttpClient)Instance).OnFrame();
    }

    public void GenerateNewSecret() =>
        AuthSecret = RandomNumberGenerator.GetString(SecretAlphabet, RandomNumberGenerator.GetInt32(MinSecretLength, MaxSecretLength + 1));

    /// <summary>A time stamp that no request had before.</summary>
    public string GenerateTimeStamp()
    {
        int count = (GetIndividualStats().Count + WaitingRequests.Count) % 100 * 10 + (PendingRequest is null ? 0 : 1);
        string time = ZorvikTime.UtcNowInFrame.ToString(INetworkManager.StampFormat, CultureInfo.InvariantCulture);
        for (int offset = 0; ; offset++)
        {
            string stamp = string.Create(CultureInfo.InvariantCulture, $"{time}.{count}{offset}");
            if (_timeStampsUsed.Add(stamp)) return stamp;
        }
    }

    protected override void StartRequestOperation(IEnumerator operation, string name) => new IAsyncOperation(operation, name).Execute();

    protected override IEnumerator ExecuteRequestOperation(IEnumerator request)
    {
        yield return RoutineManager.Start(request);
    }

    /// <summary>The server takes each time stamp once, in order: only the latest signed request may go out again.</summary>
    protected override bool CheckRequestValidity(HttpRequest request, string url, WebForm? form, Dictionary<string, string> headers)
    {
        if (request is not QuorHttpRestRequest)
        {
            Logger.LogError(GetType().Name, $"{GetType().Name} cannot handle this kind of request {request.GetType().Name}");
            return false;
        }
        bool isSigned = request.TryGetCookieValue(QuorServer.Parameters.GeneralParamAuthTimeStamp.Value, out string stamp);
        if (!isSigned || stamp == _lastTimeStampSent) return true;
        if (!_requestTimeStampsSent.Add(stamp))
        {
            Logger.LogError(GetType().Name, $" The request {request.GetType().Name}  has already been sent earlier, "
                + "and several requests has been sent between the first try and now. ");
            return false;
        }
        _lastTimeStampSent = stamp;
        return true;
    }
}
