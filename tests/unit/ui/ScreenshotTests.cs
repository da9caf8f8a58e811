using SkiaSharp;
using Zorvik.Kivo.Player;

namespace Zorvik.Tests.Ui;

public sealed class ScreenshotTests : EngineTest
{
    [Fact]
    public void EachScreenshotHasItsOwnFileAndTwiceTheWindowSize()
    {
        string folder = Path.Combine(DataFolder, "pictures");
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, "screenshot1.png"), "kept");
        new SceneObject("maker").AddComponent<ScreenshotMaker>()._filePath = folder;
        Screen.SetSize(64, 36);
        for (int i = 0; i < 2; i++)
            PressF3();
        AwaitPicture(Path.Combine(folder, "screenshot3.png"));
        Assert.Equal(3, Directory.GetFiles(folder).Length);
        Assert.Equal("kept", File.ReadAllText(Path.Combine(folder, "screenshot1.png")));
        using SKBitmap picture = SKBitmap.Decode(Path.Combine(folder, "screenshot3.png"));
        Assert.Equal((128, 72, 64), (picture.Width, picture.Height, Screen.Width));
    }

    [Fact]
    public void ScreenshotsAsAGuestGoToThePlayersOwnFolder()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = Path.Combine(DataFolder, PersonalSettings.JoinedFolder, "host") });
        new SceneObject("maker").AddComponent<ScreenshotMaker>();
        Screen.SetSize(64, 36);
        PressF3();
        AwaitPicture(Path.Combine(DataFolder, "Screenshots", "screenshot1.png"));
    }

    private static void PressF3()
    {
        InputDriver.Press(Key.F3);
        StepFrames(2);
        InputDriver.Release(Key.F3);
        StepFrames(2);
    }

    private static void AwaitPicture(string path) => Await(() => new FileInfo(path) is { Exists: true, Length: > 0 });
}
