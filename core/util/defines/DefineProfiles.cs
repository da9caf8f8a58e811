/*
 * Holds the sets of build switches, each passed by a sealed class to its base constructor.
 * IDefineProfile turns them into names once, and GetDefines joins those names with the mandatory
 * ones. DefineProfilesDatabase creates one instance of each sealed class and keys it by
 * GetPlatform or GetProject, so two platform profiles or two project profiles with the same key
 * would make its ToDictionary call throw.
 */
using static Zorvik.Defines.EnumDefines;

namespace Zorvik.Defines.Internal;

/// <summary>The build switches of one platform or game.</summary>
public abstract class IDefineProfile(params EnumDefines[] own)
{
    /// <summary>
    /// Stored as text because DefineHelper searches by string. USE_DLC, for example, becomes
    /// "USE_DLC".
    /// </summary>
    private readonly string[] DEFINES = [.. own.Select(static define => define.ToString())];

    /// <summary>Returns a new list with the profile's own switches, followed by the mandatory ones.</summary>
    public List<string> GetDefines() => [.. DEFINES, .. DefineProfilesDatabase.MANDATORY_DEFINES];
}

public abstract class IPlatformDefineProfile(params EnumDefines[] own) : IDefineProfile(own)
{
    public abstract Platform GetPlatform();
}

public abstract class IProjectDefineProfile(params EnumDefines[] own) : IDefineProfile(own)
{
    public abstract Project GetProject();
}

/// <summary>The profile of every platform without one of its own.</summary>
public sealed class DefineProfileDefault() : IPlatformDefineProfile(USE_GARBAGE_MANAGER)
{
    /// <summary>
    /// GetPlatformProfile falls back to the entry under this key. With another key here, asking for
    /// a platform without a profile would throw.
    /// </summary>
    public override Platform GetPlatform() => Platform.Unknown;
}

public sealed class DefineProfileSwitch()
    : IPlatformDefineProfile(
        GOOGLE_CATALOGS,
        LOCAL_SAVE,
        NO_DAILYEVENT,
        NO_DISCOUNTS,
        NO_EASYMOVIETEXTURE,
        NO_ESPORTS,
        NO_FACEBOOK,
        NO_GETSOCIAL,
        NO_IAP,
        NO_LOYALTY_PROGRAM,
        NO_PLAYER_FLAGS,
        NO_RATE_US,
        NO_WEAR,
        NO_WHATSNEW,
        PREMIUM_GAMEPLAY,
        USE_DLC,
        USE_GAMEPAD
    )
{
    public override Platform GetPlatform() => Platform.Switch;
}

public sealed class DefineProfileKivo()
    : IProjectDefineProfile(
        DISABLE_BRENIK_TUTO,
        DISABLE_MISSIONS,
        GAMESPARKS,
        GAMESPARKS_CATALOGS,
        NO_DAILYEVENT,
        NO_DISCOUNTS,
        NO_ESPORTS,
        NO_FACEBOOK,
        NO_LOYALTY_PROGRAM,
        NO_PLAYER_FLAGS,
        NO_RATE_US,
        NO_WEAR,
        NO_WHATSNEW,
        UNCUT_TRANSITION
    )
{
    public override Project GetProject() => Project.Kivo;
}
