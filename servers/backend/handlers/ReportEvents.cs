using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Logs players' reports about their rivals, once per duel.</summary>
internal sealed class ReportEvents : IServiceArea
{
    private const string LastReportedDuel = "lastReportedDuel";

    private static readonly Server.Parameter[] _reasons =
    [
        Keys.Report.IndirectContact,
        Keys.Report.DirectContact,
        Keys.Report.AbusiveCornerCutting,
        Keys.Report.OffensiveName,
    ];

    public void AddTo(BackendService backend, ServiceParts parts) =>
        backend.On(
            Keys.Report.ReportPlayerEventKey,
            request =>
            {
                string rival = JsonValues.Text(request, Keys.UID);
                string[] reasons = _reasons
                    .Where(reason => bool.TryParse(JsonValues.Text(request, reason), out bool isOne) && isOne)
                    .Select(static reason => reason.Value)
                    .ToArray();
                int duels = JsonValues.Int(request.Data[Keys.Player.Ranking.Value]?[Keys.Ranking.MatchsCount.Value]);
                if (reasons.Length == 0 || rival == request.Account || request.FindPublicProfile(rival) is null)
                    return request.Refuse(Keys.UID.Value);
                if (duels == 0 || duels == JsonValues.Int(request.Data[LastReportedDuel]))
                    return request.Refuse(Keys.Report.ReportPlayerEventKey.Value);
                request.Data[LastReportedDuel] = duels;
                backend.LogLine($"{request.Account} reports {rival}: {string.Join(", ", reasons)}");
                return [];
            },
            tellsPlayer: false
        );
}
