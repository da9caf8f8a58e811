using System.Collections;
using System.Reflection;

namespace Zorvik.MemoryProfiler;

// Selects the recorded types and their parsers.
public sealed partial class MemoryParser
{
    private const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private const string EditorName = "Engine.Editor";
    private const string TypeDescription = "System.RuntimeType";
    private const string Collections = "System.Collections";

    private static readonly string[] _rejectedNameSpaces =
    [
        "Zorvik.MemoryProfiler",
        "System.Globalization",
        "System.Threading",
        "System.Reflection",
        "System.Text",
    ];

    private static readonly ParserDelegate _parseFields = static (parser, parent, item) => parser.ParseFields(parent, item);

    /// <summary>Cached labels of references inside value types, such as "Inside.Content".</summary>
    private readonly Dictionary<(string, string), string> _labels = [];

    private void InitializeParsers()
    {
        AddParser(typeof(string), null);
        AddParser(typeof(WeakReference), ParseWeakReference);

        void AddParser(Type type, ParserDelegate? parser) => _instancesTypes[type] = new ItemType(type) { Parser = parser };
    }

    private ItemType GetType(Type type)
    {
        if (_instancesTypes.TryGetValue(type, out ItemType? cached))
            return cached;
        var made = new ItemType(type) { Parser = Tools.HasNoReferences(type) ? null : GetParser(type) };
        if (made.Parser is not null)
            made.Fields = ComputeFields(type);
        _instancesTypes.Add(type, made);
        return made;
    }

    private ParserDelegate? GetParser(Type type)
    {
        if (!AcceptType(type))
            return null;
        if (type.IsAssignableTo(typeof(EngineObject)))
            return EngineObjectParser.ParseEngineObject;
        if (type.IsAssignableTo(typeof(MethodBase)))
            return EngineObjectParser.EmptyParser;
        if (type.IsArray)
            return Tools.IsPlain(type.GetElementType()!) ? null : ParseArray;
        if (Tools.IsAssignableFrom(type, typeof(Delegate)) is not null)
            return ParseDelegate;
        // Enumerables without a count may be endless or have side effects.
        if (!Tools.HasCount(type))
            return _parseFields;
        if (type.IsGenericType && type.GetGenericArguments().All(Tools.IsPlain))
            return null;
        return Tools.IsAssignableFrom(type, typeof(IList)) is not null ? ParseList : ParseEnumerable;
    }

    private FieldInfo[] ComputeFields(Type type)
    {
        if (type.IsAssignableTo(typeof(MemberInfo)))
            return [];
        List<FieldInfo> fields = [];
        for (Type? level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            if (!_options.ParseFieldsBaseTypes && (IsBaseType(level) || EngineObjectParser.AreFieldsSkipped(level)))
                break;
            if (!AcceptType(level))
                break;
            foreach (FieldInfo field in level.GetFields(OwnFields))
                if (AcceptType(field.FieldType) && !Tools.HasNoReferences(field.FieldType))
                    fields.Add(field);
        }
        return [.. fields];
    }

    /// <summary>Returns whether a library type has its own parser. Its fields are then skipped.</summary>
    private static bool IsBaseType(Type level) =>
        level == typeof(Delegate)
        || level == typeof(MulticastDelegate)
        || level == typeof(WeakReference)
        || level.IsArray
        || (level.Namespace?.StartsWith(Collections, StringComparison.Ordinal) == true && Tools.HasCount(level));

    private bool AcceptType(Type type)
    {
        if (Tools.IsPlain(type) || type == typeof(string) || type == typeof(WeakReference) || type == typeof(DtdBaseReflectionBinder))
            return false;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(WeakReference<>))
            return false;
        if (type.IsAssignableTo(typeof(MethodBase)))
            return true;
        if (type == typeof(Type) || type.FullName == TypeDescription || type == typeof(MemoryParser) || type == typeof(MemoryProfiler))
            return false;
        if (_options.IgnoreEditor && IsEditorType(type))
            return false;
        return type.Namespace is not { } nameSpace
            || !Array.Exists(_rejectedNameSpaces, rejected => nameSpace.StartsWith(rejected, StringComparison.Ordinal));
    }

    private static bool IsEditorType(Type type) =>
        type.Assembly.GetName().Name!.StartsWith(EditorName, StringComparison.Ordinal)
        || type.Namespace?.StartsWith(EditorName, StringComparison.Ordinal) == true;

    private string JoinLabels(string outer, string inner)
    {
        if (!_labels.TryGetValue((outer, inner), out string? joined))
        {
            joined = $"{outer}.{inner}";
            _labels.Add((outer, inner), joined);
        }
        return joined;
    }

    private static void ParseWeakReference(MemoryParser parser, ParseParent parent, Item item) =>
        parser.ParseInstance(parent, item, "Target", ((WeakReference)item.Instance!).Target);

    private static void ParseArray(MemoryParser parser, ParseParent parent, Item item)
    {
        if (Tools.HasNoReferences(item.Instance!.GetType().GetElementType()!))
            return;
        foreach (object? element in (Array)item.Instance)
            parser.ParseInstance(parent, item, "", element);
    }

    private static void ParseList(MemoryParser parser, ParseParent parent, Item item)
    {
        var list = (IList)item.Instance!;
        if (item.Instance!.GetType() is { IsGenericType: true } type && type.GetGenericArguments().All(Tools.HasNoReferences))
            return;
        for (int i = 0; i < list.Count; i++)
            parser.ParseInstance(parent, item, "", list[i]);
    }

    private static void ParseEnumerable(MemoryParser parser, ParseParent parent, Item item)
    {
        if (item.Instance!.GetType() is { IsGenericType: true } type && type.GetGenericArguments().All(Tools.HasNoReferences))
            return;
        foreach (object? element in (IEnumerable)item.Instance)
            parser.ParseInstance(parent, item, "", element);
    }

    private static void ParseDelegate(MemoryParser parser, ParseParent parent, Item item)
    {
        List<Delegate> chain = [];
        Tools.GetDelegates((Delegate)item.Instance!, chain);
        foreach (Delegate each in chain)
        {
            if (each.Target is { } target)
                parser.ParseInstance(parent, item, $"({Tools.GetText(target)}.{each.Method.Name})", target);
            else
                parser.ParseInstance(parent, item, $"(Static:{each.Method.ReflectedType}.{each.Method.Name})", each.Method);
        }
    }
}
