/*
 * Names the switches that the profiles list and DefineHelper looks up. Both convert a member with
 * ToString, so its name is the text compared: renaming one affects callers that pass strings,
 * while its number plays no part.
 */
namespace Zorvik.Defines;

/// <summary>Build switches. <see cref="DefineProfilesDatabase"/> contains the switches of each platform and each game.</summary>
public enum EnumDefines
{
    DISABLE_BRENIK_TUTO = 0,
    DISABLE_MISSIONS = 1,
    ENCRYPT_SAVEGAME = 2,
    GAMESPARKS = 3,
    GAMESPARKS_CATALOGS = 4,
    GOOGLE_CATALOGS = 5,
    LOCAL_SAVE = 6,
    NO_DAILYEVENT = 7,
    NO_DISCOUNTS = 8,
    NO_EASYMOVIETEXTURE = 9,
    NO_ESPORTS = 10,
    NO_FACEBOOK = 11,
    NO_GETSOCIAL = 12,
    NO_IAP = 13,
    NO_LOYALTY_PROGRAM = 14,
    NO_PLAYER_FLAGS = 15,
    NO_RATE_US = 16,
    NO_WEAR = 17,
    NO_WHATSNEW = 18,
    PREMIUM_GAMEPLAY = 19,
    UNCUT_TRANSITION = 20,
    USE_DLC = 21,
    USE_GAMEPAD = 22,
    USE_GARBAGE_MANAGER = 23,
}
