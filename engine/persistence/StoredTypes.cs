using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// Finds the types of stored objects by name. Only allows types that are made for storing, so that a file can't create anything else.
/// </summary>
public static class StoredTypes
{
    private static readonly ConcurrentDictionary<string, Type?> _byName = new();
    private static readonly ConcurrentDictionary<string, Func<string, EngineObject?>> _finders = new();

    static StoredTypes() => AppDomain.CurrentDomain.AssemblyLoad += static (_, _) => _byName.Clear();

    /// <summary>Registers a type whose objects are found by name instead of stored, such as shaders.</summary>
    public static void FindByName<T>(Func<string, T?> find)
        where T : EngineObject
    {
        _finders[NameOf(typeof(T))] = find;
    }

    internal static bool IsFoundByName(Type type) => _finders.ContainsKey(NameOf(type));

    internal static EngineObject? Find(string type, string name) =>
        _finders.TryGetValue(type, out Func<string, EngineObject?>? find) ? find(name) : null;

    internal static string NameOf(Type type) => type.FullName!;

    internal static Type? Find(string name) => _byName.GetOrAdd(name, static key =>
        {
            foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
                if (ReferencesEngine(assembly) && assembly.GetType(key) is { } type && IsAllowed(type))
                    return type;
            return null;
        });

    private static bool ReferencesEngine(Assembly assembly)
    {
        Assembly engine = typeof(StoredTypes).Assembly;
        return assembly == engine
            || (!assembly.IsDynamic && assembly.GetReferencedAssemblies().Any(reference => reference.Name == engine.GetName().Name));
    }

    private static bool IsAllowed(Type type) =>
        !type.IsAbstract
        && !type.ContainsGenericParameters
        && (typeof(EngineObject).IsAssignableFrom(type) || type.IsDefined(typeof(StorableAttribute), inherit: true))
        && type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is not null;
}
