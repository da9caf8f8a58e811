namespace Zorvik.Defines;

/// <summary>Checks whether build switches are set for the current platform.</summary>
public static class DefineHelper
{
    public static bool IsDefined(EnumDefines define) => IsDefined(define.ToString());

    public static bool IsDefined(string define) =>
        DefineProfilesDatabase.GetPlatformProfile(PlatformManager.Instance.CurrentPlatform).Contains(define);
}
