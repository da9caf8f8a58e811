/*
 * Turns a shader definition into the GLSL text of one stage of one pass. Build writes the version,
 * the defines and the keyword tests, then Include appends engine.glsl and the pass's source,
 * expanding nested includes. Read finds each file among the resources of the registered assemblies
 * and caches its text, so an assembly must be added before its shaders are built.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Text;

namespace Engine;

/// <summary>Finds shader sources among the embedded files, and assembles the source of a pass variant.</summary>
public static class ShaderSources
{
    internal static readonly string[] AttributeNames = ["_Position", "_Normal", "_Tangent", "_VertexColor", "_Uv0", "_Uv1", "_Uv2", "_Uv3"];

    private const string IncludeMark = "#include \"";

    /// <summary>
    /// Also serves as the lock for itself, since Add may change the list while Read walks through
    /// it.
    /// </summary>
    private static readonly List<Assembly> _assemblies = [typeof(ShaderSources).Assembly];
    private static readonly ConcurrentDictionary<string, string> _texts = new();

    /// <summary>Makes the .glsl files embedded in an assembly available to shaders.</summary>
    public static void Add(Assembly assembly)
    {
        lock (_assemblies)
            if (!_assemblies.Contains(assembly))
                _assemblies.Add(assembly);
    }

    internal static string Build(ShaderDefinition sheet, int pass, ulong variant, bool hasFixedBranches, bool isVertex)
    {
        // GLSL accepts nothing but comments and blanks before #version, so the defines have to
        // follow it.
        var text = new StringBuilder("#version 330 core\n");
        text.Append(isVertex ? "#define VERTEX 1\n#define VARYING out\n" : "#define FRAGMENT 1\n#define VARYING in\n");
        foreach (string define in sheet.Defines.Concat(sheet.Passes[pass].Defines))
            text.Append("#define ").Append(define).Append(" 1\n");
        // The setting is read while the text is assembled; text that was built earlier keeps its
        // choice.
        text.Append(QualitySettings.HasSunShadows ? "#define SUN_SHADOWS 1\n" : "#define COARSE_LIGHT 1\n");
        text.Append("uniform int _Keywords;\n");
        for (int i = 0; i < sheet.Keywords.Length; i++)
        {
            ShaderKeyword keyword = sheet.Keywords[i];
            // Shader sources test a keyword with if (NAME). If NAME is a constant, the compiler removes the branch.
            string answer = $"((_Keywords & {1 << i}) != 0)";
            // For the keyword at index 2, the test is ((_Keywords & 4) != 0) at run time. If it is
            // fixed, a variant of 4 gives true and a variant of 3 gives false.
            if (keyword.IsVariant || hasFixedBranches)
                answer = ((variant >> i) & 1) != 0 ? "true" : "false";
            text.Append("#define ").Append(keyword.Name).Append(' ').Append(answer).Append('\n');
        }
        // Shared by both calls below, so a file that engine.glsl has already pulled in isn't
        // repeated by the pass's source.
        var included = new HashSet<string>();
        Include(text, "engine.glsl", included);
        Include(text, sheet.Passes[pass].Source ?? sheet.Source, included);
        return text.ToString();
    }

    private static void Include(StringBuilder text, string file, HashSet<string> included)
    {
        // Adding the name before reading the file also ends circular includes.
        if (!included.Add(file))
            return;
        foreach (string line in Read(file).Split('\n'))
        {
            // The directive must start in the first column; an indented one is copied as ordinary
            // text.
            if (line.StartsWith(IncludeMark, StringComparison.Ordinal))
                Include(text, line[IncludeMark.Length..line.LastIndexOf('"')], included);
            else
                text.Append(line).Append('\n');
        }
    }

    private static string Read(string file) => _texts.GetOrAdd(file, static file =>
        {
            lock (_assemblies)
            {
                foreach (Assembly assembly in _assemblies)
                {
                    foreach (string name in assembly.GetManifestResourceNames())
                    {
                        // The dot makes the whole file name match: glass.glsl doesn't find a
                        // resource ending in hourglass.glsl. The first match wins, with the
                        // engine's own assembly searched first.
                        if (!name.EndsWith("." + file, StringComparison.Ordinal))
                            continue;
                        using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
                        return reader.ReadToEnd();
                    }
                }
            }
            // GetOrAdd stores nothing when this is thrown, so the file can still be found once its
            // assembly is added.
            throw new FileNotFoundException($"There is no shader source {file}");
        });
}
