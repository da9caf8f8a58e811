namespace Zorvik.Defines;

/// <summary>The build symbols of the games.</summary>
public static class ProjectDefines
{
    private static readonly Dictionary<Project, string> DEFINES = new()
    {
        [Project.Brenik] = "PROJECT_BRENIK",
        [Project.Kivo] = "PROJECT_KIVO",
    };

    /// <summary>Returns the symbol of a game; empty for none.</summary>
    public static string GetProjectDefine(Project project) => DEFINES.GetValueOrDefault(project, "");
}
