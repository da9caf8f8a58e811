using Zorvik.TrackNetwork;

namespace Zorvik.MemoryProfiler;

/// <summary>What a snapshot looks at, and what a view shows of it.</summary>
public sealed class Options
{
    private bool _ignoreEditor;
    private bool _ignoreBuiltin = true;
    private bool _parseStaticFields = true;
    private bool _dumpMissingAssets;
    private bool _showIndirectContexts;
    private bool _showInOutContexts;
    private bool _pingObjectOnSelection = true;

    /// <summary>Not the game's: what came with it has static fields too, and they are nobody's business here.</summary>
    private readonly List<string> _excludeAssemblies =
    [
        "System.Private.CoreLib", "System.Private.Xml", "System.Private.Uri", "System.Runtime", "System.Threading", "System.Drawing.Common", "System.Transactions.Local",
        "System.Configuration.ConfigurationManager", "System.Runtime.InteropServices", "System.Reflection.Metadata", "System.Security.Cryptography", "System.Data.Common",
        "Microsoft.Data.Sqlite", "SQLitePCLRaw.core", "SQLitePCLRaw.provider.e_sqlite3", "SQLitePCLRaw.batteries_v2",
        "SkiaSharp", "HarfBuzzSharp", "SDL3-CS", "ppy.SDL3-CS", "Silk.NET.Core", "Silk.NET.OpenGL", "Jitter2",
        "xunit.v3.core", "xunit.v3.assert", "xunit.v3.common", "xunit.v3.runner.common", "xunit.v3.runner.inproc.console",
    ];

    private readonly List<string> _includeAssemblies = [];
    private readonly List<GenericType> _genericTypes = [];
    private bool _showInvalid;
    private bool _parseFieldsBaseTypes;
    private bool _dumpParsedFields;

    public Options() => AddGenericType("FramePoolManager", [typeof(FramePoolManager<Track>).AssemblyQualifiedName!]);

    public bool IgnoreEditor { get => _ignoreEditor; set => _ignoreEditor = value; }
    public bool IgnoreBuiltin { get => _ignoreBuiltin; set => _ignoreBuiltin = value; }
    public bool ParseStaticFields { get => _parseStaticFields; set => _parseStaticFields = value; }

    /// <summary>Writes a file of the loaded objects that the walk never reached.</summary>
    public bool DumpMissingAssets { get => _dumpMissingAssets; set => _dumpMissingAssets = value; }

    /// <summary>A view also tells the contexts of all that an object leads to.</summary>
    internal bool ShowIndirectContexts { get => _showIndirectContexts; set => _showIndirectContexts = value; }

    /// <summary>A view also tells the contexts of those that hold an object or are held by it.</summary>
    internal bool ShowInOutContexts { get => _showInOutContexts; set => _showInOutContexts = value; }

    /// <summary>A view also tells where in its scene a chosen object stands.</summary>
    public bool PingObjectOnSelection { get => _pingObjectOnSelection; set => _pingObjectOnSelection = value; }

    public List<string> ExcludeAssemblies => _excludeAssemblies;

    /// <summary>Parts of names. Without any, all count that aren't excluded.</summary>
    public List<string> IncludeAssemblies => _includeAssemblies;

    public List<GenericType> GenericTypes => _genericTypes;

    /// <summary>A view also shows what is gone since.</summary>
    public bool ShowInvalid { get => _showInvalid; set => _showInvalid = value; }

    /// <summary>Also looks into what delegates, weak references, collections and the engine's objects are made of.</summary>
    public bool ParseFieldsBaseTypes { get => _parseFieldsBaseTypes; set => _parseFieldsBaseTypes = value; }

    /// <summary>Names each field that is read in the log of the walk.</summary>
    public bool DumpParsedFields { get => _dumpParsedFields; set => _dumpParsedFields = value; }

    /// <param name="typeName">A part of a generic class's name.</param>
    /// <param name="typeNames">The forms of it that the game uses.</param>
    public void AddGenericType(string typeName, IEnumerable<string> typeNames) => _genericTypes.Add(new GenericType(typeName, typeNames));

    /// <summary>A generic class has other static fields in each of its forms, so these have to be known.</summary>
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
