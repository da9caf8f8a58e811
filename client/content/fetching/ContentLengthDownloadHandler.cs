using System.Globalization;

/// <summary>Learns how long a download would be, from an answer without the download itself.</summary>
public sealed class ContentLengthDownloadHandler
{
    private const string LengthHeader = "CONTENT-LENGTH";

    /// <summary>Size in bytes; 0 as long as nobody has said.</summary>
    public int ContentLenght { get; private set; }

    public void ReceiveContentLength(int contentLength) => ContentLenght = contentLength;

    /// <param name="answered">Has asked for the headers.</param>
    public void Read(WebTransfer answered)
    {
        if (answered.ReplyHeaders.TryGetValue(LengthHeader, out string? told) && int.TryParse(told, CultureInfo.InvariantCulture, out int length))
            ReceiveContentLength(length);
    }
}
