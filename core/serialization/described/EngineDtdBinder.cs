/*
 * Stores each engine object as a position in the serializer's EngineObjects list, and hash sets as
 * a count followed by the items. The constructor registers these encodings and then lets the
 * BindEvent handlers add theirs. When a type is described, the overrides choose its flags, its
 * fields and its reference methods. _engineObjectsIndexes mirrors the EngineObjects list while
 * writing, so the two must be reset together. Engine references need an EngineDtdSerializer as
 * Serializer, because the code casts to it.
 */
using System.Reflection;
using Zorvik.Serialization;
using BinaryReader = Zorvik.Serialization.BinaryReader;
using BinaryWriter = Zorvik.Serialization.BinaryWriter;

namespace Zorvik.Common;

/// <summary>
/// A binder that also supports the engine's value types, hash sets and references to engine objects. Its base class can't read its data.
/// </summary>
public class EngineDtdBinder : DtdReflectionBinder
{
    private const int NoObject = -1;

    private static Listeners<BindDelegate> _bindEvent;

    /// <summary>
    /// Compares by identity, so two objects that are equal but distinct get separate entries.
    /// </summary>
    private readonly Dictionary<object, int> _engineObjectsIndexes = new(ReferenceEqualityComparer.Instance);

    public delegate void BindDelegate(EngineDtdBinder binder);

    /// <summary>Raised for every new binder, so that modules can add types with their own encodings.</summary>
    public static event BindDelegate BindEvent
    {
        add => _bindEvent.Add(value);
        remove => _bindEvent.Remove(value);
    }

    public EngineDtdBinder(bool buildMode, bool inGameEditor, int version)
    {
        BuildMode = buildMode;
        InGameEditor = inGameEditor;
        Version = version;
        AddEngineValues();
        // The open generic type covers sets of any item type. The name is stored with the data as
        // BindName, so changing it would affect data that is already written.
        AddType("DtdHashSet", typeof(DtdHashSet<>), WriteHashSet, ReadHashSet, SkipHashSet);
        // Comes last, so that handlers see the modes and the types added above. Serializer isn't
        // set yet, because DtdSerializer assigns it when it receives the finished binder.
        _bindEvent.All?.Invoke(this);
    }

    /// <summary>Whether to omit fields for editors when writing.</summary>
    public bool BuildMode { get; set; }

    /// <summary>Whether to write the fields for the in-game editor in build mode, too.</summary>
    public bool InGameEditor { get; set; }
    public int Version { get; set; }

    public override bool IterativeSerializationEnabled => true;

    /// <summary>
    /// Leaves the EngineObjects list alone. If that list were emptied without this call, an object
    /// known as 3 would still be written as 3.
    /// </summary>
    public void ClearEngineObjects() => _engineObjectsIndexes.Clear();

    protected override void AddListType()
    {
        AddPlainLists();
        base.AddListType();
    }

    /// <summary>
    /// DtdSerializer asks this when it describes a type and keeps the result, so a change of
    /// BuildMode doesn't affect types that are already described.
    /// </summary>
    public override bool IsSerializable(DtdField field, bool read)
    {
        if (!base.IsSerializable(field, read))
            return false;
        // Reading ignores the build mode, so data that contains editor fields can still be read
        // into them.
        if (read || !BuildMode)
            return true;
        // This attribute excludes the field from builds even if InGameEditor is set, unlike the
        // one below.
        if (field.BindData!.IsDefined(typeof(DtdEditorSerializeFieldNotInBuild)))
            return false;
        return InGameEditor || !field.BindData!.IsDefined(typeof(DtdEditorSerializeField));
    }

    public override DtdWriteInstance GetReferenceWriter(DtdType type) =>
        IsEngineObject(type) ? WriteEngineReference : base.GetReferenceWriter(type);

    public override DtdReadInstance GetReferenceReader(DtdType type) =>
        IsEngineObject(type) ? ReadEngineReference : base.GetReferenceReader(type);

    public override DtdSkipInstance GetReferenceSkiper(DtdType type) =>
        IsEngineObject(type) ? SkipEngineReference : base.GetReferenceSkiper(type);

    public override void CheckComposeTypeName(DtdType type)
    {
        if (!type.IsGeneric)
            base.CheckComposeTypeName(type);
    }

    /// <summary>Treats classes as value types if they are registered as values. Such classes are stored without a reference.</summary>
    public override DtdTypeFlags GetFlags(Type type) =>
        base.GetFlags(type) | (FindType(type) is { IsValueType: true } ? DtdTypeFlags.ValueType : DtdTypeFlags.None);

    private static bool IsEngineObject(DtdType type) => type.BindData is not null && type.BindData.IsAssignableTo(typeof(EngineObject));

    public void WriteEngineReference(BinaryWriter writer, DtdType type, object? data)
    {
        int index = NoObject;
        // The first object gets 0, a second one 1, and the first again 0 without being added. Null
        // stays at -1. A failed lookup sets index to 0, so it must be assigned again below.
        if (data is EngineObject engineObject && engineObject != null && !_engineObjectsIndexes.TryGetValue(data, out index))
        {
            List<EngineObject> objects = ((EngineDtdSerializer)Serializer).EngineObjects;
            index = objects.Count;
            objects.Add(engineObject);
            _engineObjectsIndexes.Add(data, index);
        }
        writer.Write(index);
    }

    /// <summary>
    /// Ignores the current value. EngineObjects must already hold the objects in the order in which
    /// they were written.
    /// </summary>
    public void ReadEngineReference(BinaryReader reader, DtdType type, ref object? data)
    {
        int index = reader.ReadInt32();
        data = index == NoObject ? null : ((EngineDtdSerializer)Serializer).EngineObjects[index];
    }

    /// <summary>
    /// Has to consume exactly the one integer that WriteEngineReference writes, or everything after
    /// it would be misread.
    /// </summary>
    public void SkipEngineReference(BinaryReader reader, DtdType type) => reader.ReadInt32();

    private static void WriteHashSet(BinaryWriter writer, DtdType type, object? data)
    {
        var set = (IDtdHashSet)data!;
        DtdType item = type.SubTypes[0];
        writer.Write(set.Count);
        foreach (object? value in set)
            item.WriterReference(writer, item, value);
    }

    private void ReadHashSet(BinaryReader reader, DtdType type, ref object? data)
    {
        var set = (IDtdHashSet)data!;
        DtdType item = type.SubTypes[0];
        // The caller provides the set, which may be one in use, so old items must go before the
        // stored ones are added.
        set.Clear();
        int count = reader.CheckCount(reader.ReadInt32(), leastBytesEach: 0);
        for (int i = 0; i < count; i++)
        {
            // Declared inside the loop so that each postponed Add below captures its own item.
            object? value = StartValue(item);
            item.ReaderReference(reader, item, ref value);
            // A set places an item by its hash code, which may depend on fields that aren't read
            // yet. If an item were added while its Id is still 0 and then got Id 7, a lookup by
            // the new hash could miss it.
            if (IsBodyPostponed(item))
                Postpone(() => set.Add(value));
            else
                set.Add(value);
        }
    }

    /// <summary>
    /// Must pass over the same count and items that WriteHashSet writes.
    /// </summary>
    private static void SkipHashSet(BinaryReader reader, DtdType type) => SkipItems(reader, type.SubTypes[0], null);
}
