/*
 * Draws a race display over a small road scene. Build sets up the world, a canvas tied to the
 * camera and the fixed texts, while the nested Readings component rewrites lap time, speed and
 * revs in each frame. Build creates the labels and the bar for these values and hands them over
 * through public fields of Readings. The standings are written once and stay as they are.
 */
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

internal sealed class UiHud : UiScene
{
    private static readonly string[] _drivers = ["ARAI", "KIVO", "MÜLLER", "OKAFOR", "SILVA"];

    public override string Shows => "a race display on a camera's canvas: numbers that change without moving others, gauges and standings";

    public override float ScreenshotTime => 2.4f;

    public override void Build()
    {
        Daylight.Create();
        Camera camera = AddCamera(new Vector3(0f, 1.9f, -7f), new Vector3(0f, 1.1f, 6f));
        Add("Meadow", Shapes.Plane(900f, 900f), Paint(Palette.Grass, shine: 0f), new Vector3(0f, -0.03f, 0f));
        Add("Road", Shapes.Plane(11f, 900f), Paint(Palette.Asphalt, 0.1f, 0.08f), Vector3.Zero);
        for (int i = 0; i < 40; i++)
            Add("Line", Shapes.Plane(0.2f, 2.6f), Paint(Palette.Paper), new Vector3(0f, 0.01f, i * 6f));
        Add("Rival", Shapes.Box(1.9f, 0.9f, 4f, 0.2f), Paint(Palette.Sea), new Vector3(-2.4f, 0.55f, 16f));

        Canvas screen = UiKit.Screen("HUD");
        screen.Mode = CanvasMode.Camera;
        screen.Camera = camera;
        screen.PlaneDistance = 1f;
        // OnFrame uses the three public fields of this component without a null check, so Build
        // must fill them in before the first frame.
        var readings = screen.SceneObject.AddComponent<Readings>();

        Image lap = UiKit.Panel(screen, UiStyle.Panel, UiStyle.Slant, name: "Lap").At(UiAnchor.TopCenter, 0f, -40f, 460f, 108f);
        UiKit.Text(lap, UiStyle.Small, "LAP 3 / 12", UiStyle.Muted, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -10f, 400f, 30f);
        readings.Time = UiKit.Text(lap, new TypeStyle(UiStyle.Digits, 54f), "", alignment: UiAnchor.MiddleCenter);
        readings.Time.At(UiAnchor.BottomCenter, 0f, 6f, 440f, 66f);

        Label place = UiKit.Text(screen, new TypeStyle(UiStyle.Display, 150f), "2<sup>nd</sup>", alignment: UiAnchor.MiddleRight);
        place.At(UiAnchor.TopRight, -56f, -24f, 340f, 170f);
        place.SceneObject.AddComponent<Shadow>().EffectDistance = new Vector2(4f, -4f);
        AddStandings(screen);

        readings.Speed = UiKit.Text(screen, new TypeStyle(UiStyle.Digits, 132f), "", alignment: UiAnchor.BottomRight);
        readings.Speed.At(UiAnchor.BottomRight, -72f, 74f, 500f, 130f);
        readings.Speed.SceneObject.AddComponent<Shadow>().EffectDistance = new Vector2(4f, -4f);
        UiKit.Text(screen, UiStyle.Heading, "km/h", alignment: UiAnchor.MiddleRight).At(UiAnchor.BottomRight, -72f, 34f, 300f, 50f);
        UiKit.Panel(screen, UiStyle.Panel, UiStyle.Slant).At(UiAnchor.BottomRight, -200f, 48f, 420f, 22f);
        // Lies inside the panel made just before it, with 6 free at the sides and 5 above and
        // below. It's made later so that it's drawn on top.
        readings.Revs = UiKit.Shape(screen, null, UiStyle.Accent, "Revs").At(UiAnchor.BottomRight, -206f, 53f, 408f, 12f);
        readings.Revs.Kind = ImageKind.Filled;
        readings.Revs.Slant = UiStyle.Slant;
    }

    private static void AddStandings(Canvas screen)
    {
        VerticalLayout list = UiKit.Column(screen, 6f).At(UiAnchor.TopLeft, 64f, -48f, 380f, 320f);
        for (int i = 0; i < _drivers.Length; i++)
        {
            bool isPlayer = _drivers[i] == "KIVO";
            Image row = UiKit.Panel(list, isPlayer ? UiStyle.Accent : UiStyle.Panel, UiStyle.Slant, name: _drivers[i]).Sized(height: 52f);
            UiKit
                .Text(row, UiStyle.Action, $"{i + 1}", isPlayer ? UiStyle.Text : UiStyle.Gold, UiAnchor.MiddleCenter)
                .At(UiAnchor.MiddleLeft, 14f, 0f, 40f, 52f);
            UiKit.Text(row, UiStyle.Action, _drivers[i]).Fill(68f);
            string gap = i == 0 ? "LEADER" : $"+{i * 0.734f:0.000}";
            UiKit
                .Text(row, new TypeStyle(UiStyle.Digits, 24f), gap, isPlayer ? UiStyle.Text : UiStyle.Muted, UiAnchor.MiddleRight)
                .Fill(right: 24f);
        }
    }

    /// <summary>Writes each number to its own buffer, which is reused in every frame. The HUD of a race does the same.</summary>
    private sealed class Readings : Component
    {
        /// <summary>
        /// OnFrame overwrites only the digits, so the colon at index 1 and the point at index 4
        /// stay from here.
        /// </summary>
        private readonly char[] _time = "0:00.000".ToCharArray();
        private readonly char[] _speed = "000".ToCharArray();

        public Label Time = null!;
        public Label Speed = null!;
        public Image Revs = null!;

        protected override void OnFrame()
        {
            int thousandths = (int)(Clock.GameTime * 1000f) + 41_300;
            _time[0] = Digit(thousandths / 60_000);
            // Tens of seconds run from 0 to 5, hence the remainder of 6; Digit cuts the other
            // places to one digit. At a game time of 2.4 the count is 43,700, which gives
            // 0:43.700.
            _time[2] = Digit(thousandths / 10_000 % 6);
            _time[3] = Digit(thousandths / 1000);
            _time[5] = Digit(thousandths / 100);
            _time[6] = Digit(thousandths / 10);
            _time[7] = Digit(thousandths);
            Time.SetText(_time);
            // Rises from 0 to 1 in about 2.2 seconds and starts again. A phase of 0.08 gives a
            // speed of 218 and a bar filled to 0.494.
            float phase = Maths.Repeat(Clock.GameTime * 0.45f, 1f);
            int speed = 214 + (int)(phase * 60f);
            _speed[0] = Digit(speed / 100);
            _speed[1] = Digit(speed / 10);
            _speed[2] = Digit(speed);
            Speed.SetText(_speed);
            Revs.FillAmount = 0.45f + 0.55f * phase;
            Revs.Color = phase > 0.85f ? UiStyle.Gold : UiStyle.Accent;
        }

        /// <summary>
        /// Takes the last digit, so callers divide the wanted place down to the units. The value
        /// must not be negative, or the result can fall below '0'.
        /// </summary>
        private static char Digit(int value) => (char)('0' + value % 10);
    }
}
