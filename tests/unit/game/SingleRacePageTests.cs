using Database;
using RaceData;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Single.UI;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>The options of a single race, and which of them are stored.</summary>
public sealed class SingleRacePageTests : ShippedGameTest
{
    private static SinglePlayerMenuPanel Page => Scenes.FindComponent<SinglePlayerMenuPanel>()!;

    [Fact]
    public void SingleRaceOptionsAreStoredAndAnUnknownTrackIsReset()
    {
        OpenPage();
        Assert.Equal((0, SegmentType.RaceStart, 1, GameDifficulty.Easy), Read());
        // A swipe across the track's picture selects the next or the previous track.
        foreach ((float way, int expected) in new[] { (-20f, 1), (-20f, 2), (20f, 1), (20f, 0) })
        {
            Vector2 place = new(Screen.Width * 0.7f, Screen.Height * 0.5f);
            InputDriver.PressMouse(place);
            StepFrames(2);
            for (int i = 0; i < 3; i++)
            {
                InputDriver.MoveMouse(place += new Vector2(way, 1f));
                StepFrames(1);
            }
            InputDriver.ReleaseMouse(place);
            StepFrames(2);
            Assert.Equal(expected, Page._tracksToggle.ActiveStateIndex);
        }
        Step(Page._tracksToggle, 3);
        Step(Page._raceTypeToggle, 2);
        Step(Page._lapsNumberToggle, 4);
        Step(Page._difficultyToggle, 1);
        Page.OnPlayButtonClicked();
        // A second press doesn't start another race.
        Page.OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        Assert.Equal(2, Manager.StackedGameModes.Length);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Assert.Equal((8, SegmentType.Qualifying), (race.Race!.LapCount, race.RaceModeData!.SegmentType));

        OpenPage();
        Assert.Equal((3, SegmentType.Qualifying, 8, GameDifficulty.Medium), Read());
        StoredPrefsHelper.SetInt("SingleRaceId", 7);
        OpenPage();
        Assert.Equal((0, SegmentType.Qualifying, 8, GameDifficulty.Medium), Read());
    }

    [Fact]
    public void SingleRaceTracksAreUnlockedByLeague()
    {
        OpenPage();
        var ranking = ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking;
        KivoRacesCatalog catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        int[] tracks = [.. catalog.GetEventRaceList(catalog.RaceEvents[Page._singleModeEventId]).Select(static race => race.TrackUID)];
        catalog.RacesConfiguration!.SingleModeTrackConfiguration!._minLeaguePerTrack[tracks[1]] = 4;
        ranking.LeagueTier = 5;
        Tell();
        Assert.Equal(tracks.Length - 1, Page._tracksToggle.States.Count);
        ranking.LeagueTier = 4;
        Tell();
        Assert.Equal(tracks.Length, Page._tracksToggle.States.Count);

        ranking.LeagueTier = 5;
        Page._hideLockedTracks = false;
        Tell();
        Step(Page._tracksToggle, 1);
        Assert.False(Page._playButton.Interactable);
        Assert.True(Page._lockedTrackText.SceneObject.ActiveInHierarchy);
        Page.OnPlayButtonClicked();
        Assert.Equal(DunvikGameModes.MainMenu, Manager.CurrentGameModeType);
        Step(Page._tracksToggle, 1);
        Assert.True(Page._playButton.Interactable);
        Assert.False(Page._lockedTrackText.SceneObject.ActiveInHierarchy);

        void Tell() => Page.OnLeagueTierChanged(5, ranking.LeagueTier, newHighestLeague: false);
    }

    private static (int Track, SegmentType Type, int Laps, GameDifficulty Difficulty) Read() =>
        (
            Page._tracksToggle.ActiveStateIndex,
            Get<SegmentType>(Page._raceTypeToggle),
            Get<int>(Page._lapsNumberToggle),
            Get<GameDifficulty>(Page._difficultyToggle)
        );

    private static T Get<T>(MultiStateToggleButton toggle) => (T)toggle.GetState(toggle.ActiveStateIndex)!.CustomData!;

    private static void Step(MultiStateToggleButton toggle, int count)
    {
        for (int i = 0; i < count; i++)
            toggle.ActivateNextState(1);
    }

    private void OpenPage()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage();
    }
}
