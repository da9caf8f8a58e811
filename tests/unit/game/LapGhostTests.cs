using Zorvik.Assets;
using Zorvik.Driving;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Game;

/// <summary>The test drive as it ships: a whole lap is driven, and driven again by its ghost.</summary>
public sealed class LapGhostTests : EngineTest
{
    private static readonly string _folder = Path.Combine(AppContext.BaseDirectory, "shipped");

    [Fact]
    public void TheGhostIsWhereTheCarWasALapAgo()
    {
        AssetsBuilder.Build(_folder);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        var files = new SceneObject("files").AddComponent<FileManager>();
        files._standaloneVersionedFiles = DataAsset.Create<VersionedFilesMap>();
        files.PerformFileManagerNetworkInitialization(1, serverCheck: false);
        EngineObject.KeepAcrossScenes(files.SceneObject);
        TestDrive drive = Begin();
        CarDynamics car = drive.Car!.Dynamics;
        var pilot = new LineDriver(car);
        car.Inputs = pilot;
        var way = new List<Vector3>();
        while (drive.Laps!.Lap < 2)
        {
            Step();
            if (drive.Laps.Lap == 1) way.Add(car.Position);
            Assert.False(drive.Ghost!.IsVisible && drive.Laps.Lap < 2);
        }
        Assert.True(drive.Ghost!.IsVisible);
        float worst = 0f;
        int frame = 0;
        for (; drive.Laps.Lap == 2; frame++)
        {
            // Sent away and called back, it is where it would have been.
            if (frame is 1000 or 1300) InputDriver.Tap(Key.T);
            if (drive.Ghost.IsVisible) worst = MathF.Max(worst, (drive.Ghost.Car.Position - way[frame]).Length);
            else Assert.InRange(frame, 1000, 1305);
            Step();
        }
        // The second lap begins at speed, so the car is home before its ghost.
        Assert.InRange(frame, way.Count * 9 / 10, way.Count);
        Assert.InRange(worst, 0f, 0.5f);

        byte[] lap = drive.Ghost.Best!;
        CarDynamics ghost = drive.Ghost.Car;
        ghost.SceneObject.SetActive(true);
        byte[] cut = lap[..^100], torn = [.. lap];
        torn.AsSpan(lap.Length / 2, 64).Fill(0xFF);
        Assert.False(ghost.TryStartReadingReplay(false, cut, false) || ghost.TryStartReadingReplay(false, torn, false));
        Assert.True(ghost.TryStartReadingReplay(false, lap, false));

        // The next drive finds it again.
        drive = Begin();
        Assert.Equal(lap, drive.Ghost!.Best);

        void Step()
        {
            pilot.Think();
            GameLoop.Step();
        }
    }

    private static TestDrive Begin()
    {
        Scenes.Load("TestDrive");
        ShippedCars.Provide();
        var drive = Scenes.FindComponent<TestDrive>()!;
        for (int i = 0; i < 600 && drive.Car is null; i++) GameLoop.Step();
        drive.Begin();
        return drive;
    }
}
