using System.Reflection;
using Zorvik.Serialization;

namespace Zorvik.MemoryProfiler;

/// <summary>Records the references of an object with <see cref="MemoryParser.ParseInstance"/>.</summary>
public delegate void ParserDelegate(MemoryParser parser, ParseParent parent, Item parseItem);

/// <summary>A type of objects in a snapshot.</summary>
public sealed class ItemType
{
    public string Name = "";
    public string FullName = "";
    public string Assembly = "";
    public bool IsValueType;

    /// <summary>The method that records the references. Null for a type whose values aren't recorded.</summary>
    [DontWrite, DontRead]
    public ParserDelegate? Parser;

    [DontWrite, DontRead]
    public FieldInfo[] Fields = [];

    public ItemType() { }

    public ItemType(Type type)
    {
        Name = type.ToString();
        FullName = type.FullName ?? type.ToString();
        Assembly = type.Assembly.GetName().Name ?? "";
        IsValueType = type.IsValueType;
    }

    public override string ToString() => Name;
}
