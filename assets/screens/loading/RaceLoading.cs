using Transitions;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Duel.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Transition.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The loading screen's content for each kind of race.</summary>
internal sealed class RaceLoading : ContentPiece
{
    public const string Single = "GUI/Kivo/Transitions/SingleRace";
    public const string Duel = "GUI/Kivo/Transitions/Duel";
    public const string GrandPrix = "GUI/Kivo/Transitions/GrandPrix";

    /// <summary>Bottom of the drivers' cards, which are above the progress bar.</summary>
    private const float CardsBottom = 236f;

    // Widths of the titles and of the circuit's map. They leave room for the panel in which the player chooses a deck of parts.
    private const float TitlesWidth = 450f;
    private const float CourseWidth = 310f;

    public override void Build(ContentOutput content)
    {
        content.Bundle(Single, SingleRace(content));
        content.Bundle(Duel, DuelRace(content));
        content.Bundle(GrandPrix, GrandPrixRace(content));
    }

    private static SceneObject SingleRace(ContentOutput content)
    {
        var race = Begin<KivoSingleTransitionContent>(content);
        race._trackData = AddTrack(race, out VerticalLayout facts);
        race._nbLaps = TrackPanel.AddFact(facts, "LOADING_LAPS");
        race._Difficulty = TrackPanel.AddFact(facts, "LOADING_DIFFICULTY");
        race._carIndex = AddCarIndex(facts);
        race._raceData = AddTitle(race);
        race._playerPresenter = DriverCard
            .Add(race)
            .At(UiAnchor.BottomRight, -UiStyle.Margin - 20f, CardsBottom, DriverCard.Width, DriverCard.Height);
        return race.SceneObject;
    }

    private static SceneObject DuelRace(ContentOutput content)
    {
        var race = Begin<KivoDuelTransitionContent>(content);
        race._trackData = AddTrack(race, out VerticalLayout facts);
        race._carIndex = AddCarIndex(facts);
        race._raceData = AddTitle(race);

        UiRect duel = UiKit.Box(race, "Duel").Fill();
        race._playerPresentation = DriverCard
            .Add(duel, "Player")
            .At(UiAnchor.BottomRight, -UiStyle.Margin - 20f, CardsBottom + 196f, DriverCard.Width, DriverCard.Height);
        race._opponentPresentation = DriverCard
            .Add(duel, "Rival")
            .At(UiAnchor.BottomRight, -UiStyle.Margin - 62f, CardsBottom, DriverCard.Width, DriverCard.Height);
        race._duelSpecificPanel = duel.SceneObject;

        Image lesson = UiKit
            .Panel(race, UiStyle.Ink.WithAlpha(0.86f), UiStyle.Slant, name: "Lesson")
            .At(UiAnchor.BottomRight, -UiStyle.Margin - 20f, CardsBottom, DriverCard.Width, 130f);
        UiKit.Text(lesson, UiStyle.Small, "", UiStyle.Gold).At(UiAnchor.TopLeft, 40f, -20f, 560f, 30f).WithText("LOADING_TUTORIAL");
        race._raceTutoStep = UiKit
            .Text(lesson, UiStyle.Heading, "")
            .At(UiAnchor.BottomLeft, 40f, 20f, 560f, 52f)
            .WithText("LOADING_TUTORIAL_STEP")
            .GetComponent<LocalizedRichText>()!;
        race._tutorialSpecificPanel = lesson.SceneObject;
        return race.SceneObject;
    }

    private static SceneObject GrandPrixRace(ContentOutput content)
    {
        var race = Begin<KivoGrandPrixTransitionContent>(content);
        race._trackData = AddTrack(race, out VerticalLayout facts);
        race._carIndex = AddCarIndex(facts);
        UiRect box = AddTitleBox(race);
        race._raceData = box.SceneObject.AddComponent<GrandPrixRaceDataUI>();
        race._raceData._raceTitleText = AddTitleLine(box);
        race._raceData._raceSubTitleText = AddSecondLine(box).SceneObject.AddComponent<LocalizedRichText>();
        race._playerPresenter = DriverCard
            .Add(race)
            .At(UiAnchor.BottomRight, -UiStyle.Margin - 20f, CardsBottom, DriverCard.Width, DriverCard.Height);
        return race.SceneObject;
    }

    /// <summary>Creates the screen's content. Its background shows the track, or a general image if the race is unknown.</summary>
    private static T Begin<T>(ContentOutput content)
        where T : TransitionContent, new()
    {
        UiRect root = UiKit.Root(typeof(T).Name);
        var race = root.SceneObject.AddComponent<T>();
        race._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        race._contextLess = true;
        race._backgroundList = [.. LoadingPictures.All.Select(content.From<LoadingPictures, Sprite>)];
        race._background = LoadingPictures.Show(root, race._backgroundList[0]);
        return race;
    }

    private static MainMenuUITrackData AddTrack(Component race, out VerticalLayout facts)
    {
        MainMenuUITrackData track = TrackPanel.Add(race, out facts);
        UiRect name = UiKit.Fit(track._trackNameText).UiRect;
        name.SizeDelta = name.SizeDelta with { X = TitlesWidth };
        track._trackShapeImage.UiRect.SizeDelta = new Vector2(CourseWidth, CourseWidth);
        return track;
    }

    private static Label AddCarIndex(VerticalLayout facts)
    {
        Label index = TrackPanel.AddFact(facts, "R&D_INDEX");
        index.Color = UiStyle.Gold;
        return index;
    }

    private static DuelRaceDataUI AddTitle(Component race)
    {
        UiRect box = AddTitleBox(race);
        var title = box.SceneObject.AddComponent<DuelRaceDataUI>();
        title._raceTitleText = AddTitleLine(box);
        title._raceObjectiveText = AddSecondLine(box);
        return title;
    }

    private static UiRect AddTitleBox(Component race) =>
        UiKit.Box(race, "Race").At(UiAnchor.TopLeft, UiStyle.Margin + 60f, -72f, TitlesWidth, 100f);

    private static Label AddTitleLine(UiRect box) =>
        UiKit.Fit(UiKit.Text(box, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, 0f, 0f, TitlesWidth, 52f));

    private static Label AddSecondLine(UiRect box) =>
        UiKit.Fit(UiKit.Text(box, UiStyle.Plain, "", UiStyle.Text).At(UiAnchor.TopLeft, -2f, -54f, TitlesWidth, 40f));
}
