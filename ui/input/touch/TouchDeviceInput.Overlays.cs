/*
 * Holds two components that make touch and tilt input visible during development. DBG_TouchDevice
 * receives taps and swipes as events and stores them with a remaining life, while it polls the
 * pinch and the single finger itself. Its OnFrame ages whatever is stored and redraws it, taking
 * dots from a pool that is shared by taps and trail. DBG_MotionDevice keeps no state of its own
 * and copies pitch and roll to its labels and its rotation in each frame.
 */
using Zorvik.UI;

namespace Zorvik.Inputs;

public static partial class TouchDeviceInput
{
    /// <summary>A touched position, and the remaining seconds for which it is drawn.</summary>
    public struct TapDebugInformations
    {
        /// <summary>
        /// In seconds. At 0 or below the entry counts as empty, so a default value draws nothing.
        /// </summary>
        public float _tapLife;
        public Vector2 _tapPosition;
    }

    /// <summary>
    /// The line runs from the start position to start plus movement, and is drawn while the life is
    /// above 0.
    /// </summary>
    public struct SwipeDebugInformations
    {
        public float _swipeLife;
        public Vector2 _swipeStartPosition;
        public Vector2 _swipeMovement;
    }

    /// <summary>For developers: draws the detected touches and gestures. Belongs on a UI object that fills the screen.</summary>
    [FrameOrder(100)]
    public sealed class DBG_TouchDevice : Component
    {
        // In seconds.
        private const float _guiLifeTime = 1f;
        private const float _guiTouchLifeTime = 0.4f;
        /// <summary>
        /// Shortest time between two spots of the trail. At 60 frames per second a frame lasts
        /// longer than this, so each frame adds a spot and about 24 are alive at once.
        /// </summary>
        private const float _touchSpotPeriod = 0.01f;
        /// <summary>
        /// The line stays opaque until this much life is left. A swipe of 0.3 s starts with 1.3 s,
        /// so it is solid for 0.7 s and then fades.
        /// </summary>
        private const float SwipeFadeTime = 0.6f;

        // In pixels.
        private const float _tapMinSize = 10f;
        private const float _tapSizeExpand = 20f;
        private const float LineWidth = 4f;

        private static readonly Color _red = new(1f, 0f, 0f);
        private static readonly Color _green = new(0f, 1f, 0f);
        private static readonly Color _violet = new(0.5f, 0f, 1f);
        private static readonly Color _trail = new(0.8f, 0.8f, 0.2f);

        [Authored]
        internal Sprite? _dotTexture;

        private readonly TapDebugInformations[] _lastTaps = new TapDebugInformations[5];
        private readonly List<TapDebugInformations> _touchSpots = [];
        /// <summary>
        /// Pool of images that grows on demand and does not shrink. The first _dotCount of them are
        /// in use in the current frame.
        /// </summary>
        private readonly List<Image> _dots = [];
        private TapDebugInformations _lastDoubleTap;
        private SwipeDebugInformations _lastSwipe;
        private float _lastTouchSpotTime;
        private int _dotCount;
        private Image _swipeLineRenderer = null!;
        private Image _pinchLineRenderer = null!;

        protected override void OnWake()
        {
            TouchDeviceInputManager.Tap += OnTap;
            TouchDeviceInputManager.DoubleTap += OnDoubleTap;
            TouchDeviceInputManager.Swiped += OnSwipe;
            _swipeLineRenderer = MakeImage("Swipe debug");
            _pinchLineRenderer = MakeImage("Pinch debug");
        }

        protected override void OnFrame()
        {
            // Restarts the pool before anything is drawn. The loop at the end then hides the dots
            // that an earlier frame needed and this one did not, which would otherwise stay on
            // screen.
            _dotCount = 0;
            for (int i = 0; i < _lastTaps.Length; i++)
                ShowTap(ref _lastTaps[i], _red, _tapSizeExpand);
            ShowTap(ref _lastDoubleTap, _green, _tapSizeExpand * 2f);
            ShowSwipe();
            ShowPinch();
            ShowTrail();
            for (int i = _dotCount; i < _dots.Count; i++)
                _dots[i].Enabled = false;
        }

        protected override void OnDestroy()
        {
            // The events belong to the manager and not to this object. A handler left behind would
            // keep this component referenced and be called after its destruction.
            TouchDeviceInputManager.Tap -= OnTap;
            TouchDeviceInputManager.DoubleTap -= OnDoubleTap;
            TouchDeviceInputManager.Swiped -= OnSwipe;
        }

        /// <summary>Draws a tap if there is a free slot.</summary>
        private void OnTap(Vector2 position)
        {
            Log.Info($"{Clock.GameTime}s | Tap in {position}");
            // Slots start with a life of 0 and are therefore free. A sixth tap while five are
            // still fading is only logged.
            int free = Array.FindIndex(_lastTaps, static tap => tap._tapLife <= 0f);
            if (free >= 0)
                _lastTaps[free] = new TapDebugInformations { _tapLife = _guiLifeTime, _tapPosition = position };
        }

        private void OnDoubleTap(Vector2 position)
        {
            Log.Info($"{Clock.GameTime}s | Double Tap in {position}");
            // There is one slot, so a new double tap replaces one that is still fading.
            _lastDoubleTap = new TapDebugInformations { _tapLife = _guiLifeTime, _tapPosition = position };
        }

        private void OnSwipe(Vector2 start, Vector2 movement, float duration)
        {
            // The lower bound on the duration keeps the speed finite for a swipe of zero seconds.
            Log.Info(
                $"{Clock.GameTime}s | Swipe : {movement} from {start} during {duration}s, speed {movement.Length / MathF.Max(duration, 1e-4f)}"
            );
            _lastSwipe = new SwipeDebugInformations
            {
                _swipeLife = _guiLifeTime + duration,
                _swipeStartPosition = start,
                _swipeMovement = movement,
            };
        }

        /// <summary>
        /// Takes the tap by reference because the life is counted down in the stored struct; on a
        /// copy it would never run out. With 0.25 s left and an expansion of 20, alpha is 0.25 and
        /// the size 10 + 20 * 0.75 = 25 pixels.
        /// </summary>
        private void ShowTap(ref TapDebugInformations tap, Color color, float expansion)
        {
            if (tap._tapLife <= 0f)
                return;
            tap._tapLife -= Clock.FrameTime;
            float alpha = Maths.Clamp01(tap._tapLife / _guiLifeTime);
            ShowDot(tap._tapPosition, color.WithAlpha(alpha), _tapMinSize + expansion * (1f - alpha));
        }

        private void ShowSwipe()
        {
            _swipeLineRenderer.Enabled = _lastSwipe._swipeLife > 0f;
            if (!_swipeLineRenderer.Enabled)
                return;
            _lastSwipe._swipeLife -= Clock.FrameTime;
            _swipeLineRenderer.Color = _green.WithAlpha(Maths.Clamp01(_lastSwipe._swipeLife / SwipeFadeTime));
            Stretch(_swipeLineRenderer, _lastSwipe._swipeStartPosition, _lastSwipe._swipeStartPosition + _lastSwipe._swipeMovement);
        }

        private void ShowPinch()
        {
            // The instance is checked first, so IsPinching and GetPinch are not called without a
            // manager.
            _pinchLineRenderer.Enabled = TouchDeviceInputManager.TryGetInstance is not null && TouchDeviceInputManager.IsPinching();
            if (!_pinchLineRenderer.Enabled)
                return;
            Pinch pinch = TouchDeviceInputManager.GetPinch();
            _pinchLineRenderer.Color =
                pinch.deltaMagnitude > 0f ? _green
                : pinch.deltaMagnitude < 0f ? _red
                : _violet;
            Stretch(_pinchLineRenderer, pinch.finger1Position, pinch.finger2Position);
        }

        /// <summary>Draws the recent path of a single finger.</summary>
        private void ShowTrail()
        {
            // Runs backwards because RemoveAt shifts the later spots down, and a forward loop
            // would skip one after each removal.
            for (int i = _touchSpots.Count - 1; i >= 0; i--)
            {
                TapDebugInformations spot = _touchSpots[i];
                spot._tapLife -= Clock.FrameTime;
                // The list hands out a copy of the struct, so the reduced life must be written
                // back.
                _touchSpots[i] = spot;
                if (spot._tapLife <= 0f)
                {
                    _touchSpots.RemoveAt(i);
                    continue;
                }
                float share = spot._tapLife / _guiTouchLifeTime;
                // Spots grow as they fade. Halfway through their life, alpha is 0.35 and the size
                // 20 pixels.
                ShowDot(spot._tapPosition, _trail.WithAlpha(0.2f + 0.3f * share), _tapMinSize + (1f - share) * _tapSizeExpand);
            }
            // Comes after the loop so that an old trail still fades once the finger is lifted or a
            // second one is added.
            if (Touches.Count != 1)
                return;
            Touch finger = Touches.Get(0);
            ShowDot(finger.Position, _trail.WithAlpha(0.5f), _tapMinSize);
            // A new touch gets its first spot at once, however recent the last spot of the
            // previous touch is.
            if (finger.Phase != TouchPhase.Began && Clock.GameTime - _lastTouchSpotTime < _touchSpotPeriod)
                return;
            _touchSpots.Add(new TapDebugInformations { _tapLife = _guiTouchLifeTime, _tapPosition = finger.Position });
            _lastTouchSpotTime = Clock.GameTime;
        }

        private void ShowDot(Vector2 position, Color color, float size)
        {
            if (_dotCount == _dots.Count)
                _dots.Add(MakeImage("Dot"));
            // Sets all properties again, because a pooled dot may have served a tap in one frame
            // and the trail in the next.
            Image dot = _dots[_dotCount++];
            dot.Enabled = true;
            dot.Sprite = _dotTexture;
            dot.Color = color;
            dot.Transform.Position = position;
            dot.UiRect.SizeDelta = Vector2.One * size;
        }

        private static void Stretch(Image line, Vector2 from, Vector2 to)
        {
            Vector2 way = to - from;
            line.Transform.Position = (from + to) * 0.5f;
            // SizeDelta is scaled along with the object, so the length in pixels is divided by the
            // scale: 300 pixels at a scale of 2 need 150. The lower bound avoids a division by
            // zero.
            line.UiRect.SizeDelta = new Vector2(way.Length / MathF.Max(line.Transform.LossyScale.X, 1e-4f), LineWidth);
            line.Transform.LocalEulerAngles = new Vector3(0f, 0f, MathF.Atan2(way.Y, way.X) * Maths.ToDegrees);
        }

        private Image MakeImage(string name)
        {
            var image = new SceneObject(name) { Layer = SceneObject.Layer }.AddComponent<Image>();
            image.Transform.SetParent(Transform, keepWorldPlace: false);
            // Size zero keeps a new image from showing before its first use sets a real size.
            image.UiRect.SizeDelta = Vector2.Zero;
            return image;
        }
    }

    /// <summary>For developers: shows the tilt of the device as numbers and as the rotation of this object.</summary>
    public sealed class DBG_MotionDevice : Component
    {
        // In pixels.
        private const float _textPanelLeftMargin = 20f;
        private const float _textPanelTopMargin = 20f;
        private const float _textPanelWidth = 300f;
        private const float _textPanelHeight = 20f;
        private const float _textPanelInterline = 5f;

        [Authored]
        internal Label _pitch = null!;

        [Authored]
        internal Label _roll = null!;

        protected override void OnWake()
        {
            Place(_pitch, _textPanelTopMargin, new Color(1f, 0f, 0f));
            // Two rows of 25 pixels below the pitch label, at 70 pixels from the top. The row
            // between them stays free.
            Place(_roll, (_textPanelHeight + _textPanelInterline) * 2f + _textPanelTopMargin, new Color(0f, 0f, 1f));
        }

        protected override void OnFrame()
        {
            float pitch = TouchDeviceInputManager.GetDevicePitch();
            float roll = TouchDeviceInputManager.GetDeviceRoll();
            // The roll is negated because it is positive to the right, while a positive angle
            // around Z turns to the left.
            Transform.LocalEulerAngles = new Vector3(pitch, 0f, -roll);
            _pitch.Text = $"Current Pitch : {pitch} degrees";
            _roll.Text = $"Current Roll  : {roll} degrees";
        }

        private static void Place(Label label, float top, Color color)
        {
            UiRect place = label.UiRect;
            // Anchors and pivot at the top left make the position an offset from that corner. Y
            // points up, so the distance from the top is negated.
            place.AnchorMin = place.AnchorMax = place.Pivot = new Vector2(0f, 1f);
            place.AnchoredPosition = new Vector2(_textPanelLeftMargin, -top);
            place.SizeDelta = new Vector2(_textPanelWidth, _textPanelHeight);
            label.Color = color;
        }
    }
}
