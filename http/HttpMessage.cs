namespace Zorvik.Network;

/// <summary>The common parts of a request and its response.</summary>
public abstract class HttpMessage
{
    private byte[]? _httpBody;

    /// <summary>The transfer of the message; null before sending and after a restart.</summary>
    public WebTransfer? EngineHttpRequest { get; internal set; }

    /// <summary>The received bytes, unless another body was set.</summary>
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
