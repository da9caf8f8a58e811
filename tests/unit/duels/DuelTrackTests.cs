using Zorvik.Assets.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.Tests.Net;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Duels;

/// <summary>Tests duels on a circuit that only the host's version has.</summary>
public sealed class DuelTrackTests() : SignedInTest(new GameRules())
{
    private const string Version = "1.4.0";

    [Fact]
    public void DuelIsOnlyOnALaterCircuitIfAllPlayersHaveIt()
    {
        DuelRules rules = DuelRecords.Build() with
        {
            Version = Version,
            Races = [new DuelRaces(9, [1, 2])],
            Tracks = new Dictionary<int, int> { [1] = 10, [2] = 20 },
            TracksOfAllVersions = [10],
        };
        var duels = new DuelService(Service, rules, Time, new Random(1));
        var guest = new KivoPlayerProfile { AuthLogin = "guest" };
        Backend.AddRequest(new GSAuthenticateRequest(guest, "", ""));
        StepUntil(guest.IsSigned);
        Assert.True(SendRequest(new SignInRequest("driver")));
        Assert.Equal([1, 2], Draw(Player));
        Assert.Equal([1], Draw(guest));
        Assert.Equal([1], Draw(Player, guest));

        IEnumerable<int> Draw(params KivoPlayerProfile[] players)
        {
            MatchSearch[] searches =
            [
                .. players.Select(player => new MatchSearch(player.ServerUID, "", IsAlone: false, Cups: 0, League: 9, [], Time.Now)),
            ];
            return Enumerable.Range(0, 50).Select(_ => duels.ChooseRace(searches)).Distinct().Order();
        }
    }

    /// <summary>Signs in like a game of the host's version.</summary>
    private sealed class SignInRequest(string login) : IGSRequest
    {
        public override HttpTimeOut Timeout => HttpTimeOut.Short;

        protected override void SendRequest() =>
            CustomSend(
                new JSONClass
                {
                    [BackendProtocol.Kind] = BackendProtocol.Authentication,
                    [BackendProtocol.UserName] = login,
                    [BackendProtocol.Password] = login,
                    [BackendProtocol.ScriptData] = new JSONClass { [Keys.Debug.ClientVersion.Value] = Version },
                },
                OnResponse
            );
    }
}
