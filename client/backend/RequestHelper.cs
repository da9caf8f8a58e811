namespace Network;

/// <summary>The single way by which the game asks its servers. Who answers is chosen once, before the first request.</summary>
public sealed class RequestHelper : ForwardingRequestHelper
{
    private static IRequestHelper? _implementation;
    private static RequestHelper? _instance;

    private RequestHelper(IRequestHelper implementation) : base(implementation)
    {
    }

    static RequestHelper() => GameLoop.Ended += static () => Implementation = null;

    public static RequestHelper Instance => _instance ??= new RequestHelper(_implementation ?? new RequestHelper_backend());

    /// <summary>Takes the place of the backend until the game ends.</summary>
    internal static IRequestHelper? Implementation
    {
        set
        {
            _implementation = value;
            _instance = null;
        }
    }
}
