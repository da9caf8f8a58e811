using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.Localization;

public sealed class LocalizedComponentTests : GameTest
{
    [Fact]
    public void LocalizedObjectSelectorShowsTheCurrentLanguage()
    {
        LanguageManager languages = new SceneObject("languages").AddComponent<GameLanguageManager>();
        var selector = new SceneObject("logo", typeof(UiRect)).AddComponent<LocalizedSceneObjectSelector>();
        selector.Reset();
        Assert.Equal(LanguageManager.LANGUAGE_CODES.Length, selector.Transform.ChildCount);
        selector.Reset();
        Assert.Equal(LanguageManager.LANGUAGE_CODES.Length, selector.Transform.ChildCount);

        languages.ChangeLanguage("ita", save: false);
        Assert.Equal(["ita"], Shown());
        languages.ChangeLanguage("nld", save: false);
        Assert.Empty(Shown());

        IEnumerable<string> Shown() =>
            Enumerable
                .Range(0, selector.Transform.ChildCount)
                .Select(selector.Transform.GetChild)
                .Where(static child => child.SceneObject.ActiveSelf)
                .Select(static child => child.SceneObject.Name);
    }

    [Fact]
    public void StandaloneTextUsesTheDeviceLanguage()
    {
        string before = Device.Language;
        Device.Language = "German";
        try
        {
            var text = new SceneObject("wait", typeof(UiRect)).AddComponent<StandaloneLocalizedText>();
            text._richText = text.SceneObject.AddComponent<Label>();
            text._localizations =
            [
                new StandaloneLocalizedText.Loc { _languageCode = "eng", _text = "Wait" },
                new StandaloneLocalizedText.Loc { _languageCode = "ger", _text = "Warten" },
                new StandaloneLocalizedText.Loc { _languageCode = "fra", _text = "Attendre" },
            ];
            StepFrames(1);
            Assert.Equal("Warten", text._richText.Text);
            text.SelectLocalization("jpn");
            Assert.Equal("Wait", text._richText.Text);

            var forgotten = new SceneObject("forgotten").AddComponent<StandaloneLocalizedText>();
            StepFrames(1);
            Assert.False(forgotten.Enabled);
        }
        finally
        {
            Device.Language = before;
        }
    }

    [Fact]
    public void PlaceholdersAreReplacedInEachLanguage()
    {
        LocalizationCatalog catalog = TestTexts.Load(("WON", "%%name%% won %%count%%"), ("BLANK", " "));
        TestTexts.Add(catalog, "ger", ("WON", "%%count%% für %%name%%"), ("BLANK", " "));
        LanguageManager languages = new SceneObject("languages").AddComponent<GameLanguageManager>();
        LocalizedStringsManager.Instance.Initialize(languages);
        var text = new SceneObject("text", typeof(UiRect)).AddComponent<LocalizedRichText>();
        text.AddReplacementString("%%count%%", "3");
        text.AddReplacementString("%%name%%", "Ada");
        text.TextReplacerList.Add(null);
        Assert.True(text.SetUniqueId("WON"));
        Label label = text.SceneObject.AddComponent<Label>();
        StepFrames(1);
        text.UpdateText();
        Assert.Same(label, text.Label);
        text.UpdateText();
        Assert.Equal("Ada won 3", label.Text);

        Assert.False(text.SetUniqueId("NOBODY KNOWS IT"));
        text.AddReplacementString("%%count%%", "4");
        Assert.Equal("Ada won 4", label.Text);
        languages.ChangeLanguage("deu", save: false);
        Assert.Equal("4 für Ada", label.Text);

        // The text copies the characters of the buffer. A later text replaces them.
        text.TextReplacerList.Clear();
        char[] letters = ['1', '2'];
        text.AddReplacementString("%%count%%", letters.AsSpan());
        letters[0] = '9';
        Assert.Equal("12 für Ada", label.Text);
        languages.ChangeLanguage("eng", save: false);
        Assert.Equal("Ada won 12", label.Text);
        text.AddReplacementString("%%count%%", "5");
        Assert.Equal("Ada won 5", label.Text);

        // Numbers are formatted for the new language.
        text.AddReplacementNumber("%%count%%", 12345);
        Assert.Equal("Ada won 12,345", label.Text);
        languages.ChangeLanguage("deu", save: false);
        Assert.Equal("12.345 für Ada", label.Text);

        Assert.True(text.SetUniqueId("BLANK"));
        Assert.Equal(" ", label.Text);
    }

    [Theory]
    [InlineData(LocalizedText.LetterCase.Unchanged, "pit lane 7")]
    [InlineData(LocalizedText.LetterCase.Title, "Pit Lane 7")]
    [InlineData(LocalizedText.LetterCase.Upper, "PIT LANE 7")]
    public void LetterCaseIsAppliedIndependentlyOfTheLanguage(LocalizedText.LetterCase letters, string expected)
    {
        TestTexts.Load();
        System.Globalization.CultureInfo.CurrentCulture = new("tr-TR");
        var holder = new SceneObject("text", typeof(UiRect));
        holder.SetActive(false);
        var text = holder.AddComponent<LocalizedText>();
        text._case = letters;
        text.Text = "pit lane %%n%%";
        holder.SetActive(true);
        text.AddReplacementString("%%n%%", "7");
        Assert.Equal(expected, text.Text);

        holder.SetActive(false);
        holder.SetActive(true);
        text.AddReplacementString("%%n%%", "8");
        Assert.Equal(expected.Replace('7', '8'), text.Text);
    }

    [Fact]
    public void HiddenTextIsShownAgainInTheCurrentLanguage()
    {
        LocalizationCatalog catalog = TestTexts.Load(("PIT", "Pit lane"));
        TestTexts.Add(catalog, "ger", ("PIT", "Boxengasse"));
        LanguageManager languages = new SceneObject("languages").AddComponent<GameLanguageManager>();
        LocalizedStringsManager.Instance.Initialize(languages);
        var holder = new SceneObject("text", typeof(UiRect));
        holder.SetActive(false);
        var text = holder.AddComponent<LocalizedText>();
        text._localizationMode = LocalizedTextMode.Indexed;
        holder.SetActive(true);
        Assert.True(text.SetUniqueId("PIT"));
        Assert.Equal("Pit lane", text.Text);

        holder.SetActive(false);
        languages.ChangeLanguage("deu", save: false);
        holder.SetActive(true);
        Assert.Equal("Boxengasse", text.Text);
    }

    [Fact]
    public void ArabicLettersAreJoinedFromRightToLeft()
    {
        // "Salam" ends in a letter that follows a ligature; numbers keep their direction.
        Assert.Equal("\uFEE1\uFEFC\uFEB3", ArabicText.Shape("\u0633\u0644\u0627\u0645"));
        Assert.Equal("\uFE90\uFE92\uFE91 42", ArabicText.Shape("42 \u0628\u0628\u0628"));
    }
}
