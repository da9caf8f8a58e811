using System.Reflection;

namespace Zorvik.Common;

/// <summary>Finds the game's own assemblies.</summary>
public static class GameAssemblies
{
    private const string Prefix = "Zorvik";

    /// <summary>Returns all of them. Loads those that are still missing, because .NET only does that when their code is first called.</summary>
    public static IEnumerable<Assembly> LoadAll()
    {
        var found = new HashSet<Assembly>(AppDomain.CurrentDomain.GetAssemblies().Where(static assembly => !assembly.IsDynamic));
        var open = new Queue<Assembly>(found);
        while (open.TryDequeue(out Assembly? assembly))
        {
            foreach (AssemblyName name in assembly.GetReferencedAssemblies().Where(static name => IsOwn(name.FullName)))
            {
                Assembly used = Assembly.Load(name);
                if (found.Add(used))
                    open.Enqueue(used);
            }
        }
        return found.Where(Contains);
    }

    public static bool Contains(Assembly assembly) => IsOwn(assembly.FullName!);

    private static bool IsOwn(string name) => name.StartsWith(Prefix, StringComparison.Ordinal);
}
