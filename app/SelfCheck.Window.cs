using System.Diagnostics;
using System.Globalization;
using Zorvik.UI;

namespace Kivo;

// Changes the window with real keys and clicks.
internal static partial class SelfCheck
{
    private const int DisplayWidth = 1920;
    private const int DisplayHeight = 1080;

    /// <summary>Switches to full screen and back. Starts and ends in the settings.</summary>
    private static void FillScreen()
    {
        var choice = (UiRect)Scenes.FindComponent<FullScreenChoice>()!.Transform;
        ClickWithDevice(choice);
        AwaitSize(isFull: true);
        RunFor(0.3);
        SaveScreenshot("full-screen");
        ClickWithDevice(choice);
        AwaitSize(isFull: false);
        PressKeys("alt+Return", isFull: true);
        PressKeys("F11", isFull: false);
    }

    private static void PressKeys(string keys, bool isFull)
    {
        UseDevices($"key {keys}");
        AwaitSize(isFull);
    }

    private static void AwaitSize(bool isFull) =>
        Await(
            isFull ? "a full screen" : "a window",
            () => Screen.FullScreen == isFull && ((Screen.Width, Screen.Height) == (DisplayWidth, DisplayHeight)) == isFull,
            seconds: 10.0
        );

    /// <summary>Clicks an element of the window, which is centred on the screen or fills it.</summary>
    private static void ClickWithDevice(UiRect target)
    {
        Vector3 place = target.TransformPoint(new Vector3(target.Rect.Center.X, target.Rect.Center.Y, 0f));
        float x = (DisplayWidth - Screen.Width) / 2f + place.X;
        float y = (DisplayHeight + Screen.Height) / 2f - place.Y;
        UseDevices(string.Create(CultureInfo.InvariantCulture, $"mousemove {x:0} {y:0}"));
        RunFor(0.1);
        UseDevices("mousedown 1");
        RunFor(0.1);
        UseDevices("mouseup 1");
    }

    private static void UseDevices(string what)
    {
        using Process tool = Process.Start("xdotool", what);
        tool.WaitForExit();
    }
}
