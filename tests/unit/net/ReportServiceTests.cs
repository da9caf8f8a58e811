using System.Collections.Concurrent;
using Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Net;

/// <summary>Reports about other players reach the operator of the services.</summary>
public sealed class ReportServiceTests : SignedInTest
{
    private readonly ConcurrentQueue<string> _notes = [];

    public ReportServiceTests()
        : base(new GameRules()) => Host.LineLogged += _notes.Enqueue;

    [Fact]
    public void RivalCanBeReportedOncePerDuel()
    {
        string rival = Player.ServerUID;
        var victim = new KivoPlayerProfile { AuthLogin = "another" };
        Backend.AddRequest(new GSAuthenticateRequest(victim, "", ""));
        StepUntil(victim.IsSigned);
        Assert.False(Report(rival), "they haven't raced");
        Race(1);
        Assert.False(Report(victim.ServerUID));
        Assert.False(Report("nobody"));
        Assert.True(Report(rival));
        Assert.False(Report(rival));
        Race(2);
        Assert.True(Report(rival));
        StepUntil(() => _notes.Count == 2);
        Assert.All(_notes, note => Assert.Equal($"{victim.ServerUID} reports {rival}: directContact, offensiveName", note));

        bool Report(string id)
        {
            var report = new GSReportPlayerRequest(
                new AnalyticsReportParameters
                {
                    reportedUserId = id,
                    directContact = true,
                    offensiveName = true,
                }
            );
            bool isTaken = SendRequest(report);
            Assert.Equal(!isTaken, report.IsRejected);
            return isTaken;
        }

        void Race(int duels) =>
            Service.Change([victim.ServerUID], players =>
                players[0].Data[Keys.Player.Ranking.Value]![Keys.Ranking.MatchsCount.Value] = duels
            );
    }
}
