using System.Globalization;
using Zorvik.Localization;

namespace Zorvik.Tests.Localization;

public sealed class LanguageChoiceTests : GameTest
{
    private readonly string _deviceLanguage = Device.Language;
    private readonly CultureInfo _culture = CultureInfo.CurrentCulture;
    private readonly GameLanguageManager _languages;
    private readonly VersionedFilesMap _files = DataAsset.Create<VersionedFilesMap>();

    public LanguageChoiceTests()
    {
        foreach (string code in new[] { "eng", "fra", "ger", "zhs", "zht" })
            _files.TryRegisterFile("texts_" + code, code.GetHashCode(), "1", IFileCategory.Localization, IFileDirtyStatus.Clean);
        new SceneObject("files").AddComponent<FileManager>()._standaloneVersionedFiles = _files;
        _languages = new SceneObject("languages").AddComponent<GameLanguageManager>();
        TestTexts.Load();
    }

    [Theory]
    [InlineData("French", "fra", "fr-FR")]
    [InlineData("German", "ger", "de-DE")]
    [InlineData("ChineseSimplified", "zhs", "zh-CN")]
    [InlineData("Chinese", "zht", "zh-TW")]
    [InlineData("Finnish", "eng", "en-US")]
    public void DeviceLanguageIsSelectedIfSupported(string device, string code, string culture)
    {
        Assert.Equal((code, culture), (Choose(device), CultureInfo.CurrentCulture.Name));
        Assert.Equal(code, _languages.LoadFromPlayerProfile());
    }

    [Fact]
    public void ForcedLanguageOverridesThePlayersChoice()
    {
        _languages.ChangeLanguage("ger", save: true);
        Assert.Equal("ger", Choose("French"));

        // A language without texts, or one that is no longer allowed, isn't used.
        _files.TryRemove("texts_ger");
        Assert.Equal("fra", Choose("French"));
        _languages._whiteList = ["eng", "zhs"];
        Assert.Equal("eng", Choose("French"));
        _languages._whiteList = [];
        LanguageManager.SaveToPlayerProfile("null");
        _languages._languageOverrides = [new LanguageOverride { _originalLanguage = "fra", _replacementLanguage = "zht" }];
        Assert.Equal("zht", Choose("French"));

        _languages._forceLanguage = true;
        _languages._forcedLanguageCode = "fra";
        Assert.Equal("fra", Choose("German"));
    }

    [Fact]
    public void FontLanguageFollowsTheSelectedLanguage()
    {
        Assert.Equal(
            ["ja", "ko", "zh", "zh-Hant", "ja"],
            new[] { "jpn", "kor", "zhs", "zht", "eng" }.Select(code =>
            {
                _languages.ChangeLanguage(code, save: false);
                return Fonts.Language;
            })
        );
    }

    [Fact]
    public void SwitchToUSCultureFormatsNumbersUntilRestored()
    {
        _languages.ChangeLanguage("fra", save: false);
        LanguageManager.SwitchToUSCulture();
        LanguageManager.SwitchToUSCulture();
        Assert.Equal("1.5", $"{1.5}");
        LanguageManager.RestoreCurrentCulture();
        Assert.Equal("en-US", CultureInfo.CurrentCulture.Name);
        LanguageManager.RestoreCurrentCulture();
        LanguageManager.RestoreCurrentCulture();
        Assert.Equal("1,5", $"{1.5}");
    }

    public override void Dispose()
    {
        Device.Language = _deviceLanguage;
        CultureInfo.CurrentCulture = _culture;
        base.Dispose();
    }

    /// <summary>Signs in on a device with this language, and returns the language that the game selects.</summary>
    private string Choose(string deviceLanguage)
    {
        Device.Language = deviceLanguage;
        _languages.OnConnectionEstablished(null, isSigned: true);
        return _languages.SelectedLanguageCode;
    }
}
