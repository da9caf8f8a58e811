namespace Network;

/// <summary>Sends requests to the game's servers.</summary>
public sealed class RequestHelper : ForwardingRequestHelper
{
    private static IRequestHelper? _implementation;
    private static RequestHelper? _instance;

    private RequestHelper(IRequestHelper implementation)
        : base(implementation) { }

    static RequestHelper() => GameLoop.Ended += static () => Implementation = null;

    public static RequestHelper Instance => _instance ??= new RequestHelper(_implementation ?? new RequestHelper_backend());

    /// <summary>The helper that sends the requests. Setting it replaces the backend until the game ends.</summary>
    internal static IRequestHelper? Implementation
    {
        set
        {
            _implementation = value;
            _instance = null;
        }
    }
}
