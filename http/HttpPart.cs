using System.Text;

namespace Zorvik.Network;

/// <summary>One part of a multipart response: a text field or a game data file.</summary>
public sealed class HttpPart
{
    private const string FileType = "application/octet-stream";
    private const string DispositionPrefix = "Content-Disposition";
    private const string TypePrefix = "Content-Type:";

    private string _contentType = "";
    private HttpRequestCompressionMode _fileCompression;
    private KeyValuePair<string, string> _field;
    private bool _isFile;

    public string Filename { get; private set; } = "";
    public string Fileversion { get; private set; } = "";

    /// <summary>The file's ID: a decimal number in a valid response.</summary>
    public string FileUniqueID { get; private set; } = "";
    public string FileCategoryID { get; private set; } = "";

    /// <summary>The file's content; null if the file was empty.</summary>
    public byte[]? FileContent { get; private set; }

    /// <summary>Reads a part. Returns false if the piece isn't a part, for example after the last delimiter.</summary>
    /// <param name="bytesLeft">How many bytes this file and the following ones may have after decompression.</param>
    public bool Parse(byte[] piece, byte[] delimiter, Encoding encoding, ref int bytesLeft)
    {
        byte[] endOfLine = HttpMultipartParser.GetEndOfLineBytes(encoding);
        int type = piece.AsSpan().IndexOf(encoding.GetBytes(TypePrefix));
        int start = piece.Length;
        if (type >= 0)
        {
            int typeEnd = piece.AsSpan(type).IndexOf(endOfLine);
            if (typeEnd >= 0)
                start = type + typeEnd + endOfLine.Length;
            _contentType = encoding.GetString(piece, type + TypePrefix.Length, start - type - TypePrefix.Length).Trim();
        }

        // The file's content can be binary. Only the lines before it are text.
        if (_contentType == FileType && ReadFile(encoding.GetString(piece, 0, start), piece, start, ref bytesLeft))
            return true;
        return ReadField(encoding.GetString(piece));
    }

    public void DebugPrint()
    {
        byte[] content = FileContent ?? [];
        Logger.Log(
            nameof(HttpPart),
            !_isFile
                ? $"Field {_field.Key} : {_field.Value}"
                : $"File {Filename} : Version({Fileversion}), UniqueId({FileUniqueID}), Category({FileCategoryID}), "
                    + $"Length({content.Length}) : {Encoding.UTF8.GetString(content)}"
        );
    }

    private bool ReadFile(string head, byte[] piece, int start, ref int bytesLeft)
    {
        string name = Attribute(head, Server.Parameters.FileName.Value);
        if (name.Length == 0 || !head.Contains(DispositionPrefix, StringComparison.Ordinal))
            return false;
        Filename = name;
        Fileversion = Attribute(head, Server.Parameters.FileVersion.Value);
        FileUniqueID = Attribute(head, Server.Parameters.FileUniqueID.Value);
        FileCategoryID = Attribute(head, Server.Parameters.FileCategory.Value);
        string compression = Attribute(head, Server.Parameters.Compressed.Value);
        if (compression.Length > 0)
            _fileCompression = Enum.Parse<HttpRequestCompressionMode>(compression, ignoreCase: true);
        _isFile = true;
        if (start == piece.Length)
        {
            Logger.LogWarning(nameof(HttpPart), $"File {Filename} received with empty content.");
            return true;
        }
        byte[] content = piece[start..];
        FileContent = _fileCompression == HttpRequestCompressionMode.None ? content : Gzip.Decompress(content, bytesLeft);
        bytesLeft -= FileContent.Length;
        return true;
    }

    private bool ReadField(string text)
    {
        if (!text.Contains(DispositionPrefix, StringComparison.Ordinal))
            return false;
        string name = Attribute(text, "name", out int end);
        if (name.Length == 0)
            return true;
        // The name is followed by its quote and the line end.
        string value = end + 2 < text.Length ? text[(end + 2)..].TrimEnd('\r', '\n').Trim() : "";
        _field = new(name.ToLowerInvariant(), value);
        return true;
    }

    private static string Attribute(string text, string name) => Attribute(text, name, out _);

    private static string Attribute(string text, string name, out int end)
    {
        string opening = $"{name}=\"";
        int start = text.IndexOf(opening, StringComparison.Ordinal);
        end = start < 0 ? -1 : text.IndexOf('"', start + opening.Length);
        return end < 0 ? "" : text[(start + opening.Length)..end].Trim();
    }
}
