/// <summary>What the player may do in a race and after it.</summary>
[Flags]
public enum RaceModePermissions
{
    None = 0,
    CanCompete = 1,
    CanReCompete = 2,
    CanGiveUp = 4,
    CanPractice = 8,
    OptionsPauseMenu = 16,
    CanRetryPauseMenu = 32,
    CanRetryLeaderboard = 64,
    CanQuitLeaderboard = 128,
    CanGoShopLeaderboard = 256,
    UseGoToMapButtonForExit = 512,
    AllowPause = 1024,
    All = int.MaxValue,
}

public static class RaceModePermissionsExtension
{
    /// <summary>Returns whether two sets of permissions have any flag in common.</summary>
    public static bool HasFlag(this RaceModePermissions permissions, RaceModePermissions flag) => (permissions & flag) != 0;

    public static RaceModePermissions AddFlag(this RaceModePermissions permissions, RaceModePermissions flag) => permissions | flag;

    /// <summary>Toggles the flag: it is set afterwards if it wasn't set before.</summary>
    public static RaceModePermissions RemoveFlag(this RaceModePermissions permissions, RaceModePermissions flag) => permissions ^ flag;
}
