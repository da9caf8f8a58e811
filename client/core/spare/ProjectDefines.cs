namespace Zorvik.Defines;

/// <summary>The symbol under which code for one game is built.</summary>
public static class ProjectDefines
{
    private static readonly Dictionary<Project, string> DEFINES = new()
    {
        [Project.Brenik] = "PROJECT_BRENIK",
        [Project.Kivo] = "PROJECT_KIVO",
    };

    /// <summary>Empty for no game.</summary>
    public static string GetProjectDefine(Project project) => DEFINES.GetValueOrDefault(project, "");
}
