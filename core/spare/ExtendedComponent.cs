using System.Collections.Concurrent;
using System.Reflection;
using BinaryReader = Zorvik.Serialization.BinaryReader;
using BinaryWriter = Zorvik.Serialization.BinaryWriter;

/// <summary>
/// Hosts a plain object on a scene object. The hosted object receives a component's hooks. Its class must be added to <see cref="DtdTypeRegistry"/>
/// at start-up, so that stored components can be loaded.
/// </summary>
public sealed class ExtendedComponent : Component, IBeforeStore, IAfterLoad
{
    private static readonly ConcurrentDictionary<(Type, string), MethodInfo?> _methods = new();

    [Authored]
    internal byte[] _buffer = [];

    [Authored]
    internal List<EngineObject?> _engineObjects = [];

    private object? _instance;

    public ExtendedComponent()
    {
        if (NextTypeToCreate is not { } type)
            return;
        NextTypeToCreate = null;
        _instance = Activator.CreateInstance(type);
    }

    /// <summary>The type of object that the next new component hosts.</summary>
    public static Type? NextTypeToCreate { get; set; }

    public object? Instance => _instance;
    public List<EngineObject?> EngineObjects => _engineObjects;

    /// <summary>Calls a public method of the hosted object. Returns false if there is no such method.</summary>
    public bool SendMessageToInstance(string methodName) => Call(methodName, null);

    public bool SendMessageToInstance(string methodName, object? parameter) => Call(methodName, [parameter]);

    /// <summary>Forwards the event to the hosted object. Called by name by the level manager.</summary>
    public void OnLevelLoaded() => SendMessageToInstance(nameof(OnLevelLoaded));

    void IBeforeStore.BeforeStore()
    {
        _engineObjects.Clear();
        _buffer = _instance is null ? [] : new EngineDtdSerializer(this).Serialize(_instance);
    }

    void IAfterLoad.AfterLoad()
    {
        if (_buffer.Length == 0)
            return;
        object? before = _instance;
        new EngineDtdSerializer(this).Deserialize(_buffer, ref _instance);
        if (!ReferenceEquals(_instance, before))
            Attach();
        _engineObjects.Clear();
        _buffer = [];
    }

    protected override void OnWake()
    {
        Attach();
        SendMessageToInstance(nameof(OnWake));
    }

    protected override void OnFirstFrame() => SendMessageToInstance(nameof(OnFirstFrame));

    protected override void OnFrame() => SendMessageToInstance(nameof(OnFrame));

    protected override void OnEnable() => SendMessageToInstance(nameof(OnEnable));

    protected override void OnDisable() => SendMessageToInstance(nameof(OnDisable));

    protected override void OnDestroy() => SendMessageToInstance(nameof(OnDestroy));

    private void Attach() => SendMessageToInstance("OnAttachToComponent", this);

    private bool Call(string methodName, object?[]? arguments)
    {
        if (_instance is null)
            return false;
        MethodInfo? method = _methods.GetOrAdd((_instance.GetType(), methodName), static key => key.Item1.GetMethod(key.Item2));
        method?.Invoke(_instance, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        return method is not null;
    }

    public sealed class EngineDtdSerializer(ExtendedComponent component) : DtdSerializer(new EngineDtdBinder())
    {
        private readonly ExtendedComponent _component = component;

        public ExtendedComponent Component => _component;
    }

    /// <summary>Stores references to engine objects as indices into the component's list.</summary>
    public sealed class EngineDtdBinder : DtdReflectionBinder
    {
        private List<EngineObject?> EngineObjects => ((EngineDtdSerializer)Serializer).Component.EngineObjects;

        public override DtdWriteInstance GetReferenceWriter(DtdType type) =>
            IsEngineObject(type) ? WriteEngineReference : base.GetReferenceWriter(type);

        public override DtdReadInstance GetReferenceReader(DtdType type) =>
            IsEngineObject(type) ? ReadEngineReference : base.GetReferenceReader(type);

        public override DtdSkipInstance GetReferenceSkiper(DtdType type) =>
            IsEngineObject(type) ? SkipEngineReference : base.GetReferenceSkiper(type);

        /// <summary>
        /// Suppresses the base class's error for types that are missing from <see cref="DtdTypeRegistry"/>. Objects of these types are stored, but
        /// can't be loaded again.
        /// </summary>
        public override void CheckComposeTypeName(DtdType type) { }

        public void WriteEngineReference(BinaryWriter writer, DtdType type, object? data)
        {
            var engineObject = (EngineObject?)data;
            int index = EngineObjects.IndexOf(engineObject);
            if (index < 0)
            {
                index = EngineObjects.Count;
                EngineObjects.Add(engineObject);
            }
            writer.Write(index);
        }

        public void ReadEngineReference(BinaryReader reader, DtdType type, ref object? data) => data = EngineObjects[reader.ReadInt32()];

        public void SkipEngineReference(BinaryReader reader, DtdType type) => reader.ReadInt32();

        private static bool IsEngineObject(DtdType type) => type.BindData?.IsAssignableTo(typeof(EngineObject)) == true;
    }
}
