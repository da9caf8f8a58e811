using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Leaderboards of a season and its grands prix. They fill their parent.</summary>
internal sealed class GrandPrixBoards : IScreenTexts
{
    private const float RowHeight = 64f;
    private const float RowGap = 6f;
    private const float HeaderHeight = 34f;

    // Widths of the columns, which are arranged from the row's right edge.
    private const float PointsWidth = 210f;
    private const float CarWidth = 120f;
    private const float ColumnWidth = 150f;

    // Columns beside the points, from right to left.
    private static readonly string[] _seasonColumns = ["BOARD_ROUNDS", "BOARD_LEVEL"];
    private static readonly string[] _eventColumns = ["BOARD_RACE", "GPEVENTS_SERIES_TYPE_QUALIF"];

    public static GameText[] Texts =>
        [
            new(
                "BOARD_NOBODY",
                "Nobody has made it this far yet.",
                "Personne n’est encore arrivé jusqu’ici.",
                "So weit ist noch niemand gekommen.",
                "Nadie ha llegado hasta aquí todavía.",
                "Nessuno è ancora arrivato fin qui."
            ),
            new(
                "BOARD_NOT_RANKED",
                "You’re not ranked yet. Race a grand prix to change that.",
                "Vous n’êtes pas encore classé. Courez un grand prix pour l’être.",
                "Noch ohne Rang. Wer einen Grand Prix fährt, bekommt einen.",
                "Aún no tienes puesto. Corre un gran premio para conseguirlo.",
                "Non sei ancora in classifica. Corri un gran premio per entrarci."
            ),
            new("BOARD_POINTS", "%%points%% pts", "%%points%% pts", "%%points%% Pkt.", "%%points%% pts", "%%points%% pt"),
            new("BOARD_LEVEL", "Level", "Niveau", "Level", "Nivel", "Livello"),
            new("BOARD_RACE", "Race", "Course", "Rennen", "Carrera", "Gara"),
            new("BOARD_ROUNDS", "Raced", "Courus", "Gefahren", "Corridos", "Corsi"),
        ];

    public static KivoUIGPSeasonLeaderboard Season(Component parent)
    {
        var board = Add<KivoUIGPSeasonLeaderboard>(parent);
        board._leaderboardItemTemplate = SeasonRow(board._scrollRect);
        AddColumns(board._scrollRect, HeaderHeight, _seasonColumns);
        return board;
    }

    /// <summary>Adds a small season leaderboard for a card. Its rows can't be selected.</summary>
    public static KivoUIGPSeasonLeaderboard Small(Component parent)
    {
        const float height = 42f;
        const float rank = 62f;
        const float points = 130f;
        var board = Add<KivoUIGPSeasonLeaderboard>(parent);
        board._scrollRect.Fill();
        board._centerPlayerAtInit = false;
        UiRect place = UiKit.ItemTemplate(board._scrollRect, height + 4f);
        Image ground = UiKit.Panel(place, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill(bottom: 4f);
        var row = place.SceneObject.AddComponent<KivoUIGPSeasonLeaderboardItem>();
        row._background = ground;
        row.Navigation = default;
        row.Interactable = false;
        row._rankBackground = UiKit
            .Panel(ground, UiStyle.Raised, UiStyle.Slant, name: "Rank")
            .At(UiAnchor.MiddleLeft, 0f, 0f, rank, height);
        row._rankText = UiKit.Fit(UiKit.Text(row._rankBackground, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter)).Fill(8f, 0f, 8f);
        row._racerName = UiKit.Fit(UiKit.Text(ground, UiStyle.Plain, "")).Fill(rank + 14f, 0f, points);
        row._pointsText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Small, "", alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.MiddleRight, -16f, 0f, points - 24f, height)
            .WithText("BOARD_POINTS")
            .Localized();
        ApplyTierColors(row);
        board._leaderboardItemTemplate = row;
        return board;
    }

    /// <param name="tier">The reward tier to list, or -1 for the ranks around the current player.</param>
    public static KivoUIGPEventLeaderboard Event(Component parent, int tier = -1)
    {
        var board = Add<KivoUIGPEventLeaderboard>(parent);
        board._tier = tier;
        board._leaderboardItemTemplate = EventRow(board._scrollRect);
        AddColumns(board._scrollRect, HeaderHeight, _eventColumns);
        return board;
    }

    /// <summary>Creates a list that shows the leaderboard of either the season or a grand prix.</summary>
    public static LeaderboardUIPanel Any(
        Component parent,
        out SeasonalDataPanel.LeaderboardUIElements season,
        out SeasonalDataPanel.LeaderboardUIElements grandPrix
    )
    {
        var board = Add<LeaderboardUIPanel>(parent);
        UiRect header = UiKit.Box(board, "Header");
        UiRect looks = UiKit.Box(board, "Looks").AsTemplate();
        header.Pivot = new Vector2(0.5f, 1f);
        header.Set(new Vector2(0f, 1f), Vector2.One, Vector2.Zero, new Vector2(0f, HeaderHeight));
        board._headerRoot = header.Transform;
        season = new() { item = SeasonRow(board._scrollRect), header = UiKit.Box(looks, "Season").Fill() };
        grandPrix = new() { item = EventRow(board._scrollRect), header = UiKit.Box(looks, "Grand prix").Fill() };
        AddColumns(season.header, 0f, _seasonColumns);
        AddColumns(grandPrix.header, 0f, _eventColumns);
        board._leaderboardItemTemplate = season.item;
        return board;
    }

    private static T Add<T>(Component parent)
        where T : IKivoUIGPLeaderboard, new()
    {
        UiRect place = UiKit.Box(parent, "Board").FillsHeight();
        var board = place.SceneObject.AddComponent<T>();
        board._scrollRect = UiKit.ItemList(place).Fill(top: HeaderHeight);
        board._centerPlayerAtInit = true;
        board._noLeaderboardText = new("BOARD_NOBODY");
        board._notRankedText = new("BOARD_NOT_RANKED");
        UiKit.UsedTextIds.Add("BOARD_NOT_RANKED");
        board._emptyMessageText = UiKit
            .Paragraph(place, UiStyle.Plain, UiStyle.Muted, UiAnchor.MiddleCenter)
            .Fill(UiStyle.Margin, 0f, UiStyle.Margin)
            .WithText("BOARD_NOBODY")
            .Localized();
        board._emptyMessageText.SceneObject.SetActive(false);
        board._loadingWaiter = UiKit.Spinner(place, UiStyle.Muted).At(UiAnchor.MiddleCenter, 0f, 0f, 72f, 72f).SceneObject;
        board._loadingWaiter.SetActive(false);
        return board;
    }

    /// <summary>Adds the column names above a list. They are hidden with it.</summary>
    private static void AddColumns(Component place, float up, string[] columns)
    {
        for (int i = 0; i < columns.Length; i++)
        {
            UiKit
                .Fit(UiKit.Text(place, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter))
                .At(UiAnchor.TopRight, -ColumnPlace(i) - 38f, up, ColumnWidth - 12f, HeaderHeight - 4f)
                .WithText(columns[i]);
        }
    }

    private static float ColumnPlace(int column) => PointsWidth + column * ColumnWidth;

    private static KivoUIGPSeasonLeaderboardItem SeasonRow(ScrollRectList list)
    {
        KivoUIGPSeasonLeaderboardItem row = Row<KivoUIGPSeasonLeaderboardItem>(list);
        row._roundsText = Column(row, 0, UiStyle.Number);
        row._levelText = Column(row, 1, UiStyle.Number);
        return row;
    }

    private static KivoUIGPEventLeaderboardItem EventRow(ScrollRectList list)
    {
        KivoUIGPEventLeaderboardItem row = Row<KivoUIGPEventLeaderboardItem>(list);
        // The qualifying comes before the race.
        for (int serie = 1; serie <= 2; serie++)
        {
            UiRect place = UiKit
                .Box(row._background, "Result")
                .At(UiAnchor.MiddleRight, -ColumnPlace(2 - serie), 0f, ColumnWidth, RowHeight);
            row._results.Add(
                new UILeaderboardGPEventResult
                {
                    _serieId = serie,
                    _score = UiKit
                        .Fit(UiKit.Text(place, new TypeStyle(UiStyle.Digits, 26f), "", alignment: UiAnchor.MiddleCenter))
                        .Fill(4f, 22f, 4f),
                    _points = UiKit
                        .Fit(UiKit.Text(place, UiStyle.Small, "", alignment: UiAnchor.MiddleCenter))
                        .Fill(4f, 2f, 4f, 36f)
                        .WithText("BOARD_POINTS")
                        .Localized(),
                }
            );
        }
        return row;
    }

    private static Label Column(IKivoUIGPLeaderboardItem row, int column, TypeStyle style) =>
        UiKit
            .Fit(UiKit.Text(row._background, style, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleRight, -ColumnPlace(column), 0f, ColumnWidth, RowHeight);

    private static T Row<T>(ScrollRectList list)
        where T : IKivoUIGPLeaderboardItem, new()
    {
        const float rank = 96f;
        const float helmet = 56f;
        UiRect place = UiKit.ItemTemplate(list, RowHeight + RowGap);
        Image ground = UiKit.Panel(place, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill(bottom: RowGap);
        T row = UiKit.ReadOnlyRow<T>(place, ground);
        row._background = ground;
        row._rankBackground = UiKit
            .Panel(ground, UiStyle.Raised, UiStyle.Slant, name: "Rank")
            .At(UiAnchor.MiddleLeft, 0f, 0f, rank, RowHeight);
        row._rankText = UiKit.Fit(UiKit.Text(row._rankBackground, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter)).Fill(10f, 0f, 10f);
        row._helmet = UiKit
            .Shape(ground, null, Color.White.WithAlpha(0f), "Helmet")
            .At(UiAnchor.MiddleLeft, rank + 16f, 0f, helmet, helmet);
        row._flag = UiKit.Shape(ground, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.MiddleLeft, rank + helmet + 30f, 0f, 48f, 32f);
        row._racerName = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).Fill(rank + helmet + 96f, 0f, ColumnPlace(2) + CarWidth + 8f);
        row._car = UiKit.Shape(ground, null, Color.White, "Car").At(UiAnchor.MiddleRight, -ColumnPlace(2), 0f, CarWidth, RowHeight - 12f);
        row._car.KeepsAspectRatio = true;
        row._pointsText = UiKit
            .Fit(UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 28f), "", alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.MiddleRight, -28f, 0f, PointsWidth - 28f, RowHeight)
            .WithText("BOARD_POINTS")
            .Localized();
        ApplyTierColors(row);
        return row;
    }

    private static void ApplyTierColors(IKivoUIGPLeaderboardItem row)
    {
        row._playerBackgroundColor = UiStyle.Accent.WithAlpha(0.9f);
        row._playerTextColor = UiStyle.Text;
        row._defaultTextColor = UiStyle.Text;
        for (RewardQuality quality = 0; quality < RewardQuality.Count; quality++)
        {
            Color color = GPEventHelper.GetRewardQualityColor(quality);
            row._colorsByTier.Add(
                new IKivoUIGPLeaderboardItem.ColorByTier
                {
                    _rewardQuality = quality,
                    _rankBackgroundColor = color,
                    _evenRowBackgroundColor = Color.Lerp(UiStyle.Panel, color, 0.3f).WithAlpha(0.94f),
                    _oddRowBackgroundColor = Color.Lerp(UiStyle.Panel, color, 0.16f).WithAlpha(0.94f),
                }
            );
        }
    }
}
