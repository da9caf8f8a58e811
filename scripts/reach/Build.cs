using System.Reflection;
using System.Runtime.Loader;

namespace Reach;

/// <summary>The assemblies of the last build: the game, the visual scenes, the tests, and their libraries.</summary>
internal sealed class Build
{
    private const string GameName = "Kivo",
        ScenesName = "Zorvik.Visual";

    private static readonly string[] _programs = [GameName, ScenesName, "Zorvik.Tests", "Zorvik.Benchmarks"];

    private readonly Dictionary<string, Assembly> _own = [];

    public Build()
    {
        AssemblyLoadContext.Default.Resolving += static (context, name) =>
            _programs.Select(program => FileOf(program, name.Name!)).FirstOrDefault(File.Exists) is { } file
                ? context.LoadFromAssemblyPath(file)
                : null;
        foreach (string program in _programs)
            Load(program);
    }

    public Assembly Game => _own[GameName];
    public Assembly Scenes => _own[ScenesName];
    public IEnumerable<Assembly> Tests => _programs.Except([GameName, ScenesName]).Select(name => _own[name]);

    /// <summary>The assemblies of the shipped game.</summary>
    public IEnumerable<Assembly> Shipped => _own.Values.Except([Scenes, .. Tests]);

    public bool IsOwn(Assembly assembly) => _own.ContainsValue(assembly);

    /// <summary>Returns a type of the shipped game.</summary>
    public Type Find(string name) =>
        Shipped.Select(assembly => assembly.GetType(name)).FirstOrDefault(static type => type is not null)
        ?? throw new InvalidOperationException($"The game no longer has a type {name}");

    /// <summary>Loads a library and its references. Packages are skipped, because they have no build folder.</summary>
    private void Load(string name)
    {
        string file = FileOf(name, name);
        if (_own.ContainsKey(name) || !File.Exists(file))
            return;
        _own[name] = AssemblyLoadContext.Default.LoadFromAssemblyPath(file);
        foreach (AssemblyName used in _own[name].GetReferencedAssemblies())
            Load(used.Name!);
    }

    private static string FileOf(string project, string library) => Path.GetFullPath($".build/bin/{project}/release/{library}.dll");
}
