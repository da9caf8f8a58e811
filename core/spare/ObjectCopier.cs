/*
 * Copies an object graph through reflection, or through a DTD round trip. The reflection path
 * walks the graph recursively in Work.Copy, which maps each source object to its copy so that
 * shared references and cycles keep their shape. Once the whole graph exists, Work.Finish rebuilds
 * the dictionaries and sets. A Work holds the state of one copy run, so each call makes a new one.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zorvik;

/// <summary>Creates deep copies of objects.</summary>
public static class ObjectCopier
{
    /// <summary>Copies all fields, except for fields marked as not serialized. Engine objects and callbacks are shared with the original.</summary>
    public static T? DeepCopy<T>(T? source)
    {
        // Checks only T, not the run-time type or the types of the fields. Arrays pass whatever
        // their element type is.
        if (!typeof(T).IsDefined(typeof(SerializableAttribute)) && !typeof(T).IsArray)
            throw new ArgumentException("The type must be serializable.", nameof(source));
        var work = new Work();
        var copy = (T?)work.Copy(source);
        work.Finish();
        return copy;
    }

    /// <summary>Copies the fields that the DTD format stores.</summary>
    public static T? DtdDeepCopy<T>(T obj) => DtdTools.Deserialize<T>(DtdTools.Serialize(obj));

    private sealed class Work
    {
        /// <summary>
        /// The item type of a set is known only at run time, so the generic method is closed
        /// through reflection.
        /// </summary>
        private static readonly MethodInfo _refillSet = typeof(Work).GetMethod(
            nameof(RefillSet),
            BindingFlags.Static | BindingFlags.NonPublic
        )!;

        private readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);
        private readonly List<object> _copied = [];

        public object? Copy(object? source)
        {
            if (source is null || IsShared(source))
                return source;
            if (_copies.TryGetValue(source, out object? existing))
                return existing;
            Type type = source.GetType();
            if (source is Array items)
            {
                var array = (Array)items.Clone();
                // Registered before the items are copied, so that an array that contains itself
                // ends the recursion at the lookup above.
                _copies.Add(source, array);
                if (!type.GetElementType()!.IsPrimitive)
                    ReflectionHelpers.ReplaceItems(array, Copy);
                return array;
            }

            // No constructor runs, so skipped fields hold their type's default value, not their
            // initializer's.
            object copy = RuntimeHelpers.GetUninitializedObject(type);
            // A value type is boxed afresh by each read of a field, so a lookup by reference would
            // find nothing.
            if (!type.IsValueType)
                _copies.Add(source, copy);
            var fields = new List<FieldInfo>();
            ReflectionHelpers.GetFieldsIncludingInherited(fields, type);
            foreach (FieldInfo field in fields)
                if (!field.IsDefined(typeof(NonSerializedAttribute)))
                    field.SetValue(copy, Copy(field.GetValue(source)));
            // Added after its fields are copied, so without cycles an inner collection is rebuilt
            // before the one that holds it.
            if (copy is IEnumerable)
                _copied.Add(copy);
            return copy;
        }

        /// <summary>Rebuilds hash collections, because copied keys may have other hashes than the originals.</summary>
        public void Finish()
        {
            foreach (object copy in _copied)
            {
                // Tested first, so a type that is both a dictionary and a set is refilled as a
                // dictionary. Other collections, such as lists, stay as copied.
                if (copy is IDictionary dictionary)
                    Refill(dictionary);
                else if (Array.Find(copy.GetType().GetInterfaces(), IsSet) is { } set)
                    _refillSet.MakeGenericMethod(set.GetGenericArguments()).Invoke(null, [copy]);
            }
        }

        private static void Refill(IDictionary dictionary)
        {
            var entries = new List<DictionaryEntry>();
            foreach (DictionaryEntry entry in dictionary)
                entries.Add(entry);
            dictionary.Clear();
            foreach (DictionaryEntry entry in entries)
                dictionary.Add(entry.Key, entry.Value);
        }

        private static void RefillSet<T>(ISet<T> set)
        {
            // The items must be taken out before Clear empties the set.
            T[] items = [.. set];
            set.Clear();
            set.UnionWith(items);
        }

        private static bool IsSet(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(ISet<>);

        private static bool IsShared(object source) =>
            source is string or EngineObject or Delegate or Type or IEqualityComparer or IComparer or Enum || source.GetType().IsPrimitive;
    }
}
