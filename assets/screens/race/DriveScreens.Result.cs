using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Driving;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

// Beside the car that drives its lap of honour.
internal static partial class DriveScreens
{
    public static RaceResult Result(SceneObject root, Action raceAgain)
    {
        var result = root.Has<RaceResult>();
        Canvas screen = Canvas(root, "Result", order: 1);
        result._screen = screen.SceneObject;
        Image side = UiKit.Shape(screen, null, UiStyle.Ink.WithAlpha(0.88f), "Side").At(UiAnchor.MiddleLeft, -320f, 0f, 1060f, 1600f);
        side.Slant = UiStyle.Slant;
        UiKit.Text(screen, UiStyle.Heading, "", UiStyle.Accent).At(UiAnchor.MiddleLeft, 112f, 316f, 480f, 50f).Says(DriveTexts.Result);
        result._place = Digits(screen, 150f, UiAnchor.MiddleLeft).At(UiAnchor.MiddleLeft, 108f, 206f, 480f, 150f);
        result._time = Line(screen, DriveTexts.RaceTime, UiStyle.Text, 84f);
        result._best = Line(screen, DriveTexts.BestLap, UiStyle.Gold, 24f);
        Button again = UiKit.Button(screen, "", isMain: true).At(UiAnchor.MiddleLeft, 104f, -76f, 440f, UiStyle.ButtonHeight);
        again.Says(DriveTexts.RaceAgain).Clicked.Bind(raceAgain);
        screen.SceneObject.AddComponent<FocusKeeper>()._main = again;
        UiKit.Button(screen, "").At(UiAnchor.MiddleLeft, 104f, -158f, 440f, UiStyle.ButtonHeight).Says(DriveTexts.MainMenu)
            .Clicked.Bind(result.GoToMainMenu);
        screen.SceneObject.SetActive(false);
        return result;
    }

    private static Label Line(Canvas screen, GameText name, Color color, float y)
    {
        UiKit.Text(screen, UiStyle.Small, "", UiStyle.Quiet).At(UiAnchor.MiddleLeft, 112f, y, 200f, 40f).Says(name);
        Label time = Digits(screen, 36f, UiAnchor.MiddleRight).At(UiAnchor.MiddleLeft, 292f, y, 246f, 50f);
        time.Color = color;
        return time;
    }
}
