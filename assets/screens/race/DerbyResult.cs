using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Assets.WorldMap;
using Zorvik.Common.Player;
using Zorvik.Race.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The screen with the result of a derby.</summary>
internal sealed class DerbyResult : IScreenTexts
{
    private const float PayHeight = 52f;
    private const float Left = 96f;
    private const float ListWidth = 900f;
    private const float BoardWidth = 1000f;
    private const float ButtonWidth = 290f;

    public static GameText[] Texts =>
        [
            new(
                "DERBY_WINNER",
                "%%playerName%% wins",
                "%%playerName%% gagne",
                "%%playerName%% gewinnt",
                "Gana %%playerName%%",
                "Vince %%playerName%%"
            ),
            new(
                "DERBY_STARS",
                "The top three win stars",
                "Les trois premiers gagnent des étoiles",
                "Die ersten drei gewinnen Sterne",
                "Los tres primeros ganan estrellas",
                "I primi tre vincono stelle"
            ),
            new(
                "DERBY_TODAY",
                "Only first place wins the daily event",
                "Seule la première place gagne l'épreuve du jour",
                "Nur der erste Platz gewinnt das Rennen des Tages",
                "Solo el primer puesto gana el evento del día",
                "Solo il primo posto vince l'evento del giorno"
            ),
            new(
                "DERBY_BOARD",
                "%%currentRanking%% overall",
                "%%currentRanking%% de toute l'épreuve",
                "%%currentRanking%% im ganzen Wettbewerb",
                "%%currentRanking%% en toda la prueba",
                "%%currentRanking%% in tutta la prova"
            ),
            new("DERBY_GO_ON", "Continue", "Continuer", "Weiter", "Continuar", "Continua"),
        ];

    /// <summary>Creates the inactive template of the screen. Each derby clones it.</summary>
    public static SceneObject Make(SceneObject holder)
    {
        Canvas screen = UiKit.Screen("RaceEnd", order: 1);
        screen.Transform.SetParent(holder.Transform, keepWorldPlace: false);
        var display = screen.SceneObject.AddComponent<DerbyModeUI>();
        UiRect result = UiKit.Box(screen, "Result").Fill();
        display._screen = result.SceneObject;
        ResultScreen.ShadeSide(result, 1160f);

        display._place = Header("RACE_END_PLACE", UiStyle.Gold);
        display._winner = Header("DERBY_WINNER", UiStyle.Gold);
        display._gaveUp = Header("RACE_END_GAVE_UP", UiStyle.Accent);
        display._leaderboard = ResultScreen.FillBoard(
            UiKit.Box(result, "Board").At(UiAnchor.TopLeft, Left, -170f, BoardWidth, 640f),
            56f,
            hasPoints: true
        );

        HorizontalLayout pay = UiKit
            .Row(result, UiStyle.SmallGap)
            .At(UiAnchor.BottomLeft, Left, 64f + UiStyle.ButtonHeight + 18f, ListWidth, PayHeight);
        for (int i = 0; i < QuorPlayerProgressionHelper.MAX_STARS_PER_RACE; i++)
            display._stars.Add(UiKit.Shape(pay, MapPictures.EmptyStar, Color.White, "Star").Sized(PayHeight, PayHeight));
        display._star = MapPictures.Star;
        display._noStar = MapPictures.EmptyStar;
        display._starHint = UiKit.Text(pay, UiStyle.Plain, "", UiStyle.Muted).WithText("DERBY_STARS").SceneObject;
        display._winHint = UiKit.Text(pay, UiStyle.Plain, "", UiStyle.Muted).WithText("DERBY_TODAY").SceneObject;
        display._runRewards = AddPay(display, pay);

        HorizontalLayout answers = UiKit.Row(result, UiStyle.SmallGap).At(UiAnchor.BottomLeft, Left, 64f, ListWidth, UiStyle.ButtonHeight);
        display._backButton = UiKit
            .Button(answers, "", isMain: true)
            .Sized(ButtonWidth, UiStyle.ButtonHeight)
            .WithText("DERBY_GO_ON")
            .OnClick(display.Quit)
            .PressedByBackKey();
        display._continueButton = UiKit
            .Button(answers, "", isMain: true)
            .Sized(ButtonWidth, UiStyle.ButtonHeight)
            .WithText("DERBY_GO_ON")
            .OnClick(display.Continue);
        display._retryButton = UiKit
            .Button(answers, "")
            .Sized(ButtonWidth, UiStyle.ButtonHeight)
            .WithText(DriveTexts.RaceAgain)
            .OnClick(display.RaceAgain);
        display._quitButton = UiKit
            .Button(answers, "")
            .Sized(ButtonWidth, UiStyle.ButtonHeight)
            .WithText("COMMON_QUIT")
            .OnClick(display.Quit)
            .PressedByBackKey();

        display._focus = result.SceneObject.AddComponent<FocusKeeper>();
        display._focus._main = display._backButton;
        return screen.SceneObject;

        LocalizedRichText Header(string text, Color color) =>
            UiKit
                .Fit(UiKit.Text(result, UiStyle.WindowTitle, "", color))
                .At(UiAnchor.TopLeft, Left, -64f, ListWidth, 76f)
                .WithText(text)
                .Localized();
    }

    /// <summary>Adds two texts to a row: the rewards for the race and, in competitions, the rank of the player.</summary>
    /// <param name="display">
    /// The component whose object gets the new panel. The object must be active before the result is shown, because rewards may arrive earlier.
    /// </param>
    public static RunRewardsPanel AddPay(IRaceModeUI display, HorizontalLayout row)
    {
        var pay = display.SceneObject.AddComponent<RunRewardsPanel>();
        pay._rewardsText = UiKit.Text(row, UiStyle.Number, "", UiStyle.Gold);
        pay._place = UiKit.Text(row, UiStyle.Action, "").WithText("DERBY_BOARD").Localized();
        return pay;
    }
}
