using Vehicle;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Race;
using Zorvik.Servers;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

public sealed class PartLapTests : ShippedGameTest
{
    [Fact]
    public void OnePartIsFaster()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        ChangeAccount(static player =>
        {
            var parts = new PlayerParts(player);
            parts.Add(RnDHelpers.Catalog!.PerformancePartDescs.Values.First(static part => part.Rarity == PartRarity.Regular && part.Category == PartCategory.PowerTrain).UniqueID);
            parts.Save(3);
        });
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        float before = DriveLap();
        RnDProfile research = KivoPlayerProfile.Current!.RndProfile;
        int index = RnDHelpers.ComputeCarStats(research).VehiclePI;
        (research.Deck[0].Part, research.Inventory[0].Part) = (research.Inventory[0].Part, null);
        float after = DriveLap();
        File.WriteAllText("/tmp/rr/lap.txt", $"{index} then {RnDHelpers.ComputeCarStats(research).VehiclePI}: {before} s, then {after} s");
        Assert.True(after < before);
    }

    private float DriveLap()
    {
        TestDriveHelper.LaunchTestDrive(new VehicleProfileGeneratorSettings().GenerateProfile()!, FindSingleRace("Larkmoor"));
        AwaitMode(DunvikGameModes.TimeAttack);
        var drive = (TimeAttackMode)Manager.CurrentGameMode!;
        Await(() => drive.IsRaceStarted, "the start");
        Racer racer = drive.MainRacer!;
        racer.Actor!.IsAutomatic = true;
        float time = 0f;
        for (int i = 0; i < 60 * 240 && !racer.Progression!.GetLapTime(0, out time); i++) GameLoop.Step();
        drive.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        return time;
    }
}
