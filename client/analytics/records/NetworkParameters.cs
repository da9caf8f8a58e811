using Zorvik.Network;

namespace Analytics;

/// <summary>An error that stopped the game.</summary>
public sealed class ErrorRaisedParameters
{
    public NetworkError.NetworkErrorType Type;
}

public sealed class NetworkErrorParameters
{
    public string code = "", message = "", level = "";
}
