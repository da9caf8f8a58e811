/*
 * Checks that a gamepad alone can drive menu navigation through the engine's event system. A Row
 * component is the first selected object and passes move, submit and cancel events to a callback,
 * which stores each with the current frame number. The local Step function runs the engine and
 * counts frames, so the test can compare when a held stick repeats.
 */
using SDL;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;

namespace Zorvik.Tests.Input;

/// <summary>A gamepad in a tool without the game's own menus.</summary>
public sealed class ToolInputTests : EngineTest
{
    private sealed class Row : Component, IMoveHandler, ISubmitHandler, ICancelHandler
    {
        /// <summary>
        /// Does nothing until the test sets it, so an early event cannot fail on a null delegate.
        /// </summary>
        public Action<string> Received = static _ => { };

        public void OnMove(AxisEventData data) => Received($"{data.Direction}");

        public void OnSubmit(EventData data) => Received("submit");

        public void OnCancel(EventData data) => Received("cancel");
    }

    [Fact]
    public void HeldStickRepeatsMenuMovementAfterADelay()
    {
        var events = new SceneObject("events", typeof(ZorvikInputManager)).AddComponent<EventSystem>();
        events.SceneObject.AddComponent<ZorvikInputModule>();
        var row = UiKit.Shape(UiKit.Screen(), null, Color.White).SceneObject.AddComponent<Row>();
        events.FirstSelected = row.SceneObject;
        List<(string What, int Frame)> moves = [];
        int frame = 0;
        row.Received = what => moves.Add((what, frame));
        InputDriver.PlugIn(1);
        Step(90);
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
        Step(5);
        InputDriver.Release(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
        Step(20);
        // Drops whatever plugging in and the first button caused, so that only the stick's moves
        // are counted.
        moves.Clear();

        frame = 0;
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 1f);
        Step(62);
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 0f);
        Step(3);
        Assert.All(moves, static move => Assert.Equal("Right", move.What));
        // The count is checked first because Zip stops at the shorter list and would hide a
        // missing move. The first repeat comes about 49 frames after the first move and the next 7
        // frames later, so a fourth would fall after the 62 frames.
        Assert.Equal(3, moves.Count);
        Assert.All(moves.Zip([1, 50, 57]), static pair => Assert.InRange(pair.First.Frame, pair.Second - 2, pair.Second + 4));
        // Pushed again immediately, the stick still repeats quickly.
        moves.Clear();
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, 1f);
        Step(12);
        Assert.Equal(2, moves.Count);
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        Step(5);
        // The stick is still held and may add more moves, so this only looks for the submit among
        // them.
        Assert.Contains(moves, static one => one.What == "submit");

        void Step(int frames)
        {
            // The counter rises after each engine step, so events of the first step are stored
            // with frame 0.
            for (int i = 0; i < frames; i++, frame++)
                GameLoop.Step();
        }
    }
}
