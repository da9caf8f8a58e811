using Zorvik.Network;

namespace Analytics;

/// <summary>An error that made the game return to its start.</summary>
public sealed class ErrorRaisedParameters
{
    public NetworkError.NetworkErrorType Type;
}

public sealed class NetworkErrorParameters
{
    public string code = "", message = "", level = "";
}
