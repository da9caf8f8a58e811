using System.Collections;
using BinaryReader = Zorvik.Serialization.BinaryReader;
using BinaryWriter = Zorvik.Serialization.BinaryWriter;

namespace Zorvik.Common;

/// <summary>The encodings of basic types: numbers, texts, enumerations, lists, dictionaries and dates.</summary>
public abstract partial class DtdBaseReflectionBinder : DtdBinder
{
    private readonly Dictionary<Enum, string> _enumFormatCaches = [];

    protected void AddPrimitiveTypes()
    {
        AddPrimitiveType<bool>(
            static (writer, _, data) => writer.Write((bool)data!),
            static (reader, _, ref data) => data = reader.ReadBoolean(),
            1
        );
        AddPrimitiveType<byte>(
            static (writer, _, data) => writer.Write((byte)data!),
            static (reader, _, ref data) => data = reader.ReadByte(),
            1
        );
        AddPrimitiveType<char>(
            static (writer, _, data) => writer.Write((char)data!),
            static (reader, _, ref data) => data = reader.ReadChar(),
            0
        );
        AddPrimitiveType<decimal>(
            static (writer, _, data) => writer.Write((decimal)data!),
            static (reader, _, ref data) => data = reader.ReadDecimal(),
            16
        );
        AddPrimitiveType<double>(
            static (writer, _, data) => writer.Write((double)data!),
            static (reader, _, ref data) => data = reader.ReadDouble(),
            8
        );
        AddPrimitiveType<float>(
            static (writer, _, data) => writer.Write((float)data!),
            static (reader, _, ref data) => data = reader.ReadSingle(),
            4
        );
        AddPrimitiveType<int>(
            static (writer, _, data) => writer.Write((int)data!),
            static (reader, _, ref data) => data = reader.ReadInt32(),
            4
        );
        AddPrimitiveType<long>(
            static (writer, _, data) => writer.Write((long)data!),
            static (reader, _, ref data) => data = reader.ReadInt64(),
            8
        );
        AddPrimitiveType<sbyte>(
            static (writer, _, data) => writer.Write((sbyte)data!),
            static (reader, _, ref data) => data = reader.ReadSByte(),
            1
        );
        AddPrimitiveType<short>(
            static (writer, _, data) => writer.Write((short)data!),
            static (reader, _, ref data) => data = reader.ReadInt16(),
            2
        );
        AddPrimitiveType<uint>(
            static (writer, _, data) => writer.Write((uint)data!),
            static (reader, _, ref data) => data = reader.ReadUInt32(),
            4
        );
        AddPrimitiveType<ulong>(
            static (writer, _, data) => writer.Write((ulong)data!),
            static (reader, _, ref data) => data = reader.ReadUInt64(),
            8
        );
        AddPrimitiveType<ushort>(
            static (writer, _, data) => writer.Write((ushort)data!),
            static (reader, _, ref data) => data = reader.ReadUInt16(),
            2
        );
    }

    /// <param name="size">In bytes; 0 for characters, whose size varies.</param>
    private void AddPrimitiveType<T>(DtdWriteInstance writer, DtdReadInstance reader, int size)
    {
        DtdType type = AddType(
            typeof(T).Name,
            typeof(T),
            writer,
            reader,
            size == 0 ? static (reader, _) => reader.ReadChar() : SkipBytes(size)
        );
        type.IsPrimitive = true;
        type.IsValueType = true;
    }

    protected void AddStringType() => AddType(StringName, typeof(string), WriteString, ReadString, SkipString).IsString = true;

    protected void AddEnumType()
    {
        DtdType type = AddType(EnumerationName, typeof(Enum), WriteEnum, ReadEnum, SkipEnum);
        type.IsValueType = true;
        type.IsEnum = true;
    }

    protected virtual void AddListType()
    {
        DtdType type = AddType(ListName, typeof(List<>), WriteList, ReadList, SkipList);
        type.IsGeneric = true;
        type.IsGenericDefinition = true;
    }

    protected void AddDictionaryType() => AddType(DictionaryName, typeof(Dictionary<,>), WriteDict, ReadDict, SkipDict);

    protected void AddDateTime() => AddType(DateTimeName, typeof(DateTime), WriteDate, ReadDate, SkipDate).IsValueType = true;

    /// <summary>Returns a method that skips a body of fixed size.</summary>
    protected static DtdSkipInstance SkipBytes(int size) =>
        (reader, _) =>
        {
            Span<byte> unused = stackalloc byte[size];
            reader.BaseStream.ReadExactly(unused);
        };

    private void WriteString(BinaryWriter writer, DtdType type, object? data)
    {
        writer.Write(data is null);
        if (data is not null)
            Serializer.WriteString(writer, (string)data);
    }

    private void ReadString(BinaryReader reader, DtdType type, ref object? data) =>
        data = reader.ReadBoolean() ? null : Serializer.ReadString(reader);

    private void SkipString(BinaryReader reader, DtdType type)
    {
        if (!reader.ReadBoolean())
            Serializer.ReadString(reader);
    }

    /// <summary>Writes an enumeration by name, so that its members may be renumbered.</summary>
    private void WriteEnum(BinaryWriter writer, DtdType type, object? data)
    {
        var value = (Enum)data!;
        if (!_enumFormatCaches.TryGetValue(value, out string? text))
        {
            text = value.ToString("F");
            _enumFormatCaches.Add(value, text);
        }
        Serializer.WriteString(writer, text);
    }

    private void ReadEnum(BinaryReader reader, DtdType type, ref object? data)
    {
        string text = Serializer.ReadString(reader);
        if (Enum.TryParse(type.BindData!, text, out data))
            return;
        DtdTools.LogError(
            $"The requested value '{text}' was not found in the enumeration: {type.Name}, default enumeration value applied."
        );
        Array members = Enum.GetValues(type.BindData!);
        if (members.Length == 0)
            throw new InvalidDataException($"The enumeration {type.Name} has no members to replace '{text}'");
        data = members.GetValue(0);
    }

    private void SkipEnum(BinaryReader reader, DtdType type) => Serializer.ReadString(reader);

    private static void WriteList(BinaryWriter writer, DtdType type, object? data)
    {
        var list = (IList)data!;
        DtdType item = type.SubTypes[0];
        writer.Write(list.Count);
        for (int i = 0; i < list.Count; i++)
            item.WriterReference(writer, item, list[i]);
    }

    private static void ReadList(BinaryReader reader, DtdType type, ref object? data)
    {
        var list = (IList)data!;
        DtdType item = type.SubTypes[0];
        int count = reader.CheckCount(reader.ReadInt32(), leastBytesEach: 0);
        list.Clear();
        for (int i = 0; i < count; i++)
        {
            object? value = StartValue(item);
            item.ReaderReference(reader, item, ref value);
            list.Add(value);
        }
    }

    private static void SkipList(BinaryReader reader, DtdType type) => SkipItems(reader, type.SubTypes[0], null);

    private static void WriteDict(BinaryWriter writer, DtdType type, object? data)
    {
        var entries = (IDictionary)data!;
        DtdType key = type.SubTypes[0];
        DtdType value = type.SubTypes[1];
        writer.Write(entries.Count);
        foreach (DictionaryEntry entry in entries)
        {
            key.WriterReference(writer, key, entry.Key);
            value.WriterReference(writer, value, entry.Value);
        }
    }

    private void ReadDict(BinaryReader reader, DtdType type, ref object? data)
    {
        var entries = (IDictionary)data!;
        DtdType keyType = type.SubTypes[0];
        DtdType valueType = type.SubTypes[1];
        entries.Clear();
        int count = reader.ReadInt32();
        for (int i = 0; i < count; i++)
        {
            object? key = StartValue(keyType);
            object? value = StartValue(valueType);
            keyType.ReaderReference(reader, keyType, ref key);
            valueType.ReaderReference(reader, valueType, ref value);
            if (IsBodyPostponed(keyType))
                Postpone(() => AddEntry(entries, type, key, value));
            else
                AddEntry(entries, type, key, value);
        }
    }

    /// <summary>
    /// Adds an entry. Logs and skips entries with a null or duplicate key. Duplicates can occur because members that were removed from an enumeration
    /// are read as its first member.
    /// </summary>
    private static void AddEntry(IDictionary entries, DtdType type, object? key, object? value)
    {
        if (key is null || entries.Contains(key))
            DtdTools.LogError($"{type.TypeName}: skipped an entry whose key '{key}' is missing or taken");
        else
            entries.Add(key, value);
    }

    private static void SkipDict(BinaryReader reader, DtdType type) => SkipItems(reader, type.SubTypes[0], type.SubTypes[1]);

    protected static void SkipItems(BinaryReader reader, DtdType first, DtdType? second)
    {
        int count = reader.ReadInt32();
        for (int i = 0; i < count; i++)
        {
            first.SkiperReference(reader, first);
            second?.SkiperReference(reader, second);
        }
    }

    /// <summary>Returns the initial value for reading an item: a new instance for structs that are read field by field, otherwise null.</summary>
    protected static object? StartValue(DtdType item) => item.ReadsIntoExisting ? item.DefaultValue : null;

    private static void WriteDate(BinaryWriter writer, DtdType type, object? data) => writer.Write(((DateTime)data!).ToBinary());

    private static void ReadDate(BinaryReader reader, DtdType type, ref object? data) => data = DateTime.FromBinary(reader.ReadInt64());

    private static void SkipDate(BinaryReader reader, DtdType type) => reader.ReadInt64();
}
