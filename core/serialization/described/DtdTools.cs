namespace Zorvik.Common;

/// <summary>Stores and loads single objects, each with a new <see cref="DtdSerializer"/>. Also contains helpers for reflection.</summary>
public static class DtdTools
{
    public static byte[] Serialize<T>(T instance) => new DtdSerializer().Serialize(instance);

    /// <summary>Reads an object. Returns null if the data contains another type.</summary>
    public static T? Deserialize<T>(byte[] content) => new DtdSerializer().Deserialize<T>(content);

    /// <summary>Returns the first attribute that is applied to the type itself.</summary>
    public static T? GetAttribute<T>(Type type)
        where T : class
    {
        foreach (object annotation in type.GetCustomAttributes(typeof(T), inherit: false))
            return (T)annotation;
        return null;
    }

    /// <summary>
    /// Returns the expected type if <paramref name="type"/> can be assigned to it, otherwise null. If the expected type is a generic definition,
    /// returns the matching constructed type instead.
    /// </summary>
    public static Type? IsAssignableFrom(Type type, Type expected)
    {
        if (expected.IsAssignableFrom(type))
            return expected;
        if (!expected.IsGenericTypeDefinition || type.IsGenericParameter)
            return null;
        if (type.IsGenericType && expected.IsAssignableFrom(type.GetGenericTypeDefinition()))
            return type;
        if (!expected.IsInterface)
            return null;
        foreach (Type contract in type.GetInterfaces())
        {
            if (contract.IsGenericType && contract.GetGenericTypeDefinition() == expected)
                return contract;
        }
        return null;
    }

    /// <summary>Returns a type's interfaces. Leaves out those that another interface of the type extends.</summary>
    public static List<Type> GetInterfacesDeclareOnly(Type type)
    {
        if (type.IsGenericParameter)
            return [];
        Type[] all = type.GetInterfaces();
        var extended = new HashSet<Type>();
        foreach (Type contract in all)
            extended.UnionWith(contract.GetInterfaces());
        return all.Where(contract => !extended.Contains(contract)).ToList();
    }

    /// <summary>Writes to the standard output, because tools without the game's log use this class, too.</summary>
    public static void LogError(string message) => Console.WriteLine(message);
}
