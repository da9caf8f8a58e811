using Database;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>What players reach is theirs, whatever happens to device and services.</summary>
public sealed class PlayerProgressTests : ShippedGameTest
{
    [Fact]
    public void DrivesCountOnceAlsoWhenTheServicesFail()
    {
        int track = Start();
        KivoPlayerStats.UpdateTrackRecords(track, 81_500, 280, 5000);
        Await(() => KivoPlayerStats.JoinedGPEventsCount == 0 && !StoredPrefsHelper.HasKey("UnconfirmedDrives"), "the answer");
        // Another device.
        StoredPrefsHelper.ResetAll();

        Start();
        Assert.Equal(new KivoTrackRecords(track, 81_500, 280), KivoPlayerStats.GetTrackRecords(track));
        IsNetworkCut = true;
        KivoPlayerStats.UpdateTrackRecords(track, 90_000, 301, 700);
        StepFrames(120);
        Assert.Equal(5700, KivoPlayerStats.TotalDistanceDrivenMeters);

        IsNetworkCut = false;
        Start();
        Forgive();
        Await(() => !StoredPrefsHelper.HasKey("UnconfirmedDrives"), "the answer");
        StoredPrefsHelper.ResetAll();
        Start();
        Assert.Equal(new KivoTrackRecords(track, 81_500, 301), KivoPlayerStats.GetTrackRecords(track));
        Assert.Equal(5700, KivoPlayerStats.TotalDistanceDrivenMeters);
    }

    private int Start()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        return DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindTrack("Larkmoor")!.UniqueID;
    }
}
