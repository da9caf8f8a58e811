using System.Reflection;
using System.Xml;

namespace Zorvik.MemoryProfiler;

// Static fields, and loaded objects that the snapshot doesn't contain.
public sealed partial class MemoryParser
{
    private const BindingFlags StaticFields = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
    private const string MissingAssetsFile = "MissingAssets.xml";

    /// <summary>The company name of the base library, which identifies the platform's assemblies.</summary>
    private static readonly string? _platformCompany = FindCompany(typeof(object).Assembly);

    private void InitializeAssemblies()
    {
        foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            string name = assembly.GetName().Name ?? "";
            if (_options.ExcludeAssemblies.Contains(name))
                continue;
            if (
                _options.IncludeAssemblies.Count == 0
                || _options.IncludeAssemblies.Exists(part => name.Contains(part, StringComparison.Ordinal))
            )
                _assemblies.Add(assembly);
        }
    }

    private void ParseStaticFields()
    {
        foreach (Assembly assembly in _assemblies)
        {
            if (assembly.IsDynamic || FindCompany(assembly) == _platformCompany)
                continue;
            foreach (Type type in assembly.GetTypes())
                ParseStaticFields(type);
        }
    }

    private void ParseStaticFields(Type type)
    {
        if (type == typeof(object) || !AcceptType(type) || Tools.IsCompilerGenerated(type))
            return;
        FieldInfo[] all = type.GetFields(StaticFields);
        FieldInfo[] fields = Array.FindAll(all, field =>
            !field.IsLiteral && AcceptType(field.FieldType) && !Tools.HasNoReferences(field.FieldType)
        );
        if (fields.Length == 0)
            return;
        if (type.ContainsGenericParameters)
        {
            if (Array.Exists(all, static field => field.FieldType.ContainsGenericParameters) && !ThreatGenericType(type))
                WriteLineParseLog($"Ignore static fields on class with generic parameters:{type.FullName}");
            return;
        }
        if (_instances.ContainsKey(type) || !ClassState.IsInitialized(type))
            return;

        var holder = new Item
        {
            Instance = type,
            Type = new ItemType(type),
            Context = _staticFieldsContext,
            Contexts = { _staticFieldsContext! },
        };
        bool isHolding = false;
        _currentContext = _staticFieldsContext;
        foreach (FieldInfo field in fields)
        {
            try
            {
                isHolding |= _ParseInstance(new ParseParent(holder, field.Name), field.GetValue(null)) is not null;
            }
            catch (Exception error)
            {
                WriteLineParseException($"{type.FullName} Field : {field.Name} Exception: {error}");
            }
        }
        _currentContext = null;
        if (isHolding)
            _instances.Add(type, holder);
    }

    /// <summary>Reads the static fields of a generic class, once for each constructed type in the options. Returns false if there are none.</summary>
    private bool ThreatGenericType(Type type)
    {
        if (_options.GenericTypes.Find(rule => type.Name.Contains(rule.TypeName, StringComparison.Ordinal)) is not { } found)
            return false;
        foreach (string name in found.TypeNames)
            if (Type.GetType(name) is { ContainsGenericParameters: false } form)
                ParseStaticFields(form);
        return true;
    }

    private static string? FindCompany(Assembly assembly) => assembly.GetCustomAttribute<AssemblyCompanyAttribute>()?.Company;

    /// <summary>Writes the loaded objects that the snapshot doesn't contain, by type.</summary>
    private void DumpMissingAssets()
    {
        using XmlWriter writer = Tools.CreateXmlWriter(MissingAssetsFile, Tools.DefaultFolder);
        IEnumerable<IGrouping<Type, EngineObject>> groups = LiveObjects
            .FindAll()
            .GroupBy(EngineDumper.GetKind)
            .OrderBy(static group => group.Key.Name);
        foreach (IGrouping<Type, EngineObject> group in groups)
        {
            if (_options.IgnoreEditor && IsEditorType(group.Key))
                continue;
            bool isOpen = false;
            foreach (EngineObject missing in group.OrderBy(static each => each ? each.Name : ""))
            {
                if (missing == null || _instances.ContainsKey(missing))
                    continue;
                if (_options.IgnoreBuiltin && _builtinAssets.Contains(missing))
                    continue;
                string text = Tools.GetText(missing);
                if (text.Contains(nameof(MemoryProfiler), StringComparison.Ordinal))
                    continue;
                if (!isOpen)
                    writer.WriteStartElement(XmlFormater.FormatXmlName(group.Key.ToString()));
                isOpen = true;
                writer.WriteStartElement(XmlFormater.FormatXmlName(text));
                writer.WriteEndElement();
            }
            if (isOpen)
                writer.WriteEndElement();
        }
    }
}
