using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Xml;

namespace Zorvik.MemoryProfiler;

/// <summary>What the parts of the profiler share: its files, and what it asks of objects and types.</summary>
public static class Tools
{
    /// <summary>Below the game's own data.</summary>
    public const string DefaultFolder = "MemoryDumper";

    private const string PrintMembers = "PrintMembers", Shortened = "...";
    private const int MaxTextLength = 200;

    /// <summary>Where the engine has what it brings itself, and where its editor would.</summary>
    private const string ExtraResources = "engine", EditorResources = "editor";

    private static readonly Type[] _typesWithoutText = [typeof(object), typeof(ValueType), typeof(Delegate), typeof(Array)];
    private static readonly ConcurrentDictionary<Type, bool> _hasText = new(), _hasNoReferences = new();

    public static TextWriter CreateTextWriter(string fileName, string folder) => new StreamWriter(FindFile(fileName, folder));

    /// <summary>Its one root is named after the file and ends with the writer.</summary>
    public static XmlWriter CreateXmlWriter(string fileName, string folder)
    {
        string path = FindFile(fileName, folder);
        XmlWriter writer = XmlWriter.Create(path, new XmlWriterSettings { Indent = true, IndentChars = "\t", Encoding = Encoding.Unicode, CheckCharacters = false });
        writer.WriteStartElement(XmlFormater.FormatXmlName(Path.GetFileNameWithoutExtension(path)));
        return writer;
    }

    /// <summary>Types may be called anything.</summary>
    public static string FormatFileName(string name) => string.Join('_', name.Split(Path.GetInvalidFileNameChars()));

    public static bool IsNull([NotNullWhen(false)] object? instance) => instance is null or Array { Length: 0 };

    /// <summary>The engine makes what it brings itself like all else.</summary>
    public static bool IsBuiltin(object? instance) => false;

    public static bool IsBuiltin(EngineObject? instance) => false;

    public static bool IsBuiltin(string path, bool excludeEditor) =>
        path is ExtraResources or ContentFolder.ResourcesFolder || (!excludeEditor && path == EditorResources);

    /// <summary>A value made of nothing but numbers and texts, such as a vector. There are more of these than of all else together.</summary>
    public static bool HasNoReferences(Type type) => _hasNoReferences.GetOrAdd(type, static type => type == typeof(string) || IsPlain(type) ||
        (type.IsValueType && type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).All(static field => HasNoReferences(field.FieldType))));

    public static bool IsPlain(Type type) => type.IsPrimitive || type.IsEnum || type.IsPointer || type.IsFunctionPointer;

    /// <summary>All else that can be enumerated may have no end, or do something when it is asked.</summary>
    public static bool HasCount(Type type) => type.IsAssignableTo(typeof(ICollection)) ||
        IsAssignableFrom(type, typeof(ICollection<>)) is not null || IsAssignableFrom(type, typeof(IReadOnlyCollection<>)) is not null;

    /// <summary>The form of the base that a type has, such as the enumeration of numbers that a list of them is.</summary>
    public static Type? IsAssignableFrom(Type extendType, Type baseType) => DtdTools.IsAssignableFrom(extendType, baseType);

    /// <summary>Looks at the type or the nearest class above it.</summary>
    public static FieldInfo? GetField(Type type, string fieldName)
    {
        for (Type? level = type; level is not null && level != typeof(object); level = level.BaseType)
            if (level.GetField(fieldName, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly) is { } field) return field;
        return null;
    }

    /// <summary>Adds all that are called together, each once.</summary>
    public static void GetDelegates(Delegate chain, List<Delegate> delegates)
    {
        if (delegates.Contains(chain)) return;
        foreach (Delegate each in chain.GetInvocationList())
            if (!delegates.Contains(each)) delegates.Add(each);
    }

    /// <summary>
    /// What an object says of itself, in a line. Who would have to go through others for it, or needn't say more than the type, is called by
    /// that: looking at the game is neither to change nor to stop it.
    /// </summary>
    public static string GetText(object instance)
    {
        // What is destroyed but still held is what one looks for.
        if (instance is EngineObject engineObject) return $"{engineObject.Name} ({engineObject.GetType().Name}{(engineObject ? "" : ", destroyed")})";
        Type type = instance.GetType();
        if (instance is Type described) return described.ToString();
        if (!HasText(type)) return type.ToString();
        try
        {
            string text = LogSecrets.Mask(instance.ToString() ?? "").ReplaceLineEndings(" ");
            return text.Length > MaxTextLength ? text[..MaxTextLength] + Shortened : text;
        }
        catch (Exception)
        {
            return type.ToString();
        }
    }

    /// <summary>Records tell all their fields, and those the ones of others, without end.</summary>
    private static bool HasText(Type type) => _hasText.GetOrAdd(type, static type =>
        IsOwnAssembly(type.Assembly) && !type.IsAssignableTo(typeof(IEnumerable)) && !_typesWithoutText.Contains(type.GetMethod(nameof(ToString), [])!.DeclaringType) &&
        type.GetMethod(PrintMembers, BindingFlags.Instance | BindingFlags.NonPublic) is null);

    /// <summary>There the compiler keeps functions that hold nothing, each once.</summary>
    internal static bool IsCompilerGenerated(Type type) => type.Name.StartsWith('<') && type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false);

    /// <summary>The engine, the game and what is built with it.</summary>
    internal static bool IsOwnAssembly(Assembly assembly) => assembly.GetName().Name is { } name &&
        (name == "Engine" || name == "Kivo" || name.StartsWith("Zorvik.", StringComparison.Ordinal));

    private static string FindFile(string fileName, string folder) =>
        Path.Combine(Directory.CreateDirectory(Path.Combine(Device.PersistentFolder, folder)).FullName, FormatFileName(fileName));
}
