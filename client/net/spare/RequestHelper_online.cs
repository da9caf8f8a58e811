namespace Network;

/// <summary>Sends the game's requests to the framework's REST servers. Not implemented.</summary>
public sealed class RequestHelper_online : ForwardingRequestHelper
{
    public RequestHelper_online()
        : base(null!) => throw new NotImplementedException("Kivo online request helper isn't implemented yet.");
}
