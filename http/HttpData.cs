namespace Zorvik.Network;

/// <summary>A text field of a request's form. Fields are sorted by key, because the signature depends on their order.</summary>
public sealed class HttpStringData(string key, string value) : IComparable<HttpStringData>
{
    public string Key { get; } = key;
    public string Value { get; } = value;

    public int CompareTo(HttpStringData? other) => other is null ? 1 : string.Compare(Key, other.Key, StringComparison.InvariantCulture);
}

/// <summary>A binary part of a request's form, sorted like the text fields.</summary>
public sealed class HttpBinaryData(string key, byte[] contents, string? fileName, string? mimeType) : IComparable<HttpBinaryData>
{
    public string Key { get; } = key;
    public byte[] Contents { get; internal set; } = contents;
    public string? FileName { get; } = fileName;
    public string? MimeType { get; } = mimeType;

    public int CompareTo(HttpBinaryData? other) => other is null ? 1 : string.Compare(Key, other.Key, StringComparison.InvariantCulture);
}
