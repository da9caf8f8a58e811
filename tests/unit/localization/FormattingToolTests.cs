using Zorvik.Localization;
using static Zorvik.Localization.LocalizationTools;

namespace Zorvik.Tests.Localization;

public sealed class FormattingToolTests : GameTest
{
    [Fact]
    public void DurationsShowAtMostTwoUnits()
    {
        Assert.Equal(
            ["-", "59s", "1min 01s", "1h", "3h 07min", "1d 01h", "5d"],
            new[] { 0f, 59f, 61f, 3600f, 11245f, 90061f, 432059f }.Select(seconds => FormatDDHHMMSS(seconds, TimeSeparator.Space))
        );
        Assert.Equal("1min\u00A001s", FormatDDHHMMSS(61f, TimeSeparator.NonBreakingSpace));
        Assert.Equal("1min01s", FormatDDHHMMSS(60.9996f, TimeSeparator.None));
    }

    [Fact]
    public void UnitsAndOrdinalsAreLocalized()
    {
        Assert.Equal("62 mph", GetLocalizedSpeed(100, SpeedUnit.MPH, " "));
        Assert.Equal("100kph", GetLocalizedSpeed(100, SpeedUnit.KMH, ""));
        Assert.Equal("3", FormatOrdinal(3));
        Assert.Equal(["-", "1 pt", "2 pts"], new[] { 0.99f, 1.7f, 2f }.Select(FormatPoints));

        TestTexts.Load(("ST", "st"), ("ND", "nd"), ("TH", "th"), ("KMH", "km/h"), ("HOURS", "hours"), ("COMMON_EASY_DIFFICULTY", "Easy"));
        LanguageManager languages = new SceneObject("languages").AddComponent<GameLanguageManager>();
        languages._ordinalNumbers = DataAsset.Create<OrdinalLocalization>();
        languages._ordinalNumbers._numbers = [new LocalizedString("ST"), new LocalizedString("ND")];
        languages._ordinalNumbers._generic = new LocalizedString("TH");
        languages._units = DataAsset.Create<UnitsLocalization>();
        languages._units._kph = new LocalizedString("KMH");
        languages._timeSpanUnits = DataAsset.Create<TimeSpanLocalization>();
        languages._timeSpanUnits._unitsLong[(int)HandledTimeSpanUnits.Hours] = new LocalizedString("HOURS");

        Assert.Equal(["0th", "1st", "2nd", "3th"], new[] { 0, 1, 2, 3 }.Select(FormatOrdinal));
        Assert.Equal("100 km/h", GetLocalizedSpeed(100, SpeedUnit.KMH, " "));
        Assert.Equal("62 mph", GetLocalizedSpeed(100, SpeedUnit.MPH, " "));
        Assert.Equal("hours", FormatTimeUnit(HandledTimeSpanUnits.Hours, UnitTextLength.Long));
        Assert.Equal("h", FormatTimeUnit(HandledTimeSpanUnits.Hours, UnitTextLength.Short));
        Assert.Equal("d", FormatTimeUnit(HandledTimeSpanUnits.Days, UnitTextLength.Long));
        Assert.Equal("Easy", GameTerms.GetLocalizedDifficulty(GameDifficulty.Easy));
        Assert.Throws<NotImplementedException>(() => GameTerms.GetLocalizedConsumable(Consumable.XP));
    }

    [Fact]
    public void RandomNamesRepeatOnlyAfterAllWereUsed()
    {
        Assert.Equal("", NameTools.GetRandomName());
        TestTexts.Load(("NAMES_1", "Ada"), ("TITLE", "Garage"), ("NAMES_2", "Bo"), ("NAMES_3", "Cleo"));
        new SceneObject("languages").AddComponent<GameLanguageManager>();
        for (int round = 0; round < 3; round++)
            Assert.Equal(["Ada", "Bo", "Cleo"], Enumerable.Range(0, 3).Select(_ => NameTools.GetRandomName()).Order());
    }

    [Fact]
    public void BuiltInTextsUseTheDeviceLanguage()
    {
        string before = Device.Language;
        try
        {
            // For each device language: the word for quitting, and the unit of megabytes.
            (string Device, string Quit, string Megabytes)[] cases =
            [
                ("French", "Quitter", "Mo"),
                ("German", "Verlassen", "MB"),
                ("Japanese", "Quit", "MB"),
                ("Russian", "Выйти", "MB"),
            ];
            foreach ((string device, string quit, string megabytes) in cases)
            {
                Choose(device);
                Assert.Equal(device, device);
                Assert.Equal(quit, RetrieveStaticLocalizedString("COMMON_QUIT"));
                Assert.Equal(megabytes, GetLocalizedMb());
            }
            Choose("ChineseTraditional");
            Assert.Equal("好的", RetrieveStaticLocalizedString("COMMON_CONFIRM"));
            Choose("English");
            Assert.Equal("Updating local data\u00A0: 3/12", GetNFIsUpdateText(3, 12));
            Assert.Equal("", RetrieveStaticLocalizedString("NOWHERE"));
        }
        finally
        {
            Choose(before);
        }

        static void Choose(string device)
        {
            Device.Language = device;
            ResetLanguage();
        }
    }
}
