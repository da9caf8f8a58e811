using System.Reflection;
using Zorvik.Serialization;

namespace Zorvik.MemoryProfiler;

/// <summary>Records what one object holds, by <see cref="MemoryParser.ParseInstance"/>.</summary>
public delegate void ParserDelegate(MemoryParser parser, ParseParent parent, Item parseItem);

/// <summary>What one snapshot knows of a type. A type has a second record for its static fields.</summary>
public sealed class ItemType
{
    public string Name = "", FullName = "", Assembly = "";
    public bool IsValueType;

    /// <summary>None for a type whose values aren't recorded.</summary>
    [DontWrite, DontRead] public ParserDelegate? Parser;
    [DontWrite, DontRead] public FieldInfo[] Fields = [];

    public ItemType()
    {
    }

    public ItemType(Type type) => (Name, FullName, Assembly, IsValueType) =
        (type.ToString(), type.FullName ?? type.ToString(), type.Assembly.GetName().Name ?? "", type.IsValueType);

    public override string ToString() => Name;
}
