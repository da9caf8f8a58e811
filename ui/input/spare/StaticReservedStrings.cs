/*
 * Pairs placeholder tokens with icon strings, so that code which fills in texts can look up a
 * token and insert the icon. The bare names on the right are members of TextIcon, brought in by
 * the using static line. The table is built once, when the class is initialised.
 */
using static TextIcon;

namespace Zorvik.Inputs;

/// <summary>Placeholders in texts for icons that are the same with every device.</summary>
public static class StaticReservedStrings
{
    /// <summary>
    /// Lookups compare keys exactly, including the percent signs and the case, and some keys mix
    /// upper and lower case. A key entered twice would not throw here: the later line would
    /// silently replace the earlier one. Token and member names can differ, as with ICON_MAP and
    /// BUTTON_MAP, so search for both when renaming.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, string> ALL = new Dictionary<string, string>
    {
        ["%%ICON_Kivo_LOGO%%"] = KIVO_LOGO,
        ["%%ICON_RESOURCE_POINTS%%"] = RESOURCE_POINTS,
        ["%%ICON_CUPS_POINTS%%"] = CUPS_POINTS,
        ["%%ICON_ACHIEVEMENTS%%"] = ACHIEVEMENTS,
        ["%%ICON_Kivo_TICKET%%"] = KIVO_TICKETS,
        ["%%ICON_PERFORMANCES%%"] = PERFORMANCES,
        ["%%ICON_FACEBOOK%%"] = FACEBOOK,
        ["%%ICON_GAME_CENTER%%"] = GAME_CENTER,
        ["%%ICON_GOOGLE_PLAY%%"] = GOOGLE_PLAY,
        ["%%ICON_SETTINGS%%"] = SETTINGS,
        ["%%ICON_TIME%%"] = TIME,
        ["%%ICON_STAR%%"] = STAR,
        ["%%ICON_LOCK%%"] = LOCK,
        ["%%ICON_MFI_A%%"] = MFI_A,
        ["%%ICON_MFI_B%%"] = MFI_B,
        ["%%ICON_MFI_A_PRESSED%%"] = MFI_A_PRESSED,
        ["%%ICON_MFI_Y%%"] = MFI_Y,
        ["%%ICON_MFI_PAUSE%%"] = MFI_PAUSE,
        ["%%ICON_MFI_STICK_LEFT%%"] = MFI_STICK_LEFT,
        ["%%ICON_MFI_STICK_RIGHT%%"] = MFI_STICK_RIGHT,
        ["%%ICON_MFI_R2%%"] = MFI_R2,
        ["%%ICON_MFI_L2%%"] = MFI_L2,
        ["%%ICON_APPLE_TV_MENU%%"] = APPLETV_MENU,
        ["%%ICON_APPLE_TV_PLAYPAUSE%%"] = APPLETV_PLAYPAUSE,
        ["%%ICON_APPLE_TV_TOUCH%%"] = APPLETV_TOUCH,
        ["%%ICON_APPLE_TV_TOUCH_MOVE%%"] = APPLETV_TOUCH_MOVE,
        ["%%ICON_APPLE_TV_TOUCH_UNPRESS%%"] = APPLETV_TOUCH_UNPRESS,
        ["%%ICON_MAP%%"] = BUTTON_MAP,
        ["%%ICON_MECHANIC%%"] = MECHANIC,
        ["%%ICON_BUILD%%"] = BUILD,
        ["%%ICON_RESEARCH%%"] = RESEARCH,
        ["%%ICON_LEAGUE_POINT%%"] = LEAGUE_POINTS,
        ["%%ICON_EVENT_POINT%%"] = EVENT_POINTS,
        ["%%ICON_LEGEND_POINT%%"] = LEGEND_POINTS,
        ["%%ICON_SAVE%%"] = ICON_SAVE,
        ["%%ICON_XP%%"] = XP_LEVEL,
        ["%%ICON_INFOS%%"] = ICON_INFOS,
    };

    /// <summary>Returns the icon of the platform's social network.</summary>
    public static string GetOsDependentSocialNetworkIcon() => GOOGLE_PLAY;
}
