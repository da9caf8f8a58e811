/// <summary>Tags for icons and currency symbols in texts. Icons that don't exist are empty strings.</summary>
public static class TextIcon
{
    // Symbols of the game and logos of social networks.
    public static readonly string
        RESOURCE_POINTS = GetSpriteTag(0), CUPS_POINTS = GetSpriteTag(1), ACHIEVEMENTS = GetSpriteTag(2), PERFORMANCES = GetSpriteTag(4), SETTINGS = GetSpriteTag(8),
        LOCK = GetSpriteTag(11), PAUSE_BUTTON = GetSpriteTag(16), FACEBOOK = GetSpriteTag(5), GAME_CENTER = GetSpriteTag(6), GOOGLE_PLAY = GetSpriteTag(7), TWITTER = GetSpriteTag(10),
        GOOGLEPLUS = GetSpriteTag(24), FACEBOOK_LIKE = GetSpriteTag(25);

    // Buttons and sticks that several gamepads have.
    public static readonly string
        CONTROLLER_LEFT_STICK = GetSpriteTag(17), CONTROLLER_RIGHT_STICK = GetSpriteTag(18), CONTROLLER_DPAD = GetSpriteTag(46),
        GENERIC_CONTROLLER_X_BUTTON = GetSpriteTag(42), GENERIC_CONTROLLER_A_BUTTON = GetSpriteTag(43), GENERIC_CONTROLLER_B_BUTTON = GetSpriteTag(44),
        GENERIC_CONTROLLER_Y_BUTTON = GetSpriteTag(45), GENERIC_CONTROLLER_L2_TRIGGER = GetSpriteTag(19), GENERIC_CONTROLLER_R2_TRIGGER = GetSpriteTag(20),
        GENERIC_CONTROLLER_START_BUTTON = GetSpriteTag(49), CONTROLLER_L1_BUTTON = GetSpriteTag(116), CONTROLLER_R1_BUTTON = GetSpriteTag(117),
        CONTROLLER_VIEW_BUTTON = GetSpriteTag(118), CONTROLLER_SHARE_BUTTON = GetSpriteTag(119);

    public static readonly string
        PLAYSTATION_CROSS_BUTTON = GetSpriteTag(12), PLAYSTATION_SQUARE_BUTTON = GetSpriteTag(13), PLAYSTATION_CIRCLE_BUTTON = GetSpriteTag(14),
        PLAYSTATION_TRIANGLE_BUTTON = GetSpriteTag(15), PLAYSTATION_L2_TRIGGER = GetSpriteTag(19), PLAYSTATION_R2_TRIGGER = GetSpriteTag(20),
        PLAYSTATION_START_BUTTON = GetSpriteTag(47);

    public static readonly string
        XBOX_X_BUTTON = GetSpriteTag(34), XBOX_A_BUTTON = GetSpriteTag(35), XBOX_B_BUTTON = GetSpriteTag(36), XBOX_Y_BUTTON = GetSpriteTag(37),
        XBOX_LB_BUTTON = GetSpriteTag(38), XBOX_RB_BUTTON = GetSpriteTag(39), XBOX_LT_TRIGGER = GetSpriteTag(40), XBOX_RT_TRIGGER = GetSpriteTag(41),
        XBOX_START_BUTTON = GetSpriteTag(48);

    public static readonly string
        SWITCH_STICK_RIGHT = GetSpriteTag(85), SWITCH_STICK_LEFT = GetSpriteTag(86), SWITCH_DPAD_GLOBAL_UP = GetSpriteTag(87),
        SWITCH_DPAD_GLOBAL_DOWN = GetSpriteTag(88), SWITCH_DPAD_GLOBAL_RIGHT = GetSpriteTag(89), SWITCH_DPAD_GLOBAL_LEFT = GetSpriteTag(90), SWITCH_A = GetSpriteTag(91),
        SWITCH_B = GetSpriteTag(92), SWITCH_X = GetSpriteTag(93), SWITCH_Y = GetSpriteTag(94), SWITCH_HOME = GetSpriteTag(95), SWITCH_DPAD_UP = GetSpriteTag(96),
        SWITCH_DPAD_DOWN = GetSpriteTag(97), SWITCH_DPAD_RIGHT = GetSpriteTag(98), SWITCH_DPAD_LEFT = GetSpriteTag(99), SWITCH_L = GetSpriteTag(100),
        SWITCH_R = GetSpriteTag(101), SWITCH_ZL = GetSpriteTag(102), SWITCH_ZR = GetSpriteTag(103), SWITCH_MINUS = GetSpriteTag(104), SWITCH_PLUS = GetSpriteTag(105),
        SWITCH_BUTTON_GLOBAL_UP = GetSpriteTag(106), SWITCH_BUTTON_GLOBAL_DOWN = GetSpriteTag(107), SWITCH_BUTTON_GLOBAL_RIGHT = GetSpriteTag(108),
        SWITCH_BUTTON_GLOBAL_LEFT = GetSpriteTag(109), SWITCH_SL = GetSpriteTag(110), SWITCH_SR = GetSpriteTag(111), SWITCH_STICK_RIGHT_BUTTON = GetSpriteTag(112),
        SWITCH_STICK_LEFT_BUTTON = GetSpriteTag(113), SWITCH_STICK_NEUTRAL = GetSpriteTag(114), SWITCH_STICK_NEUTRAL_BUTTON = GetSpriteTag(115);

    // Some of these icons have a special colour or size.
    public static readonly string
        KIVO_LOGO = "<color=white><sprite=26 tint></color>",
        KIVO_TICKETS = "<sprite=3 tint=1>",
        XP_CURRENCY = "<sprite=27 color=#FECA00>",
        XP_LEVEL = "<sprite=27 tint=1>",
        SEASON_PASS = "<sprite=29>",
        PARTS = "<sprite=50>",
        KIVOMR_ESPORT = "<voffset=-.2em><size=125%><sprite=51></size></voffset>",
        KIVOMR_ESPORT_BIG = "<voffset=-.35em><size=160%><sprite=51></size></voffset>",
        TIME = "<sprite=9 tint=1>",
        ICON_INFOS = "<sprite=28>",
        TOUCH_INPUT = "<sprite=21>",
        MENU_BUTTON = "<sprite=22>",
        PLAY_PAUSE_BUTTON = "<sprite=23>",
        ELITE_1 = "<sprite=30>",
        ELITE_2 = "<sprite=31>",
        ELITE_3 = "<sprite=32>",
        ELITE_4 = "<sprite=33>";

    // Some symbols start with a tab, which separates them from the amount.
    public static readonly string
        CURRENCY_DOLLAR = "$", CURRENCY_EURO = "€", CURRENCY_POUND = "£", CURRENCY_YEN = "¥", CURRENCY_YUAN = "¥", CURRENCY_FRANC = "₣",
        CURRENCY_WON = "₩", CURRENCY_PESO = "₱", CURRENCY_INDIAN_RUPEE = "₹", CURRENCY_DRAM = "֏", CURRENCY_NEW_MANAT = "₼",
        CURRENCY_LEV = "лв", CURRENCY_COLON = "₡", CURRENCY_ESCUDO = "$", CURRENCY_NEW_SHEKEL = "\t₪", CURRENCY_RIEL = "\t៛",
        CURRENCY_TENGE = "₸", CURRENCY_KIP = "\t₭", CURRENCY_SRI_LANKA_RUPEE = "₨", CURRENCY_DENAR = "ден",
        CURRENCY_SERBIAN_DENAR = "дин", CURRENCY_TUGRIK = "\t₮", CURRENCY_MAURITIUS_RUPEE = "₨", CURRENCY_NAIRA = "\t₦",
        CURRENCY_NEPALESE_RUPEE = "₨", CURRENCY_PAKISTAN_RUPEE = "₨", CURRENCY_GUARANI = "₲", CURRENCY_RUBLE = "₽", CURRENCY_BAHT = "฿",
        CURRENCY_LIRA = "₺", CURRENCY_HRYVNIA = "₴", CURRENCY_DONG = "₫", CURRENCY_TAKA = "\t৳", CURRENCY_UNKNOWN_ARABIC = "?";

    public static readonly string
        GOLD = "", BLASON_A = "", BLASON_B = "", BLASON_C = "", BLASON_D = "", BLASON_A1 = "", BLASON_A2 = "", BLASON_A3 = "",
        BLASON_B1 = "", BLASON_B2 = "", BLASON_B3 = "", BLASON_C1 = "", BLASON_C2 = "", BLASON_C3 = "", BLASON_D1 = "", BLASON_D2 = "",
        BLASON_D3 = "", REWIND = "", STAR = "", ICON_SAVE = "", MFI_A = "", MFI_B = "", MFI_A_PRESSED = "", MFI_Y = "", MFI_PAUSE = "",
        MFI_STICK_LEFT = "", MFI_STICK_RIGHT = "", MFI_R2 = "", MFI_L2 = "", APPLETV_TOUCH = "", APPLETV_MENU = "",
        APPLETV_PLAYPAUSE = "", INJOB = "", APPLETV_TOUCH_MOVE = "", APPLETV_TOUCH_UNPRESS = "", BUTTON_MAP = "", MECHANIC = "",
        BUILD = "", RESEARCH = "", LOCKBLACK = "", LEAGUE_POINTS = "", EVENT_POINTS = "", LEGEND_POINTS = "", INFINITY = "";

    private static string GetSpriteTag(int number) => $"<color=white><sprite={number}></color>";
}

/// <summary>Marks a screen for testing the icons.</summary>
public sealed class TextIconTester : Component;
