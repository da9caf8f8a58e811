using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using Zorvik.Serialization;

namespace Zorvik.Catalogs;

/// <summary>Marks a field that is only compared if it is set in the first of the two records.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ComparedIfSet : Attribute;

/// <summary>Marks a field that may differ between equal records.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotCompared : Attribute;

/// <summary>Compares the stored fields of catalog records: lists item by item, dictionaries key by key.</summary>
public static class StoredFields
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> _fields = new();

    /// <param name="ignored">Fields that may differ.</param>
    public static bool AreEqual(object record, object? other, params ReadOnlySpan<string> ignored)
    {
        if (other is null || other.GetType() != record.GetType())
            return false;
        foreach (FieldInfo field in _fields.GetOrAdd(record.GetType(), static type => [.. Find(type)]))
        {
            if (ignored.Contains(field.Name))
                continue;
            object? value = field.GetValue(record);
            if (value is null or "" && field.IsDefined(typeof(ComparedIfSet)))
                continue;
            if (!AreValuesEqual(value, field.GetValue(other)))
                return false;
        }
        return true;
    }

    private static IEnumerable<FieldInfo> Find(Type type)
    {
        const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (Type? level = type; level is not null; level = level.BaseType)
        {
            foreach (FieldInfo field in level.GetFields(Declared))
                if ((field.IsPublic || field.IsDefined(typeof(DtdSerializeField))) && !field.IsDefined(typeof(NotCompared)))
                    yield return field;
        }
    }

    private static bool AreValuesEqual(object? a, object? b)
    {
        if (a is IDictionary map && b is IDictionary otherMap)
        {
            if (map.Count != otherMap.Count)
                return false;
            foreach (DictionaryEntry entry in map)
                if (!otherMap.Contains(entry.Key) || !AreValuesEqual(entry.Value, otherMap[entry.Key]))
                    return false;
            return true;
        }
        // Vectors are compared with a tolerance.
        if (a is Vector3 place && b is Vector3 otherPlace)
            return place == otherPlace;
        if (a is Vector2 range && b is Vector2 otherRange)
            return range == otherRange;
        if (a is not IList list || b is not IList otherList)
            return Equals(a, b);
        if (list.Count != otherList.Count)
            return false;
        for (int i = 0; i < list.Count; i++)
            if (!AreValuesEqual(list[i], otherList[i]))
                return false;
        return true;
    }
}
