using System.Reflection;

namespace Zorvik.Common;

public static class ReflectionTools
{
    /// <summary>An instance field of this name, public or not, on the type or the nearest of its parents.</summary>
    public static FieldInfo? GetField(Type type, string name)
    {
        for (Type? level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            if (level.GetField(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly) is { } field) return field;
        }
        return null;
    }

    /// <summary>Appends every listener of a callback that isn't in the list yet, in the order in which they are called.</summary>
    public static void GetDelegates(Delegate callback, IList<Delegate> delegates)
    {
        foreach (Delegate listener in callback.GetInvocationList())
        {
            if (!delegates.Contains(listener)) delegates.Add(listener);
        }
    }
}
