using Zorvik.TrackNetwork;

namespace Zorvik.MemoryProfiler;

/// <summary>Options for what a snapshot records, and for what a view shows of it.</summary>
public sealed class Options
{
    private bool _ignoreEditor;
    private bool _ignoreBuiltin = true;
    private bool _parseStaticFields = true;
    private bool _dumpMissingAssets;
    private bool _showIndirectContexts;
    private bool _showInOutContexts;
    private bool _pingObjectOnSelection = true;

    /// <summary>Assemblies to ignore: the platform and third-party libraries.</summary>
    private readonly List<string> _excludeAssemblies =
    [
        "System.Private.CoreLib",
        "System.Private.Xml",
        "System.Private.Uri",
        "System.Runtime",
        "System.Threading",
        "System.Drawing.Common",
        "System.Transactions.Local",
        "System.Configuration.ConfigurationManager",
        "System.Runtime.InteropServices",
        "System.Reflection.Metadata",
        "System.Security.Cryptography",
        "System.Data.Common",
        "Microsoft.Data.Sqlite",
        "SQLitePCLRaw.core",
        "SQLitePCLRaw.provider.e_sqlite3",
        "SQLitePCLRaw.batteries_v2",
        "SkiaSharp",
        "HarfBuzzSharp",
        "SDL3-CS",
        "ppy.SDL3-CS",
        "Silk.NET.Core",
        "Silk.NET.OpenGL",
        "Jitter2",
        "xunit.v3.core",
        "xunit.v3.assert",
        "xunit.v3.common",
        "xunit.v3.runner.common",
        "xunit.v3.runner.inproc.console",
    ];

    private readonly List<string> _includeAssemblies = [];
    private readonly List<GenericType> _genericTypes = [];
    private bool _showInvalid;
    private bool _parseFieldsBaseTypes;
    private bool _dumpParsedFields;

    public Options() => AddGenericType("FramePoolManager", [typeof(FramePoolManager<Track>).AssemblyQualifiedName!]);

    public bool IgnoreEditor
    {
        get => _ignoreEditor;
        set => _ignoreEditor = value;
    }

    public bool IgnoreBuiltin
    {
        get => _ignoreBuiltin;
        set => _ignoreBuiltin = value;
    }

    public bool ParseStaticFields
    {
        get => _parseStaticFields;
        set => _parseStaticFields = value;
    }

    /// <summary>Whether to write a file with the loaded objects that the snapshot doesn't contain.</summary>
    public bool DumpMissingAssets
    {
        get => _dumpMissingAssets;
        set => _dumpMissingAssets = value;
    }

    /// <summary>
    /// Whether a view also shows the <see cref="Context"/> of each object that the selected object references, directly or indirectly.
    /// </summary>
    internal bool ShowIndirectContexts
    {
        get => _showIndirectContexts;
        set => _showIndirectContexts = value;
    }

    /// <summary>Whether a view also shows the contexts of the objects that reference the selected object, and of those that it references.</summary>
    internal bool ShowInOutContexts
    {
        get => _showInOutContexts;
        set => _showInOutContexts = value;
    }

    /// <summary>Whether a view also shows a selected object's path in its scene.</summary>
    public bool PingObjectOnSelection
    {
        get => _pingObjectOnSelection;
        set => _pingObjectOnSelection = value;
    }

    public List<string> ExcludeAssemblies => _excludeAssemblies;

    /// <summary>Parts of assembly names. If empty, all assemblies are included that aren't excluded.</summary>
    public List<string> IncludeAssemblies => _includeAssemblies;

    public List<GenericType> GenericTypes => _genericTypes;

    /// <summary>Whether a view also shows objects that no longer exist.</summary>
    public bool ShowInvalid
    {
        get => _showInvalid;
        set => _showInvalid = value;
    }

    /// <summary>Whether to read the internal fields of delegates, weak references, collections and engine objects, too.</summary>
    public bool ParseFieldsBaseTypes
    {
        get => _parseFieldsBaseTypes;
        set => _parseFieldsBaseTypes = value;
    }

    /// <summary>Whether to log each field that is read.</summary>
    public bool DumpParsedFields
    {
        get => _dumpParsedFields;
        set => _dumpParsedFields = value;
    }

    /// <param name="typeName">A part of a generic class's name.</param>
    /// <param name="typeNames">The constructed types that the game uses.</param>
    public void AddGenericType(string typeName, IEnumerable<string> typeNames) => _genericTypes.Add(new GenericType(typeName, typeNames));

    /// <summary>A generic class and its constructed types. Each constructed type has its own static fields.</summary>
    public sealed class GenericType
    {
        private readonly string _typeName;
        private readonly List<string> _typeNames = [];

        public GenericType(string typeName, IEnumerable<string> typeNames)
        {
            _typeName = typeName;
            _typeNames.AddRange(typeNames);
        }

        public string TypeName => _typeName;
        public List<string> TypeNames => _typeNames;
    }
}
