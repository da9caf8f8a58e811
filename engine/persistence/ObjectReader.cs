using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Engine;

/// <summary>Reads the fields of objects from a stored document. Unknown fields are skipped; missing ones keep their defaults.</summary>
internal abstract class ObjectReader(string document)
{
    private HashSet<string>? _warned;

    protected string Document { get; } = document;

    /// <summary>Returns the object at a stored address. If it is missing, returns a stand-in or null.</summary>
    public abstract EngineObject? Resolve(string address, Type type);

    public void ReadFields(StoredType type, ref byte place, JsonElement stored)
    {
        StoredField[] fields = type.Fields;
        if (fields.Length == 0)
            return;
        int next = 0;
        foreach (JsonProperty property in stored.EnumerateObject())
        {
            // Fields are stored in order, so the search starts after the previous field.
            int index = next;
            while (!property.NameEquals(fields[index].Utf8Name))
            {
                index = index + 1 == fields.Length ? 0 : index + 1;
                if (index == next)
                    break;
            }
            StoredField field = fields[index];
            if (index == next && !property.NameEquals(field.Utf8Name))
                continue;
            next = index + 1 == fields.Length ? 0 : index + 1;
            try
            {
                field.Value.Read(ref Unsafe.AddByteOffset(ref place, field.Offset), property.Value, this);
            }
            catch (Exception error)
                when (error
                        is InvalidOperationException
                            or FormatException
                            or ArgumentException
                            or OverflowException
                            or KeyNotFoundException
                            or IndexOutOfRangeException
                )
            {
                WarnOnce($"{type.Type.Name}.{field.Name}", error.Message);
            }
        }
    }

    protected void WarnOnce(string about, string reason)
    {
        if ((_warned ??= []).Add(about))
            Log.Warning($"{Document}: {about} can't be loaded and keeps its default ({reason})");
    }
}
