using System.Collections.Concurrent;
using System.Reflection;

namespace Zorvik.Serialization;

/// <summary>
/// The types that compact streams may contain. Streams can come from other players, so types that aren't registered here are never created. Register
/// types at start-up.
/// </summary>
public static class StreamTypes
{
    /// <summary>The module name that is stored with types of the main namespace.</summary>
    private const string MainModule = "Kivo";
    private const string MainNamespace = "Zorvik.Kivo";
    private const string VehicleModule = "Zorvik.Vehicle";
    private const int MaxArrayDepth = 4;

    private static readonly ConcurrentDictionary<string, Type> Types = new();
    private static readonly ConcurrentDictionary<Type, Entry> Entries = new();

    private sealed record Entry(string Name, bool IsRecreatable);

    static StreamTypes()
    {
        Type[] library =
        [
            typeof(object),
            typeof(string),
            typeof(bool),
            typeof(byte),
            typeof(sbyte),
            typeof(char),
            typeof(decimal),
            typeof(double),
            typeof(float),
            typeof(short),
            typeof(ushort),
            typeof(int),
            typeof(uint),
            typeof(long),
            typeof(ulong),
            typeof(DateTime),
            typeof(TimeSpan),
            typeof(Guid),
        ];
        foreach (Type type in library)
            Add(type, type.FullName!, "");
        foreach (Type type in Common.SerializationTypeSurrogate.Supported)
            Register(type);
    }

    public static void Register<T>() => Register(typeof(T));

    public static void Register(Type type)
    {
        if (type.IsGenericType || type.IsArray)
            throw new ArgumentException($"{type} can't be registered for compact streams", nameof(type));
        Add(type, type.FullName!, ModuleOf(type));
    }

    /// <summary>Returns the name under which a type is stored, or null if it isn't registered.</summary>
    internal static string? NameOf(Type type)
    {
        if (Entries.TryGetValue(type, out Entry? entry))
            return entry.Name;
        if (!type.IsSZArray || NameOf(type.GetElementType()!) is not { } element)
            return null;
        int end = element.IndexOf(',');
        return end < 0 ? element + "[]" : element.Insert(end, "[]");
    }

    /// <summary>Returns whether a type writes its own content and can be created by a reader.</summary>
    internal static bool IsRecreatable(Type type) => Entries.TryGetValue(type, out Entry? entry) && entry.IsRecreatable;

    /// <summary>Returns the registered type for a stored name, regardless of the stored module version.</summary>
    internal static Type? Find(string name)
    {
        int module = name.IndexOf(',');
        string fullName = module < 0 ? name : name[..module];
        int depth = 0;
        while (fullName.EndsWith("[]", StringComparison.Ordinal) && depth++ < MaxArrayDepth)
            fullName = fullName[..^2];

        int version = name.IndexOf(", Version=", StringComparison.Ordinal);
        string key = module < 0 ? fullName : fullName + (version < 0 ? name[module..] : name[module..version]);
        if (!Types.TryGetValue(key, out Type? type))
            return null;
        while (depth-- > 0)
            type = type.MakeArrayType();
        return type;
    }

    /// <summary>Converts the names of vehicle types in older streams to their current namespace and module.</summary>
    internal static string Migrate(string name) =>
        name.StartsWith("Vehicle", StringComparison.Ordinal)
            ? name.Replace("Vehicle", VehicleModule, StringComparison.Ordinal).Replace(MainModule, VehicleModule, StringComparison.Ordinal)
            : name;

    private static void Add(Type type, string fullName, string module)
    {
        string name = module.Length == 0 ? fullName : $"{fullName}, {module}";
        Types[name] = type;
        Types[fullName] = type;
        // The version is part of the stored name and never changes.
        string version = module == MainModule ? "1.2.0.0" : "1.0.0.0";
        Entries[type] = new Entry(
            module.Length == 0 ? name : $"{name}, Version={version}, Culture=neutral, PublicKeyToken=null",
            CanRecreate(type)
        );
    }

    private static string ModuleOf(Type type)
    {
        string space = type.Namespace ?? "";
        if (space == MainNamespace || space.StartsWith(MainNamespace + ".", StringComparison.Ordinal))
            return MainModule;
        return string.Join('.', space.Split('.').Take(2));
    }

    private static bool CanRecreate(Type type) =>
        type.IsValueType
            ? type.IsAssignableTo(typeof(IOwnedDataSerializable))
            : type.IsAssignableTo(typeof(IOwnedDataSerializableAndRecreatable))
                && type.GetConstructor(BindingFlags.Public | BindingFlags.Instance, []) != null;
}
