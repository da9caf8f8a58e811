using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using BinaryReader = Zorvik.Serialization.BinaryReader;
using BinaryWriter = Zorvik.Serialization.BinaryWriter;

namespace Zorvik.Common;

/// <summary>
/// Encodes references, which consist of the index of the type and the index of the instance. The first reference to an instance also stores its body:
/// the values of its fields.
/// </summary>
public abstract partial class DtdBinder
{
    private const int NoType = -1;

    /// <summary>The first version with iterative mode. Older data has each body directly after its reference.</summary>
    private const int FirstIterativeVersion = 3;

    private readonly record struct WriteReferenceData(DtdType Type, object Data);

    private readonly record struct ReadReferenceData(DtdType Type, object? Data);

    private readonly Stack<WriteReferenceData> WriteReferenceStack = new();
    private readonly Stack<ReadReferenceData> ReadReferenceStack = new();
    private readonly List<Action> _postponed = [];

    /// <summary>
    /// Whether bodies are written without recursion, so that long reference chains don't overflow the call stack. Data must be read in the same mode.
    /// </summary>
    public virtual bool IterativeSerializationEnabled => false;

    public virtual DtdWriteInstance GetReferenceWriter(DtdType type) => IsIterative(type) ? WriteReferenceIterative : WriteReference;

    public virtual DtdReadInstance GetReferenceReader(DtdType type) => IsReadIteratively(type) ? ReadReferenceIterative : ReadReference;

    public virtual DtdSkipInstance GetReferenceSkiper(DtdType type) => IsReadIteratively(type) ? SkipReferenceIterative : SkipReference;

    private bool IsIterative(DtdType type) => IterativeSerializationEnabled && !IsObjectSystem(type);

    private bool IsReadIteratively(DtdType type) => IsIterative(type) && Serializer.Version >= FirstIterativeVersion;

    internal void ClearReferences()
    {
        WriteReferenceStack.Clear();
        ReadReferenceStack.Clear();
        _postponed.Clear();
    }

    /// <summary>Returns whether the fields of a referenced object are read later. Until then, the object can't be hashed or compared.</summary>
    protected bool IsBodyPostponed(DtdType type) => type.IsReferencable && IsReadIteratively(type);

    /// <summary>Runs an action after all bodies are read.</summary>
    protected void Postpone(Action action) => _postponed.Add(action);

    /// <summary>Writes the pending bodies, the last one first. Writing a body may add others.</summary>
    internal void WriteReferences(BinaryWriter writer)
    {
        while (WriteReferenceStack.TryPop(out WriteReferenceData waiting))
            waiting.Type._writer(writer, waiting.Type, waiting.Data);
    }

    internal void ReadReferences(BinaryReader reader)
    {
        while (ReadReferenceStack.TryPop(out ReadReferenceData waiting))
        {
            object? data = waiting.Data;
            if (data is null)
                waiting.Type._skiper(reader, waiting.Type);
            else
                waiting.Type._reader(reader, waiting.Type, ref data);
        }
        foreach (Action action in _postponed)
            action();
        _postponed.Clear();
    }

    protected void WriteReference(BinaryWriter writer, DtdType type, object? data)
    {
        if (!TryBeginInstance(writer, data, out DtdType? own))
            return;
        RuntimeHelpers.EnsureSufficientExecutionStack();
        own._writer(writer, own, data);
    }

    private void WriteReferenceIterative(BinaryWriter writer, DtdType type, object? data)
    {
        if (TryBeginInstance(writer, data, out DtdType? own))
            WriteReferenceStack.Push(new WriteReferenceData(own, data!));
    }

    /// <summary>Writes a reference without the body of its instance. Returns whether the body has to follow.</summary>
    private bool TryBeginInstance(BinaryWriter writer, object? data, [NotNullWhen(true)] out DtdType? own)
    {
        own = null;
        if (data is Array or EngineObject)
        {
            DtdTools.LogError($"{data.GetType()} can't be stored by value. Stored null instead");
            data = null;
        }
        if (data is null)
        {
            writer.Write(NoType);
            return false;
        }
        own = Serializer.GetDtdType(data.GetType());
        writer.Write(own.Index);
        bool isKnown = own._instancesToIndex.TryGetValue(data, out int index);
        if (!isKnown)
        {
            index = own._instancesToIndex.Count;
            own._instancesToIndex.Add(data, index);
        }
        writer.Write(index);
        writer.Write(!isKnown);
        return !isKnown;
    }

    protected void ReadReference(BinaryReader reader, DtdType type, ref object? data) => ReadReference(reader, type, ref data, build: true);

    /// <summary>Skips a reference. Objects of removed fields are still created, because remaining fields may refer to them later.</summary>
    protected void SkipReference(BinaryReader reader, DtdType type)
    {
        object? unused = null;
        ReadReference(reader, type, ref unused, build: type.BindData is not null);
    }

    private void ReadReference(BinaryReader reader, DtdType type, ref object? data, bool build)
    {
        if (!TryFindInstance(reader, type, ref data, build, out DtdType? own, out int index))
            return;
        RuntimeHelpers.EnsureSufficientExecutionStack();
        object? instance = own.Instances[index];
        if (instance is null)
        {
            own._skiper(reader, own);
            return;
        }
        own._reader(reader, own, ref instance);
        own.Instances[index] = instance;
        data = IsCompatible(own, type) ? instance : null;
    }

    private void ReadReferenceIterative(BinaryReader reader, DtdType type, ref object? data) =>
        ReadReferenceIterative(reader, type, ref data, build: true);

    private void SkipReferenceIterative(BinaryReader reader, DtdType type)
    {
        object? unused = null;
        ReadReferenceIterative(reader, type, ref unused, build: type.BindData is not null);
    }

    private void ReadReferenceIterative(BinaryReader reader, DtdType type, ref object? data, bool build)
    {
        if (TryFindInstance(reader, type, ref data, build, out DtdType? own, out int index))
            ReadReferenceStack.Push(new ReadReferenceData(own, own.Instances[index]));
    }

    /// <summary>Reads a reference without the body of its instance. Returns whether the body follows.</summary>
    /// <param name="build">Whether to create the instance. Otherwise its body is skipped.</param>
    private bool TryFindInstance(
        BinaryReader reader,
        DtdType type,
        ref object? data,
        bool build,
        [NotNullWhen(true)] out DtdType? own,
        out int index
    )
    {
        own = null;
        index = 0;
        int typeIndex = reader.ReadInt32();
        if (typeIndex == NoType)
        {
            data = null;
            return false;
        }
        own = Serializer.GetDtdType(typeIndex);
        index = reader.ReadInt32();
        if (!reader.ReadBoolean())
        {
            object? reference = own.Instances[index];
            data = IsCompatible(own, type) ? reference : null;
            return false;
        }

        if (index != own.Instances.Count)
            throw new InvalidDataException($"Found instance {index} of {own.Name}, expected {own.Instances.Count}");
        object? instance = null;
        if (build && own.BindData is not null)
            instance = data is not null && own.BindData.IsInstanceOfType(data) ? data : own._instanceCreator!(own);
        own.Instances.Add(instance);
        data = IsCompatible(own, type) ? instance : null;
        return true;
    }

    private bool IsCompatible(DtdType own, DtdType slot) =>
        own.BindData is not null
        && slot.BindData is not null
        && (own.BindData == slot.BindData || IsIsAssignableFrom(own.BindData, slot.BindData));
}
