using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Driving;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>What the test drive writes on the screen: the display while driving, the choice of a car and the pause.</summary>
internal static partial class DriveScreens
{
    private const int Lights = 15;

    public static DriveHud Hud(SceneObject root)
    {
        var hud = root.Has<DriveHud>();
        Canvas screen = Canvas(root, "HUD", order: 0);
        hud._root = screen.SceneObject;

        Image lap = screen.DisplayPanel(UiAnchor.TopCenter, 0f, -34f, 420f, 112f, "Lap");
        UiKit.Text(lap, UiStyle.Small, "", UiStyle.Quiet, UiAnchor.MiddleRight).At(UiAnchor.TopCenter, -38f, -10f, 110f, 30f).Says(DriveTexts.Lap);
        hud._lap = UiKit.Text(lap, UiStyle.Small, "", UiStyle.Text).At(UiAnchor.TopCenter, 80f, -10f, 110f, 30f);
        hud._time = Digits(lap, 56f, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 8f, 400f, 66f);
        hud._last = Row(screen, DriveTexts.Last, UiStyle.Text, 0);
        hud._best = Row(screen, DriveTexts.Best, UiStyle.Gold, 1);
        hud._gap = Row(screen, DriveTexts.Gap, UiStyle.Text, 2);
        hud._gapRow = hud._gap.Transform.Parent!.SceneObject;
        Image position = screen.DisplayPanel(UiAnchor.TopLeft, 60f, -34f, 200f, 84f, "Position");
        (hud._positionPanel, hud._position) = (position.SceneObject, Digits(position, 52f, UiAnchor.MiddleCenter).Fill());
        Image split = screen.DisplayPanel(UiAnchor.TopCenter, -12f, -152f, 240f, 58f, "Split");
        (hud._splitPanel, hud._split) = (split.SceneObject, Digits(split, 40f, UiAnchor.MiddleCenter).Fill());
        split.SceneObject.SetActive(false);
        (hud._won, hud._lost) = (UiStyle.Good, UiStyle.Accent);

        Image dash = screen.DisplayPanel(UiAnchor.BottomRight, -60f, 48f, 500f, 190f, "Dash");
        hud._gear = Digits(dash, 150f, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 20f, -16f, 150f, 150f);
        hud._speed = Digits(dash, 96f, UiAnchor.BottomRight).At(UiAnchor.BottomRight, -110f, 24f, 220f, 100f);
        hud._unit = UiKit.Text(dash, UiStyle.Small, "", UiStyle.Quiet, UiAnchor.BottomLeft).At(UiAnchor.BottomRight, -30f, 34f, 72f, 36f);
        hud._manual = UiKit.Panel(dash, UiStyle.Accent, UiStyle.Slant, name: "Manual").At(UiAnchor.BottomRight, -58f, 96f, 34f, 34f);
        UiKit.Text(hud._manual, UiStyle.Small, "M", alignment: UiAnchor.MiddleCenter).Fill();
        (hud._lights, hud._lightColors, hud._dark) = (new Image[Lights], new Color[Lights], UiStyle.Line.WithAlpha(0.6f));
        for (int i = 0; i < Lights; i++)
        {
            hud._lights[i] = UiKit.Panel(dash, hud._dark, UiStyle.Slant, name: "Light").At(UiAnchor.TopLeft, 34f + i * 29.4f, -16f, 23f,
                20f);
            hud._lightColors[i] = i < 6 ? UiStyle.Good : i < 11 ? UiStyle.Gold : UiStyle.Accent;
        }

        hud._map = Map(screen);
        hud._messages = [.. new[] { DriveTexts.WrongWay, DriveTexts.BackOnTrack, DriveTexts.BestLap, DriveTexts.QuickStart, DriveTexts.Finish }.Select(text =>
            Message(screen, text))];
        screen.SceneObject.SetActive(false);
        AddDisplay(root, hud);
        return hud;
    }

    public static CourseMap Map(Component screen)
    {
        var picture = UiKit.Box(screen, "Map").SceneObject.AddComponent<RawImage>().At(UiAnchor.BottomLeft, 48f, 40f, 270f, 270f);
        var map = picture.SceneObject.AddComponent<CourseMap>();
        map._map = picture;
        // The player's own place lies over the others.
        map._rivalPlace = Place(UiKit.Box(picture, "Rivals").Fill(), "Rival", UiStyle.Gold, 15f);
        map._rivalPlace.SceneObject.SetActive(false);
        map._place = Place(picture, "Place", UiStyle.Accent, 22f);
        return map;
    }

    private static UiRect Place(Component map, string name, Color color, float size)
    {
        var place = (UiRect)UiKit.Shape(map, UiShapes.Disc, color, name).Transform;
        place.Set(Vector2.Zero, Vector2.Zero, Vector2.Zero, new Vector2(size, size));
        return place;
    }

    /// <summary>As large as the place for it on a steering wheel: ten centimetres.</summary>
    private static void AddDisplay(SceneObject root, DriveHud hud)
    {
        var display = new SceneObject("Display") { Layer = Layers.Ui }.AddComponent<Canvas>();
        display.Mode = CanvasMode.World;
        display.Transform.SetParent(root.Transform, keepWorldPlace: false);
        display.Transform.LocalScale = Vector3.One * 0.0005f;
        ((UiRect)display.Transform).SizeDelta = new Vector2(200f, 110f);
        hud._display = display;
        hud._displayGear = Digits(display, 96f, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 6f, 0f, 86f, 100f);
        hud._displaySpeed = Digits(display, 46f, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, -10f, 0f, 110f, 60f);
        hud._displayGear.Color = UiStyle.Gold;
        display.SceneObject.SetActive(false);
    }

    public static CarChoice Choice(SceneObject root, TestDrive drive, Camera camera)
    {
        var choice = root.Has<CarChoice>();
        choice._camera = camera;
        Canvas screen = Canvas(root, "Choice", order: 1);
        choice._screen = screen.SceneObject;
        Image shade = UiKit.Shape(screen, UiShapes.Fade, UiStyle.Ink.WithAlpha(0.9f), "Shade").At(UiAnchor.MiddleLeft, -40f, 0f, 1100f, 1200f);
        shade.Transform.LocalEulerAngles = new Vector3(0f, 0f, 180f);
        shade.UiRect.Pivot = new Vector2(1f, 0.5f);
        UiKit.Text(screen, UiStyle.Title, "KIVO RACING").At(UiAnchor.TopLeft, 110f, -110f, 900f, 100f);
        (choice._raceTitle, choice._testTitle) = (Title(screen, DriveTexts.Race), Title(screen, DriveTexts.Title));
        UiKit.Text(screen, UiStyle.Small, "", UiStyle.Quiet).At(UiAnchor.MiddleLeft, 112f, 130f, 500f, 30f).Says(DriveTexts.ChooseCar);
        Arrow(screen, drive.ChoosePrevious, 110f, turned: 180f);
        Arrow(screen, drive.ChooseNext, 506f, turned: 0f);
        choice._name = UiKit.Text(screen, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleLeft, 204f, 64f, 292f, UiStyle.ButtonHeight);
        Button begin = UiKit.Button(screen, "", isMain: true).At(UiAnchor.MiddleLeft, 104f, -34f, 486f, UiStyle.ButtonHeight + 10f);
        begin.Says(DriveTexts.Begin).Clicked.Bind(drive.Begin);
        screen.SceneObject.AddComponent<FocusKeeper>()._main = begin;
        for (int i = 0; i < DriveTexts.Controls.Length; i++)
        {
            float y = 64f + (DriveTexts.Controls.Length - 1 - i) * 34f;
            Label keys = UiKit.Fit(UiKit.Text(screen, UiStyle.Small, "")).At(UiAnchor.BottomLeft, 112f, y, 170f, 30f);
            var hint = keys.SceneObject.AddComponent<ControlHint>();
            (hint._actions, hint._label) = (DriveTexts.Controls[i].Actions, keys);
            UiKit.Text(screen, UiStyle.Small, "", UiStyle.Quiet).At(UiAnchor.BottomLeft, 296f, y, 440f, 30f).Says(DriveTexts.Controls[i].Meaning);
        }
        screen.SceneObject.SetActive(false);
        return choice;
    }

    private static SceneObject Title(Canvas screen, GameText text) => UiKit.Text(screen, UiStyle.Heading, "", UiStyle.Accent)
        .At(UiAnchor.TopLeft, 112f, -205f, 700f, 50f).Says(text).SceneObject;

    private static void Arrow(Canvas screen, Action pressed, float x, float turned)
    {
        Button button = UiKit.Button(screen, "").At(UiAnchor.MiddleLeft, x, 64f, 84f, UiStyle.ButtonHeight);
        button.Clicked.Bind(pressed);
        UiKit.Shape(button, UiShapes.Next, UiStyle.Text, "Arrow").At(UiAnchor.MiddleCenter, 0f, 0f, 36f, 36f)
            .Transform.LocalEulerAngles = new Vector3(0f, 0f, turned);
    }

    private static Label Message(Canvas screen, GameText text)
    {
        Label message = UiKit.Text(screen, new TypeStyle(UiStyle.Display, 72f), "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -210f, 1200f, 90f).Says(text);
        message.SceneObject.AddComponent<Shadow>().EffectDistance = new Vector2(3f, -3f);
        message.SceneObject.SetActive(false);
        return message;
    }

    private static Canvas Canvas(SceneObject root, string name, int order)
    {
        Canvas screen = UiKit.Screen(name, order);
        screen.Transform.SetParent(root.Transform, keepWorldPlace: false);
        return screen;
    }

    private static Label Digits(Component parent, float size, UiAnchor alignment) =>
        UiKit.Text(parent, new TypeStyle(UiStyle.Digits, size), "", alignment: alignment);

    public static Label Row(Component screen, GameText name, Color color, int row)
    {
        Image panel = screen.DisplayPanel(UiAnchor.TopRight, -60f - row * 12f,
            -34f - row * 58f, 320f, 52f, name.English);
        UiKit.Text(panel, UiStyle.Small, "", UiStyle.Quiet).Fill(26f).Says(name);
        Label time = Digits(panel, 32f, UiAnchor.MiddleRight).Fill(right: 26f);
        time.Color = color;
        return time;
    }
}
