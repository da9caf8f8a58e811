/// <summary>Tags for icons and currency symbols in texts. Icons that don't exist are empty strings.</summary>
public static class TextIcon
{
    // Symbols of the game and logos of social networks.
    public static readonly string RESOURCE_POINTS = GetSpriteTag(0);
    /// <summary>
    /// These strings are built once, when the class is initialised. They are readonly fields and
    /// not constants, so they can't be used as case labels or default arguments.
    /// </summary>
    public static readonly string CUPS_POINTS = GetSpriteTag(1);
    public static readonly string ACHIEVEMENTS = GetSpriteTag(2);
    /// <summary>
    /// The number selects the sprite and doesn't follow the order of the fields. Sprite 3 is
    /// skipped because the tickets tag further down writes it out by hand, as TIME does with 9.
    /// </summary>
    public static readonly string PERFORMANCES = GetSpriteTag(4);
    public static readonly string SETTINGS = GetSpriteTag(8);
    public static readonly string LOCK = GetSpriteTag(11);
    public static readonly string PAUSE_BUTTON = GetSpriteTag(16);
    /// <summary>
    /// The logos have numbers scattered between those of other groups. Check the whole class before
    /// giving a number to a new icon: 0 to 51 and 85 to 119 are all taken, some of them in tags
    /// that don't use GetSpriteTag.
    /// </summary>
    public static readonly string FACEBOOK = GetSpriteTag(5);
    public static readonly string GAME_CENTER = GetSpriteTag(6);
    public static readonly string GOOGLE_PLAY = GetSpriteTag(7);
    public static readonly string TWITTER = GetSpriteTag(10);
    public static readonly string GOOGLEPLUS = GetSpriteTag(24);
    public static readonly string FACEBOOK_LIKE = GetSpriteTag(25);

    // Buttons and sticks that several gamepads have.
    public static readonly string CONTROLLER_LEFT_STICK = GetSpriteTag(17);
    public static readonly string CONTROLLER_RIGHT_STICK = GetSpriteTag(18);
    public static readonly string CONTROLLER_DPAD = GetSpriteTag(46);
    /// <summary>
    /// The order X, A, B, Y is that of the Xbox group, and each number is 8 higher than there: A is
    /// 43 here and 35 there. The Switch group has the order A, B, X, Y, so no fixed offset leads to
    /// it.
    /// </summary>
    public static readonly string GENERIC_CONTROLLER_X_BUTTON = GetSpriteTag(42);
    public static readonly string GENERIC_CONTROLLER_A_BUTTON = GetSpriteTag(43);
    public static readonly string GENERIC_CONTROLLER_B_BUTTON = GetSpriteTag(44);
    public static readonly string GENERIC_CONTROLLER_Y_BUTTON = GetSpriteTag(45);
    /// <summary>
    /// Both triggers use the same sprites as the PlayStation triggers, 19 and 20, so the strings
    /// are equal. A new image for one pair changes the other pair too.
    /// </summary>
    public static readonly string GENERIC_CONTROLLER_L2_TRIGGER = GetSpriteTag(19);
    public static readonly string GENERIC_CONTROLLER_R2_TRIGGER = GetSpriteTag(20);
    /// <summary>
    /// The three start buttons are neighbours, 47 for PlayStation, 48 for Xbox and 49 here, away
    /// from the other buttons of their groups.
    /// </summary>
    public static readonly string GENERIC_CONTROLLER_START_BUTTON = GetSpriteTag(49);
    public static readonly string CONTROLLER_L1_BUTTON = GetSpriteTag(116);
    public static readonly string CONTROLLER_R1_BUTTON = GetSpriteTag(117);
    public static readonly string CONTROLLER_VIEW_BUTTON = GetSpriteTag(118);
    public static readonly string CONTROLLER_SHARE_BUTTON = GetSpriteTag(119);

    /// <summary>
    /// By place on the gamepad, the order is bottom, left, right, top, while the Xbox group begins
    /// with left, then bottom. The counterpart of the cross, 12, is therefore the Xbox A button,
    /// 35, and not 34.
    /// </summary>
    public static readonly string PLAYSTATION_CROSS_BUTTON = GetSpriteTag(12);
    public static readonly string PLAYSTATION_SQUARE_BUTTON = GetSpriteTag(13);
    public static readonly string PLAYSTATION_CIRCLE_BUTTON = GetSpriteTag(14);
    public static readonly string PLAYSTATION_TRIANGLE_BUTTON = GetSpriteTag(15);
    public static readonly string PLAYSTATION_L2_TRIGGER = GetSpriteTag(19);
    public static readonly string PLAYSTATION_R2_TRIGGER = GetSpriteTag(20);
    public static readonly string PLAYSTATION_START_BUTTON = GetSpriteTag(47);

    public static readonly string XBOX_X_BUTTON = GetSpriteTag(34);
    public static readonly string XBOX_A_BUTTON = GetSpriteTag(35);
    public static readonly string XBOX_B_BUTTON = GetSpriteTag(36);
    public static readonly string XBOX_Y_BUTTON = GetSpriteTag(37);
    public static readonly string XBOX_LB_BUTTON = GetSpriteTag(38);
    public static readonly string XBOX_RB_BUTTON = GetSpriteTag(39);
    /// <summary>
    /// Unlike the PlayStation triggers, these have sprites of their own, which no other field uses.
    /// </summary>
    public static readonly string XBOX_LT_TRIGGER = GetSpriteTag(40);
    public static readonly string XBOX_RT_TRIGGER = GetSpriteTag(41);
    public static readonly string XBOX_START_BUTTON = GetSpriteTag(48);

    /// <summary>
    /// Right has the lower number for the sticks, 85 and 86, and for their buttons, 112 and 113.
    /// For L and R, ZL and ZR, and SL and SR, left comes first, so don't derive one side from the
    /// other by a common rule.
    /// </summary>
    public static readonly string SWITCH_STICK_RIGHT = GetSpriteTag(85);
    public static readonly string SWITCH_STICK_LEFT = GetSpriteTag(86);
    /// <summary>
    /// The directions run up, down, right, left. The D-pad group from 96 and the button group from
    /// 106 have the same order, so right is always the first number plus 2: 89, 98 and 108.
    /// </summary>
    public static readonly string SWITCH_DPAD_GLOBAL_UP = GetSpriteTag(87);
    public static readonly string SWITCH_DPAD_GLOBAL_DOWN = GetSpriteTag(88);
    public static readonly string SWITCH_DPAD_GLOBAL_RIGHT = GetSpriteTag(89);
    public static readonly string SWITCH_DPAD_GLOBAL_LEFT = GetSpriteTag(90);
    /// <summary>
    /// On a Switch gamepad, A is on the right and B at the bottom, the reverse of Xbox. The same
    /// letter therefore stands for another place, and tags can't be swapped between the groups by
    /// letter if the place matters.
    /// </summary>
    public static readonly string SWITCH_A = GetSpriteTag(91);
    public static readonly string SWITCH_B = GetSpriteTag(92);
    public static readonly string SWITCH_X = GetSpriteTag(93);
    public static readonly string SWITCH_Y = GetSpriteTag(94);
    public static readonly string SWITCH_HOME = GetSpriteTag(95);
    public static readonly string SWITCH_DPAD_UP = GetSpriteTag(96);
    public static readonly string SWITCH_DPAD_DOWN = GetSpriteTag(97);
    public static readonly string SWITCH_DPAD_RIGHT = GetSpriteTag(98);
    public static readonly string SWITCH_DPAD_LEFT = GetSpriteTag(99);
    public static readonly string SWITCH_L = GetSpriteTag(100);
    public static readonly string SWITCH_R = GetSpriteTag(101);
    public static readonly string SWITCH_ZL = GetSpriteTag(102);
    public static readonly string SWITCH_ZR = GetSpriteTag(103);
    public static readonly string SWITCH_MINUS = GetSpriteTag(104);
    public static readonly string SWITCH_PLUS = GetSpriteTag(105);
    public static readonly string SWITCH_BUTTON_GLOBAL_UP = GetSpriteTag(106);
    public static readonly string SWITCH_BUTTON_GLOBAL_DOWN = GetSpriteTag(107);
    public static readonly string SWITCH_BUTTON_GLOBAL_RIGHT = GetSpriteTag(108);
    public static readonly string SWITCH_BUTTON_GLOBAL_LEFT = GetSpriteTag(109);
    public static readonly string SWITCH_SL = GetSpriteTag(110);
    public static readonly string SWITCH_SR = GetSpriteTag(111);
    public static readonly string SWITCH_STICK_RIGHT_BUTTON = GetSpriteTag(112);
    public static readonly string SWITCH_STICK_LEFT_BUTTON = GetSpriteTag(113);
    public static readonly string SWITCH_STICK_NEUTRAL = GetSpriteTag(114);
    public static readonly string SWITCH_STICK_NEUTRAL_BUTTON = GetSpriteTag(115);

    // Some of these icons have a special colour or size.
    public static readonly string KIVO_LOGO = "<color=white><sprite=26 tint></color>";
    /// <summary>
    /// The tint gives the sprite the colour of the text around it, where GetSpriteTag would set
    /// white. The icon thus follows the label's colour.
    /// </summary>
    public static readonly string KIVO_TICKETS = "<sprite=3 tint=1>";
    /// <summary>
    /// Shares sprite 27 with XP_LEVEL. This one has a fixed colour and the other takes the colour
    /// of the text, so colour is all that tells them apart.
    /// </summary>
    public static readonly string XP_CURRENCY = "<sprite=27 color=#FECA00>";
    public static readonly string XP_LEVEL = "<sprite=27 tint=1>";
    /// <summary>
    /// Has no colour tag around it, so it differs from the result of GetSpriteTag for the same
    /// number. Replacing a bare tag with a call would change the string and could change the icon's
    /// colour.
    /// </summary>
    public static readonly string SEASON_PASS = "<sprite=29>";
    public static readonly string PARTS = "<sprite=50>";
    /// <summary>
    /// The larger sprite is lowered so that it stays in line with the text. In text of size 40, it
    /// gets size 50 and moves down by 8. The closing tags restore both settings for the text that
    /// follows.
    /// </summary>
    public static readonly string KIVOMR_ESPORT = "<voffset=-.2em><size=125%><sprite=51></size></voffset>";
    /// <summary>
    /// Grows further and so has to be lowered further: in text of size 40, it gets size 64 and
    /// moves down by 14.
    /// </summary>
    public static readonly string KIVOMR_ESPORT_BIG = "<voffset=-.35em><size=160%><sprite=51></size></voffset>";
    public static readonly string TIME = "<sprite=9 tint=1>";
    public static readonly string ICON_INFOS = "<sprite=28>";
    public static readonly string TOUCH_INPUT = "<sprite=21>";
    public static readonly string MENU_BUTTON = "<sprite=22>";
    public static readonly string PLAY_PAUSE_BUTTON = "<sprite=23>";
    /// <summary>
    /// Level n has sprite 29 + n, so level 3 has 32. Sprite 29 itself is the season pass.
    /// </summary>
    public static readonly string ELITE_1 = "<sprite=30>";
    public static readonly string ELITE_2 = "<sprite=31>";
    public static readonly string ELITE_3 = "<sprite=32>";
    public static readonly string ELITE_4 = "<sprite=33>";

    // Some symbols start with a tab, which separates them from the amount.
    public static readonly string CURRENCY_DOLLAR = "$";
    public static readonly string CURRENCY_EURO = "€";
    public static readonly string CURRENCY_POUND = "£";
    public static readonly string CURRENCY_YEN = "¥";
    /// <summary>
    /// The same character as for the yen, just as the escudo shares the dollar sign. A currency
    /// can't be found from its symbol.
    /// </summary>
    public static readonly string CURRENCY_YUAN = "¥";
    public static readonly string CURRENCY_FRANC = "₣";
    public static readonly string CURRENCY_WON = "₩";
    public static readonly string CURRENCY_PESO = "₱";
    public static readonly string CURRENCY_INDIAN_RUPEE = "₹";
    public static readonly string CURRENCY_DRAM = "֏";
    public static readonly string CURRENCY_NEW_MANAT = "₼";
    /// <summary>
    /// Two letters, not a single symbol. The two denars have three letters each, so code that uses
    /// these strings can't expect one character.
    /// </summary>
    public static readonly string CURRENCY_LEV = "лв";
    public static readonly string CURRENCY_COLON = "₡";
    public static readonly string CURRENCY_ESCUDO = "$";
    /// <summary>
    /// The tab is part of the string, so the length is 2, and trimming the string on its own would
    /// remove the gap.
    /// </summary>
    public static readonly string CURRENCY_NEW_SHEKEL = "\t₪";
    public static readonly string CURRENCY_RIEL = "\t៛";
    public static readonly string CURRENCY_TENGE = "₸";
    public static readonly string CURRENCY_KIP = "\t₭";
    /// <summary>
    /// Four rupees share this character: those of Sri Lanka, Mauritius, Nepal and Pakistan. Only
    /// the Indian rupee has its own.
    /// </summary>
    public static readonly string CURRENCY_SRI_LANKA_RUPEE = "₨";
    public static readonly string CURRENCY_DENAR = "ден";
    public static readonly string CURRENCY_SERBIAN_DENAR = "дин";
    public static readonly string CURRENCY_TUGRIK = "\t₮";
    public static readonly string CURRENCY_MAURITIUS_RUPEE = "₨";
    public static readonly string CURRENCY_NAIRA = "\t₦";
    public static readonly string CURRENCY_NEPALESE_RUPEE = "₨";
    public static readonly string CURRENCY_PAKISTAN_RUPEE = "₨";
    public static readonly string CURRENCY_GUARANI = "₲";
    public static readonly string CURRENCY_RUBLE = "₽";
    public static readonly string CURRENCY_BAHT = "฿";
    public static readonly string CURRENCY_LIRA = "₺";
    public static readonly string CURRENCY_HRYVNIA = "₴";
    public static readonly string CURRENCY_DONG = "₫";
    public static readonly string CURRENCY_TAKA = "\t৳";
    /// <summary>
    /// An ordinary question mark, which can't be told from punctuation once it is in a text.
    /// </summary>
    public static readonly string CURRENCY_UNKNOWN_ARABIC = "?";

    public static readonly string GOLD = "";
    public static readonly string BLASON_A = "";
    public static readonly string BLASON_B = "";
    public static readonly string BLASON_C = "";
    public static readonly string BLASON_D = "";
    public static readonly string BLASON_A1 = "";
    public static readonly string BLASON_A2 = "";
    public static readonly string BLASON_A3 = "";
    public static readonly string BLASON_B1 = "";
    public static readonly string BLASON_B2 = "";
    public static readonly string BLASON_B3 = "";
    public static readonly string BLASON_C1 = "";
    public static readonly string BLASON_C2 = "";
    public static readonly string BLASON_C3 = "";
    public static readonly string BLASON_D1 = "";
    public static readonly string BLASON_D2 = "";
    public static readonly string BLASON_D3 = "";
    public static readonly string REWIND = "";
    public static readonly string STAR = "";
    public static readonly string ICON_SAVE = "";
    public static readonly string MFI_A = "";
    public static readonly string MFI_B = "";
    public static readonly string MFI_A_PRESSED = "";
    public static readonly string MFI_Y = "";
    public static readonly string MFI_PAUSE = "";
    public static readonly string MFI_STICK_LEFT = "";
    public static readonly string MFI_STICK_RIGHT = "";
    public static readonly string MFI_R2 = "";
    public static readonly string MFI_L2 = "";
    public static readonly string APPLETV_TOUCH = "";
    public static readonly string APPLETV_MENU = "";
    public static readonly string APPLETV_PLAYPAUSE = "";
    public static readonly string INJOB = "";
    public static readonly string APPLETV_TOUCH_MOVE = "";
    public static readonly string APPLETV_TOUCH_UNPRESS = "";
    public static readonly string BUTTON_MAP = "";
    public static readonly string MECHANIC = "";
    public static readonly string BUILD = "";
    public static readonly string RESEARCH = "";
    public static readonly string LOCKBLACK = "";
    public static readonly string LEAGUE_POINTS = "";
    public static readonly string EVENT_POINTS = "";
    public static readonly string LEGEND_POINTS = "";
    public static readonly string INFINITY = "";

    /// <summary>
    /// For 4, the result is sprite tag 4 inside a white colour tag. The colour is closed again, so
    /// the text after the icon keeps its own. The number isn't checked here. The method reads no
    /// field, so the fields above can be reordered freely.
    /// </summary>
    private static string GetSpriteTag(int number) => $"<color=white><sprite={number}></color>";
}

/// <summary>Marks a screen for testing the icons.</summary>
public sealed class TextIconTester : Component;
