/*
 * Draws touch input over the screen as coloured images and shows the device's tilt. Events from
 * TouchDeviceInputManager, and the lone finger that OnFrame polls, each become a Mark, which
 * OnFrame ages and fades until its image goes back to _free for reuse. The pinch line stands
 * apart: it is one lasting image, placed anew from the manager's state in each frame.
 */
using Zorvik.UI;

namespace Zorvik.Inputs;

public static partial class TouchDeviceInput
{
    /// <summary>For developers: draws what the game understands of the fingers on its object, which fills a screen.</summary>
    [FrameOrder(100)]
    public sealed class DBG_TouchDevice : Component
    {
        // In seconds, and in pixels.
        private const float GuiLifeTime = 1f, TouchLifeTime = 0.4f, SwipeFadeTime = 0.6f, TapMinSize = 10f, TapSizeExpand = 20f,
            LineWidth = 4f;
        private const int MostTaps = 5;

        private static readonly Color _tap = new(1f, 0f, 0f), _doubleTap = new(0f, 1f, 0f), _trail = new(0.8f, 0.8f, 0.2f, 0.5f);

        [Authored(Optional = true)] internal Sprite? _dot;

        private readonly List<Mark> _marks = [];
        private readonly Stack<Image> _free = [];
        private Image _pinch = null!;

        private sealed record Mark(Image Image, Color Color, float LifeTime, float Expansion)
        {
            /// <summary>
            /// Seconds left, counted down in OnFrame; LifeTime keeps its first value because Show
            /// divides by it.
            /// </summary>
            public float Life = LifeTime;
        }

        protected override void OnWake()
        {
            TouchDeviceInputManager.Tap += OnTap;
            TouchDeviceInputManager.DoubleTap += OnDoubleTap;
            TouchDeviceInputManager.Swiped += OnSwipe;
            _pinch = MakeImage();
        }

        protected override void OnFrame()
        {
            for (int i = _marks.Count - 1; i >= 0; i--)
            {
                Mark mark = _marks[i];
                mark.Life -= Clock.FrameTime;
                // Shown before the check below: a mark that has run out gets an alpha of 0 here,
                // which is what hides its image while it waits in _free, still enabled.
                Show(mark);
                if (mark.Life > 0f) continue;
                _marks.RemoveAt(i);
                _free.Push(mark.Image);
            }
            // Comes after the loop, so a new dot isn't aged in the frame that adds it. At 60
            // frames a second the trail is about 24 dots long.
            if (Touches.Count == 1) Add(Touches.Get(0).Position, _trail, TouchLifeTime, TapSizeExpand);
            ShowPinch();
        }

        protected override void OnDestroy()
        {
            TouchDeviceInputManager.Tap -= OnTap;
            TouchDeviceInputManager.DoubleTap -= OnDoubleTap;
            TouchDeviceInputManager.Swiped -= OnSwipe;
        }

        private void OnTap(Vector2 position)
        {
            Log.Info($"{Clock.GameTime}s | Tap in {position}");
            // The colour also serves as the mark's type, so trail dots and double taps don't count
            // towards the limit only while their colours differ from _tap.
            if (_marks.Count(static mark => mark.Color == _tap) < MostTaps) Add(position, _tap, GuiLifeTime, TapSizeExpand);
        }

        private void OnDoubleTap(Vector2 position)
        {
            Log.Info($"{Clock.GameTime}s | Double Tap in {position}");
            Add(position, _doubleTap, GuiLifeTime, TapSizeExpand * 2f);
        }

        private void OnSwipe(Vector2 start, Vector2 movement, float duration)
        {
            Log.Info($"{Clock.GameTime}s | Swipe : {movement} from {start} during {duration}s, speed {movement.Length / MathF.Max(duration, 1e-4f)}");
            // The expansion of 0 tells Show that this is a line. A swipe of 0.3 s lives 1.3 s: 0.7
            // s in full colour, then 0.6 s of fading.
            var mark = new Mark(Take(), _doubleTap, GuiLifeTime + duration, 0f);
            mark.Image.Sprite = null;
            Stretch(mark.Image, start, start + movement);
            _marks.Add(mark);
        }

        private void ShowPinch()
        {
            bool isPinching = TouchDeviceInputManager.TryGetInstance is not null && TouchDeviceInputManager.IsPinching();
            _pinch.Enabled = isPinching;
            if (!isPinching) return;
            Pinch pinch = TouchDeviceInputManager.GetPinch();
            // Green while the fingers part, red while they close in, violet while their distance
            // stays the same, as in a pinch's first frame.
            _pinch.Color = pinch.deltaMagnitude > 0f ? _doubleTap : pinch.deltaMagnitude < 0f ? _tap : new Color(0.5f, 0f, 1f);
            Stretch(_pinch, pinch.finger1Position, pinch.finger2Position);
        }

        private void Add(Vector2 position, Color color, float lifeTime, float expansion)
        {
            var mark = new Mark(Take(), color, lifeTime, expansion);
            (mark.Image.Sprite, mark.Image.Transform.Position) = (_dot, position);
            // A reused image may still be turned from its time as a swipe line.
            mark.Image.Transform.LocalEulerAngles = Vector3.Zero;
            _marks.Add(mark);
            Show(mark);
        }

        /// <summary>Dots grow while they fade; lines only fade at their end.</summary>
        private static void Show(Mark mark)
        {
            // Half-way through its second, a tap's dot has a share of 0.5: half the alpha, and a
            // size of 10 + 20 * 0.5 = 20.
            float share = Maths.Clamp01(mark.Life / (mark.Expansion > 0f ? mark.LifeTime : SwipeFadeTime));
            mark.Image.Color = mark.Color.WithAlpha(mark.Color.A * share);
            if (mark.Expansion > 0f) mark.Image.UiRect.SizeDelta = Vector2.One * (TapMinSize + mark.Expansion * (1f - share));
        }

        private static void Stretch(Image line, Vector2 from, Vector2 to)
        {
            Vector2 way = to - from;
            line.Transform.Position = (from + to) * 0.5f;
            // The way is in screen pixels but SizeDelta is scaled with the object, so the scale is
            // divided out: 200 pixels at a scale of 2 need a width of 100.
            line.UiRect.SizeDelta = new Vector2(way.Length / MathF.Max(line.Transform.LossyScale.X, 1e-4f), LineWidth);
            line.Transform.LocalEulerAngles = new Vector3(0f, 0f, MathF.Atan2(way.Y, way.X) * Maths.ToDegrees);
        }

        private Image Take() => _free.TryPop(out Image? free) ? free : MakeImage();

        private Image MakeImage()
        {
            var image = new SceneObject("Mark") { Layer = SceneObject.Layer }.AddComponent<Image>();
            image.Transform.SetParent(Transform, keepWorldPlace: false);
            image.UiRect.SizeDelta = Vector2.Zero;
            return image;
        }
    }

    /// <summary>For developers: turns its object as the device is held, and writes the angles.</summary>
    public sealed class DBG_MotionDevice : Component
    {
        [Authored] internal Label _label = null!;

        protected override void OnFrame()
        {
            float pitch = TouchDeviceInputManager.GetDevicePitch(), roll = TouchDeviceInputManager.GetDeviceRoll();
            // A positive Z angle turns counter-clockwise, as Stretch relies on too, so a roll to
            // the right goes in negated.
            Transform.LocalEulerAngles = new Vector3(pitch, 0f, -roll);
            _label.Text = $"Pitch {pitch:0}°  Roll {roll:0}°";
        }
    }
}
