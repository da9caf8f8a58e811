using System.Reflection;

namespace Zorvik.MemoryProfiler;

/// <summary>Shows developers which objects are in memory, and what references them.</summary>
public sealed class MemoryProfiler : SingletonDataAsset<MemoryProfiler>
{
    /// <summary>Names of shader properties that may contain textures.</summary>
    [Authored]
    internal List<string> _texturesProperties = [];

    private readonly Options _options = new();
    private readonly List<EngineObject> _builtinAssets = [];
    private MemoryParser? _parser;
    private SnapShot? _snapShot;

    public List<string> TexturesProperties
    {
        get => _texturesProperties;
        set => _texturesProperties = value;
    }

    public Options Options => _options;
    public SnapShot? SnapShot => _snapShot;
    public List<EngineObject> BuiltinAssets => _builtinAssets;

    /// <summary>Records all objects. The game is paused meanwhile.</summary>
    /// <param name="previousSnapShot">Recording starts from the remaining objects of this snapshot. Null to start from all scenes and assets.</param>
    public void TakeSnapShot(SnapShot? previousSnapShot)
    {
        // Remove unreferenced objects first, because they would appear in the snapshot.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        CreateTexturesProperties();
        if (_parser is null)
        {
            AddGenericBases();
            _parser = new MemoryParser(this);
        }
        _snapShot = _parser.Parse(previousSnapShot);
    }

    /// <summary>Replaces the latest snapshot with one that was stored earlier.</summary>
    internal void Show(SnapShot? snapShot) => _snapShot = snapShot;

    /// <summary>Adds the names of all shader properties. Materials return null for properties that aren't textures.</summary>
    private void CreateTexturesProperties() =>
        _texturesProperties.AddRange([
            .. Shader
                .GetAll()
                .SelectMany(static shader => shader.Definition.Properties)
                .Select(static property => property.Name)
                .Distinct()
                .Except(_texturesProperties),
        ]);

    /// <summary>Adds the constructed types of generic base classes, because each of these types has its own static fields.</summary>
    private void AddGenericBases()
    {
        var forms = new Dictionary<Type, HashSet<string>>();
        IEnumerable<Assembly> assemblies = AppDomain.CurrentDomain.GetAssemblies().Where(Tools.IsOwnAssembly);
        foreach (Type type in assemblies.SelectMany(static assembly => assembly.GetTypes()))
        {
            for (Type? above = type.BaseType; above is not null; above = above.BaseType)
            {
                if (!above.IsGenericType || above.ContainsGenericParameters || !Tools.IsOwnAssembly(above.Assembly))
                    continue;
                Type definition = above.GetGenericTypeDefinition();
                if (!forms.TryGetValue(definition, out HashSet<string>? names))
                {
                    names = [];
                    forms.Add(definition, names);
                }
                names.Add(above.AssemblyQualifiedName!);
            }
        }
        // The parser uses the first entry whose name is part of the class's name, so longer names have to come first.
        foreach ((Type definition, HashSet<string> names) in forms.OrderByDescending(static form => form.Key.Name.Length))
            _options.AddGenericType(definition.Name, names);
    }
}
