using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Xml;

namespace Zorvik.MemoryProfiler;

/// <summary>Shared helpers of the profiler for files, objects and types.</summary>
public static class Tools
{
    /// <summary>The folder for the profiler's files, below the game's data folder.</summary>
    public const string DefaultFolder = "MemoryDumper";

    private const string PrintMembers = "PrintMembers";
    private const string Shortened = "...";
    private const int MaxTextLength = 200;

    // Folders with the resources of the engine and of its editor.
    private const string ExtraResources = "engine";
    private const string EditorResources = "editor";

    private static readonly Type[] _typesWithoutText = [typeof(object), typeof(ValueType), typeof(Delegate), typeof(Array)];
    private static readonly ConcurrentDictionary<Type, bool> _hasText = new();
    private static readonly ConcurrentDictionary<Type, bool> _hasNoReferences = new();

    public static TextWriter CreateTextWriter(string fileName, string folder) => new StreamWriter(FindFile(fileName, folder));

    /// <summary>Creates a writer. The root element is named after the file and closed with the writer.</summary>
    public static XmlWriter CreateXmlWriter(string fileName, string folder)
    {
        string path = FindFile(fileName, folder);
        XmlWriter writer = XmlWriter.Create(
            path,
            new XmlWriterSettings
            {
                Indent = true,
                IndentChars = "\t",
                Encoding = Encoding.Unicode,
                CheckCharacters = false,
            }
        );
        writer.WriteStartElement(XmlFormater.FormatXmlName(Path.GetFileNameWithoutExtension(path)));
        return writer;
    }

    /// <summary>Replaces invalid characters, because type names may contain any.</summary>
    public static string FormatFileName(string name) => string.Join('_', name.Split(Path.GetInvalidFileNameChars()));

    public static bool IsNull([NotNullWhen(false)] object? instance) => instance is null or Array { Length: 0 };

    /// <summary>Returns false, because the engine creates its own resources like all other objects.</summary>
    public static bool IsBuiltin(object? instance) => false;

    public static bool IsBuiltin(EngineObject? instance) => false;

    public static bool IsBuiltin(string path, bool excludeEditor) =>
        path is ExtraResources or ContentFolder.ResourcesFolder || (!excludeEditor && path == EditorResources);

    /// <summary>Returns whether a type can't contain references. Examples are numbers, strings and vectors.</summary>
    public static bool HasNoReferences(Type type) =>
        _hasNoReferences.GetOrAdd(type, static type => type == typeof(string) || IsPlain(type) || IsPlainStruct(type));

    public static bool IsPlain(Type type) => type.IsPrimitive || type.IsEnum || type.IsPointer || type.IsFunctionPointer;

    /// <summary>Returns whether a type is a collection with a count. Other enumerables may be endless or have side effects.</summary>
    public static bool HasCount(Type type) =>
        type.IsAssignableTo(typeof(ICollection))
        || IsAssignableFrom(type, typeof(ICollection<>)) is not null
        || IsAssignableFrom(type, typeof(IReadOnlyCollection<>)) is not null;

    /// <summary>
    /// Like <see cref="Type.IsAssignableFrom"/>, but a generic definition also accepts its constructed types. Returns the matching type, or null.
    /// </summary>
    public static Type? IsAssignableFrom(Type extendType, Type baseType) => DtdTools.IsAssignableFrom(extendType, baseType);

    /// <summary>Returns the field with this name, or null. Also finds private fields of base types.</summary>
    public static FieldInfo? GetField(Type type, string fieldName)
    {
        const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (Type? level = type; level is not null && level != typeof(object); level = level.BaseType)
            if (level.GetField(fieldName, OwnFields) is { } field)
                return field;
        return null;
    }

    /// <summary>Adds all delegates of an invocation list, each once.</summary>
    public static void GetDelegates(Delegate chain, List<Delegate> delegates)
    {
        if (delegates.Contains(chain))
            return;
        foreach (Delegate each in chain.GetInvocationList())
            if (!delegates.Contains(each))
                delegates.Add(each);
    }

    /// <summary>Returns a one-line description of an object, or the name of its type if the object has no useful text.</summary>
    public static string GetText(object instance)
    {
        // Destroyed objects that are still referenced are likely leaks.
        if (instance is EngineObject engineObject)
            return $"{engineObject.Name} ({engineObject.GetType().Name}{(engineObject ? "" : ", destroyed")})";
        Type type = instance.GetType();
        if (instance is Type described)
            return described.ToString();
        if (!HasText(type))
            return type.ToString();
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

    /// <summary>Returns whether a type has a useful and safe text. Records are excluded, because they print all their fields recursively.</summary>
    private static bool HasText(Type type) =>
        _hasText.GetOrAdd(type, static type =>
            IsOwnAssembly(type.Assembly)
            && !type.IsAssignableTo(typeof(IEnumerable))
            && !_typesWithoutText.Contains(type.GetMethod(nameof(ToString), [])!.DeclaringType)
            && type.GetMethod(PrintMembers, BindingFlags.Instance | BindingFlags.NonPublic) is null
        );

    /// <summary>Returns whether the compiler generated this type, for example to cache lambdas.</summary>
    internal static bool IsCompilerGenerated(Type type) =>
        type.Name.StartsWith('<') && type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false);

    /// <summary>Returns whether an assembly belongs to the engine or the game.</summary>
    internal static bool IsOwnAssembly(Assembly assembly) =>
        assembly.GetName().Name is { } name && (name == "Engine" || name == "Kivo" || name.StartsWith("Zorvik.", StringComparison.Ordinal));

    private static bool IsPlainStruct(Type type)
    {
        const BindingFlags InstanceFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        return type.IsValueType && type.GetFields(InstanceFields).All(static field => HasNoReferences(field.FieldType));
    }

    private static string FindFile(string fileName, string folder) =>
        Path.Combine(Directory.CreateDirectory(Path.Combine(Device.PersistentFolder, folder)).FullName, FormatFileName(fileName));
}
