using Database;
using RaceData;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.OnBoardingSettings;
using Zorvik.Kivo.Duel.UI;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Transition.UI;
using Zorvik.Tests.Game;
using Zorvik.Tests.Localization;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Screens;

public sealed class RaceLoadingTests : GameFlowTest
{
    private const int Lesson = 71;
    private const int OrdinaryRace = 72;

    private readonly KivoGameSettingsDescription _settings = new(1);

    public RaceLoadingTests()
    {
        TestTexts.Load(("STEP", "Race %%count%%"));
        var catalog = DataAsset.Create<KivoGameSettingsCatalog>();
        catalog.SetDescription(_settings);
        DatabaseManager.Instance.Catalogs.Add(catalog);
        DatabaseManager.Instance.Catalogs.Add(DataAsset.Create<KivoRacesCatalog>());
        _settings._kivoOnBoardingSettings._onBoardingRacesSettings.AddRange([
            new KivoOnBoardingSettingsDescription.OnBoardingRaceSettings { RaceIndex = 0, RaceUID = 70 },
            new KivoOnBoardingSettingsDescription.OnBoardingRaceSettings { RaceIndex = 1, RaceUID = Lesson },
        ]);
    }

    [Theory]
    [InlineData(0.73f, "3.6", 1)]
    [InlineData(0.4f, "2.0", 1)]
    [InlineData(0.39f, "1.9", 0)]
    [InlineData(0.8f, "4.0", 2)]
    public void SafetyRatingIsRoundedDownAndColouredByItsThresholds(float rating, string shown, int color)
    {
        _settings._kivoDuelSettings._badSafetyRatingThreshold = 0.4f;
        _settings._kivoDuelSettings._goodSafetyRatingThreshold = 0.8f;
        LoadingScreenPlayerPresentation card = MakeCard();
        card._safetyValueText = Make<Label>();
        card._safetyBG = Make<Image>();
        card.SetSafety(rating);
        Assert.Equal(shown, card._safetyValueText.Text);
        Assert.Equal(new[] { card._safetyBadColor, card._safetyMiddleColor, card._safetyGoodColor }[color], card._safetyBG.Color);
    }

    [Fact]
    public void LoadingScreenCardRemovesFormattingTagsFromNames()
    {
        LoadingScreenPlayerPresentation card = MakeCard();
        card.SetPlayerName("<size=900>X");
        Assert.DoesNotContain('<', card._playerNameText!.Text);
        card.Initialize((KivoPublicPlayerProfile?)null);
        Assert.Equal("Player 1.", card._playerNameText.Text);
    }

    /// <summary>New players may get duels that aren't part of the tutorial.</summary>
    [Theory]
    [InlineData(Lesson, true)]
    [InlineData(OrdinaryRace, false)]
    [InlineData(null, false)]
    public void LoadingScreenShowsTheStepOnlyForTutorialDuels(int? race, bool isLesson)
    {
        Manager.PushGameMode(
            Race,
            DunvikGameModes.TimeAttack,
            race is { } id ? new RaceModeData(null, new KivoRace(id), segmentType: SegmentType.Overtaking) : null
        );
        var duel = Make<KivoDuelTransitionContent>();
        duel._trackData = Make<MainMenuUITrackData>();
        duel._trackData._panelRootObject = new SceneObject("track");
        duel._duelSpecificPanel = new SceneObject("duel");
        duel._tutorialSpecificPanel = new SceneObject("lesson");
        duel._playerPresentation = MakeCard();
        duel._opponentPresentation = MakeCard();
        duel._raceData = Make<DuelRaceDataUI>();
        duel._raceData._raceTitleText = Make<Label>();
        duel._raceTutoStep = Make<Label>().SceneObject.AddComponent<LocalizedRichText>();
        duel._raceTutoStep.SetUniqueId("STEP");
        duel.Initialize();
        Assert.Equal(isLesson, duel._tutorialSpecificPanel.ActiveSelf);
        Assert.Equal(!isLesson, duel._duelSpecificPanel.ActiveSelf);
        if (isLesson)
            Assert.Equal("Race 2/2", duel._raceTutoStep.GetComponent<Label>()!.Text);
        ClearErrors();
    }

    [Fact]
    public void LoadingScreenWithoutATrackShowsTheDefaultBackground()
    {
        Sprite common = Picture();
        Sprite other = Picture();
        var content = Make<TrackSpecificTransitionContent>();
        content._background = Make<Image>();
        content._trackInfoImage = Make<Image>();
        content._trackBackgrounds =
        [
            new() { trackId = 7, background = other },
            new() { trackId = -1, background = common },
            new() { trackId = -1, background = other },
        ];
        content.Initialize();
        Assert.Equal(common, content._background.Sprite);
        Assert.False(content._trackInfoImage.SceneObject.ActiveSelf);
        content = Make<TrackSpecificTransitionContent>();
        content._background = Make<Image>();
        content.Initialize();
        Assert.False(content._background.SceneObject.ActiveSelf);

        static Sprite Picture() => new(new Texture(1, 1), new Rect(0f, 0f, 1f, 1f), Vector2.Zero);
    }

    /// <summary>"Lap 3 to 5" stands for laps 3 and 4. Lap 5 already belongs to the next part.</summary>
    [Theory]
    [InlineData(1, 1, "Overtaking (1 Lap)")]
    [InlineData(1, 2, "Overtaking (2 Laps)")]
    [InlineData(3, 2, "Overtaking (Lap 3 to 5)")]
    public void RaceTitleContainsTheLapsOfItsSegment(int startLap, int laps, string title)
    {
        var race = Make<DuelRaceDataUI>();
        race._raceTitleText = Make<Label>();
        race.ComputeRaceTitle("Overtaking", startLap, laps);
        Assert.Equal((title, "OvertakingItem"), (race._raceTitleText.Text, race.SceneObject.Name));
    }

    [Theory]
    [InlineData(GPEventSerieType.Qualification, 83.456f, "GPEVENTS_LAP_TIME_OBJECTIVE", "GPEVENTS_QUALIF_REWARD_OBJECTIVE", "01:23.45")]
    [InlineData(GPEventSerieType.Race, 3.9f, "GPEVENTS_POSITION_OBJECTIVE", "GPEVENTS_RACE_REWARD_OBJECTIVE", "3")]
    [InlineData(GPEventSerieType.Practice, 3f, "", "", "")]
    public void GrandPrixObjectiveIsATimeOrAPosition(GPEventSerieType type, float objective, string text, string lesson, string value)
    {
        Assert.Equal(text, GrandPrixRaceDataUI.ComputeObjectiveLocalizedUID(type));
        Assert.Equal(lesson, GrandPrixRaceDataUI.ComputeObjectiveTutoLocalizedUID(type));
        Assert.Equal(value, GrandPrixRaceDataUI.ComputeObjectiveValue(type, objective));
        for (int i = 0; i < 3 && type == GPEventSerieType.Practice; i++)
            ExpectError("Unmanaged serie type Practice");
    }

    private static LoadingScreenPlayerPresentation MakeCard()
    {
        var card = Make<LoadingScreenPlayerPresentation>();
        card._playerNameText = Make<Label>();
        return card;
    }

    private static T Make<T>()
        where T : Component, new() => new SceneObject(typeof(T).Name, typeof(UiRect)).AddComponent<T>();
}
