using Zorvik.Network;

namespace Analytics;

/// <summary>A network error after which the game restarts.</summary>
public sealed class ErrorRaisedParameters
{
    public NetworkError.NetworkErrorType Type;
}

public sealed class NetworkErrorParameters
{
    public string code = "";
    public string message = "";
    public string level = "";
}
