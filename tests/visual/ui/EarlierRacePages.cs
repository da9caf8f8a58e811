/*
 * Shows two former pages for single races, league cards at the top and a list of races at the
 * bottom. Both methods work the same way: they create the page, build one item with all its texts
 * and images, and give the page this item as a template together with the parent for the copies.
 * Fill then makes the items, so the template must be complete before it. Calls after Fill change
 * what it has made.
 */
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Single.UI;

namespace Zorvik.Visual;

/// <summary>Two former versions of the page for single races.</summary>
internal sealed class EarlierRacePages : GameScreen
{
    private const float CardWidth = 400f;
    private const float CardHeight = 420f;
    private const float RowHeight = 150f;

    public override string Shows => "former pages for single races: leagues as cards, and a list of races";

    protected override void Show()
    {
        ShowLeagues();
        ShowRaces();
    }

    private void ShowLeagues()
    {
        var page = UiKit.Box(Place, "Leagues").Fill().SceneObject.AddComponent<MainMenuSinglePlayerPreviewer>();
        // Just wide enough for three cards with the two gaps between them.
        HorizontalLayout row = UiKit.Row(page, UiStyle.Gap).At(UiAnchor.TopCenter, 0f, -60f, 3f * CardWidth + 2f * UiStyle.Gap, CardHeight);
        page._leagueGridRoot = row.Transform;
        UiRect place = UiKit.Box(row, "League").Sized(CardWidth, CardHeight);
        var card = place.SceneObject.AddComponent<SinglePlayerLeagueSelectorItem>();
        page._leagueGridItemTemplate = card;
        card._leagueBackgroundImage = UiKit.Shape(place, null, Color.White, "Circuit").Fill();
        // Lies over the circuit's picture and darkens it. The lock, the title and the status are
        // added later and stay bright above it.
        card._lockFadeImage = UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(0.75f), "Fade").Fill();
        card._lockedImage = UiKit.Shape(place, UiShapes.Lock, UiStyle.Muted, "Lock").At(UiAnchor.MiddleCenter, 0f, 0f, 90f, 90f);
        card._leagueTitleText = UiKit
            .Fit(UiKit.Text(place, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -12f, CardWidth - 20f, 50f);
        // Holds both texts, so they can be shown or hidden together through one object.
        UiRect status = UiKit.Box(place, "Status").At(UiAnchor.BottomCenter, 0f, 14f, CardWidth - 40f, 90f);
        card._statusGroup = status.SceneObject;
        card._completionText = UiKit
            .Text(status, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, 0f, 340f, 44f);
        card._groupInfoText = UiKit
            .Text(status, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 0f, 340f, 40f);
        page.Fill();
        // Items exist only after Fill, and this needs at least one league. It replaces the first
        // card's status with fixed texts, so that both lines have something to show.
        page.LeagueGridItems[0].SetStatus("3 / 12", "Seven circuits");
    }

    private void ShowRaces()
    {
        var page = UiKit.Box(Place, "Races").Fill().SceneObject.AddComponent<MainMenuSinglePlayerRaceSelectorPanel>();
        page._singlePlayerLeagueTitle = UiKit.Text(page, UiStyle.Heading, "").At(UiAnchor.BottomLeft, 320f, 490f, 900f, 60f);
        // With rows of 150, no more than three fit whole into the height of 460. The others have
        // to be scrolled to.
        VerticalLayout rows = UiKit.Column(page, UiStyle.SmallGap).At(UiAnchor.BottomCenter, 0f, 20f, 1300f, 460f).List();
        page._raceGridRoot = rows.Transform;
        UiRect row = UiKit.Panel(rows, UiStyle.Panel, name: "Race").Sized(height: RowHeight).UiRect;
        // Off while it is wired, and it stays off here because it serves as a template.
        row.SceneObject.SetActive(false);
        var item = row.SceneObject.AddComponent<SinglePlayerRaceSelectorItem>();
        page._raceGridItemTemplate = item;
        item._raceTitleText = UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).At(UiAnchor.TopLeft, 30f, -14f, 620f, 44f);
        // Has the same place and size as the lock below, so an item should show one or the other.
        item._playImage = UiKit.Shape(row, UiShapes.Next, UiStyle.Accent, "Play").At(UiAnchor.MiddleRight, -30f, 0f, 60f, 60f);
        item._lockObject = UiKit.Shape(row, UiShapes.Lock, UiStyle.Muted, "Lock").At(UiAnchor.MiddleRight, -30f, 0f, 60f, 60f).SceneObject;
        // Sits on the row itself, so a copy of the row brings its own track data along.
        MainMenuUITrackData track = row.SceneObject.AddComponent<MainMenuUITrackData>();
        item._trackData = track;
        track._panelRootObject = row.SceneObject;
        // The four texts form two columns, at 30 and 340, and two lines. The lower line ends at
        // 100 + 36 = 136, inside the row's 150.
        track._trackNameText = Text(30f, -62f, 300f);
        track._trackLocationText = Text(340f, -62f, 420f);
        track._trackLengthText = Text(30f, -100f, 300f);
        track._trackNumberOfTurns = Text(340f, -100f, 200f);
        track._trackFlagImage = UiKit.Shape(row, null, Color.White, "Flag").At(UiAnchor.MiddleRight, -320f, 0f, 96f, 64f);
        // Covers 140 to 270 from the right edge, between the play sign, which ends at 90, and the
        // flag, which starts at 320.
        track._trackShapeImage = UiKit.Shape(row, null, Color.White, "Course").At(UiAnchor.MiddleRight, -140f, 0f, 130f, 130f);
        page.Fill();
        // Comes after Fill, so this title is the one that remains.
        page.SetGrandPrixEventTitle("All circuits");

        Label Text(float x, float y, float width) =>
            UiKit.Text(row, UiStyle.Plain, "", UiStyle.Muted).At(UiAnchor.TopLeft, x, y, width, 36f);
    }
}
