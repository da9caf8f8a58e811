/*
 * Shows two debug displays, one for recognised touches and one for device motion, and feeds them
 * simulated input. Build creates the input manager first, then both displays, and finally the Hand
 * component, which plays a fixed sequence of finger events counted in frames.
 */
using Zorvik.Assets.Ui;
using Zorvik.Inputs;

namespace Zorvik.Visual;

internal sealed class FingersOnTheScreen : UiScene
{
    public override string Shows => "recognised touches: taps are red, double taps and swipes green. The mouse counts as a finger";
    public override float ScreenshotTime => 2.6f;

    public override void Build()
    {
        new SceneObject("Input", typeof(TouchDeviceInputManager));
        Canvas screen = AddScreen();
        UiRect marks = UiKit.Box(screen, "Marks").Fill();
        // Inactive while the component is added, so its texture is set before it is first enabled.
        // The motion display below follows the same order.
        marks.SceneObject.SetActive(false);
        marks.SceneObject.AddComponent<TouchDeviceInput.DBG_TouchDevice>()._dotTexture = UiShapes.Disc;
        marks.SceneObject.SetActive(true);
        Image device = UiKit.Panel(screen, UiStyle.Raised, name: "Device").At(UiAnchor.BottomLeft, 120f, 120f, 160f, 90f);
        device.SceneObject.SetActive(false);
        var motion = device.SceneObject.AddComponent<TouchDeviceInput.DBG_MotionDevice>();
        motion._pitch = UiKit.Text(screen, UiStyle.Small, "");
        motion._roll = UiKit.Text(screen, UiStyle.Small, "");
        device.SceneObject.SetActive(true);
        Motion.SetRoll(20f);
        marks.SceneObject.AddComponent<Hand>();
    }

    /// <summary>Simulates two taps, then a swipe.</summary>
    private sealed class Hand : Component
    {
        private int _frame;

        protected override void OnFrame()
        {
            Vector2 tap = new(300f, 400f);
            Vector2 start = new(500f, 250f);
            // Finger 1 is down for frames 20 to 24 and again for 30 to 34 at the same point, close
            // enough to form a double tap.
            switch (++_frame)
            {
                case 20 or 30:
                    InputDriver.PutFinger(1, tap);
                    break;
                case 24 or 34:
                    InputDriver.LiftFinger(1, tap);
                    break;
                case 50:
                    InputDriver.PutFinger(1, start);
                    break;
                case > 50 and < 70:
                    // Moves by (25, 12) a frame: at frame 60 the finger is at (500 + 250, 250 +
                    // 120) = (750, 370).
                    InputDriver.MoveFinger(1, start + new Vector2(25f, 12f) * (_frame - 50));
                    break;
                case 70:
                    // The same point as the last move, 19 * (25, 12), so lifting adds no jump.
                    InputDriver.LiftFinger(1, start + new Vector2(475f, 228f));
                    break;
            }
        }
    }
}
