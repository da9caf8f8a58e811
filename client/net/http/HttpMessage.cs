namespace Zorvik.Network;

/// <summary>What a request and its reply have in common.</summary>
public abstract class HttpMessage
{
    private byte[]? _httpBody;

    /// <summary>The transfer that carries the message; none before sending and after a restart.</summary>
    public WebTransfer? EngineHttpRequest { get; internal set; }

    /// <summary>What was received, unless another body was set.</summary>
    public byte[]? HttpBody
    {
        get => _httpBody ??= EngineHttpRequest is { IsDone: true } transfer ? transfer.Bytes : null;
        internal set => _httpBody = value;
    }

    public virtual Dictionary<string, string> Headers { get; set; } = [];

    public virtual void Restart()
    {
        EngineHttpRequest = null;
        _httpBody = null;
    }
}
