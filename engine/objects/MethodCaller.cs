using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// Calls a component's methods by name, for events that are stored in content. Methods of <see cref="Component"/> itself can't be called.
/// </summary>
public static class MethodCaller
{
    private static readonly ConcurrentDictionary<(Type, string), MethodInfo[]> _methods = new();

    /// <summary>
    /// Calls a method by name. Passes the argument if the method has a parameter. Returns false if the component has no matching method.
    /// </summary>
    public static bool TryCall(Component target, string method, object? argument = null)
    {
        foreach (MethodInfo candidate in _methods.GetOrAdd((target.GetType(), method), static key => Find(key.Item1, key.Item2)))
        {
            ParameterInfo[] parameters = candidate.GetParameters();
            if (parameters.Length == 0)
            {
                candidate.Invoke(target, BindingFlags.DoNotWrapExceptions, null, null, null);
                return true;
            }
            if (argument is null ? !parameters[0].ParameterType.IsValueType : parameters[0].ParameterType.IsInstanceOfType(argument))
            {
                candidate.Invoke(target, BindingFlags.DoNotWrapExceptions, null, [argument], null);
                return true;
            }
        }
        return false;
    }

    /// <summary>Returns the methods with this name, in the order in which they are tried. Methods of derived classes come first.</summary>
    private static MethodInfo[] Find(Type type, string name)
    {
        var found = new List<MethodInfo>();
        for (Type? level = type; level is not null && level != typeof(Component); level = level.BaseType)
        {
            found.AddRange(
                level
                    .GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                    .Where(method => method.Name == name && !method.IsGenericMethod && method.GetParameters().Length <= 1)
                    .OrderByDescending(method => method.GetParameters().Length)
            );
        }
        return [.. found];
    }
}

public sealed partial class SceneObject
{
    /// <summary>Calls a method by name on all components of this object. Returns whether any component has the method.</summary>
    public bool Call(string method, object? argument = null, bool required = false)
    {
        bool reached = false;
        for (int i = 0; i < _components.Count; i++)
            reached |= MethodCaller.TryCall(_components[i], method, argument);
        if (!reached && required)
            Log.Error($"{Name} has no receiver for {method}", this);
        return reached;
    }
}
