using System.Reflection;

/// <summary>Finds types and fields, and converts objects to other classes.</summary>
public static partial class ReflectionHelpers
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
}
