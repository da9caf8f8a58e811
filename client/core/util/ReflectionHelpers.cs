using System.Reflection;

/// <summary>Finds types, and carries objects over into changed classes.</summary>
public static partial class ReflectionHelpers
{
    private const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Every loaded type that can stand for T, T itself included.</summary>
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
                Log.Info($"Exception in FindChildrenClassesTypes : The assembly {assembly.FullName} seems ilmpossible to reflect into. "
                    + $"Exception : {error}");
            }
        }
        return found;
    }

    public static void FindChildrenClassesNames<T>(ref string[]? names, bool includeAbstracts) =>
        GetTypeNames(FindChildrenClassesTypes<T>(includeAbstracts), ref names, includeNamespace: false);

    /// <summary>Fills the array, or replaces one of another length.</summary>
    public static void GetTypeNames(List<Type> types, ref string[]? names, bool includeNamespace)
    {
        if (names?.Length != types.Count) names = new string[types.Count];
        for (int i = 0; i < names.Length; i++) names[i] = includeNamespace ? types[i].FullName! : types[i].Name;
    }

    /// <summary>Appends a type's own fields, then those of its parents, nearest first.</summary>
    public static void GetFieldsIncludingInherited(ICollection<FieldInfo> fields, Type t)
    {
        for (Type? level = t; level is not null; level = level.BaseType)
            foreach (FieldInfo field in level.GetFields(OwnFields)) fields.Add(field);
    }

    /// <summary>Puts something else in each place of an array, however many dimensions it has.</summary>
    internal static void ReplaceItems(Array items, Func<object?, object?> replace)
    {
        int[] place = new int[items.Rank];
        for (int i = 0; i < items.Length; i++)
        {
            int rest = i;
            for (int rank = items.Rank - 1; rank >= 0; rest /= items.GetLength(rank--)) place[rank] = rest % items.GetLength(rank);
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
