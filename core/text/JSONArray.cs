using System.Collections;
using System.Text.Json;

namespace Zorvik.Common;

/// <summary>A JSON array.</summary>
public sealed class JSONArray : JSONNode, IEnumerable<JSONNode?>
{
    private readonly List<JSONNode?> _elements = [];

    public JSONArray() { }

    public JSONArray(IEnumerable<JSONNode?> elements) => _elements.AddRange(elements);

    public override int Count => _elements.Count;

    public JSONNode? this[int index]
    {
        get => _elements[index];
        set => _elements[index] = value;
    }

    public void Add(JSONNode? element) => _elements.Add(element);

    public IEnumerator<JSONNode?> GetEnumerator() => _elements.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal override void Write(Utf8JsonWriter writer)
    {
        writer.WriteStartArray();
        foreach (JSONNode? element in _elements)
            Write(writer, element);
        writer.WriteEndArray();
    }
}
