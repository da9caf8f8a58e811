using Zorvik.Network;

/// <summary>The server in use, and its state.</summary>
public sealed class ServerRootState : DataAsset
{
    [Authored]
    internal ServerState _serverState;

    [Authored]
    internal string _serverUrl = "";

    public enum ServerState
    {
        Running = 0,
        Maintenance = 1,
        Update = 2,
        Down = 3,
    }

    public ServerState State
    {
        get => _serverState;
        set => _serverState = value;
    }

    public string ServerUrl
    {
        get => _serverUrl;
        set => _serverUrl = value;
    }

    /// <summary>Reads the state. Changes nothing if it is invalid.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (
            json?[QuorServer.Parameters.Url.Value] is not { } url
            || !Enum.TryParse(json[QuorServer.Parameters.ServerState.Value].AsText, out ServerState state)
            || !Enum.IsDefined(state)
        )
            return false;
        _serverState = state;
        _serverUrl = url.AsText;
        return true;
    }

    public override string ToString() => $"ServerInfo : {_serverUrl} - {_serverState}";
}
