using System.Globalization;
using Zorvik.Network;

namespace Network;

/// <summary>Requests the server's settings for all players.</summary>
public sealed class QuorGetServerSettingsRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Normal)
{
    private ServerSettings? _serverInfo;

    public ServerSettings? ServerInfo => _serverInfo;

    /// <summary>Sets the settings that the response fills.</summary>
    public void AttachServerInfo(ServerSettings serverInfo) => _serverInfo = serverInfo;

    public override bool Perform() => Perform(ClientRoot, QuorServer.EndPoints.ServerInfoEndPoint, QuorServer.Actions.ServerInfoAction);

    protected override bool Read(HttpResponse response)
    {
        if (JSONNode.Parse(response.Content) is not { } settings)
            return false;
        if (_serverInfo == null)
        {
            Logger.LogWarning(GetType().Name, "Cannot update null server info.");
            return false;
        }
        if (_serverInfo.SetFromJSON(settings))
            return true;
        Logger.LogWarning(GetType().Name, $"Cannot update server info as there are missing informations in JSON response :{settings}");
        return false;
    }
}

/// <summary>Requests the server's time.</summary>
public sealed class QuorGetServerTimeRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Normal)
{
    private DateTime _serverTime = DateTime.MaxValue;

    /// <summary>The server's time, or the maximum date until the server has responded.</summary>
    public DateTime ServerTime => _serverTime;

    public override bool Perform() => Perform(ClientRoot, QuorServer.EndPoints.ServerInfoEndPoint, QuorServer.Actions.ServerTimeAction);

    protected override bool Read(HttpResponse response)
    {
        bool isRead = DateTime.TryParseExact(
            JSONNode.Parse(response.Content)?[QuorServer.Parameters.Time.Value].AsText,
            INetworkManager.DateFormat,
            CultureInfo.InvariantCulture,
            DateTimeStyles.None,
            out DateTime time
        );
        if (isRead)
            _serverTime = time;
        return isRead;
    }
}

/// <summary>Asks the root server which server this version of the game must use, and for that server's state.</summary>
public sealed class QuorGetServerRootStateRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Normal)
{
    private bool _updateServerUrl;
    private ServerRootState? _serverRootState;

    public ServerRootState? ServerRootState => _serverRootState;

    /// <summary>Sets the state that the response fills.</summary>
    public void AttachServerRootState(ServerRootState serverRootState) => _serverRootState = serverRootState;

    public bool Perform(string clientVersion, bool updateServerUrl)
    {
        _updateServerUrl = updateServerUrl;
        SetParameter(QuorServer.Parameters.ClientVersion.Value, clientVersion);
        // The action is only added to the form, not to the address.
        AddField(QuorServer.Actions.Action, QuorServer.Actions.ServerUrlAction);
        return Perform(NetworkManager != null ? NetworkManager.RootServerApiUrl : "", QuorServer.EndPoints.ServerUrlEndPoint);
    }

    /// <summary>
    /// Reads the response. Refuses an unencrypted server address unless it is on this machine, because passwords will be sent there.
    /// </summary>
    protected override bool Read(HttpResponse response)
    {
        if (JSONNode.Parse(response.Content) is not { } reply)
            return false;
        if (_updateServerUrl)
        {
            string url = reply[QuorServer.Parameters.Url.Value].AsText;
            if (!WebAddress.IsPrivate(url))
                return false;
            _serverRootState!.ServerUrl = url;
        }
        string name = reply[QuorServer.Parameters.ServerState.Value].AsText;
        bool isKnown = Enum.TryParse(name, ignoreCase: true, out ServerRootState.ServerState state) && Enum.IsDefined(state);
        _serverRootState!.State = isKnown ? state : ServerRootState.ServerState.Running;
        return isKnown;
    }
}

/// <summary>Requests the shop's current settings as text, which the caller parses.</summary>
public sealed class QuorGetStoreConfigurationRestRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Short)
{
    public string Configuration { get; private set; } = "";

    public bool Perform(DateTime dateOfPreviousConfiguration)
    {
        SetParameter(
            QuorServer.Parameters.Time.Value,
            dateOfPreviousConfiguration.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture)
        );
        return Perform(ClientRoot, QuorServer.EndPoints.PurchaseEndPoint, QuorServer.Actions.GetStoreConfigurationAction);
    }

    protected override bool Read(HttpResponse response)
    {
        if (JSONNode.Parse(response.Content)?[QuorServer.Parameters.Value.Value] is not { } configuration)
            return false;
        Configuration = configuration.AsText;
        return true;
    }
}
