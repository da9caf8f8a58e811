using Database;
using Network;
using RaceData;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Driving;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Race;
using Zorvik.Serialization;
using Zorvik.Tests.Game;
using Zorvik.Tests.Vehicle;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Race;

/// <summary>Tests the ghosts of other players in the world map's time attacks.</summary>
public sealed class RivalGhostTests : ShippedGameTest
{
    [Fact]
    public void TimeAttackShowsGhostsOfOtherPlayers()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        CareerConnection.WithCareer(static _ => { });
        Await(static () => CareerConnection.Signed is not null, "the career");
        var services = new Services();
        RequestHelper.Implementation = services;
        MapElementCatalog map = MapElementCatalog.Current!;
        Event contest = map.FindMapElementEvent(SeriesIds.MapContests)!;
        var race = map.FindMapElementRace(contest.RacesUIDs[0])!;
        Manager.PushGameMode(
            map.FindTrack(race.TrackUID)!.LevelName,
            DunvikGameModes.TimeAttack,
            new RaceModeData(contest, race, playerVehicles: new PlayerVehicleData(new VehicleProfileGeneratorSettings().GenerateProfile()))
        );
        AwaitMode(DunvikGameModes.TimeAttack);
        var mode = (TimeAttackMode)Manager.CurrentGameMode!;
        Await(() => mode.IsRaceStarted, "the start");
        VehicleManager cars = VehicleManager.Instance;
        Assert.Equal((contest.UniqueID, race.UniqueID, "AroundMe"), services.LastRequest);
        Assert.Empty(cars.GhostReaders);

        // Record a run, which the services then return as that of another player.
        mode.MainRacer!.Actor!.Dynamics.Inputs = new Driver { Throttle = 1f };
        StepFrames(300);
        cars.TryStopGhostWriters(disposeReplayWriter: true);
        Assert.True(cars.PlayerVehicles[0].GhostWriter.TryExportAsBytes(out byte[]? run));
        services.Run = run;
        // Another run has a car that doesn't exist in this game.
        Ghost other = new GhostSerializer().Deserialize<Ghost>(run!)!;
        // The player has no name, so the ghost has the player's substitute name.
        Assert.Equal("", Manager.PlayerProfile!.Nickname);
        Assert.Equal(Manager.PlayerProfile.SubstituteNickname, other.Nickname);
        other.VehicleProfile!.ModelDescUniqueID = 4711;
        services.Strange = DtdTools.Serialize(other);
        int actors = CountCars();
        mode.OnRetry();
        Await(() => !mode.IsRaceStarted, "the next run");
        Await(() => mode.IsRaceStarted, "its start");
        Assert.Equal(actors + 1, CountCars());
        ClearErrors();
        GhostReader rival = Assert.Single(cars.GhostReaders);
        Assert.Equal("rival", rival.AuthLogin);
        Assert.True(rival.IsStarted);
        Assert.False(cars.DoesMainPlayerHaveGhostReader());
        Vector3 start = rival.VehicleActor!.Transform.Position;
        StepFrames(180);
        Assert.True(
            rival.VehicleActor.SceneObject.ActiveInHierarchy && Vector3.Distance(start, rival.VehicleActor.Transform.Position) > 5f
        );

        int CountCars() => mode.Transform.SceneObject.GetComponentsInChildren<global::Vehicle.Actor>(includeInactive: true).Length;
    }

    /// <summary>The career's services, with another player's run.</summary>
    private sealed class Services() : ForwardingRequestHelper(new KivoRequestHelper_backend()), IRequestHelper
    {
        public byte[]? Run { get; set; }
        public byte[]? Strange { get; set; }
        public (int, int, string) LastRequest { get; private set; }

        void IRequestHelper.PerformGetGhosts(
            QuorGhostRequestParams ghosts,
            Action<bool, QuorGhostFile[]?, float>? callback,
            Action<QuorGhostFile?>? ghostCallback
        )
        {
            LastRequest = (ghosts.EventId, ghosts.RaceId, $"{ghosts.RequestMode}");
            QuorGhostFile[] found = [.. new[] { Run, Strange }.OfType<byte[]>().Select(MakeFile)];
            foreach (QuorGhostFile ghost in found)
                ghostCallback?.Invoke(ghost);
            callback?.Invoke(true, found, -1f);
        }

        private static QuorGhostFile MakeFile(byte[] run)
        {
            IFile file = new()
            {
                Name = "run",
                Category = IFileCategory.CarGhost,
                BytesContent = run,
            };
            return new QuorGhostFile(file, new GhostServerInfo("run", 1, "") { Login = "rival" });
        }
    }
}
