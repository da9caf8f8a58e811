using Zorvik.Defines.Internal;

namespace Zorvik.Defines;

/// <summary>Contains the build switches of each platform and each game. The methods return new lists, which callers may change.</summary>
public static class DefineProfilesDatabase
{
    internal static readonly string[] MANDATORY_DEFINES = ["TRACK_NETWORK", "DOTWEEN_TMP"];

    private static readonly Dictionary<Platform, IPlatformDefineProfile> _platformProfile = new IPlatformDefineProfile[]
    {
        new DefineProfileSwitch(),
        new DefineProfileDefault(),
    }.ToDictionary(static profile => profile.GetPlatform());

    private static readonly Dictionary<Project, IProjectDefineProfile> _projectProfiles = new IProjectDefineProfile[]
    {
        new DefineProfileKivo(),
    }.ToDictionary(static profile => profile.GetProject());

    public static List<string> GetPlatformProfile(Platform platform) =>
        (_platformProfile.GetValueOrDefault(platform) ?? _platformProfile[Platform.Unknown]).GetDefines();

    /// <summary>Returns the profile of a game; empty if it has none.</summary>
    public static List<string> GetProjectProfile(Project project) => _projectProfiles.GetValueOrDefault(project)?.GetDefines() ?? [];
}
