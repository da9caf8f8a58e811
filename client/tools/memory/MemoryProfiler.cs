namespace Zorvik.MemoryProfiler;

/// <summary>Shows developers what the game holds in memory, and who holds it.</summary>
public sealed class MemoryProfiler : SingletonDataAsset<MemoryProfiler>
{
    /// <summary>Names of properties under which materials may hold textures.</summary>
    [Authored] internal List<string> _texturesProperties = [];

    private readonly Options _options = new();
    private readonly List<EngineObject> _builtinAssets = [];
    private MemoryParser? _parser;
    private SnapShot? _snapShot;

    public List<string> TexturesProperties { get => _texturesProperties; set => _texturesProperties = value; }
    public Options Options => _options;
    public SnapShot? SnapShot => _snapShot;
    public List<EngineObject> BuiltinAssets => _builtinAssets;

    /// <summary>The game stands still meanwhile.</summary>
    /// <param name="previousSnapShot">Looks only at what is left of that one.</param>
    public void TakeSnapShot(SnapShot? previousSnapShot)
    {
        // What nobody holds any more would look alive.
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

    /// <summary>One that was stored earlier takes the place of the latest.</summary>
    internal void Show(SnapShot? snapShot) => _snapShot = snapShot;

    /// <summary>All that shaders take. What is no texture there reads as none.</summary>
    private void CreateTexturesProperties() => _texturesProperties.AddRange(
        [.. Shader.GetAll().SelectMany(static shader => shader.Definition.Properties).Select(static property => property.Name).Distinct().Except(_texturesProperties)]);

    /// <summary>The one object of a kind is held by the generic class above its own, which is another one for each.</summary>
    private void AddGenericBases()
    {
        var forms = new Dictionary<Type, HashSet<string>>();
        foreach (Type type in AppDomain.CurrentDomain.GetAssemblies().Where(Tools.IsOwnAssembly).SelectMany(static assembly => assembly.GetTypes()))
        {
            for (Type? above = type.BaseType; above is not null; above = above.BaseType)
            {
                if (!above.IsGenericType || above.ContainsGenericParameters || !Tools.IsOwnAssembly(above.Assembly)) continue;
                Type definition = above.GetGenericTypeDefinition();
                if (!forms.TryGetValue(definition, out HashSet<string>? names)) forms.Add(definition, names = []);
                names.Add(above.AssemblyQualifiedName!);
            }
        }
        // A rule holds for all names that contain its own, so the longer ones come first.
        foreach ((Type definition, HashSet<string> names) in forms.OrderByDescending(static form => form.Key.Name.Length))
            _options.AddGenericType(definition.Name, names);
    }
}
