using System.Collections;
using Zorvik.TarskData;

namespace Zorvik.Tests.Race;

public sealed class RecordedRaceTests : GameTest
{
    private const int HeaderSize = 12;

    [Fact]
    public void RecordedPathsAreReturnedInGridOrder()
    {
        RaceWayDataLoader loader = Load(Write((7, false, 0), (16, true, 3), (44, true, 1), (8, false, 2), (9, false, 4)));
        Assert.Equal([44, 16], loader.GetValidSortedChassisIds());
        Assert.Equal([-1, 44], loader.GetSortedChassisIds());
        Assert.Equal([16], loader.GetValidSortedChassisIds(44));
        Assert.Equal((3, -1), (loader.GetRankByChassisId(16), loader.GetRankByChassisId(7)));
        Assert.True(loader.TryGetData(0, out int chassis, out byte[]? way, out int rank));
        Assert.Equal((44, 1, 5), (chassis, rank, way!.Length));
        Assert.True(loader.TryGetData(0, out _, out way, out _));
        Assert.Null(way);
        Assert.False(loader.TryGetData(2, out chassis, out _, out _));
        Assert.Equal(-1, chassis);
        // The racer with this rank has no recorded path.
        ExpectError("error loading Tarsk data for rank : 3");
    }

    /// <summary>Two cars have the same rank, and one rank is missing.</summary>
    [Fact]
    public void RecordedRaceWithRepeatedAndMissingRanksCanBeRead()
    {
        RaceWayDataLoader loader = Load(Write((16, true, 0), (44, true, 0)));
        Assert.Equal([44, -1], loader.GetValidSortedChassisIds());
        ExpectError("no Tarsk start context found for rank : 1");
    }

    [Fact]
    public void TruncatedStartContextKeepsItsWholeVehicles()
    {
        byte[] whole = Write((1, true, 0), (2, true, 1), (3, true, 2));
        Assert.Equal(2, WayDataStartContext.GetStartContextFromData(whole[..^1])!.VehiclesCount);
        BitConverter.TryWriteBytes(whole, HeaderSize);
        Assert.Null(WayDataStartContext.GetStartContextFromData(whole));
        Assert.Null(WayDataStartContext.GetStartContextFromData(whole[..6]));
        ExpectError("Damaged start context data");
    }

    private static byte[] Write(params (int Chassis, bool IsValid, int Rank)[] vehicles)
    {
        var file = new MemoryStream();
        var writer = new BinaryWriter(file);
        for (int i = 0; i < 5; i++)
            writer.Write(0);
        writer.Write(1.5f);
        writer.Write(true);
        writer.Write(vehicles.Length);
        foreach ((int chassis, bool isValid, int rank) in vehicles)
        {
            writer.Write(chassis);
            writer.Write(isValid);
            writer.Write(rank);
        }
        file.Position = 0;
        writer.Write((int)file.Length);
        return file.ToArray();
    }

    private RaceWayDataLoader Load(byte[] index)
    {
        string folder = DataFolder + "/";
        File.WriteAllBytes(folder + "index", index);
        File.WriteAllBytes(folder + "44", new byte[5]);
        var loader = new RaceWayDataLoader();
        RoutineEx loading = RoutineManager.Start(LoadAll());
        Await(() => loading.IsDone);
        return loader;

        IEnumerator LoadAll()
        {
            yield return loader.LoadWayDataStartContext(folder + "index");
            yield return loader.LoadVehiclesWayData(folder);
        }
    }
}
