using Zorvik.Common;
using Zorvik.Kivo.Player;

namespace Zorvik.Tests.Profile;

public sealed class DrivingRecordsTests : ProfileTest
{
    private const int Track = 3;

    [Fact]
    public void UnsentDrivingRecordsAreMergedWithTheBackendsRecords()
    {
        KivoDrivingRecords records = Read(Describe()).DrivingRecords;
        records.Add(new KivoTrackRecords(Track, 0, 280), 900);
        records.Add(new KivoTrackRecords(Track, 81_500, 250), 5000);
        records.Add(new KivoTrackRecords(Track, 90_000, 300), 5000);
        // Read the records again, as at the next launch.
        JSONNode json = Describe();
        records = Read(json).DrivingRecords;
        Assert.Equal(new KivoTrackRecords(Track, 81_500, 300), records.Find(Track));

        json["stats"] = JSONNode.Parse(
            """
            { "totalDistanceDrivenMeters": 100, "joinedGPEventsCount": 2, "tracksRecords": [
                { "trackUID": 3, "lapTimeMS": 80000, "topSpeedKMH": 290 }, { "trackUID": 3, "lapTimeMS": 1, "topSpeedKMH": 1 }, { "trackUID": 4 } ] }
            """
        );
        Assert.True(records.SetFromJSON(json));
        ExpectError("already added for track 3");
        ExpectError("Unable to set track records from JSON");
        ExpectError("Unable to set track records from provided JSON");
        Assert.Equal(new KivoTrackRecords(Track, 80_000, 300), records.Find(Track));
        Assert.Equal(11_000, records.TotalDistanceDrivenMeters);
        Assert.Equal(2, records.JoinedGPEventsCount);
        Assert.Equal(300, records.GetTopSpeedAllTimeKMH());
        Assert.Null(records.Find(4));

        // Another player on this device has their own records.
        json["UID"] = "bob";
        Assert.Equal(new KivoTrackRecords(Track, 80_000, 290), Read(json).DrivingRecords.Find(Track));
        ClearErrors();
    }

    /// <summary>Earlier versions of the game stored the best times on the device only.</summary>
    [Theory]
    [InlineData("81500 301", 81_500)]
    [InlineData("nonsense", null)]
    public void RecordsOfEarlierVersionsAreMigrated(string stored, int? lap)
    {
        StoredPrefsHelper.SetString("TrackRecords.3", stored);
        KivoDrivingRecords records = Read(Describe()).DrivingRecords;
        Assert.Equal(lap, records.Find(Track)?.LapTimeMS);
        Assert.False(StoredPrefsHelper.HasKey("TrackRecords.3"));
        Assert.Equal(lap, Read(Describe()).DrivingRecords.Find(Track)?.LapTimeMS);
    }
}
