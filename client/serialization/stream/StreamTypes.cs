using System.Collections.Concurrent;
using System.Reflection;

namespace Zorvik.Serialization;

/// <summary>
/// The types that a compact stream may name. Streams come from other players too, so only what is registered here is ever found or made.
/// Register a type at start-up, beside its surrogate.
/// </summary>
public static class StreamTypes
{
    /// <summary>The module of the game's own types; every other namespace of two words is a module itself.</summary>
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
            typeof(object), typeof(string), typeof(bool), typeof(byte), typeof(sbyte), typeof(char), typeof(decimal), typeof(double), typeof(float),
            typeof(short), typeof(ushort), typeof(int), typeof(uint), typeof(long), typeof(ulong), typeof(DateTime), typeof(TimeSpan), typeof(Guid),
        ];
        foreach (Type type in library) Add(type, type.FullName!, "");
        foreach (Type type in Common.SerializationTypeSurrogate.Supported) Register(type);
    }

    public static void Register<T>() => Register(typeof(T));

    public static void Register(Type type)
    {
        if (type.IsGenericType || type.IsArray) throw new ArgumentException($"{type} can't be named in a compact stream", nameof(type));
        Add(type, type.FullName!, ModuleOf(type));
    }

    /// <summary>The name as streams store it; none for a type that isn't registered.</summary>
    internal static string? NameOf(Type type)
    {
        if (Entries.TryGetValue(type, out Entry? entry)) return entry.Name;
        if (!type.IsSZArray || NameOf(type.GetElementType()!) is not { } element) return null;
        int end = element.IndexOf(',');
        return end < 0 ? element + "[]" : element.Insert(end, "[]");
    }

    /// <summary>True for types that write their own content and that a reader can make.</summary>
    internal static bool IsRecreatable(Type type) => Entries.TryGetValue(type, out Entry? entry) && entry.IsRecreatable;

    /// <summary>The registered type of a stored name, whatever module version was stored.</summary>
    internal static Type? Find(string name)
    {
        int module = name.IndexOf(',');
        string fullName = module < 0 ? name : name[..module];
        int depth = 0;
        while (fullName.EndsWith("[]", StringComparison.Ordinal) && depth++ < MaxArrayDepth) fullName = fullName[..^2];

        int version = name.IndexOf(", Version=", StringComparison.Ordinal);
        string key = module < 0 ? fullName : fullName + (version < 0 ? name[module..] : name[module..version]);
        if (!Types.TryGetValue(key, out Type? type)) return null;
        while (depth-- > 0) type = type.MakeArrayType();
        return type;
    }

    /// <summary>Older streams name the vehicle's types by an earlier namespace and the game's main module.</summary>
    internal static string Migrate(string name) => name.StartsWith("Vehicle", StringComparison.Ordinal)
        ? name.Replace("Vehicle", VehicleModule, StringComparison.Ordinal).Replace(MainModule, VehicleModule, StringComparison.Ordinal)
        : name;

    private static void Add(Type type, string fullName, string module)
    {
        string name = module.Length == 0 ? fullName : $"{fullName}, {module}";
        Types[name] = type;
        Types[fullName] = type;
        // Part of the stored name, whatever version the game has.
        string version = module == MainModule ? "1.2.0.0" : "1.0.0.0";
        Entries[type] = new Entry(module.Length == 0 ? name : $"{name}, Version={version}, Culture=neutral, PublicKeyToken=null", CanRecreate(type));
    }

    private static string ModuleOf(Type type)
    {
        string space = type.Namespace ?? "";
        if (space == MainNamespace || space.StartsWith(MainNamespace + ".", StringComparison.Ordinal)) return MainModule;
        return string.Join('.', space.Split('.').Take(2));
    }

    private static bool CanRecreate(Type type) => type.IsValueType
        ? type.IsAssignableTo(typeof(IOwnedDataSerializable))
        : type.IsAssignableTo(typeof(IOwnedDataSerializableAndRecreatable)) && type.GetConstructor(BindingFlags.Public | BindingFlags.Instance, []) != null;
}
