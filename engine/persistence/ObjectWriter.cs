/*
 * Turns scene trees and single assets into UTF-8 JSON, omitting each field whose encoded text
 * equals that of a newly created object. WriteTree and WriteAsset open the document and hand each
 * object's field data to WriteFields. That encodes every field into a buffer of its own, compares
 * the bytes with the cached defaults and splices in those that differ. Nested values call back
 * into the same ObjectWriter, so Json, the path, the optional depth and the sampling flag are
 * shared by the recursion, and each step has to restore what it changed.
 */
using System.Buffers;
using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine;

/// <summary>Keys in stored documents that aren't fields.</summary>
internal static class StoredKeys
{
    /// <summary>
    /// C# field names can't contain a dollar sign, so this key can share a JSON object with fields;
    /// ObjectReader.ReadFields passes over it as unknown.
    /// </summary>
    public const string Type = "$type";
    public const string Name = "$name";
    public const string Hide = "$hide";
    public const string Payload = "$payload";
    public const string Objects = "$objects";
    public const string Parent = "$parent";
    public const string Tag = "$tag";
    public const string Layer = "$layer";
    public const string Static = "$static";
    public const string Active = "$active";
    public const string Enabled = "$enabled";
    public const string Components = "$components";
}

/// <summary>Provides the addresses by which a document refers to objects.</summary>
internal interface IAddressBook
{
    string? AddressOf(EngineObject target);
}

/// <summary>Writes a document: a tree of scene objects, or an asset. Fields with default values are omitted.</summary>
internal sealed class ObjectWriter(IAddressBook addresses, string document)
{
    /// <summary>
    /// Documents and field buffers share these options, so spliced text is escaped like the text
    /// around it. Without validation the writer accepts unbalanced calls, so each start needs its
    /// matching end.
    /// </summary>
    private static readonly JsonWriterOptions _options = new()
    {
        SkipValidation = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };
    /// <summary>
    /// Each array runs parallel to StoredType.Fields. References in it are encoded as null or
    /// false, not as addresses, so all writers can share the entries.
    /// </summary>
    private static readonly Dictionary<StoredType, byte[][]> _defaults = [];

    /// <summary>
    /// Parts bring their own separators: "level", " Root/Door Hinge", ".links" and "[2]" join to
    /// "level Root/Door Hinge.links[2]".
    /// </summary>
    private readonly List<string> _path = [document];
    /// <summary>
    /// A counter, not a flag, because an optional field can contain further optional fields.
    /// </summary>
    private int _optionalDepth;
    private bool _isSampling;

    public Utf8JsonWriter Json { get; private set; } = null!;

    /// <summary>Paths of references that are stored as null without being marked as optional.</summary>
    public List<string> EmptyReferences { get; } = [];

    /// <summary>
    /// Returns all objects and components in the order in which addresses number them: first an object, then its components, then its children.
    /// </summary>
    public static IEnumerable<EngineObject> Numbered(IEnumerable<SceneObject> roots)
    {
        // Uses the same traversal as WriteTree, so unsaved subtrees get no number. Components
        // count here, whereas $parent counts scene objects only.
        foreach (SceneObject at in roots.SelectMany(Stored))
        {
            yield return at;
            foreach (Component component in at.Components)
                yield return component;
        }
    }

    public byte[] WriteTree(IReadOnlyList<SceneObject> roots) =>
        Write(() =>
        {
            // The list is complete before any hook runs, so scene objects that a hook adds aren't
            // written. All hooks finish before the first write, so a hook may still change fields
            // of another component.
            SceneObject[] all = [.. roots.SelectMany(Stored)];
            foreach (SceneObject at in all)
            {
                foreach (Component component in at.Components)
                    NotifyBeforeStore(component);
            }
            Json.WriteStartObject();
            Json.WriteStartArray(StoredKeys.Objects);
            var places = new Dictionary<SceneObject, int>();
            foreach (SceneObject at in all)
            {
                // Parents precede their children, so a parent within the tree already has its
                // place. For A, its child B and B's child C, the parents are -1, 0 and 1.
                WriteSceneObject(
                    at,
                    at.Transform.Parent is { } parent && places.TryGetValue(parent.SceneObject, out int place) ? place : -1
                );
                // The count before adding is the object's index in $objects. Add throws if an
                // object is listed twice, for example because the roots include both it and its
                // parent.
                places.Add(at, places.Count);
            }
            Json.WriteEndArray();
            Json.WriteEndObject();
        });

    public byte[] WriteAsset(EngineObject asset, string? payload) =>
        Write(() =>
        {
            NotifyBeforeStore(asset);
            Json.WriteStartObject();
            Json.WriteString(StoredKeys.Type, StoredTypes.NameOf(asset.GetType()));
            Json.WriteString(StoredKeys.Name, asset.Name);
            if (asset.HideFlags != HideFlags.None)
                Json.WriteNumber(StoredKeys.Hide, (int)asset.HideFlags);
            if (payload is not null)
                Json.WriteString(StoredKeys.Payload, payload);
            WriteFields(StoredType.Of(asset.GetType()), ref StoredType.GetFieldData(asset));
            Json.WriteEndObject();
        });

    public void WriteReference(EngineObject? target)
    {
        if (_isSampling)
        {
            // While the default values are determined, a reference to an object is written as false. Stored references are never false, so a field
            // with such a default is always stored.
            if (target == null)
                Json.WriteNullValue();
            else
                Json.WriteBooleanValue(false);
            // The sample isn't part of the document, so its references must reach neither the
            // address book nor EmptyReferences.
            return;
        }
        // A target without an address is treated like a missing one: both are stored as null and
        // reported unless optional.
        string? address = target == null ? null : addresses.AddressOf(target);
        if (address is null && _optionalDepth == 0)
            EmptyReferences.Add(string.Concat(_path));
        Json.WriteStringValue(address);
    }

    public void WriteFields(StoredType type, ref byte place)
    {
        byte[][] defaults = DefaultsOf(type);
        for (int i = 0; i < type.Fields.Length; i++)
        {
            StoredField field = type.Fields[i];
            Enter($".{field.Name}");
            if (field.IsOptional)
                _optionalDepth++;
            // Whether the field is stored depends on its complete text, so it can't go straight
            // into the document.
            byte[] text = WriteField(field, ref place);
            if (field.IsOptional)
                _optionalDepth--;
            Leave();
            // A field initialised to 3 is omitted while it is 3, but written when it is 0.
            if (text.AsSpan().SequenceEqual(defaults[i]))
                continue;
            Json.WritePropertyName(field.Name);
            Json.WriteRawValue(text, skipInputValidation: true);
        }
    }

    public void Enter(string part) => _path.Add(part);

    public void Leave() => _path.RemoveAt(_path.Count - 1);

    private static void NotifyBeforeStore(EngineObject target)
    {
        if (target is IBeforeStore)
            Guard.Run(target, static it => ((IBeforeStore)it).BeforeStore());
    }

    private static IEnumerable<SceneObject> Stored(SceneObject root)
    {
        // This cuts off the whole subtree, including children without the flag.
        if ((root.HideFlags & HideFlags.DontSave) != 0)
            return [];
        return root.Transform.Select(static child => child.SceneObject).SelectMany(Stored).Prepend(root);
    }

    private void WriteSceneObject(SceneObject at, int parent)
    {
        Json.WriteStartObject();
        Json.WriteString(StoredKeys.Name, at.Name);
        if (parent >= 0)
            Json.WriteNumber(StoredKeys.Parent, parent);
        if (at.Tag != SceneObject.NoTag)
            Json.WriteString(StoredKeys.Tag, at.Tag);
        if (at.Layer != 0)
            Json.WriteNumber(StoredKeys.Layer, at.Layer);
        if (at.IsStatic)
            Json.WriteBoolean(StoredKeys.Static, true);
        if (!at.ActiveSelf)
            Json.WriteBoolean(StoredKeys.Active, false);
        if (at.HideFlags != HideFlags.None)
            Json.WriteNumber(StoredKeys.Hide, (int)at.HideFlags);
        Json.WriteStartArray(StoredKeys.Components);
        foreach (Component component in at.Components)
        {
            Enter($" {PathOf(at.Transform)} {component.GetType().Name}");
            Json.WriteStartObject();
            Json.WriteString(StoredKeys.Type, StoredTypes.NameOf(component.GetType()));
            if (!component.Enabled)
                Json.WriteBoolean(StoredKeys.Enabled, false);
            WriteFields(StoredType.Of(component.GetType()), ref StoredType.GetFieldData(component));
            Json.WriteEndObject();
            Leave();
        }
        Json.WriteEndArray();
        Json.WriteEndObject();
    }

    private static string PathOf(Transform at) => at.Parent is { } parent ? $"{PathOf(parent)}/{at.Name}" : at.Name;

    /// <summary>Returns the field values of a new object.</summary>
    private byte[][] DefaultsOf(StoredType type)
    {
        if (_defaults.TryGetValue(type, out byte[][]? cached))
            return cached;
        object sample = type.Create();
        // A nested storable value can request its own defaults during sampling. Resetting the flag
        // to false afterwards would make the rest of the outer sample look up real addresses.
        bool outer = _isSampling;
        _isSampling = true;
        // The collection is filled here, while the flag is still set. The lambda can't capture a
        // ref, so it gets the field data anew for each field.
        cached = [.. type.Fields.Select(field => WriteField(field, ref StoredType.GetFieldData(sample)))];
        _isSampling = outer;
        return _defaults[type] = cached;
    }

    private byte[] WriteField(StoredField field, ref byte place)
    {
        byte[] text;
        Utf8JsonWriter outer = Json;
        var buffer = new ArrayBufferWriter<byte>();
        // Disposing the writer flushes it, so the buffer is complete only after this statement.
        using (Json = new Utf8JsonWriter(buffer, _options))
            field.Value.Write(ref Unsafe.AddByteOffset(ref place, field.Offset), this);
        text = buffer.WrittenSpan.ToArray();
        Json = outer;
        return text;
    }

    private byte[] Write(Action body)
    {
        var buffer = new ArrayBufferWriter<byte>();
        using (Json = new Utf8JsonWriter(buffer, _options))
            body();
        return buffer.WrittenSpan.ToArray();
    }
}
