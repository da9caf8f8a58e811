using System.Globalization;

namespace Zorvik.Common;

// Prices in real money.
public static partial class FormatHelper
{
    private static readonly CultureInfo FORCED_CULTURE = CultureInfo.GetCultureInfo("en-US");

    /// <summary>The symbols by ISO 4217 code.</summary>
    internal static readonly Dictionary<string, string> TextIconByRealCurrency = ParseCurrencySymbols(
        (TextIcon.CURRENCY_DOLLAR, "ARS AUD BBD BMD BSD CAD CLP COP CUP CVE FJD GYD HKD KYD LRD MXN NAD NZD SBD SGD SRD SVC USD XCD"),
        ("kr", "DKK ISK NOK SEK"),
        (TextIcon.CURRENCY_LEV, "BGN KGS UZS"),
        (TextIcon.CURRENCY_POUND, "EGP GBP LBP"),
        ("L", "HNL MDL RON"),
        (TextIcon.CURRENCY_SRI_LANKA_RUPEE, "LKR NPR PKR"),
        (TextIcon.CURRENCY_YEN, "CNY JPY"),
        ("K", "MMK PGK"),
        ("SR", "SAR SCR"),
        (TextIcon.CURRENCY_FRANC + "CFA", "XAF XOF"),
        ("Dhs", "AED"),
        ("Lek", "ALL"),
        (TextIcon.CURRENCY_DRAM, "AMD"),
        ("Kz", "AOA"),
        ("Afl.", "AWG"),
        (TextIcon.CURRENCY_NEW_MANAT, "AZN"),
        ("KM", "BAM"),
        (TextIcon.CURRENCY_TAKA, "BDT"),
        ("BD", "BHD"),
        ("B" + TextIcon.CURRENCY_DOLLAR, "BND"),
        (TextIcon.CURRENCY_DOLLAR + "b", "BOB"),
        ("R" + TextIcon.CURRENCY_DOLLAR, "BRL"),
        ("Nu.", "BTN"),
        ("P", "BWP"),
        ("Br", "BYR"),
        ("BZ" + TextIcon.CURRENCY_DOLLAR, "BZD"),
        (TextIcon.CURRENCY_FRANC, "CHF"),
        (TextIcon.CURRENCY_COLON, "CRC"),
        ("Kč", "CZK"),
        ("RD" + TextIcon.CURRENCY_DOLLAR, "DOP"),
        ("DA", "DZD"),
        (TextIcon.CURRENCY_EURO, "EUR"),
        ("GH¢", "GHS"),
        ("D", "GMD"),
        ("kn", "HRK"),
        ("G", "HTG"),
        ("Ft", "HUF"),
        ("Rp", "IDR"),
        (TextIcon.CURRENCY_NEW_SHEKEL, "ILS"),
        (TextIcon.CURRENCY_INDIAN_RUPEE, "INR"),
        ("IR", "IRR"),
        ("J" + TextIcon.CURRENCY_DOLLAR, "JMD"),
        ("JD", "JOD"),
        ("KSh", "KES"),
        (TextIcon.CURRENCY_RIEL, "KHR"),
        (TextIcon.CURRENCY_WON, "KRW"),
        ("K.D.", "KWD"),
        (TextIcon.CURRENCY_TENGE, "KZT"),
        (TextIcon.CURRENCY_KIP, "LAK"),
        ("MD", "MAD"),
        ("Ar", "MGA"),
        (TextIcon.CURRENCY_DENAR, "MKD"),
        (TextIcon.CURRENCY_TUGRIK, "MNT"),
        ("MOP" + TextIcon.CURRENCY_DOLLAR, "MOP"),
        ("UM", "MRO"),
        ("Rs", "MUR"),
        ("MK", "MWK"),
        ("RM", "MYR"),
        ("MT", "MZN"),
        (TextIcon.CURRENCY_NAIRA, "NGN"),
        ("C" + TextIcon.CURRENCY_DOLLAR, "NIO"),
        ("OR", "OMR"),
        ("B/.", "PAB"),
        ("S/.", "PEN"),
        (TextIcon.CURRENCY_PESO, "PHP"),
        ("zł", "PLN"),
        (TextIcon.CURRENCY_GUARANI, "PYG"),
        ("QR", "QAR"),
        (TextIcon.CURRENCY_SERBIAN_DENAR, "RSD"),
        (TextIcon.CURRENCY_RUBLE, "RUB"),
        ("FRw", "RWF"),
        ("Le", "SLL"),
        ("Db", "STD"),
        ("E", "SZL"),
        (TextIcon.CURRENCY_BAHT, "THB"),
        ("BM", "TJS"),
        ("T", "TMT"),
        ("DT", "TND"),
        (TextIcon.CURRENCY_LIRA, "TRY"),
        ("TT" + TextIcon.CURRENCY_DOLLAR, "TTD"),
        ("NT" + TextIcon.CURRENCY_DOLLAR, "TWD"),
        ("TSh", "TZS"),
        (TextIcon.CURRENCY_HRYVNIA, "UAH"),
        ("USh", "UGX"),
        (TextIcon.CURRENCY_DOLLAR + "U", "UYU"),
        ("Bs", "VEF"),
        (TextIcon.CURRENCY_DONG, "VND"),
        ("YR", "YER"),
        ("R", "ZAR"),
        ("ZK", "ZMW")
    );

    /// <summary>Symbols that are placed before the amount. All others follow it.</summary>
    private static readonly HashSet<string> PrefixCurrency =
    [
        "AED",
        "CHF",
        "EGP",
        "HK" + TextIcon.CURRENCY_DOLLAR,
        "NIS",
        "NT" + TextIcon.CURRENCY_DOLLAR,
        "R" + TextIcon.CURRENCY_DOLLAR,
        "R",
        "RM",
        "Rp",
        "Rs",
        "S" + TextIcon.CURRENCY_DOLLAR,
        "S/.",
        "SR",
        TextIcon.CURRENCY_BAHT,
        TextIcon.CURRENCY_DOLLAR,
        TextIcon.CURRENCY_NAIRA,
        TextIcon.CURRENCY_PESO,
        TextIcon.CURRENCY_POUND,
        TextIcon.CURRENCY_WON,
        TextIcon.CURRENCY_YEN,
        TextIcon.CURRENCY_YUAN,
    ];

    public static string GetRealCurrencyIcon(string? currencyISOCode) =>
        currencyISOCode is null ? "" : TextIconByRealCurrency.GetValueOrDefault(currencyISOCode, "");

    public static string FormatISOPrice(decimal amount, string? currencyISOCode, bool setFreeTextifEmpty)
    {
        _formatBuilder.Clear();
        if (amount != 0m)
        {
            string sign = GetRealCurrencyIcon(currencyISOCode);
            string number = amount.ToString(currencyISOCode == "JPY" ? "F0" : "N2", FORCED_CULTURE);
            _formatBuilder.Append(PrefixCurrency.Contains(sign) ? sign + number : number + sign);
        }
        if (setFreeTextifEmpty)
            FormatFreeIfEmpty(_formatBuilder);
        return _formatBuilder.ToString();
    }

    /// <summary>Rounds up to a whole number and subtracts 0.01. The price for 4.2 is 4.99, for example.</summary>
    public static float ConvertValueToCommercialPrice(float rawValue) => MathF.Ceiling(rawValue) - 0.01f;

    private static Dictionary<string, string> ParseCurrencySymbols(params (string Sign, string Codes)[] signs) =>
        signs.SelectMany(static pair => pair.Codes.Split(' ').Select(code => (code, pair.Sign))).ToDictionary();
}
