using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Servers;

/// <summary>Logs players' reports about their rivals, once per duel.</summary>
internal sealed class ReportEvents : IServiceArea
{
    private const string LastReportedDuel = "lastReportedDuel";

    private static readonly Server.Parameter[] _reasons =
        [Keys.Report.IndirectContact, Keys.Report.DirectContact, Keys.Report.AbusiveCornerCutting, Keys.Report.OffensiveName];

    public void AddTo(BackendService backend, ServiceParts parts) => backend.On(Keys.Report.ReportPlayerEventKey, asked =>
    {
        string rival = JsonValues.Text(asked, Keys.UID);
        string[] reasons = [.. _reasons.Where(reason => bool.TryParse(JsonValues.Text(asked, reason), out bool isOne) && isOne).Select(static reason => reason.Value)];
        int duels = JsonValues.Int(asked.Data[Keys.Player.Ranking.Value]?[Keys.Ranking.MatchsCount.Value]);
        if (reasons.Length == 0 || rival == asked.Account || asked.FindPublicProfile(rival) is null) return asked.Refuse(Keys.UID.Value);
        if (duels == 0 || duels == JsonValues.Int(asked.Data[LastReportedDuel])) return asked.Refuse(Keys.Report.ReportPlayerEventKey.Value);
        asked.Data[LastReportedDuel] = duels;
        backend.LogLine($"{asked.Account} reports {rival}: {string.Join(", ", reasons)}");
        return [];
    }, tellsPlayer: false);
}
