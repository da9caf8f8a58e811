/*
 * Converts lists of numbers to JSON and to a binary form whose length prefix is 16 bits wide for
 * both element sizes. Each Read method must mirror its Write method in width and order, or
 * everything read after the list is shifted.
 */
using Zorvik.Serialization;

namespace Purchase;

/// <summary>Compares, stores and sends the catalogs' lists of numbers. Stored lists begin with their length.</summary>
public static class CatalogTools
{
    /// <summary>
    /// Order counts: 1, 2 and 2, 1 are different.
    /// </summary>
    public static bool EqualsIntList(List<int> list1, List<int> list2) => list1.SequenceEqual(list2);

    public static JSONArray LintIntToJSONArray(IEnumerable<int> list) => new(list.Select(static id => JSONNode.Text(id)));

    /// <summary>Adds the stored numbers to the list.</summary>
    public static void ReadInt16List(SafeBinaryReader reader, List<short> list)
    {
        for (int left = reader.ReadInt16(); left > 0; left--)
            list.Add(reader.ReadInt16());
    }

    public static void WriteInt16List(System.IO.BinaryWriter writer, List<short> list)
    {
        // The checked cast throws above 32767 elements, before anything of the list is written.
        writer.Write(checked((short)list.Count));
        foreach (short value in list)
            writer.Write(value);
    }

    /// <inheritdoc cref="ReadInt16List"/>
    public static void ReadInt32List(SafeBinaryReader reader, List<int> list)
    {
        // A length of zero or less adds nothing.
        for (int left = reader.ReadInt16(); left > 0; left--)
            list.Add(reader.ReadInt32());
    }

    public static void WriteInt32List(System.IO.BinaryWriter writer, List<int> list)
    {
        writer.Write(checked((short)list.Count));
        foreach (int value in list)
            writer.Write(value);
    }
}
