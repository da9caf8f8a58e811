using SDL;
using Support;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Localization;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Players can read the help within the game, wherever they open it.</summary>
public sealed class HelpTests : ShippedGameTest
{
    [Fact]
    public void HelpOpensAboveTermsAndSettingsAndFitsInAllLanguages()
    {
        Launch();
        Learner.SkipTutorials();
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        HelpPages help = Scenes.FindComponent<HelpPages>()!;
        EULAPanel terms = Scenes.FindComponent<EULAPanel>()!;
        terms.OnTermsOfServiceButtonPressed();
        Assert.Equal((true, "Terms of use"), (help.IsOpen, help._title.Text));
        Assert.False(help._previousButton.SceneObject.ActiveSelf);
        Assert.True(help._nextButton.SceneObject.ActiveSelf);
        string first = help._text.Text;
        StepFrames(5);
        help._nextButton.Clicked.Invoke();
        Assert.NotEqual(first, help._text.Text);
        Assert.False(help._nextButton.SceneObject.ActiveSelf);
        InputDriver.Tap(Key.Escape);
        StepFrames(20);
        Assert.False(help.IsOpen);
        terms.AcceptTermAndConditions();

        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(90);
        var settings = Scenes.FindComponent<UIMainMenu>()!.MenuOptionPanel!.SettingsMenuPanel!;
        settings.Show();
        settings.ShowHelpShift();
        Assert.Equal((true, "Help"), (help.IsOpen, help._title.Text));
        InputDriver.Tap(Key.Escape);
        StepFrames(20);
        Assert.Equal((false, true), (help.IsOpen, settings.SceneObject.ActiveInHierarchy));
        // Each section except the credits has help pages.
        foreach (HelpDeskSection section in Enum.GetValues<HelpDeskSection>().Except([HelpDeskSection.Credits, HelpDeskSection.Count]))
        {
            Assert.True(help.Open(section));
            Assert.All(help._subjects.Find(each => each._section == section)!._pages, static page => Assert.NotEmpty(page.Text));
        }
        help.Close();

        foreach (string language in new[] { "eng", "fra", "ger", "spa", "ita" })
        {
            LanguageManager.Instance.ChangeLanguage(language, save: false);
            foreach (HelpSubject subject in help._subjects.Append(help._general))
                AssertPagesFit(help, subject, language);
        }
    }

    /// <summary>Checks that all pages of the subject fit into the window.</summary>
    private static void AssertPagesFit(HelpPages help, HelpSubject subject, string language)
    {
        if (ReferenceEquals(subject, help._general))
            help.OpenGeneral();
        else
            help.Open(subject._section);
        for (int page = 0; page < subject._pages.Count; page++)
        {
            StepFrames(1);
            float missing = help._text.PreferredHeight - help._text.UiRect.Rect.Height;
            Assert.True(missing <= 1f, $"{language}: {help._text.Text} is too long by {missing}");
            help.OnNext();
        }
        help.Close();
    }

    /// <summary>The help opens above the result of an elite season, with any device.</summary>
    [Fact]
    public void HelpOpensWithEachDevice()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(90);
        HelpPages help = Scenes.FindComponent<HelpPages>()!;
        EliteLeaguePopups.Instance.RewardPopup.OpenSeasonEnd("2026-5", new(2, 7310, 48));
        foreach (string device in new[] { "pad", "keys", "mouse" })
        {
            OneDevice hand = new(device);
            hand.PlugIn();
            StepFrames(70);
            hand.Choose("Questions?");
            Assert.True(help.IsOpen, device);
            Assert.Equal(
                help._subjects.Find(static subject => subject._section == HelpDeskSection.EliteResult)!._title.Text,
                help._title.Text
            );
            hand.GoBack();
            Assert.False(help.IsOpen, device);
        }
    }

    /// <summary>The help also works while the game is paused.</summary>
    [Fact]
    public void HelpTextsCanBeReadWhileTheRaceIsPaused()
    {
        OneDevice hand = new("pad");
        Launch(termsAreAccepted: true);
        hand.PlugIn();
        AwaitMode(DunvikGameModes.MainMenu);
        SingleRaceMode race = BeginSingleRace("Karsholm", SegmentType.RaceStart);
        Await(() => race.IsRaceStarted, "the start");
        StepFrames(60);
        hand.Pause();
        hand.Choose("Settings");
        HelpPanel help = Scenes.FindComponent<HelpPanel>()!;
        LanguageManager.Instance.ChangeLanguage("ger", save: false);
        foreach ((Button button, string begin) in help._buttons.Zip((string[])["Kivo Racing gehört dir", "Das Spiel speichert"]))
        {
            StepFrames(70);
            hand.Choose(button);
            Assert.True(help.LegalPanelEnabled);
            Assert.StartsWith(begin, help._legalText.Text);
            hand.GoBack();
            Assert.False(help.LegalPanelEnabled);
        }
    }
}
