/*
 * Shows three parts of the grand prix menus side by side: a list of races, a preview of the
 * event's track and session buttons in four states. The first two are built alike: the page
 * component is added, its fields are wired to labels, images and a template row, and then Fill is
 * called, which needs those fields. Both read the event from SeriesIds.RaceEvents. The buttons
 * need no event, since Make wires one and a Setup method with fixed values gives it its state.
 */
using Zorvik.Assets.Screens;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.GrandPrix.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Visual;

internal sealed class GrandPrixRaces : GameScreen
{
    private const float ListWidth = 900f;
    private const float RowHeight = 130f;

    public override string Shows => "the races of an event in plain lists, and the buttons that lead to the parts of a grand prix";

    protected override void Show()
    {
        ShowRaces();
        ShowTrack();
        ShowButtons();
    }

    private void ShowRaces()
    {
        var page = UiKit.Box(Place, "Races").Fill().SceneObject.AddComponent<MainMenuGrandPrixRaceSelectorPanel>();
        page._gpEventId = SeriesIds.RaceEvents;
        page._grandPrixEventTitle = UiKit.Text(page, UiStyle.Heading, "").At(UiAnchor.TopLeft, UiStyle.Margin, -30f, ListWidth, 56f);
        // The height allows for seven rows with their gaps.
        VerticalLayout rows = UiKit
            .Column(page, UiStyle.SmallGap)
            .At(UiAnchor.TopLeft, UiStyle.Margin, -100f, ListWidth, 7f * (RowHeight + UiStyle.SmallGap));
        // This row is the template that the page gets as _raceGridItemTemplate. From left to right
        // it holds the title and objective (24 to 444), the results (460 to 666) and the button,
        // which ends 20 from the right edge.
        UiRect row = UiKit.Panel(rows, UiStyle.Panel, name: "Race").Sized(height: RowHeight).UiRect;
        var item = row.SceneObject.AddComponent<GrandPrixRaceSelectorItem>();
        item._raceTitleText = UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).At(UiAnchor.TopLeft, 24f, -12f, 420f, 44f);
        item._raceObjectiveText = UiKit.Fit(UiKit.Text(row, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.TopLeft, 24f, -54f, 420f, 30f);
        // The index serves as reward quality and as column, so the labels start at x = 24, 114 and
        // 204, in the order bronze, silver, gold that is used below.
        Label[] ranks =
        [
            .. Enumerable
                .Range(0, 3)
                .Select(i =>
                    UiKit
                        .Text(row, UiStyle.Small, "", GPEventHelper.GetRewardQualityColor((RewardQuality)i))
                        .At(UiAnchor.BottomLeft, 24f + 90f * i, 10f, 80f, 30f)
                ),
        ];
        item._rankForBronze = ranks[0];
        item._rankForSilver = ranks[1];
        item._rankForGold = ranks[2];
        item._playerTimeText = UiKit.Text(row, UiStyle.Plain, "").At(UiAnchor.TopLeft, 460f, -18f, 200f, 40f);
        item._resultsQualityText = UiKit.Text(row, UiStyle.Action, "").At(UiAnchor.TopLeft, 460f, -62f, 160f, 44f);
        item._cupImage = UiKit.Shape(row, UiShapes.Disc, Color.White, "Cup").At(UiAnchor.TopLeft, 630f, -66f, 36f, 36f);
        // Takes the same area as the player's time and result, so it has to be hidden when those
        // are shown.
        item._notRacedYetText = UiKit.Text(row, UiStyle.Small, "Not raced yet", UiStyle.Muted).At(UiAnchor.MiddleLeft, 460f, 0f, 200f, 40f);
        UiKit.Button(row, "Race", isMain: true).At(UiAnchor.MiddleRight, -20f, 0f, 190f, 70f).OnClick(item.OnPlayButtonPressed);
        page._raceGridRoot = rows.Transform;
        page._raceGridItemTemplate = item;
        page.Fill();
        page.SetGrandPrixEventTitle("All races");
        // RaceGridItems is read after Fill, and the event must have at least two races for index
        // 1. The second race is made to look finished, with position 2, a time of 93.5 and silver,
        // so that the list shows both kinds of row.
        page.RaceGridItems[1].HideNoRacedYetText();
        page.RaceGridItems[1].ShowCupAndText(2, 93.5f, RewardQuality.SILVER);
    }

    private void ShowTrack()
    {
        UiRect side = UiKit.Box(Place, "Track").At(UiAnchor.TopRight, -UiStyle.Margin, -30f, 780f, 620f);
        var page = side.SceneObject.AddComponent<MainMenuGrandPrixPreviewer>();
        page._gpEventId = SeriesIds.RaceEvents;
        page._grandPrixEventTitle = UiKit.Fit(UiKit.Text(side, UiStyle.Heading, "")).At(UiAnchor.TopLeft, 0f, 0f, 780f, 56f);
        VerticalLayout rows = UiKit.Column(side, 6f).At(UiAnchor.TopRight, 0f, -70f, 370f, 540f);
        UiRect row = UiKit.Panel(rows, UiStyle.Panel, UiStyle.Slant, name: "Part").Sized(height: 62f).UiRect;
        // The data component sits on the column that is also its grid root, while the page itself
        // sits on the surrounding box.
        var data = rows.SceneObject.AddComponent<MainMenuUIRaceData>();
        page._raceDataPanel = data;
        var item = row.SceneObject.AddComponent<MainMenuUIRaceSegmentItem>();
        data._grandPrixSegmentTemplate = item;
        item._raceIndexAndSegment = UiKit.Fit(UiKit.Text(row, UiStyle.Plain, "")).Fill(20f, 0f, 170f);
        item._notRacedYetText = UiKit
            .Fit(UiKit.Text(row, UiStyle.Small, "Not raced yet", UiStyle.Muted, UiAnchor.MiddleRight))
            .Fill(210f, 0f, 16f);
        item._raceResults = UiKit.Text(row, UiStyle.Small, "").Fill();
        item._raceMedalText = UiKit.Text(row, UiStyle.Small, "").Fill();
        item._cupImage = UiKit.Shape(row, UiShapes.Disc, Color.White, "Cup").At(UiAnchor.MiddleRight, 0f, 0f, 30f, 30f);
        data._segmentListGridRoot = rows.Transform;
        data._grandPrixDatesText = UiKit.Text(side, UiStyle.Small, "").At(UiAnchor.BottomLeft, 0f, 0f, 300f, 30f);
        MainMenuUITrackData track = side.SceneObject.AddComponent<MainMenuUITrackData>();
        page._trackDataPanel = track;
        // The track panel has no object of its own: its root is the box that also holds the page
        // and the list of segments.
        track._panelRootObject = side.SceneObject;
        track._trackNameText = Text(-70f);
        track._trackLocationText = Text(-116f);
        track._trackLengthText = Text(-162f);
        track._trackNumberOfTurns = Text(-208f);
        track._trackFlagImage = UiKit.Shape(side, null, Color.White, "Flag").At(UiAnchor.TopLeft, 250f, -76f, 60f, 40f);
        track._trackShapeImage = UiKit.Shape(side, null, Color.White, "Course").At(UiAnchor.TopLeft, 40f, -280f, 260f, 260f);
        page.Fill();

        // Makes a label in the left column; the callers step down by 46, which leaves 6 between
        // labels of height 40.
        Label Text(float y) => UiKit.Fit(UiKit.Text(side, UiStyle.Plain, "")).At(UiAnchor.TopLeft, 0f, y, 240f, 40f);
    }

    private void ShowButtons()
    {
        VerticalLayout rows = UiKit.Column(Place, UiStyle.SmallGap).At(UiAnchor.BottomRight, -UiStyle.Margin, 30f, 780f, 360f);
        // One button for each state: first start, retry with a season pass, locked series and
        // locked by date.
        Make(rows).SetupPlaySerieMode(isFirstSession: true, null);
        Make(rows).SetupRetryMode("Q1", 0, 2, seasonPass: true, null);
        Make(rows).SetupLockedSerieMode("Race");
        Make(rows).SetupLockedDateSerieMode("2d 4h");
    }

    /// <summary>
    /// Wires a button part in a box of its own and leaves its state to the caller's Setup call.
    /// </summary>
    private static GPEventSerieButton Make(VerticalLayout rows)
    {
        UiRect place = UiKit.Box(rows, "Part").Sized(height: 80f);
        var part = place.SceneObject.AddComponent<GPEventSerieButton>();
        part._playSerieButton = UiKit.Button(place, "", isMain: true).Fill();
        part._playSerieButtonText = part._playSerieButton.WithText("GPEVENTS_SERIE_START_BUTTON").Localized();
        part._lockedByDateText = UiKit
            .Text(part._playSerieButton, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)
            .Fill()
            .WithText("GP_STARTS")
            .Localized();
        // The retry button fills the same box as the play button, so the two are alternatives and
        // not neighbours.
        part._retrySerieButton = UiKit.Button(place, "", isMain: true).Fill();
        part._retrySerieButtonText = part._retrySerieButton.GetLabel();
        part._paidRetryLocalizedUID = new("GP_SERIE_PAID");
        part._freeRetryLocalizedUID = new("GP_SERIE_FREE");
        return part;
    }
}
