using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Race.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Shows the player's time after a time attack, and the difference from their best time.</summary>
internal static class TimeAttackResult
{
    private const float Left = 112f;
    private const float LineWidth = 480f;

    private static readonly GameText _difference = new(
        "",
        "Gap to your best",
        "Face à votre record",
        "Zur Bestzeit",
        "Frente a tu récord",
        "Sul tuo record"
    );

    /// <summary>Creates an inactive template, which is cloned for each race.</summary>
    public static SceneObject Make(SceneObject holder)
    {
        Canvas screen = UiKit.Screen("RaceEnd", order: 1);
        screen.Transform.SetParent(holder.Transform, keepWorldPlace: false);
        var display = screen.SceneObject.AddComponent<TimeAttackModeUI>();
        UiRect result = UiKit.Box(screen, "Result").Fill();
        display._screen = result.SceneObject;
        ResultScreen.ShadeSide(result, 780f);
        UiKit
            .Text(result, UiStyle.Heading, "", UiStyle.Accent)
            .At(UiAnchor.MiddleLeft, Left, 300f, LineWidth, 50f)
            .WithText(DriveTexts.Result);
        display._time = UiKit.Text(result, new TypeStyle(UiStyle.Digits, 104f), "").At(UiAnchor.MiddleLeft, Left - 4f, 208f, 560f, 120f);
        display._difference = Line(_difference, UiStyle.Text, 96f);
        display._bestLap = Line(DriveTexts.BestLap, UiStyle.Gold, 36f);
        display._won = UiStyle.Good;
        display._lost = UiStyle.AccentBright;
        display._runRewards = DerbyResult.AddPay(
            display,
            UiKit.Row(result, UiStyle.Gap).At(UiAnchor.MiddleLeft, Left, -24f, LineWidth + 200f, 44f)
        );
        Button again = UiKit
            .Button(result, "", isMain: true)
            .At(UiAnchor.MiddleLeft, Left - 8f, -112f, LineWidth, UiStyle.ButtonHeight)
            .WithText(DriveTexts.RaceAgain)
            .OnClick(display.DriveAgain);
        UiKit
            .Button(result, "")
            .At(UiAnchor.MiddleLeft, Left - 8f, -112f - UiStyle.ButtonHeight - 18f, LineWidth, UiStyle.ButtonHeight)
            .WithText("COMMON_QUIT")
            .OnClick(display.GoToMainMenu)
            .PressedByBackKey();
        result.SceneObject.AddComponent<FocusKeeper>()._main = again;
        return screen.SceneObject;

        Label Line(GameText name, Color color, float y)
        {
            UiKit.Fit(UiKit.Text(result, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.MiddleLeft, Left, y, 230f, 40f).WithText(name);
            Label time = UiKit
                .Text(result, new TypeStyle(UiStyle.Digits, 36f), "", color, UiAnchor.MiddleRight)
                .At(UiAnchor.MiddleLeft, Left + 226f, y, 246f, 50f);
            return time;
        }
    }
}
