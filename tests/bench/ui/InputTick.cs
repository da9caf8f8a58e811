/*
 * Plugs in a device, creates the input manager and two action sets, then measures one input
 * update. The device comes first and gets a frame, because the action sets are bound to the main
 * device when they are created.
 */
using Zorvik.Inputs;

namespace Zorvik.Benchmarks;

/// <summary>Measures the time to read the keyboard, a gamepad and the actions for driving and menus.</summary>
public sealed class InputTick : IMeasurement
{
    public IEnumerable<Figure> Measure()
    {
        InputDriver.PlugIn(1);
        GameLoop.Step();
        _ = ZorvikInputManager.Instance;
        GameLoop.Step();
        // The sets are created only for what their construction does; no reference is kept here.
        _ = new CarControllerActionSet(InputManager.MainDevice);
        _ = StandaloneActionSet.CreateActionSet(
            new StandaloneActionSetBindings { _submit = [InputControlType.Action1] },
            0.4f,
            2f,
            InputManager.MainDevice
        );
        // Multiplying milliseconds by 1000 gives microseconds: 0.02 ms is reported as 20.
        yield return new Figure("all devices and actions read", Measuring.Milliseconds(InputManager.UpdateInternal, 5000) * 1000, "us");
        yield return new Figure("allocated by that", Measuring.AllocatedBytes(InputManager.UpdateInternal), "bytes");
    }
}
