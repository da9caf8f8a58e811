namespace Zorvik.Defines;

/// <summary>The symbol under which code for one game is built.</summary>
public static class ProjectDefines
{
    private static readonly Dictionary<Project, string> DEFINES = new()
    {
        [Project.Brenik] = "PROJECT_BRENIK",
        [Project.Kivo] = "PROJECT_KIVO",
    };

    /// <summary>The name of a game; empty for none.</summary>
    public static string GetProjectDefine(Project project) => DEFINES.GetValueOrDefault(project, "");
}
