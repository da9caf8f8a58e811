using System.Globalization;
using Zorvik.Localization;
using Zorvik.Tests.Localization;
using static Zorvik.Common.StringFormattingTools;

namespace Zorvik.Tests.Core;

public sealed class FormattingTests : EngineTest
{
    private readonly CultureInfo _culture = CultureInfo.CurrentCulture;

    public override void Dispose()
    {
        CultureInfo.CurrentCulture = _culture;
        base.Dispose();
    }

    [Fact]
    public void TimesAreRoundedToMillisecondsBeforeFormatting()
    {
        Assert.Equal(["+01:23.45", "-00:00.50", "+00:00.00"], new[] { 83.456f, -0.5f, 0f }.Select(time => FormatTime(time, noSign: false)));
        Assert.Equal(
            ["02:05.50", "00:01.23", "01:00.00"],
            new[] { 3725.5f, 1.2349f, 59.9996f }.Select(time => FormatTime(time, noSign: true))
        );
        Assert.Equal(
            ["+1:23.45", "+05.25", "+10:00.00"],
            new[] { 83.456f, 5.25f, 600f }.Select(time => FormatTimeToSmallest(time, noSign: false, truncMinutes: true))
        );
        Assert.Equal("+01:23.45", FormatTimeToSmallest(83.456f, noSign: false, truncMinutes: false));
        Assert.Equal(
            ["1:23.457", "2:00.000", "0:05.000"],
            new[] { (1, 23.4567f), (1, 59.9996f), (0, 5f) }.Select(lap => FormatLapTime(lap.Item1, lap.Item2))
        );
        Assert.Equal("01 days 02 hours 003 ms ", FormatToFullTime(-new TimeSpan(1, 2, 0, 0, 3).Ticks, forceFull: false));
    }

    [Fact]
    public void LongCountdownsAreShownInDays()
    {
        Assert.Equal(
            ["02:05:09", "05:09", "09", "00", "26:00:00"],
            new[] { 7509.0, 309.0, 9.0, 0.0, 93600.0 }.Select(seconds => FormatCountdown(seconds))
        );
        Assert.Equal("00:00:09", FormatCountdown(TimeSpan.FromSeconds(9), forceFull: true));

        var warnings = new List<string>();
        Log.LineHandler remember = (message, _, level) => warnings.AddRange(level is LogLevel.Warning ? [message] : []);
        Log.Written += remember;
        Assert.Equal("36:00:00", Days(36));
        LanguageManager language = new SceneObject("language").AddComponent<GameLanguageManager>();
        Assert.Equal("36:00:00", Days(36));
        language._dateTimeLocHelper = DataAsset.Create<DateTimeLocalization>();
        Assert.Equal("36:00:00", Days(36));
        Log.Written -= remember;
        Assert.Equal(
            [
                "[StringFormattingTools] Unable to get a DateTimeLocalization",
                "[StringFormattingTools] DateTimeLocalization retrieved is null",
                "[StringFormattingTools] Unable to get a localized days text",
            ],
            warnings
        );

        TestTexts.Load(("DAYS", "Tage"), ("DAY", "Tag"));
        language._dateTimeLocHelper._daysLocalizedWord = new LocalizedString("DAYS");
        Assert.Equal(["23:00:00", "1 tage", "2 tage"], new[] { 23, 35, 36 }.Select(Days));
        language._dateTimeLocHelper._dayLocalizedWord = new LocalizedString("DAY");
        Assert.Equal("1 tag", Days(35));

        static string Days(int hours) => FormatToLocalizedDayCountdown(TimeSpan.FromHours(hours));
    }

    [Fact]
    public void ThousandsSeparatorFollowsTheSelectedLanguage()
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("hi-IN");
        Assert.Equal("1.234.567", DotThousandPointSeparator(1234567));
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");
        Assert.Equal("-1.234.567", DotThousandPointSeparator(-1234567));
        Assert.Equal(["12.345.680", "3", "-3", "0"], new[] { 12345678f, 2.5f, -2.5f, 0.4f }.Select(DotThousandPointSeparator));

        LanguageManager language = new SceneObject("language").AddComponent<GameLanguageManager>();
        Assert.Equal("999", DotThousandSeparator(999));
        Assert.Equal("1,234,567", DotThousandSeparator(1234567));
        language.SelectedLanguageCode = "ger";
        Assert.Equal("1.234.567", DotThousandSeparator(1234567));
    }

    [Fact]
    public void DatesAndNumbersAreParsedTheSameInEachCulture()
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("ar-SA");
        var date = new DateTime(2019, 12, 1, 18, 30, 0);
        Assert.Equal("2019-12-01", GetJSParsableDateShort(date));
        Assert.Equal("2019-12-01T18:30:00", GetJSParsableDateLong(date));
        Assert.Equal(date, GetDateLongFromJSParsable("2019-12-01T18:30:00"));

        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        Assert.Equal(1.5f, ConvertToFloat("1.5"));
        Assert.Equal(0f, ConvertToFloat(null));
        Assert.Equal(42, ConvertToInt(" 42 "));
        Assert.Equal(0, ConvertToInt(null));
        Assert.True(ConvertToBoolean(" TRUE ") && !ConvertToBoolean(null));

        Assert.Equal(-1f, ConvertToFloat("fast"));
        Assert.Equal(-1f, ConvertToFloat("1e99"));
        Assert.Equal(-1, ConvertToInt("4x"));
        Assert.Equal(-1, ConvertToInt("9999999999"));
        Assert.False(ConvertToBoolean("yes"));
        for (int i = 0; i < 2; i++)
        {
            ExpectError("Input string is not a sequence of digits");
            ExpectError("The number cannot fit in an Int32");
        }
        ExpectError("Input string is not equal to Boolean.TrueString or Boolean.FalseString");
    }

    [Fact]
    public void NamesAreSplitShortenedAndCleaned()
    {
        Assert.Equal(["Grand Prix Event", "A BC", ""], new[] { "GrandPrixEvent", "ABC", "" }.Select(SplitPascalCase));
        Assert.Equal("A. Smith", FormatNameToInitials(" Anna  Maria Smith ", true, false));
        Assert.Equal("Ayrton A.", FormatNameToInitials("Ayrton", false, true));
        Assert.Equal("", FormatNameToInitials("  ", true, true));
        Assert.Equal("Jean-LucOBrien_2", "Jean-Luc O'Brien_2".RemoveSpecialCharacters());
        Assert.Equal("Jean-LucxOxBrien_2", "Jean-Luc O'Brien_2".RemoveSpecialCharacters("x"));
        Assert.True("é".ContainsSpecialCharacters() && !"abc-1.2_3".ContainsSpecialCharacters());
        Assert.Equal("the ?Fox?", "the \"Fox\"".RemoveQuotes("?"));
        Assert.Equal(["a", "b=c"], "a=b=c".SplitInTwo("="));
        Assert.Equal(["abc"], "abc".SplitInTwo("="));
        Assert.Equal([1, 2], new[] { 730, 731 }.Select(days => TimeSpan.FromDays(days).Years()));
        Assert.Equal([0, 1], new[] { 30, 31 }.Select(days => TimeSpan.FromDays(days).Months()));
    }

    [Fact]
    public void CurveKeysAreReadFromTheEarlierByteFormat()
    {
        byte[] bytes = [.. new[] { 1f, 2f, 3f, 4f, 5f, 6f, 7f, 8f }.SelectMany(BitConverter.GetBytes)];
        Keyframe second = MarshallingTools.ByteListToStructList([.. bytes], 2)[1];
        Assert.Equal(5f, second.Time);
        Assert.Equal(6f, second.Value);
        Assert.Equal(7f, second.InTangent);
        Assert.Equal(8f, second.OutTangent);
        Assert.ThrowsAny<ArgumentException>(() => MarshallingTools.ByteListToStructList([.. bytes[..31]], 2));
    }
}
