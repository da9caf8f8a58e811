/*
 * Gives UI tests a scene whose input comes from plain fields instead of devices. The constructor
 * builds the canvas and the event system and hands the HandFed input to the input module. Press,
 * Release and Click change that input and then step the game loop, which lets the module react to
 * it. Child creates rectangles, while CentreOf and AssertRect read their world corners, which
 * tests treat as screen pixels.
 */
namespace Zorvik.Tests.Ui;

/// <summary>A screen of 1920 x 1080 with an overlay canvas, an event system and simulated devices.</summary>
public abstract class UiTest : EngineTest
{
    protected sealed class HandFed : UiInput
    {
        /// <summary>
        /// Holds buttons that go down in the coming step, not buttons that are held: Press empties
        /// the set after one step.
        /// </summary>
        public readonly HashSet<int> Pressed = [];
        public readonly HashSet<int> Released = [];
        public readonly List<UiTouch> Touches = [];
        public Vector2 Mouse;
        public Vector2 Scroll;
        public Vector2 Stick;
        public bool Submit;
        public bool Cancel;

        public override bool HasMouse => true;
        public override bool HasTouch => true;
        public override Vector2 MousePosition => Mouse;
        public override Vector2 MouseScroll => Scroll;

        public override bool IsMousePressed(int button) => Pressed.Contains(button);

        public override bool IsMouseReleased(int button) => Released.Contains(button);

        public override int TouchCount => Touches.Count;

        public override UiTouch GetTouch(int index) => Touches[index];

        public override Vector2 Move => Stick;
        public override bool IsSubmitPressed => Submit;
        public override bool IsCancelPressed => Cancel;
    }

    protected readonly Canvas Canvas;
    protected readonly EventSystem Events;
    protected readonly HandFed Input = new();

    protected UiTest()
    {
        Screen.SetSize(1920, 1080);
        Canvas = new SceneObject("canvas").AddComponent<Canvas>();
        Canvas.SceneObject.AddComponent<GraphicRaycaster>();
        Events = new SceneObject("events").AddComponent<EventSystem>();
        Events.SceneObject.AddComponent<PlainInputModule>().Input = Input;
        StepFrames(2);
    }

    protected static UiRect Child(Transform parent, float width, float height, string name = "child")
    {
        var rect = new SceneObject(name).AddComponent<UiRect>();
        rect.SetParent(parent, keepWorldPlace: false);
        // The size delta equals the size only while the anchors coincide. Once they are spread, it
        // is added to the parent's share.
        rect.SizeDelta = new Vector2(width, height);
        return rect;
    }

    protected void Press(int button = 0)
    {
        Input.Pressed.Add(button);
        GameLoop.Step();
        // Left in the set, the button would be reported as pressed again in the next step.
        Input.Pressed.Clear();
    }

    protected void Release(int button = 0)
    {
        // The pointer position is not touched, so a test can move the mouse between Press and
        // Release.
        Input.Released.Add(button);
        GameLoop.Step();
        Input.Released.Clear();
    }

    protected void Click(Vector2 at)
    {
        Input.Mouse = at;
        Press();
        Release();
    }

    protected static Vector2 CentreOf(Component target)
    {
        var corners = new Vector3[4];
        ((UiRect)target.Transform).GetWorldCorners(corners);
        // Corners 0 and 2 are opposite each other, so their mean is the centre.
        return (corners[0] + corners[2]) * 0.5f;
    }

    protected static void AssertRect(Rect expected, UiRect actual)
    {
        var corners = new Vector3[4];
        actual.GetWorldCorners(corners);
        var found = Rect.FromMinMax(corners[0].X, corners[0].Y, corners[2].X, corners[2].Y);
        // Two opposite corners fix both place and size, and the tolerance absorbs rounding from
        // scaled canvases.
        Assert.True(
            (expected.Min - found.Min).Length < 0.01f && (expected.Max - found.Max).Length < 0.01f,
            $"expected {expected}, found {found}"
        );
    }
}
