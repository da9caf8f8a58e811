using Zorvik.Network;

namespace Network;

/// <summary>Sends general requests to servers, for example for their settings, for their time or to test the connection.</summary>
public sealed class QuorServerService : HttpRequestManager
{
    private const string NoServerInfo = "Cannot perform request if ServerInfo is null";

    /// <summary>444 characters for testing whether a server accepts a form.</summary>
    private const string TestText =
        "Lorem ipsum dolor sit amet, consectetur adipiscing elit, sed do eiusmod tempor incididunt ut labore "
        + "et dolore magna aliqua. Ut enim ad minim veniam, quis nostrud exercitation ullamco laboris nisi ut aliquip ex ea commodo "
        + "consequat. Duis aute irure dolor in reprehenderit in voluptate velit esse cillum dolore eu fugiat nulla pariatur. Excepteur "
        + "sint occaecat cupidatat non proident, sunt in culpa qui officia deserunt mollit anim id est laborum";

    /// <summary>Requests the server's settings, and writes them to the given object.</summary>
    public void PerformGetServerSettings(ServerSettings? serverInfo, Action<ServerSettings, bool>? onRequestOver, TimeSpan? delay = null)
    {
        if (serverInfo == null)
        {
            Logger.LogWarning(GetType().Name, NoServerInfo);
            return;
        }
        var request = CreateRequest<QuorGetServerSettingsRestRequest>(delay);
        request.AttachServerInfo(serverInfo);
        request.ResponseEvent = isSuccess =>
        {
            if (!isSuccess)
                Logger.LogWarning(GetType().Name, "Fail to retrieve server info.");
            else if (NetworkManager!.NetworkDebugMode)
                Logger.Log(GetType().Name, $"Server Info Received : {serverInfo}");
            onRequestOver.Alive?.Invoke(serverInfo, isSuccess);
            DestroyRequest(request);
        };
        request.Perform();
    }

    public void PerformGetServerTime(Action<bool, DateTime>? callback)
    {
        if (callback is null)
        {
            Logger.LogWarning(GetType().Name, NoServerInfo);
            return;
        }
        var request = CreateRequest<QuorGetServerTimeRestRequest>();
        request.ResponseEvent = isSuccess =>
        {
            if (!isSuccess)
                Logger.LogWarning(GetType().Name, "Fail to retrieve server time.");
            callback.Alive?.Invoke(isSuccess, request.ServerTime);
            DestroyRequest(request);
        };
        request.Perform();
    }

    public void PerformGetServerUrl(string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState>? callback) =>
        RequestRootState(clientVersion, serverRootState, callback, "url");

    public void PerformGetServerState(string clientVersion, ServerRootState serverRootState, Action<bool, ServerRootState>? callback) =>
        RequestRootState(clientVersion, serverRootState, callback, "state");

    /// <summary>Sends a request to any address.</summary>
    public void PerformCustomServerRequest(
        string basePoint,
        string endPoint,
        QuorHttpRestRequest.Security security,
        Action<bool, string>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => CreateCustom(callback, delay, requestEmitter).Perform(basePoint, endPoint, security);

    /// <summary>Sends a request to the game's server.</summary>
    /// <param name="post">Whether to include a test text.</param>
    public void PerformCustomServerRequest(
        string endPoint,
        bool post,
        QuorHttpRestRequest.Security security,
        Action<bool, string>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) =>
        CreateCustom(callback, delay, requestEmitter)
            .Perform(endPoint, post ? QuorServer.Actions.ServerCustomAction : null, post ? TestText : null, security);

    public void PerformCustomServerRequest(
        string endPoint,
        string action,
        string parameter,
        QuorHttpRestRequest.Security security,
        Action<bool, string>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => PerformCustomServerRequestJson(endPoint, action, parameter, security, callback, delay, requestEmitter);

    public void PerformCustomServerRequestJson(
        string endPoint,
        string action,
        JSONNode parameter,
        QuorHttpRestRequest.Security security,
        Action<bool, string>? callback,
        TimeSpan? delay = null,
        IHttpRequestEmitter? requestEmitter = null
    ) => CreateCustom(callback, delay, requestEmitter).Perform(endPoint, action, parameter, security);

    public void PerformPingRequest(Action<bool>? pingResponse, TimeSpan? delay = null) =>
        Create<QuorServerPingRestRequest>(pingResponse, delay).Perform();

    public void PerformServerAvailableRequest(string serverUrl, Action<bool>? callback) =>
        Create<QuorServerAvailableRestRequest>(callback, null).Perform(serverUrl);

    public void PerformUploadLogFile(string fileName, string fileContent) =>
        Create<QuorUploadLogFileRestRequest>(null, null).Perform(fileName, fileContent);

    private void RequestRootState(
        string clientVersion,
        ServerRootState serverRootState,
        Action<bool, ServerRootState>? callback,
        string information
    )
    {
        var request = CreateRequest<QuorGetServerRootStateRestRequest>();
        request.AttachServerRootState(serverRootState);
        request.ResponseEvent = isSuccess =>
        {
            if (!isSuccess)
                Logger.LogWarning(GetType().Name, $"Fail to retrieve server {information}.");
            callback.Alive?.Invoke(isSuccess, serverRootState);
            DestroyRequest(request);
        };
        request.Perform(clientVersion, updateServerUrl: information == "url");
    }

    private QuorServerCustomRestRequest CreateCustom(Action<bool, string>? callback, TimeSpan? delay, IHttpRequestEmitter? requestEmitter)
    {
        var request = CreateRequest<QuorServerCustomRestRequest>(delay);
        request.RequestEmitter = requestEmitter;
        request.ResponseEvent = isSuccess =>
        {
            callback.Alive?.Invoke(isSuccess, request.ReponseContent);
            DestroyRequest(request);
        };
        return request;
    }

    private T Create<T>(Action<bool>? callback, TimeSpan? delay)
        where T : QuorServiceRestRequest, new()
    {
        var request = CreateRequest<T>(delay);
        request.ResponseEvent = isSuccess =>
        {
            callback.Alive?.Invoke(isSuccess);
            DestroyRequest(request);
        };
        return request;
    }
}
