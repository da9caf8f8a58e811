using Map;
using SDL;
using Zorvik.Race;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static SDL.SDL_GamepadAxis;

namespace Zorvik.Tests.WorldMap;

/// <summary>Selects places on the world map with one device. Keys and a stick move the cursor to the place.</summary>
internal sealed class MapHand(string device)
{
    private const int Pad = 1;
    private const int MaxFrames = 900;

    public OneDevice Menus { get; } = new(device);

    private static global::Map.Map Map => global::Map.Map.Current!;

    /// <param name="byName">Whether the mouse clicks the text below the sign instead of the sign itself.</param>
    public void Choose(MapInfo place, bool byName = true)
    {
        if (Menus.IsPointer)
        {
            Menus.Point(byName ? place.DaridIcon!.TextFadeGroup! : place.DaridIcon!.ButtonNormal!);
            return;
        }
        // The map scrolls on for a moment near the edge of the screen, so wait until the place stays selected.
        for (int frames = 0, still = 0; still < 30; frames++)
        {
            bool isThere = ReferenceEquals(OneDevice.Selected, place.DaridIcon!.Selectable);
            Vector3 way = place.DaridIcon.ButtonNormal!.Transform.Position - Map.CursorNavigator!.SightRoot.Transform.Position;
            if (frames == MaxFrames)
            {
                throw new Xunit.Sdk.XunitException(
                    $"{place.Name} can't be reached by {device}: it is {way} away, and \"{OneDevice.Describe(OneDevice.Selected)}\" is chosen"
                );
            }
            MoveCursor(isThere ? Vector2.Zero : ((Vector2)way).Normalized);
            still = isThere ? still + 1 : 0;
            GameLoop.Step();
        }
        Menus.Press();
    }

    private void MoveCursor(Vector2 way)
    {
        if (device == "pad")
        {
            InputDriver.Push(Pad, SDL_GAMEPAD_AXIS_LEFTX, way.X);
            InputDriver.Push(Pad, SDL_GAMEPAD_AXIS_LEFTY, -way.Y);
            return;
        }
        Hold(Key.LeftArrow, way.X < -0.3f);
        Hold(Key.RightArrow, way.X > 0.3f);
        Hold(Key.DownArrow, way.Y < -0.3f);
        Hold(Key.UpArrow, way.Y > 0.3f);

        static void Hold(Key key, bool isHeld)
        {
            if (isHeld)
                InputDriver.Press(key);
            else
                InputDriver.Release(key);
        }
    }
}
