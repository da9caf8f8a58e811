using System.Diagnostics;
using System.Globalization;
using System.Reflection;

namespace Zorvik.MemoryProfiler;

/// <summary>The object that references a value, and the label of the reference. Roots have no parent object.</summary>
public readonly record struct ParseParent(Item? Item, string Field);

/// <summary>Walks all objects of the game, starting from its scenes, assets and static fields. It doesn't change the state of the game.</summary>
public sealed partial class MemoryParser
{
    private const string ParseLogFile = "MemoryDumper_ParseLog.txt";
    private const string ParseExceptionsFile = "MemoryDumper_ParseExceptions.txt";

    /// <summary>Whether to log how long a snapshot takes.</summary>
    public static bool LogParseTime;

    private readonly MemoryProfiler _profiler;
    private readonly List<string> _texturesProperties;
    private readonly Options _options;

    private readonly Dictionary<object, Item> _instances = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<Type, ItemType> _instancesTypes = [];

    /// <summary>Objects that still have to be read. Replaces recursion, because reference chains can be longer than the call stack allows.</summary>
    private readonly Stack<ParseItemData> _itemsQueue = new();
    private readonly HashSet<object> _assets = new(ReferenceEqualityComparer.Instance);
    private readonly HashSet<object> _builtinAssets = new(ReferenceEqualityComparer.Instance);
    private readonly List<Assembly> _assemblies = [];
    private List<Context> _contexts = [];
    private Context? _assetsContext;
    private Context? _staticFieldsContext;
    private Context? _currentContext;
    private TextWriter _parseLogWriter = TextWriter.Null;
    private TextWriter _parseExceptionsWriter = TextWriter.Null;
    private SnapShot? _previousSnapShot;

    public MemoryParser(MemoryProfiler profiler) =>
        (_profiler, _texturesProperties, _options) = (profiler, profiler.TexturesProperties, profiler.Options);

    private readonly record struct ParseItemData(Item Item, ParseParent Parent);

    /// <summary>Loaded objects outside all scenes, for example textures. Data assets aren't included.</summary>
    public HashSet<object> Assets => _assets;

    public List<string> TexturesProperties => _texturesProperties;

    /// <summary>
    /// Whether the parser starts from static fields and the objects of an earlier snapshot that still exist, instead of from all scenes and assets.
    /// </summary>
    public bool ParseOnlyPreviousSnapShot => _previousSnapShot is not null;

    public SnapShot Parse(SnapShot? previousSnapShot)
    {
        _previousSnapShot = previousSnapShot;
        long start = Stopwatch.GetTimestamp();
        using TextWriter log = Tools.CreateTextWriter(ParseLogFile, Tools.DefaultFolder);
        using TextWriter exceptions = Tools.CreateTextWriter(ParseExceptionsFile, Tools.DefaultFolder);
        _parseLogWriter = log;
        _parseExceptionsWriter = exceptions;
        try
        {
            InitializeAssemblies();
            InitializeParsers();
            try
            {
                ParseEngineObjects();
            }
            catch (Exception error)
            {
                WriteLineParseException(error.ToString());
            }
            TellTime("Parse");
            start = Stopwatch.GetTimestamp();
            SnapShot snapShot = CreateSnapShot();
            if (_options.DumpMissingAssets)
                DumpMissingAssets();
            return snapShot;
        }
        finally
        {
            Clear();
            TellTime("CreateSnapShot");
        }

        void TellTime(string work)
        {
            if (LogParseTime)
                Log.Info(string.Create(CultureInfo.CurrentCulture, $"{work} in {Stopwatch.GetElapsedTime(start).TotalSeconds} s"));
        }
    }

    /// <summary>Adds a root to a context.</summary>
    public void AddInstanceToContext(object instance, Context context) => ParseEngineInstance(instance, context);

    /// <summary>
    /// Records that an item references a value. If the item is a struct, the reference is recorded for the object that contains the struct.
    /// </summary>
    public void ParseInstance(ParseParent parent, Item parseItem, string label, object? value)
    {
        if (Tools.IsNull(value))
            return;
        _ParseInstance(
            parseItem.Type.IsValueType ? new ParseParent(parent.Item, JoinLabels(parent.Field, label)) : new ParseParent(parseItem, label),
            value
        );
    }

    public void ParseFields(ParseParent parent, Item item)
    {
        foreach (FieldInfo field in item.Type.Fields)
        {
            try
            {
                if (_options.DumpParsedFields)
                    WriteLineParseLog($"{item.Instance!.GetType().FullName} : {field.Name}");
                ParseInstance(parent, item, field.Name, field.GetValue(item.Instance));
            }
            catch (Exception error)
            {
                WriteLineParseException($"{item.Instance!.GetType().FullName} {error}");
            }
        }
    }

    public void WriteLineParseLog(string text) => _parseLogWriter.WriteLine(text);

    public void WriteLineParseException(string text)
    {
        _parseExceptionsWriter.WriteLine(text);
        _parseExceptionsWriter.Flush();
    }

    private void ParseEngineObjects()
    {
        _assetsContext = AddContext(new Context("", ContextType.Assets));
        _staticFieldsContext = AddContext(new Context("", ContextType.StaticFields));
        if (_previousSnapShot is not null)
        {
            ParsePreviousSnapShot(_previousSnapShot);
            return;
        }
        List<EngineObject> loaded = LiveObjects.FindAll();
        if (_options.IgnoreBuiltin)
            RegisterBuiltInAssets(loaded);
        var sceneObjects = new HashSet<object>(ReferenceEqualityComparer.Instance);
        ParseScenes(sceneObjects);
        ParseSceneMemory(sceneObjects);
        ParseDataAssets();
        RegisterAssets(loaded);
        ParseQueue();
        if (!_options.ParseStaticFields)
            return;
        ParseStaticFields();
        ParseQueue();
    }

    /// <summary>Records the objects of an earlier snapshot that still exist, in the contexts that they had there.</summary>
    private void ParsePreviousSnapShot(SnapShot previous)
    {
        var survivors = new List<(object Instance, Item Old)>();
        foreach (Item old in previous.Items)
        {
            if (!old.IsValid || old.WeakInstance?.Target is not { } instance)
                continue;
            survivors.Add((instance, old));
            ParseEngineInstance(instance, _assetsContext!);
        }
        ParseQueue();
        ParseStaticFields();
        ParseQueue();

        var counterparts = previous.Contexts.ToDictionary(static context => context, static context => context.MakeCounterpart());
        _contexts = [.. previous.Contexts.Select(context => counterparts[context])];
        foreach ((object instance, Item old) in survivors)
            if (_instances.TryGetValue(instance, out Item? item))
                item.Contexts = [.. old.Contexts.Where(counterparts.ContainsKey).Select(context => counterparts[context])];
    }

    private void RegisterBuiltInAssets(List<EngineObject> loaded)
    {
        foreach (EngineObject each in loaded)
            if (Tools.IsBuiltin(each))
                _builtinAssets.Add(each);
    }

    private void ParseScenes(HashSet<object> sceneObjects)
    {
        foreach (Scene scene in Scenes.Loaded)
        {
            Context context = AddContext(new Context(scene));
            foreach (SceneObject root in scene.Roots)
                ParseHierarchy(root, context, sceneObjects);
        }
    }

    /// <summary>Records persistent objects, which outlive their scene.</summary>
    private void ParseSceneMemory(HashSet<object> sceneObjects)
    {
        Context context = AddContext(new Context("", ContextType.SceneMemory));
        foreach (SceneObject root in Scenes.Persistent.Roots)
            ParseHierarchy(root, context, sceneObjects);
    }

    private void ParseHierarchy(SceneObject root, Context context, HashSet<object> sceneObjects)
    {
        foreach (SceneObject each in root.GetChildrenRecursively().Append(root))
        {
            if (!sceneObjects.Add(each))
                continue;
            ParseEngineInstance(each, context);
            foreach (Component component in each.GetComponents<Component>())
                ParseEngineInstance(component, context);
        }
    }

    private void ParseDataAssets()
    {
        Context context = AddContext(new Context("", ContextType.DataAssets));
        foreach (DataAsset asset in LoadedAssets.FindAll<DataAsset>())
            ParseEngineInstance(asset, context);
    }

    private void RegisterAssets(List<EngineObject> loaded)
    {
        _profiler.BuiltinAssets.Clear();
        foreach (EngineObject each in loaded)
            if (!(_options.IgnoreBuiltin && _builtinAssets.Contains(each)) && !_instances.ContainsKey(each))
                _assets.Add(each);
    }

    private void ParseEngineInstance(object instance, Context context)
    {
        _currentContext = context;
        _ParseInstance(new ParseParent(null, ""), instance);
        _currentContext = null;
    }

    private void ParseQueue()
    {
        while (_itemsQueue.TryPop(out ParseItemData next))
        {
            ParserDelegate parser = next.Item.Type.Parser!;
            Guard(parser, next);
            // Also read the fields, because the game's own collections can contain more than their elements.
            if (parser != _parseFields && (_options.ParseFieldsBaseTypes || next.Item.Instance is not EngineObject))
                Guard(_parseFields, next);
        }

        void Guard(ParserDelegate parser, ParseItemData next)
        {
            try
            {
                parser(this, next.Parent, next.Item);
            }
            catch (Exception error)
            {
                WriteLineParseException($"ParseInstance:{Tools.GetText(next.Item.Instance!)} {error}");
            }
        }
    }

    private Item? _ParseInstance(ParseParent parent, object? instance)
    {
        if (Tools.IsNull(instance))
            return null;
        ItemType type = GetType(instance.GetType());
        if (type.Parser is null)
            return null;
        if (type.IsValueType)
        {
            var value = new Item(instance, type);
            _itemsQueue.Push(new ParseItemData(value, parent));
            return value;
        }
        if (!_instances.TryGetValue(instance, out Item? item))
        {
            if (_options.IgnoreBuiltin && _builtinAssets.Contains(instance))
                return null;
            _instances.Add(instance, item = new Item { Instance = instance, Type = type });
            _itemsQueue.Push(new ParseItemData(item, parent));
        }
        if (parent.Item is { } holder)
        {
            item.InRefs.Add(new ItemRef(holder, parent.Field));
            holder.OutRefs.Add(new ItemRef(item, parent.Field));
        }
        if ((_currentContext ?? (_assets.Contains(instance) ? _assetsContext : parent.Item?.Context)) is { } context)
        {
            if (!item.Contexts.Contains(context))
                item.Contexts.Add(context);
            item.Context ??= context;
        }
        return item;
    }

    private Context AddContext(Context context)
    {
        _contexts.Add(context);
        return context;
    }

    private SnapShot CreateSnapShot()
    {
        var snapShot = new SnapShot { Contexts = _contexts };
        foreach ((object instance, Item item) in _instances)
        {
            if (Tools.IsNull(instance))
                continue;
            snapShot.Items.Add(item);
            try
            {
                item.Name = instance is Type ? $"Type:{Tools.GetText(instance)}" : Tools.GetText(instance);
                item.WeakInstance = new WeakReference(instance);
            }
            catch (Exception error)
            {
                item.WeakInstance = new WeakReference(null);
                WriteLineParseException($"{item.Name} Exception: {error}");
            }
            item.Instance = null;
        }
        snapShot.FillContexts();
        _contexts = [];
        return snapShot;
    }

    /// <summary>Clears all references, because they would appear in the next snapshot.</summary>
    private void Clear()
    {
        _instances.Clear();
        _instances.TrimExcess();
        _itemsQueue.Clear();
        _itemsQueue.TrimExcess();
        _assets.Clear();
        _builtinAssets.Clear();
        _assemblies.Clear();
        _contexts = [];
        _instancesTypes.Clear();
        _labels.Clear();
        _assetsContext = null;
        _staticFieldsContext = null;
        _currentContext = null;
        _parseLogWriter = TextWriter.Null;
        _parseExceptionsWriter = TextWriter.Null;
        EngineObjectParser.Reset();
    }
}
