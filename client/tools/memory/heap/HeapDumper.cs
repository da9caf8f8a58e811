using System.Reflection;
using Zorvik.MemoryProfiler;
using Zorvik.TrackCommon;

/// <summary>
/// Finds out what keeps objects alive, and writes the chains of references to files. The snapshots themselves don't keep objects alive.
/// </summary>
public static partial class HeapDumper
{
    private const string LogFile = "HeapDumper_Log.txt";

    private static readonly Dictionary<object, Parents> _instances = new(new ObjectReferenceEqualityComparer<object>());
    private static readonly List<string> _texturesProperties = [];
    private static TextWriter? _logWriter;

    public static List<Snapshot> CreateSnapShots()
    {
        using TextWriter log = new StreamWriter(FileManager.GetPersistentDataFilePath(null, LogFile));
        _logWriter = log;
        try
        {
            _CreateSnapShot();
            var references = new Dictionary<object, WeakReference>(new ObjectReferenceEqualityComparer<object>());
            List<Snapshot> snapshots = new(_instances.Count);
            foreach ((object instance, Parents parents) in _instances)
                snapshots.Add(new Snapshot(instance, parents, references));
            return snapshots;
        }
        finally
        {
            Clear();
            _logWriter = null;
        }
    }

    /// <summary>Writes the references to each object of a type or a derived type.</summary>
    public static void DumpType(List<Snapshot> snapshots, Type type)
    {
        _instances.Clear();
        foreach (Snapshot snapshot in snapshots)
            AddSnapshot(snapshot);
        try
        {
            DumpInstances(type);
        }
        finally
        {
            _instances.Clear();
        }
    }

    /// <summary>Writes the references to each object that isn't in the older snapshot.</summary>
    public static void DumpDiff(List<Snapshot> older, List<Snapshot> newer)
    {
        _instances.Clear();
        var known = new HashSet<object>(new ObjectReferenceEqualityComparer<object>());
        foreach (Snapshot snapshot in older)
            if (snapshot.Value.Target is { } instance)
                known.Add(instance);
        List<object> added = [];
        foreach (Snapshot snapshot in newer)
        {
            if (snapshot.Value.Target is not { } instance || known.Contains(instance))
                continue;
            AddSnapshot(snapshot);
            added.Add(instance);
        }
        // Older objects can reference new ones.
        foreach (Snapshot snapshot in older)
            AddSnapshot(snapshot);
        try
        {
            DumpInstances(added, "Diff");
        }
        finally
        {
            _instances.Clear();
        }
    }

    public static void Clear()
    {
        _instances.Clear();
        _instances.TrimExcess();
        _texturesProperties.Clear();
        _fields.Clear();
        _waiting.Clear();
    }

    private static void _CreateSnapShot()
    {
        Clear();
        CreateTexturesProperties();
        List<EngineObject> all = LiveObjects.FindAll();
        foreach (EngineObject each in all)
            if (EngineObjectParser.IsScript(each.GetType()))
                Dump(each, null, "", null, recursive: true);
        foreach (EngineObject each in all)
            if (each is DataAsset)
                Dump(each, null, "", null, recursive: true);
        DumpStaticFields();
    }

    private static void CreateTexturesProperties() =>
        _texturesProperties.AddRange([
            "DiffuseTexture",
            "_LightMap",
            "_MainTex",
            "_ColorTex",
            "_MainTex1",
            "_BloomTex",
            "_CubeMapTex",
            "_BumpMap",
            "_BlurTexA",
            "_BlurTexB",
            "_BlurTexC",
            "_FrontTex",
            "_BackTex",
            "_LeftTex",
            "_RightTex",
            "_UpTex",
            "_DownTex",
            "_PlanarReflectionTex",
            "_FaceTex",
            "_OutlineTex",
            "_Cube",
            "_DetailTex",
            "_TileTex",
            "_TileTex",
            "_DynamicTex",
            "_MainTexOff",
            "_MainTexOff",
            "_MaskTex",
            "_TatooTex",
            "_BlurTex",
            "_BumpMap0",
            "_BumpMap1",
            "additiveTexture",
            "_LensFlareTex",
            "_texLightMap",
            "_userColorMap",
            "_DPMFrontTex",
            "_DPMBackTex",
            "_GlobalReflection",
            "_ParallaxMap",
        ]);

    /// <summary>Records the static fields of the game's own code.</summary>
    public static void DumpStaticFields()
    {
        Type[] projects =
        [
            typeof(GameAssemblies),
            typeof(TrackPlugin),
            typeof(GameProxy),
            typeof(Zorvik.Network.HttpRequest),
            typeof(MemoryManager),
        ];
        foreach (Type member in projects)
            DumpStaticFields(member.Assembly);
    }

    public static void DumpStaticFields(Assembly module)
    {
        const BindingFlags StaticFields = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        foreach (Type type in module.GetTypes())
        {
            if (
                type == typeof(MemoryManager)
                || type == typeof(HeapDumper)
                || !AcceptType(type)
                || Tools.IsCompilerGenerated(type)
                || type.ContainsGenericParameters
                || !ClassState.IsInitialized(type)
            )
                continue;
            try
            {
                foreach (FieldInfo field in type.GetFields(StaticFields))
                    if (AcceptType(field.FieldType))
                        Dump(field.GetValue(null), type, field.Name, null, recursive: true);
            }
            catch (Exception)
            {
                // Continue with the other classes.
            }
        }
    }

    private static void AddSnapshot(Snapshot snapshot)
    {
        if (snapshot.Value.Target is not { } instance || _instances.ContainsKey(instance))
            return;
        var parents = new Parents { Name = snapshot.Name };
        for (int i = 0; i < snapshot.Parents.Count; i++)
        {
            if (snapshot.Parents[i].Target is not { } parent)
                continue;
            parents.Instances.Add(parent);
            parents.FieldNames.Add(snapshot.ParentFieldNames[i]);
            parents.FieldValues.Add(snapshot.ParentFieldValues[i].Target);
        }
        _instances.Add(instance, parents);
    }

    /// <summary>The references to one object. The lists have corresponding entries.</summary>
    public sealed class Parents
    {
        public readonly List<object> Instances = [];
        public readonly List<string> FieldNames = [];
        public readonly List<object?> FieldValues = [];
        public readonly HashSet<object> InstancesSet = new(new ObjectReferenceEqualityComparer<object>());
        public string Name = "";
    }

    /// <summary>The references to one object, like <see cref="Parents"/>, but without keeping any object alive.</summary>
    public sealed class Snapshot
    {
        private static readonly WeakReference _emptyReference = new(null);

        public readonly WeakReference Value;
        public readonly List<WeakReference> Parents = [];
        public readonly List<string> ParentFieldNames = [];
        public readonly List<WeakReference> ParentFieldValues = [];
        public readonly string Name;

        /// <param name="references">
        /// The existing weak references. Each object gets only one, because the garbage collector has to check all weak references.
        /// </param>
        internal Snapshot(object instance, Parents parents, Dictionary<object, WeakReference> references)
        {
            Value = Find(instance);
            Name = parents.Name;
            for (int i = 0; i < parents.Instances.Count; i++)
            {
                Parents.Add(Find(parents.Instances[i]));
                ParentFieldNames.Add(parents.FieldNames[i]);
                ParentFieldValues.Add(parents.FieldValues[i] is { } value ? Find(value) : _emptyReference);
            }

            WeakReference Find(object target)
            {
                if (!references.TryGetValue(target, out WeakReference? reference))
                {
                    reference = new WeakReference(target);
                    references.Add(target, reference);
                }
                return reference;
            }
        }
    }
}
