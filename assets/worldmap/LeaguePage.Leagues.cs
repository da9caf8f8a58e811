/*
 * Lays out a panel with two groups: an overview where the leagues stand in a scrolling row of
 * cards, and the details with the player's progress beside one large card. MakeCard builds both
 * sizes, so a change there affects the row and the details. A click on a small card passes the
 * league's number to DisplayDetails, and the button below the large card leads back through
 * DisplayOverview.
 */
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

// All leagues side by side. A click on a league shows its details next to the player's own league.
internal sealed partial class LeaguePage
{
    private const float CardWidth = 300f;
    private const float CardHeight = 580f;
    private const float InfoWidth = 1192f;

    private static AllLeaguesPanel MakeAll(UiRect box)
    {
        var panel = box.SceneObject.AddComponent<AllLeaguesPanel>();
        UiRect overview = UiKit.Box(box, "Overview").Fill();
        UiRect details = UiKit.Box(box, "Details").Fill();
        panel._overviewGroup = overview.SceneObject;
        panel._detailsGroup = details.SceneObject;
        panel._scrollRect = UiKit
            .RowList(
                UiKit.Box(overview, "Row").At(UiAnchor.TopLeft, 0f, 0f, RightSide + InfoWidth, CardHeight + 60f),
                out HorizontalLayout row
            )
            .Fill();
        row.Padding = new Padding(8, 8, 8, 8);
        panel._leagueInfoPreviews =
        [
            .. _levels.Select(level =>
            {
                Image face = UiKit.Panel(row, UiStyle.Raised, name: $"{level}").Sized(CardWidth, CardHeight);
                UILeagueInfo info = MakeCard(face, CardWidth);
                // Passes the level's own number and not the card's position, so the order of
                // _levels can change without opening the wrong league.
                UiKit.Control<ButtonClassic>(face).OnClick(panel.DisplayDetails, (int)level);
                return info;
            }),
        ];
        // The box for players who don't take part isn't needed here; MakeProgress has already
        // stored it in the progress panel.
        panel._progressionPanel = MakeProgress(details, out _);
        Image card = UiKit.Panel(details, UiStyle.Raised, name: "League").At(UiAnchor.TopLeft, RightSide, 0f, InfoWidth, 540f);
        panel._detailedLeagueInfo = MakeCard(card, InfoWidth);
        UiKit
            .Button(details, "")
            .At(UiAnchor.TopLeft, RightSide, -564f, TabWidth, UiStyle.ButtonHeight)
            .OnClick(panel.DisplayOverview)
            .WithText("LEAGUE_ALL");
        // Both groups fill the same box, so the details start hidden and the overview comes first.
        details.SceneObject.SetActive(false);
        return panel;
    }

    private static UILeagueInfo MakeCard(Image card, float width)
    {
        // Leaves 20 at each side of the centred texts: 260 on a small card and 1152 on the large
        // one.
        float inside = width - 40f;
        var info = card.SceneObject.AddComponent<UILeagueInfo>();
        info._leagueDatabase = LeagueEmblems.Database;
        info._backgroundImage = AddCardBackground(card);
        info._highlightImage = UiKit.Shape(card, null, Color.Clear, "Own").OutsideLayout();
        // A strip across the top edge, 8 high with its centre 4 below the edge. It starts clear
        // and has _highlightColor for the marked league.
        info._highlightImage.UiRect.Set(new Vector2(0f, 1f), Vector2.One, new Vector2(0f, -4f), new Vector2(0f, 8f));
        info._highlightColor = UiStyle.Gold;
        info._leagueImage = AddEmblem(card).At(UiAnchor.TopCenter, 0f, -28f, 170f, 170f);
        info._shortLeagueText = UiKit
            .Fit(UiKit.Text(card, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -206f, inside, 30f)
            .Localized();
        info._leagueText = UiKit
            .Fit(UiKit.Text(card, UiStyle.WindowTitle, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -236f, inside, 68f)
            .Localized();
        info._leagueUpPoints = UiKit
            .Fit(UiKit.Text(card, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -310f, inside, 48f);
        // The second line starts at 390 + 62 = 452 and ends at 506, so it also fits on the large
        // card, which is only 540 high.
        info._accessRewardsTexts =
        [
            .. Enumerable
                .Range(0, 2)
                .Select(i =>
                    UiKit
                        .Fit(UiKit.Text(card, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter))
                        .At(UiAnchor.TopCenter, 0f, -390f - i * 62f, inside, 54f)
                ),
        ];
        return info;
    }
}
