/*
 * Lists the inputs of the first active device that isn't a keyboard and shows their values live.
 * Build creates the input components, plugs in a simulated pad and adds Rows. Each frame, Rows
 * looks for the device, rebuilds the list if it has changed, and passes the current values to the
 * rows.
 */
using SDL;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;

namespace Zorvik.Visual;

internal sealed class GamepadTester : UiScene
{
    private const int RowsInColumn = 9;

    public override string Shows => "every button and axis of a gamepad, which light up when used. Plug one in and try it";
    public override float ScreenshotTime => 4f;

    public override void Build()
    {
        var events = new SceneObject("Events").AddComponent<EventSystem>();
        events.SceneObject.AddComponent<ZorvikInputModule>();
        events.SceneObject.AddComponent<ZorvikInputManager>();
        events.SceneObject.AddComponent<TestInputSource>()._joystickId = 1;
        InputDriver.PlugIn(77);
        events.SceneObject.AddComponent<Rows>().Screen = AddScreen();
    }

    private sealed class Rows : Component
    {
        public Canvas Screen = null!;
        private readonly List<GamepadDebuggerInputUI> _rows = [];
        private EngineInputDevice? _pad;
        private int _frames;

        protected override void OnFrame()
        {
            // Simulate input for the screenshot.
            if (_pad is not null && ++_frames == 5)
                InputDriver.Press(77, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            if (_frames == 6)
                InputDriver.Push(77, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 0.7f);
            EngineInputDevice? pad = InputManager
                .ActiveDevices.OfType<EngineInputDevice>()
                .FirstOrDefault(static device => device is not KeyboardInputDevice);
            // Compares references, so the rows are rebuilt only when a pad appears, disappears or
            // is replaced.
            if (!ReferenceEquals(pad, _pad))
                List(_pad = pad);
            // Without a pad the list is empty, so the device is never null when a value is read.
            foreach (GamepadDebuggerInputUI row in _rows)
                row.SetPressed(row.Mapping!.Source.GetValue(_pad!), row.Mapping.Handle);
        }

        /// <summary>
        /// Removes the old rows and adds new ones, axes before buttons. A null pad, or one without
        /// a profile, leaves the list empty.
        /// </summary>
        private void List(EngineInputDevice? pad)
        {
            foreach (GamepadDebuggerInputUI row in _rows)
                Destroy(row.SceneObject);
            _rows.Clear();
            if (pad?.Profile is not { } profile)
                return;
            foreach (InputControlMapping mapping in profile.AnalogMappings.Concat(profile.ButtonMappings))
            {
                // Several mappings can read the same physical input. They share one row instead of
                // each getting their own.
                int same = _rows.FindIndex(row => Number(row.Mapping!) == Number(mapping));
                if (same >= 0)
                    _rows[same].AddMapping(mapping);
                else
                    _rows.Add(Add(mapping, _rows.Count));
            }
        }

        /// <summary>
        /// Identifies a physical input. The type is part of it because button 0 and axis 0 have the
        /// same number. A source that is neither kind throws at the cast.
        /// </summary>
        private static (Type, int) Number(InputControlMapping mapping) =>
            (
                mapping.Source.GetType(),
                mapping.Source is EngineButtonSource button ? button.ButtonId : ((EngineAnalogSource)mapping.Source).AnalogId
            );

        private GamepadDebuggerInputUI Add(InputControlMapping mapping, int number)
        {
            // Fills columns from top to bottom with whole-number division: row number 10 goes to
            // column 1, place 1, so x = 660 and y = -160.
            Image face = UiKit
                .Panel(Screen, UiStyle.Panel, name: mapping.Handle)
                .At(UiAnchor.TopLeft, 60f + number / RowsInColumn * 600f, -50f - number % RowsInColumn * 110f, 570f, 96f);
            var row = face.SceneObject.AddComponent<GamepadDebuggerInputUI>();
            row._buttonId = UiKit.Text(face, UiStyle.Number, "").At(UiAnchor.MiddleLeft, 24f, 0f, 70f, 50f);
            row._target = UiKit.Text(face, UiStyle.Small, "").At(UiAnchor.MiddleLeft, 100f, 0f, 240f, 90f);
            row._targetInput = UiKit.Field(face, "").At(UiAnchor.MiddleLeft, 100f, 0f, 240f, 60f);
            row._slider = UiKit.Slider(face, 0f).At(UiAnchor.MiddleRight, -20f, 0f, 210f, 40f);
            row._sliderContainer = row._slider.SceneObject;
            // Axes go both ways from zero, so the slider starts at -1. It only displays the value
            // and can't be dragged.
            row._slider.MinValue = -1f;
            row._slider.Interactable = false;
            // Comes last because the row needs its texts, field and slider first.
            row.Initialise(mapping);
            return row;
        }
    }
}
