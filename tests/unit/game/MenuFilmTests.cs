using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>When the main menu is left alone, cinematics show the player's car from all sides.</summary>
public sealed class MenuFilmTests : ShippedGameTest
{
    /// <summary>Frames after which a cinematic would have begun.</summary>
    private const int LongEnough = 60 * 64;

    [Fact]
    public void IdleMenuShowsCinematicsUntilAKeyIsPressed()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        SceneObject header = menu.Header!.SceneObject;
        StepFrames(LongEnough);
        Assert.True(header.ActiveSelf, "newcomers are left in peace");
        ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking.LeagueTier = KivoConstants.TUTORIAL_LEAGUE - 1;
        InputDriver.Tap(Key.F5);
        StepFrames(60 * 45);
        Assert.True(header.ActiveSelf, "a cinematic has started although the player is only thinking");
        SceneObject selected = EventSystem.Current!.Selected!;
        Await(() => !header.ActiveSelf, "the first film");
        string first = WatchNext("");
        Assert.NotEqual(first, WatchNext(first));
        InputDriver.Tap(Key.Return);
        StepFrames(4);
        Assert.Equal((true, true), (header.ActiveSelf, menu.CarCamera!._camera.Enabled));
        Assert.Same(selected, EventSystem.Current.Selected);
        Assert.Same(menu.InitialPanel, menu.CurrentPanel);

        // No cinematic starts while the player reads a page.
        menu.Header!.OnNicknameButtonPressed();
        StepFrames(LongEnough);
        Assert.True(menu.CarCamera._camera.Enabled);
        Scenes.FindComponent<PlayerProfilePanel>()!.OnClose();
        Await(() => !menu.CarCamera._camera.Enabled, "films again");

        string WatchNext(string before)
        {
            Await(() => Find() is { } film && film != before, "a film");
            return Find()!;
        }

        static string? Find() => Scenes.FindComponents<SequencePlayer>().FirstOrDefault(static film => film.IsPlaying)?.Name;
    }
}
