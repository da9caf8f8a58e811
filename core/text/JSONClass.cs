using System.Collections;
using System.Text.Json;

namespace Zorvik.Common;

/// <summary>A JSON object. Members keep their order; setting one again replaces its value.</summary>
public sealed class JSONClass : JSONNode, IEnumerable<KeyValuePair<string, JSONNode?>>
{
    private readonly OrderedDictionary<string, JSONNode?> _members = [];

    public override int Count => _members.Count;

    public override JSONNode? this[string key]
    {
        get => _members.GetValueOrDefault(key);
        set => _members[key] = value;
    }

    public bool Remove(string key) => _members.Remove(key);

    public void Clear() => _members.Clear();

    public IEnumerator<KeyValuePair<string, JSONNode?>> GetEnumerator() => _members.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal override void Write(Utf8JsonWriter writer)
    {
        writer.WriteStartObject();
        foreach ((string key, JSONNode? value) in _members)
        {
            writer.WritePropertyName(key);
            Write(writer, value);
        }
        writer.WriteEndObject();
    }
}
