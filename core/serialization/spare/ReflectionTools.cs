using System.Reflection;

namespace Zorvik.Common;

public static class ReflectionTools
{
    /// <summary>Returns an instance field by name, public or not. Also searches the base types.</summary>
    public static FieldInfo? GetField(Type type, string name)
    {
        for (Type? level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            if (
                level.GetField(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly) is
                { } field
            )
                return field;
        }
        return null;
    }

    /// <summary>Adds each listener of a delegate to a list, unless the list already contains the listener.</summary>
    public static void GetDelegates(Delegate callback, IList<Delegate> delegates)
    {
        foreach (Delegate listener in callback.GetInvocationList())
        {
            if (!delegates.Contains(listener))
                delegates.Add(listener);
        }
    }
}
