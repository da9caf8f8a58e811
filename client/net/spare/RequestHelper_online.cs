namespace Network;

/// <summary>Would send the game's requests to the framework's REST servers.</summary>
public sealed class RequestHelper_online : ForwardingRequestHelper
{
    public RequestHelper_online() : base(null!) => throw new NotImplementedException("Kivo online request helper isn't implemented yet.");
}
