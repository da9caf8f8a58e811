using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Reach;

/// <summary>A line of code with its method, and the program that reaches it.</summary>
internal readonly record struct CodeLine(MethodBase Method, Runner Runner);

/// <summary>Finds the source lines of the shipped methods in the debug information.</summary>
internal sealed class SourceLines
{
    /// <summary>The project's folder in the debug information.</summary>
    private const string Root = "/_/";

    private readonly SortedDictionary<string, SortedDictionary<int, CodeLine>> _files = new(StringComparer.Ordinal);

    public SourceLines(Build build, Walk walk)
    {
        foreach (Assembly assembly in build.Shipped)
            Add(assembly, walk);
    }

    /// <summary>The lines of each file, by its path in the project.</summary>
    public IReadOnlyDictionary<string, SortedDictionary<int, CodeLine>> Files => _files;

    private void Add(Assembly assembly, Walk walk)
    {
        using FileStream stream = File.OpenRead(Path.ChangeExtension(assembly.Location, ".pdb"));
        using MetadataReaderProvider provider = MetadataReaderProvider.FromPortablePdbStream(stream);
        MetadataReader reader = provider.GetMetadataReader();
        Dictionary<DocumentHandle, SortedDictionary<int, CodeLine>> documents = AddFiles(reader);
        foreach (MethodDebugInformationHandle handle in reader.MethodDebugInformation)
        {
            MethodBase method = assembly.ManifestModule.ResolveMethod(MetadataTokens.GetToken(handle.ToDefinitionHandle()))!;
            var found = new CodeLine(method, walk[method]);
            foreach (SequencePoint point in reader.GetMethodDebugInformation(handle).GetSequencePoints())
            {
                if (point.IsHidden || !documents.TryGetValue(point.Document, out SortedDictionary<int, CodeLine>? lines))
                    continue;
                // Several methods can share a line, such as the accessors of a property. A method that the game reaches takes precedence over one
                // that only tests reach.
                for (int line = point.StartLine; line <= point.EndLine; line++)
                    if (!lines.TryGetValue(line, out CodeLine known) || found.Runner < known.Runner)
                        lines[line] = found;
            }
        }
    }

    private Dictionary<DocumentHandle, SortedDictionary<int, CodeLine>> AddFiles(MetadataReader reader)
    {
        var added = new Dictionary<DocumentHandle, SortedDictionary<int, CodeLine>>();
        foreach (DocumentHandle handle in reader.Documents)
        {
            string name = reader.GetString(reader.GetDocument(handle).Name);
            // Skip generated code, which is in the build folder or outside of the project.
            if (!name.StartsWith(Root, StringComparison.Ordinal) || name[Root.Length] == '.')
                continue;
            string file = name[Root.Length..];
            added[handle] = _files.TryGetValue(file, out SortedDictionary<int, CodeLine>? lines) ? lines : _files[file] = [];
        }
        return added;
    }
}
