namespace Zorvik.Defines;

/// <summary>Answers which switches are on for the system that the game runs on.</summary>
public static class DefineHelper
{
    public static bool IsDefined(EnumDefines define) => IsDefined(define.ToString());

    public static bool IsDefined(string define) =>
        DefineProfilesDatabase.GetPlatformProfile(PlatformManager.Instance.CurrentPlatform).Contains(define);
}
