using Database;
using RaceData;
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>What a player chose, or an event needs, may be gone with another version of the game.</summary>
public sealed class UnknownContentTests : ShippedGameTest
{
    private const int Unknown = 987_654;

    private KivoPlayerProfile Player => (KivoPlayerProfile)Manager.PlayerProfile!;

    [Fact]
    public void TheMenuWorksWithoutTheChosenHelmetFlagAndCarAndWithoutACircuit()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        (Player.Helmet, Player.FlagCountryCode, Player.Car.ModelDescriptionUID) = (Unknown, "zz", Unknown);
        Scenes.FindComponent<PlayerProfilePanel>(includeInactive: true)!.Show();
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        catalog.RemoveTrack(catalog.FindTrack("Larkmoor")!.UniqueID);
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        foreach (MainMenuPage page in (MainMenuPage[])[MainMenuPage.Custo, MainMenuPage.Single, MainMenuPage.Duel, MainMenuPage.Event])
        {
            menu.OpenPage(page);
            StepFrames(30);
            Assert.True(menu.CurrentPanel!.SceneObject.ActiveInHierarchy);
        }
        var events = (GPEventMainMenuPanel)menu.CurrentPanel!;
        events.OpenSeasonGetProfilesSubPanel(GPEventManager.Instance.ActiveSeasonAgents[0].ContentDescription!.UniqueID);
        Await(() => events.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
        GPEventUISeasonSubPanel season = Scenes.FindComponent<GPEventUISeasonSubPanel>()!;
        GPEventDescription[] grandsPrix = [.. season.Calendar.Items.Select(static card => card.GrandPrix!)];
        Assert.Equal(6, grandsPrix.Length);
        foreach (GPEventDescription grandPrix in grandsPrix)
        {
            events.OpenSeriesSubPanel(grandPrix);
            StepFrames(5);
            Assert.False(season.SceneObject.ActiveSelf);
            events.CloseTopSubPanel();
        }
        foreach (string missing in (string[])["helmet", "flag", "model description", "first track"])
            Assert.Contains(Errors, error => error.Contains(missing));
        Assert.Single(Errors, static error => error.Contains("first track"));
        Forgive();

        // A race that nobody knows: the menu stays, or comes back.
        MainMenuRaceSelector.Instance.StartSinglePlayerMode(Unknown, SegmentType.RaceStart, 1, GameDifficulty.Easy);
        ExpectError($"{Unknown}");
        Manager.PushGameMode("HollowSound", DunvikGameModes.Single, new RaceModeData(null, race: null));
        Await(() => Manager.CurrentGameMode is not MainMenu, "the way to it");
        AwaitMode(DunvikGameModes.MainMenu);
        ExpectError("Nobody knows this race");
        Forgive();
    }
}
