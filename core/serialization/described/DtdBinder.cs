using System.Reflection;
using System.Text;

namespace Zorvik.Common;

/// <summary>
/// Describes runtime types to the serializer, and encodes their values. Derived binders define how the program's own types are stored.
/// </summary>
public abstract partial class DtdBinder
{
    public const string EnclosingSuffix = "+";
    public const string GenericPrefix = "`";
    public const string GroupPrefix = "[";
    public const string GroupSuffix = "]";
    public const string GroupSeparator = ",";
    public const string NameSpaceSeparator = ".";
    public const string EnumerationName = "Enum";
    public const string ListName = "List";
    public const string DictionaryName = "Dictionary";
    public const string DateTimeName = "DateTime";
    public const string StringName = "String";

    /// <summary>Longer type names are refused. In damaged data, types may contain each other, so that their names would never end.</summary>
    private const int MaxTypeNameLength = 4096;

    public DtdSerializer Serializer { get; internal set; } = null!;

    /// <summary>The built-in types. Their order matters, because a value uses the first matching one.</summary>
    public List<DtdType> Types { get; } = [];

    /// <summary>
    /// Returns whether a field is read or, if <paramref name="read"/> is false, whether it is written. <see cref="DtdField.BindData"/> must be set.
    /// </summary>
    public abstract bool IsSerializable(DtdField field, bool read);

    /// <summary>Returns a type's own instance fields, or an enumeration's members, in the order of declaration.</summary>
    public abstract IReadOnlyList<FieldInfo> GetFields(Type type);
    public abstract void GetField(Type container, FieldInfo field, out Type fieldType, out string name, out int defaultValue);
    public abstract DtdCreateInstance GetInstanceCreator(DtdType type);
    public abstract bool IsIsAssignableFrom(Type type, Type expected);
    public abstract Type? GetBindTypeByFullName(DtdType type);
    public abstract DtdReadField GetFieldReader();
    public abstract DtdWriteField GetFieldWriter();
    public abstract IReadOnlyList<Type> GetSubTypes(Type type);
    public abstract Type? GetParentType(Type type);
    public abstract IReadOnlyList<Type> GetInterfaces(Type type);
    public abstract Type GetGenericDefinition(Type type);
    public abstract DtdTypeFlags GetFlags(Type type);
    public abstract void DecomposeTypeName(Type type, out string name, out string nameSpace, out Type? enclosingType, out string assembly);

    /// <summary>Called when all types of some stored data have been matched with runtime types.</summary>
    public virtual void BindingIsFinish() { }

    /// <summary>Called after writing a type, to log an error if reading won't find it.</summary>
    public virtual void CheckComposeTypeName(DtdType type) { }

    /// <summary>Returns a method that skips a field.</summary>
    public virtual DtdReadField GetFieldSkiper() => SkipField;

    private static void SkipField(Serialization.BinaryReader reader, DtdField field, object container) =>
        field.Type.SkiperReference(reader, field.Type);

    /// <summary>Registers a type with its own encoding.</summary>
    public DtdType AddType(string bindName, Type type, DtdWriteInstance writer, DtdReadInstance reader, DtdSkipInstance skiper)
    {
        var entry = new DtdType
        {
            BindName = bindName,
            Name = bindName,
            BindData = type,
            _writer = writer,
            _reader = reader,
            _skiper = skiper,
        };
        Types.Add(entry);
        return entry;
    }

    public DtdType? FindDtdTypeByName(string bindName)
    {
        foreach (DtdType type in Types)
        {
            if (type.BindName == bindName)
                return type;
        }
        return null;
    }

    /// <summary>Returns the first built-in type that handles a runtime type.</summary>
    public DtdType? FindType(Type type)
    {
        foreach (DtdType candidate in Types)
        {
            if (IsIsAssignableFrom(type, candidate.BindData!))
                return candidate;
        }
        return null;
    }

    /// <summary>Returns whether a type is System.Object, which accepts any value.</summary>
    public static bool IsObjectSystem(DtdType type) => type is { Name: "Object", NameSpace: "System" };

    /// <summary>
    /// Returns the name by which a stored type is looked up, such as "Space.Outer+Inner,Assembly" or "Space.Group`1[[Space.Item,Assembly]],Assembly".
    /// </summary>
    public virtual string ComposeTypeFullName(DtdType type)
    {
        var text = new StringBuilder();
        AppendFullName(text, type);
        return text.ToString();
    }

    private static void AppendFullName(StringBuilder text, DtdType type)
    {
        if (type.NameSpace.Length > 0)
            text.Append(type.NameSpace).Append(NameSpaceSeparator);
        GetEnclosingTypeNames(text, type);
        text.Append(type.Name);
        if (type.SubTypes.Count > 0)
            GetGenericName(text, type);
        text.Append(GroupSeparator).Append(type.Assembly);
    }

    /// <summary>Appends the number of type arguments and the full name of each.</summary>
    private static void GetGenericName(StringBuilder text, DtdType type)
    {
        text.Append(GenericPrefix).Append(type.SubTypes.Count).Append(GroupPrefix);
        for (int i = 0; i < type.SubTypes.Count; i++)
        {
            if (i > 0)
                text.Append(GroupSeparator);
            text.Append(GroupPrefix);
            CheckLength(text);
            AppendFullName(text, type.SubTypes[i]);
            text.Append(GroupSuffix);
        }
        text.Append(GroupSuffix);
    }

    private static void GetEnclosingTypeNames(StringBuilder text, DtdType type)
    {
        int start = text.Length;
        for (DtdType? outer = type._enclosingType; outer is not null; outer = outer._enclosingType)
        {
            text.Insert(start, outer.Name + EnclosingSuffix);
            CheckLength(text);
        }
    }

    private static void CheckLength(StringBuilder text)
    {
        if (text.Length > MaxTypeNameLength)
            throw new InvalidDataException("Stored types contain each other endlessly");
    }
}
