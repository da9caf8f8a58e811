using System.Text;

namespace Zorvik.Network;

/// <summary>Splits a multipart response into texts and files.</summary>
public sealed class HttpMultipartParser
{
    private const string EndOfLine = "\r\n";

    /// <param name="mostBytes">Limit for all files together after decompression.</param>
    public HttpMultipartParser(byte[] bytes, int mostBytes = MaxResponseSizes.GameData)
    {
        // The first line is the delimiter. An empty one would split everywhere.
        int end = bytes.AsSpan().IndexOf(GetEndOfLineBytes(Encoding.UTF8));
        if (end <= 0)
            return;
        byte[] delimiter = bytes[..end];
        foreach (byte[] piece in Utils.Separate(bytes, delimiter))
        {
            var part = new HttpPart();
            if (piece.Length > EndOfLine.Length && part.Parse(piece, delimiter, Encoding.UTF8, ref mostBytes))
                HttpParts.Add(part);
        }
    }

    public List<HttpPart> HttpParts { get; } = [];

    public static byte[] GetEndOfLineBytes(Encoding encoding) => encoding.GetBytes(EndOfLine);

    public void DebugPrint()
    {
        foreach (HttpPart part in HttpParts)
            part.DebugPrint();
    }
}
