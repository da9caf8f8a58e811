using Zorvik.Kivo.Player;

namespace Zorvik.Tests.Screens;

public sealed class PersonalBestTests : GameTest
{
    private const int Track = 3, Other = 4;

    [Fact]
    public void TheBestOfServerAndDeviceCounts()
    {
        KivoPlayerStats.Improve(Track, 0, 280);
        KivoPlayerStats.Improve(Track, 81_500, 250);
        KivoPlayerStats.Improve(Track, 90_000, 300);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder });
        StaticConstructorAttribute.Initialize();
        Assert.Equal(new KivoTrackRecords(Track, 81_500, 300), KivoPlayerStats.GetTrackRecords(Track));

        KivoPlayerStats.SetFromJSON(JSONNode.Parse(
            """{ "stats": { "tracksRecords": [ { "trackUID": 3, "lapTimeMS": 80000, "topSpeedKMH": 290 } ] } }""")!);
        Assert.Equal(new KivoTrackRecords(Track, 80_000, 300), KivoPlayerStats.GetTrackRecords(Track));
        Assert.False(KivoPlayerStats.ContainsTrackRecords(Other));
    }
}
