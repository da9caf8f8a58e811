using System.Reflection;

/// <summary>Finds types and fields, converts objects to other classes, and replaces texts in them.</summary>
public static class ReflectionHelpers
{
    private const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Returns all loaded types that can be assigned to T. This may include T itself.</summary>
    public static List<Type> FindChildrenClassesTypes<T>(bool includeAbstracts)
    {
        var found = new List<Type>();
        foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            try
            {
                found.AddRange(assembly.GetTypes().Where(type => type.IsAssignableTo(typeof(T)) && (includeAbstracts || !type.IsAbstract)));
            }
            catch (ReflectionTypeLoadException error)
            {
                Log.Info(
                    $"Exception in FindChildrenClassesTypes : The assembly {assembly.FullName} seems ilmpossible to reflect into. "
                        + $"Exception : {error}"
                );
            }
        }
        return found;
    }

    public static void FindChildrenClassesNames<T>(ref string[]? names, bool includeAbstracts) =>
        GetTypeNames(FindChildrenClassesTypes<T>(includeAbstracts), ref names, includeNamespace: false);

    /// <summary>Fills the array with the names of the types. Replaces it if its length differs.</summary>
    public static void GetTypeNames(List<Type> types, ref string[]? names, bool includeNamespace)
    {
        if (names?.Length != types.Count)
            names = new string[types.Count];
        for (int i = 0; i < names.Length; i++)
            names[i] = includeNamespace ? types[i].FullName! : types[i].Name;
    }

    /// <summary>Adds a type's own fields, followed by those of its base classes, nearest first.</summary>
    public static void GetFieldsIncludingInherited(ICollection<FieldInfo> fields, Type t)
    {
        for (Type? level = t; level is not null; level = level.BaseType)
        {
            foreach (FieldInfo field in level.GetFields(OwnFields))
                fields.Add(field);
        }
    }

    /// <summary>Converts an object to another class and keeps all matching fields. Returns null if it already has this class.</summary>
    public static object? MigrateObjectType(object srcObject, Type newType)
    {
        Type oldType = srcObject.GetType();
        if (oldType == newType)
            return null;
        Log.Info(
            $"Migrating Object {srcObject} : Type has changed from {oldType.FullName} to {newType.FullName}. "
                + "Parameters will be kept as much as possible."
        );
        return Convert(srcObject, newType);
    }

    /// <summary>Copies all fields that exist in both objects. If a field's type has changed, its value is converted.</summary>
    public static void CopyFields(object srcObject, object destinationObject)
    {
        List<FieldInfo> targets = FieldsOf(destinationObject);
        foreach (FieldInfo source in FieldsOf(srcObject))
        {
            object? value = source.GetValue(srcObject);
            if (targets.Find(field => field.Name == source.Name && field.FieldType == source.FieldType) is { } same)
                same.SetValue(destinationObject, value);
            else if (value is not null && targets.Find(field => field.Name == source.Name) is { } changed)
            {
                object converted =
                    changed.FieldType.IsArray && value is Array items
                        ? ConvertItems(items, CountOf(srcObject, items), changed.FieldType.GetElementType()!)
                        : Convert(value, changed.FieldType);
                changed.SetValue(destinationObject, converted);
            }
        }
    }

    /// <summary>Replaces a text in the serialized string fields of an object and of all objects that it contains.</summary>
    public static void RenameInAllFields(object? srcObject, string labelBeforeRename, string labelAfterRename) =>
        Rename(srcObject, labelBeforeRename, labelAfterRename, new HashSet<object>(ReferenceEqualityComparer.Instance));

    /// <summary>Replaces each item of an array. The array may have several dimensions.</summary>
    internal static void ReplaceItems(Array items, Func<object?, object?> replace)
    {
        int[] place = new int[items.Rank];
        for (int i = 0; i < items.Length; i++)
        {
            int rest = i;
            for (int rank = items.Rank - 1; rank >= 0; rest /= items.GetLength(rank--))
                place[rank] = rest % items.GetLength(rank);
            items.SetValue(replace(items.GetValue(place)), place);
        }
    }

    private static List<FieldInfo> FieldsOf(object target)
    {
        var fields = new List<FieldInfo>();
        GetFieldsIncludingInherited(fields, target.GetType());
        return fields;
    }

    private static object Convert(object source, Type type)
    {
        object made = Activator.CreateInstance(type)!;
        CopyFields(source, made);
        return made;
    }

    /// <summary>Returns the number of items in use. The internal array of a list may be longer.</summary>
    private static int CountOf(object owner, Array items) =>
        owner.GetType().GetField("_size", OwnFields)?.GetValue(owner) is int size ? size : items.Length;

    private static Array ConvertItems(Array items, int count, Type type)
    {
        var converted = Array.CreateInstance(type, items.Length);
        for (int i = 0; i < count; i++)
            if (items.GetValue(i) is { } item)
                converted.SetValue(Convert(item, type), i);
        return converted;
    }

    private static void Rename(object? target, string before, string after, HashSet<object> seen)
    {
        if (target is null || !CanHoldLabels(target.GetType()))
            return;
        if (!target.GetType().IsValueType && !seen.Add(target))
            return;
        foreach (FieldInfo field in FieldsOf(target))
        {
            if (field.FieldType.IsPrimitive || field.FieldType.IsPointer)
                continue;
            object? value = field.GetValue(target);
            if (field.FieldType == typeof(string) && !field.IsDefined(typeof(NonSerializedAttribute)))
            {
                if (value is string text)
                    field.SetValue(target, text.Replace(before, after));
                else
                    Logger.LogWarning("Reflection Helper", $"Unable to replace data in field: {field.Name}");
            }
            else if (value is Array items)
                ReplaceItems(items, RenameIn);
            else
            {
                RenameIn(value);
                // The changed value is a boxed copy.
                if (value is ValueType)
                    field.SetValue(target, value);
            }
        }

        object? RenameIn(object? value)
        {
            Rename(value, before, after, seen);
            return value;
        }
    }

    private static bool CanHoldLabels(Type type)
    {
        if (type.IsPrimitive || type.IsEnum)
            return false;
        string nameSpace = type.Namespace ?? "";
        return !nameSpace.StartsWith("System", StringComparison.Ordinal)
            || nameSpace.StartsWith("System.Collections", StringComparison.Ordinal);
    }
}
