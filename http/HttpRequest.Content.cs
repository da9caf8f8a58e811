using System.Collections;
using System.Globalization;

namespace Zorvik.Network;

// The content that a caller sets: fields, parameters, binary parts, headers and cookies.
public partial class HttpRequest
{
    private const string CookieHeader = "Cookie";

    public List<HttpStringData> Fields { get; } = [];
    public List<HttpBinaryData> BinaryData { get; } = [];

    /// <summary>Adds a field, unless there is one with the same key.</summary>
    public void AddField(string key, string value)
    {
        if (!ContainsField(key))
            Fields.Add(new HttpStringData(key, value));
    }

    public void AddField(string key, JSONNode json) => AddField(key, json.ToString());

    public void RemoveField(string key) => Fields.RemoveAll(field => field.Key == key);

    public bool ContainsField(string key) => Fields.Exists(field => field.Key == key);

    /// <summary>Sets the request's parameters. Only the first call has an effect.</summary>
    public void SetParameter(JSONNode value) => AddField(Server.Parameters.Parameter.Value, value);

    public void SetParameter(string key, JSONNode value) => SetParameter(new JSONClass { [key] = value });

    /// <summary>Sets the request's parameters. Values that aren't JSON are sent as text.</summary>
    public void SetParameters(IDictionary parameters)
    {
        var json = new JSONClass();
        foreach (DictionaryEntry entry in parameters)
        {
            string key = Convert.ToString(entry.Key, CultureInfo.InvariantCulture)!;
            json[key] = entry.Value switch
            {
                null => throw new ArgumentException($"The parameter {key} has no value", nameof(parameters)),
                JSONNode node => node,
                object value => Convert.ToString(value, CultureInfo.InvariantCulture),
            };
        }
        SetParameter(json);
    }

    public void AddBinaryData(string key, byte[] contents, string? fileName = null, string? mimeType = null) =>
        BinaryData.Add(new HttpBinaryData(key, contents, fileName, mimeType));

    public bool HasBinaryData() => BinaryData.Count > 0;

    public void SetHeader(string key, string value) => Headers[key] = value;

    public bool ContainsCookie(string name) => Array.Exists(Cookies(), cookie => IsNamed(cookie, name));

    /// <summary>Sets or replaces a cookie. Refuses values that would add other cookies or headers.</summary>
    public void SetCookie(string name, string value)
    {
        if ($"{name}{value}".AsSpan().ContainsAny(";\r\n"))
        {
            Logger.LogError(GetType().Name, $"The cookie {name} contains a semicolon or a line break");
            return;
        }
        string item = $"{name}={value}";
        string[] cookies = Cookies();
        if (!Array.Exists(cookies, cookie => IsNamed(cookie, name)))
            cookies = [.. cookies, item];
        Headers[CookieHeader] = string.Concat(cookies.Select(cookie => (IsNamed(cookie, name) ? item : cookie) + ";"));
    }

    /// <summary>Finds the value of a cookie. Returns only the part of the value before its first "=".</summary>
    public bool TryGetCookieValue(string name, out string value)
    {
        foreach (string cookie in Cookies())
        {
            string[] pieces = cookie.Split('=', StringSplitOptions.RemoveEmptyEntries);
            if (pieces.Length < 2 || pieces[0] != name)
                continue;
            value = pieces[1];
            return true;
        }
        value = "";
        return false;
    }

    private string[] Cookies() =>
        Headers.TryGetValue(CookieHeader, out string? cookies) ? cookies.Split(';', StringSplitOptions.RemoveEmptyEntries) : [];

    private static bool IsNamed(string cookie, string name) =>
        cookie.Length > name.Length && cookie[name.Length] == '=' && cookie.StartsWith(name, StringComparison.Ordinal);
}
