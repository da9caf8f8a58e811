/*
 * Shows the series of the first grand prix in three columns, one for each stage of the player's
 * progress. Show writes the progress as JSON, loads it into a profile and passes that to a preview
 * list made by Make. Make builds one card and one session chip as templates and wires them to the
 * list, which must be done before Initialize. The catalog's grand prix needs at least two series,
 * and the second one at least two sessions.
 */
using Database;
using SeasonalContent;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.UI;

namespace Zorvik.Visual;

internal sealed class GrandPrixSeries : GameScreen
{
    public override string Shows => "the series of a grand prix as cards: not started, in progress and finished";

    protected override void Show()
    {
        GPEventDescription grandPrix = DatabaseManager
            .Instance.GetCatalog<SeasonalContentCatalog>()!
            .GetContentDescriptions<GPEventDescription>()[0];
        VerticalLayout[] columns = new PageFrame(Place, "GP_PAGE").Columns(1f, 1f, 1f);
        // Index 1 is the second series; its second session becomes the current one in the middle
        // column.
        int[] race = [.. grandPrix.GPEventSeries[1].SessionUIDs];
        // With two dollar signs, single braces are plain JSON and only double braces insert a
        // value. This finished first series is shared by the second and third columns.
        string qualified = $$"""{"serieId":1,"locked":false,"completed":true,"points":8400,"sessions":[]}""";
        // Indexed by column. The first entry is never read, because column 0 gets no profile.
        string[] progress =
        [
            "",
            $$"""{"serieId":2,"locked":false,"completed":false,"sessionUID":{{race[1]}},"sessions":[]}""",
            """{"serieId":2,"locked":false,"completed":true,"points":18200,"sessions":[]}""",
        ];
        for (int i = 0; i < columns.Length; i++)
        {
            var profile = new GPEventProfile();
            if (i > 0)
            {
                // The profile gets two series: the finished one, then the one for this column.
                // Column 1 therefore has 8400 points and a race at its second session, column 2
                // has 8400 and 18200.
                profile.SetFromJSON(
                    JSONNode.Parse(
                        $$"""{"seasonalContentDescriptionUID":{{grandPrix.UniqueID}},"series":[{{qualified}},{{progress[i]}}]}"""
                    )
                );
            }
            Make(columns[i]).Initialize(grandPrix, i == 0 ? null : profile);
            // Chooses the second chip in the last session list with more than two children; a
            // column without such a list is left alone.
            columns[i]
                .GetComponentsInChildren<GPEventSessionStatusListUI>()
                .LastOrDefault(static list => list._sessionStatusRoot.ChildCount > 2)
                ?.SelectItem(1);
        }
    }

    private static GPEventSeriesPreviewListUI Make(VerticalLayout column)
    {
        var list = column.SceneObject.AddComponent<GPEventSeriesPreviewListUI>();
        Image card = UiKit.Panel(column, UiStyle.Raised, name: "Series").Sized(height: 240f);
        var item = card.SceneObject.AddComponent<GPEventSeriesPreviewItemUI>();
        list._seriesPreviewRoot = column.Transform;
        list._seriesPreviewModel = item;
        item._backgroundImage = card;
        item._backgroundEnabledColor = UiStyle.Raised;
        item._backgroundDisabledColor = UiStyle.Panel;
        item._seriesCompletedColor = UiStyle.Good;
        item._gradientImage = UiKit.Shape(card, UiShapes.Fade, UiStyle.Accent, "Gradient").Fill();
        item._gradientEnabledColor = UiStyle.Accent.WithAlpha(0.3f);
        item._gradientDisabledColor = Color.Clear;
        item._patternImage = UiKit.Shape(card, null, Color.White, "Pattern").At(UiAnchor.TopRight, -30f, 0f, 90f, 240f);
        item._patternImage.Slant = UiStyle.Slant;
        item._patternEnabledColor = Color.White.WithAlpha(0.08f);
        item._patternDisabledColor = Color.White.WithAlpha(0.03f);
        item._gradientCompletedImage = UiKit.Shape(card, null, UiStyle.Good, "Completed").At(UiAnchor.TopLeft, 0f, 0f, 12f, 240f);
        item._serieTitleText = UiKit.Text(card, UiStyle.Heading, "").At(UiAnchor.TopLeft, 36f, -20f, 460f, 56f);
        item._dateValueText = UiKit.Fit(UiKit.Text(card, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.TopLeft, 36f, -78f, 460f, 34f);
        // The score and the row of chips below use the same rectangle, so a card has room for one
        // of them at a time.
        item._serieScoreText = UiKit.Text(card, UiStyle.WindowTitle, "", UiStyle.Gold).At(UiAnchor.BottomLeft, 36f, 24f, 460f, 72f);
        HorizontalLayout chips = UiKit.Row(card, UiStyle.SmallGap).At(UiAnchor.BottomLeft, 36f, 24f, 460f, 72f);
        item._sessionsStatus = chips.SceneObject.AddComponent<GPEventSessionStatusListUI>();
        Image face = UiKit.Panel(chips, Color.Black, UiStyle.Slant, name: "Session").Sized(100f, 64f);
        var chip = face.SceneObject.AddComponent<GPEventSessionStatusUI>();
        chip._sessionStatusImage = [face];
        chip._sessionNumberText = UiKit.Text(face, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter).Fill();
        chip._sessionOutline = UiKit.Shape(face, UiShapes.Outline, UiStyle.Text, "Chosen").Fill().SceneObject;
        item._sessionsStatus._sessionStatusRoot = chips.Transform;
        // The chip becomes a template before the card that contains it does, and both only after
        // their fields are wired.
        item._sessionsStatus._sessionStatusModel = chip.AsTemplate();
        item.AsTemplate();
        return list;
    }
}
