namespace Zorvik.Common;

/// <summary>Stores and loads single objects in the described format, each with a serializer of its own.</summary>
public static class DtdTools
{
    public static byte[] Serialize<T>(T instance) => new DtdSerializer().Serialize(instance);

    /// <summary>None when the data holds something else.</summary>
    public static T? Deserialize<T>(byte[] content) => new DtdSerializer().Deserialize<T>(content);

    /// <summary>The first annotation on the type itself.</summary>
    public static T? GetAttribute<T>(Type type) where T : class
    {
        foreach (object annotation in type.GetCustomAttributes(typeof(T), inherit: false)) return (T)annotation;
        return null;
    }

    /// <summary>Like the language's own rule, but a generic definition takes every type made from it, and answers that type.</summary>
    public static Type? IsAssignableFrom(Type type, Type expected)
    {
        if (expected.IsAssignableFrom(type)) return expected;
        if (!expected.IsGenericTypeDefinition || type.IsGenericParameter) return null;
        if (type.IsGenericType && expected.IsAssignableFrom(type.GetGenericTypeDefinition())) return type;
        if (!expected.IsInterface) return null;
        foreach (Type contract in type.GetInterfaces())
        {
            if (contract.IsGenericType && contract.GetGenericTypeDefinition() == expected) return contract;
        }
        return null;
    }

    /// <summary>The interfaces of a type without those that another of them extends.</summary>
    public static List<Type> GetInterfacesDeclareOnly(Type type)
    {
        if (type.IsGenericParameter) return [];
        Type[] all = type.GetInterfaces();
        var extended = new HashSet<Type>();
        foreach (Type contract in all) extended.UnionWith(contract.GetInterfaces());
        return all.Where(contract => !extended.Contains(contract)).ToList();
    }

    /// <summary>One line to the standard output: stored data is also made by tools without the game's log.</summary>
    public static void LogError(string message) => Console.WriteLine(message);
}
