using System.Globalization;

/// <summary>Determines the size of a download from a response without content.</summary>
public sealed class ContentLengthDownloadHandler
{
    private const string LengthHeader = "CONTENT-LENGTH";

    /// <summary>Size in bytes; 0 if unknown.</summary>
    public int ContentLenght { get; private set; }

    public void ReceiveContentLength(int contentLength) => ContentLenght = contentLength;

    /// <param name="answered">A finished request for the headers.</param>
    public void Read(WebTransfer answered)
    {
        if (
            answered.ReplyHeaders.TryGetValue(LengthHeader, out string? value)
            && int.TryParse(value, CultureInfo.InvariantCulture, out int length)
        )
            ReceiveContentLength(length);
    }
}
