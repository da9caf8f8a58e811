using SDL;
using Support;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Players read the help within the game, wherever they ask for it.</summary>
public sealed class HelpTests : ShippedGameTest
{
    [Fact]
    public void HelpLiesOverWhateverAsksForIt()
    {
        Launch();
        Learner.HasDoneLessons();
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        HelpPages help = Scenes.FindComponent<HelpPages>()!;
        EULAPanel terms = Scenes.FindComponent<EULAPanel>()!;
        terms.OnTermsOfServiceButtonPressed();
        Assert.Equal((true, "Terms of use"), (help.IsOpen, help._title.Text));
        Assert.Equal((false, true), (help._previousButton.SceneObject.ActiveSelf, help._nextButton.SceneObject.ActiveSelf));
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
        // Each subject that a button names has pages.
        foreach (HelpDeskSection section in Enum.GetValues<HelpDeskSection>().Except([HelpDeskSection.Credits, HelpDeskSection.Count]))
        {
            Assert.True(help.Open(section));
            Assert.All(help._subjects.Find(each => each._section == section)!._pages, static page => Assert.NotEmpty(page.Text));
        }
        help.Close();
    }
}
