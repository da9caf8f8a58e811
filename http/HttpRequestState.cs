namespace Zorvik.Network;

public enum HttpRequestState
{
    None = 0,
    Pending = 1,
    Error = 2,
    Aborted = 3,
    Done = 4,
}

/// <summary>The timeout class of a request. The client defines the seconds.</summary>
public enum HttpTimeOut
{
    Short = 0,
    Normal = 1,
    Long = 2,
}

/// <summary>Whether the player is signed in to the server.</summary>
public enum SigninState
{
    NotSigned = 0,
    FailSigned = 1,
    Signed = 2,
}
